/*
 * Checks both ways of saving a card: inside the native shell, where the runtime gets the contact
 * or the file's address, and in a browser, where a download starts. The mocks share one phone
 * object, whose isShell and token the tests set to choose the path.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { ContactPayload } from "../../core/records";
import { saveCardFile, saveContact } from "./save";

/**
 * Hoisted above the imports, because the vi.mock factories are lifted too and need this object by
 * then. It stands for both the runtime and the export module.
 */
const phone = vi.hoisted(() => ({
  isShell: true,
  token: "token" as string | undefined,
  saveContact: vi.fn(async () => {}),
  exportPrivateFile: vi.fn(async () => {}),
  privateFile: vi.fn(async (path: string) => path),
  download: vi.fn(),
}));
vi.mock("../../core/app", () => ({
  device: { identity: { token: async () => phone.token } },
  privateFile: phone.privateFile,
  serverOrigin: "https://zorva.test",
}));
vi.mock("../../core/native/shell", () => ({ isNativeShell: () => phone.isShell }));
vi.mock("../../core/native/runtime", () => ({ ZorvaRuntime: phone }));
vi.mock("../../media/files/exportAttachment", () => phone);

const contact: ContactPayload = { type: "contact", name: "أبو سامر", phone: "+963 933" };
// Clears the recorded calls but leaves isShell and token as the last test left them.
beforeEach(() => vi.clearAllMocks());

test("the phone takes a contact as it is, and fetches an event's file itself for who is signed in", async () => {
  phone.isShell = true;
  await saveContact("7", contact);
  expect(phone.saveContact).toHaveBeenCalledExactlyOnceWith({ name: "أبو سامر", phone: "+963 933" });
  await saveCardFile("7", "ics");
  const url = "https://zorva.test/api/message-export/7.ics";
  const file = { url, idToken: "token", name: "Zorva-7.ics", action: "save" };
  expect(phone.exportPrivateFile).toHaveBeenCalledExactlyOnceWith(file);
  // Without a token the call rejects before the runtime is asked.
  phone.token = undefined;
  await expect(saveCardFile("7", "ics")).rejects.toThrow("سجّل الدخول لحفظ البطاقة.");
});

test("a browser downloads either as a file", async () => {
  phone.isShell = false;
  await saveContact("7", contact);
  await saveCardFile("8", "ics");
  expect(phone.download.mock.calls).toEqual([
    ["/api/message-export/7.vcf", "Zorva-7.vcf"],
    ["/api/message-export/8.ics", "Zorva-8.ics"],
  ]);
});
