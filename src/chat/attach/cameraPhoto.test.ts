/*
 * Checks takeCameraPhoto against a faked camera, shell and permission module: the name and type of
 * the resulting file, the options passed to the camera, and the errors for a refusal or a missing
 * photo. One hoisted object stands behind all three fakes, so each test steers the phone through
 * it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { takeCameraPhoto } from "../../media/capture/cameraPhoto";

/**
 * Vitest lifts vi.mock calls above the imports, so what their factories use has to be created by
 * vi.hoisted to exist in time.
 */
const phone = vi.hoisted(() => ({
  isShell: true,
  getPhoto: vi.fn(),
  ensurePermission: vi.fn(async (_kind: string, _context: string) => {}),
}));
vi.mock("@capacitor/camera", () => ({
  Camera: phone,
  CameraSource: { Camera: "CAMERA" },
  CameraResultType: { Uri: "uri" },
}));
vi.mock("../../core/native/shell", () => ({ isNativeShell: () => phone.isShell }));
vi.mock("../../settings/permissions/permissions", () => phone);

/**
 * A blob URL lets the photo's bytes be fetched for real, so the test can compare the content too.
 */
const answer = (format: string | undefined, bytes: Blob) =>
  phone.getPhoto.mockResolvedValue({ format, webPath: URL.createObjectURL(bytes) });

beforeEach(() => {
  vi.clearAllMocks();
  // The file name contains the time, so a fixed clock makes it predictable: 5000 gives
  // "camera-5000".
  vi.spyOn(Date, "now").mockReturnValue(5_000);
});

// Without a usable image type the format decides, and without a format either the photo counts as
// JPEG, as the third row shows.
test.each([
  ["png", "image/png", "camera-5000.png", "image/png"],
  ["jpeg", "", "camera-5000.jpeg", "image/jpeg"],
  [undefined, "application/octet-stream", "camera-5000.jpeg", "image/jpeg"],
])("a photo of format %s and type '%s'", async (format, type, name, fileType) => {
  answer(format, new Blob(["photo"], { type }));
  const file = await takeCameraPhoto();
  expect([file.name, file.type, await file.text()]).toEqual([name, fileType, "photo"]);
  expect(phone.ensurePermission).toHaveBeenCalledWith("camera", "photo");
  const wishes = { source: "CAMERA", resultType: "uri", quality: 88, width: 1920, saveToGallery: false };
  expect(phone.getPhoto).toHaveBeenCalledWith(expect.objectContaining(wishes));
});

test("a refused permission never opens the camera", async () => {
  // Rejects once only, so the granting implementation is back for the next call.
  phone.ensurePermission.mockRejectedValueOnce(new Error("refused"));
  await expect(takeCameraPhoto()).rejects.toThrow("refused");
  expect(phone.getPhoto).not.toHaveBeenCalled();
});

test("no photo, or one that is gone, is told in words", async () => {
  phone.getPhoto.mockResolvedValue({ format: "jpeg" });
  await expect(takeCameraPhoto()).rejects.toThrow("لم تصل صورة من الكاميرا.");
  phone.getPhoto.mockResolvedValue({ format: "jpeg", webPath: "https://phone.test/gone.jpg" });
  // fetch resolves on a 404 instead of rejecting, so this passes only if the response's status is
  // looked at; otherwise "not found" would become the photo.
  vi.spyOn(globalThis, "fetch").mockResolvedValueOnce(new Response("not found", { status: 404 }));
  await expect(takeCameraPhoto()).rejects.toThrow("لم تصل صورة من الكاميرا.");
});
