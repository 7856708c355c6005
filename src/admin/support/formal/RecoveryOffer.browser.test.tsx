/*
 * Checks that a recovery build from the server's own origin reaches the native installer with the
 * person's token, and that one from another origin doesn't get there. The native side is mocked,
 * so the component's own checks can run in a browser.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { device, serverOrigin } from "../../../core/app";
import { show } from "../../../ui/testScreen";
import { RecoveryOffer } from "./RecoveryOffer";

/**
 * Hoisted because vi.mock factories run before ordinary constants of this module exist.
 */
const phone = vi.hoisted(() => ({ installUpdate: vi.fn(async () => ({ status: "prompt" })) }));
vi.mock("../../../core/native/runtime", () => ({ ZorvaRuntime: phone }));
vi.mock("../../../core/native/shell", async (original) => ({ ...(await original()), isNativeShell: () => true }));

test.each([
  ["/download/8.apk", true],
  ["https://elsewhere.test/8.apk", false],
])("the person's token goes along to %s: %s", async (url, goes) => {
  vi.spyOn(device.identity, "token").mockResolvedValue("token");
  const done = vi.fn();
  const build = { url, sha256: "", version_code: 8, size: 1, version: "2" };
  // Reports success and failure alike to done, so the test can wait for the refused case too.
  const perform = ({ run }: { run(): Promise<string> }) =>
    run()
      .then(done, done)
      .then(() => true);
  phone.installUpdate.mockClear();
  show(<RecoveryOffer build={build} busy={false} perform={perform} />);
  await page.getByRole("button", { name: "تنزيل وتثبيت الإصلاح" }).click();
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  const asked = expect.objectContaining({ url: serverOrigin + url, idToken: "token" });
  expect(phone.installUpdate.mock.calls).toEqual(goes ? [[asked]] : []);
});
