/*
 * Runs `exportAttachment` down its two ways out, browser and native shell, with the app, the shell
 * check and the native bridge replaced. One shared `phone` object steers those replacements, and a
 * replaced link click records download names, so nothing is really saved.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { exportAttachment } from "./exportAttachment";

/**
 * Vitest lifts `vi.mock` above the imports, so the state its factories read has to be lifted too.
 */
const phone = vi.hoisted(() => ({
  isShell: false,
  token: "" as string | undefined,
  exportPrivateFile: vi.fn(async () => ({ status: "shared" })),
}));
vi.mock("../../core/app", () => ({
  device: { identity: { token: async () => phone.token } },
  serverOrigin: "https://zorva.test",
}));
vi.mock("../../core/native/shell", () => ({ isNativeShell: () => phone.isShell }));
vi.mock("../../core/native/runtime", () => ({ ZorvaRuntime: phone }));

const message = { file_id: "f1", file_name: "plan.txt" };
const blob = new Blob(["text"], { type: "text/plain" });
const downloads: string[] = [];
const share = vi.fn(async (_data?: ShareData) => {});

beforeEach(() => {
  downloads.length = 0;
  phone.isShell = false;
  vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(function (this: HTMLAnchorElement) {
    downloads.push(this.download);
  });
  // Set again before each test, because the first one ends with `canShare` undefined.
  Object.assign(navigator, { share, canShare: () => true });
});

test("a browser shares the file where it can, else downloads it", async () => {
  expect(await exportAttachment(message, blob, "share")).toEqual({ status: "shared" });
  const [file] = share.mock.calls[0]?.[0]?.files ?? [];
  expect([file?.name, file?.type]).toEqual(["plan.txt", "text/plain"]);
  expect(downloads).toEqual([]);

  Object.assign(navigator, { canShare: undefined });
  expect(await exportAttachment({ ...message, file_name: "" }, blob, "share")).toEqual({ status: "saved" });
  expect(await exportAttachment(message, blob, "save")).toEqual({ status: "saved" });
  // An empty name falls back to the Arabic word for "file".
  expect(downloads).toEqual(["ملف", "plan.txt"]);
});

test("the phone fetches the file itself, for a signed-in person", async () => {
  phone.isShell = true;
  phone.token = undefined;
  await expect(exportAttachment(message, blob, "save")).rejects.toThrow("سجّل الدخول لحفظ المرفق.");
  phone.token = "token";
  expect(await exportAttachment(message, blob, "share")).toEqual({ status: "shared" });
  const url = "https://zorva.test/api/file/f1";
  // Exactly one call: without a token the export is refused before it reaches the bridge.
  expect(phone.exportPrivateFile.mock.calls).toEqual([[{ url, idToken: "token", name: "plan.txt", action: "share" }]]);
});
