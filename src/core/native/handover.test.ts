/*
 * Runs `createHandover` against a made-up phone, with a `Map` as storage and mocks for the server
 * call, shared content and events. The tests follow the push token from registration to sign-out,
 * then what counts as a launch target, how shared content is tidied, and when the app looks for
 * it. Each test builds its own phone, so no token or mock answer passes from one to the next.
 */
import { expect, it, vi } from "vitest";
import { createHandover } from "./handover";
import type { SharedIntoApp } from "./runtime";

function createPhone() {
  const stored = new Map<string, string>();
  const phone = {
    stored,
    api: vi.fn(async (_path: string, _body: unknown): Promise<unknown> => ({})),
    takeShared: vi.fn(async (): Promise<SharedIntoApp> => ({})),
    launch: {},
    emit: vi.fn(() => true),
    // Does nothing until `watchSharedContent` subscribes; `onVisibility` then puts the real
    // callback here, so a test can play leaving and returning.
    show: (_visible: boolean) => {},
  };
  const handover = createHandover({
    runtime: {
      pushToken: async () => ({ token: "t1" }),
      // Read at the time of the call, so a test may replace `phone.launch` after the handover is
      // made. `takeShared` is handed over as it is: change its answers, not the property.
      takeLaunchTarget: async () => phone.launch,
      takeShared: phone.takeShared,
    },
    api: phone.api,
    storage: {
      getItem: (key) => stored.get(key) ?? null,
      setItem: (key, value) => stored.set(key, value),
      removeItem: (key) => stored.delete(key),
    },
    page: {
      onVisibility(run) {
        phone.show = run;
        return () => {};
      },
    },
    events: { emit: phone.emit },
    fileUrl: (address) => address.replace("file://", "https://localhost/_file_"),
  });
  return { phone, ...handover };
}

it("registers the push token, and takes it back at sign-out even when the server refuses", async () => {
  const { phone, registerPushToken, unregisterPushToken } = createPhone();
  await unregisterPushToken();
  expect(phone.api).not.toHaveBeenCalled();

  expect(await registerPushToken(() => {})).toBe(true);
  expect(phone.stored.get("zorva2.push.token")).toBe("t1");
  // Stays in force for the rest of the test: the sign-out still clears the stored token, and the
  // last registration answers false.
  phone.api.mockRejectedValue(new Error("down"));
  await unregisterPushToken();
  expect(phone.api.mock.calls).toEqual([
    ["/push", { action: "register", token: "t1" }],
    ["/push", { action: "unregister", token: "t1" }],
  ]);
  expect(phone.stored.size).toBe(0);
  expect(await registerPushToken(() => {})).toBe(false);
});

it("takes back a registration that was still on its way at sign-out", async () => {
  const { phone, registerPushToken, unregisterPushToken } = createPhone();
  let answer = () => {};
  phone.api.mockReturnValueOnce(new Promise<void>((resolve) => (answer = resolve)));
  const registered = registerPushToken(() => {});
  // `registerPushToken` awaits the token before it calls the server. Signing out sooner would wait
  // for nothing, find no stored token and send no "unregister".
  await vi.waitFor(() => expect(phone.api).toHaveBeenCalled());
  const gone = unregisterPushToken();
  answer();
  await Promise.all([registered, gone]);
  expect(phone.api.mock.lastCall).toEqual(["/push", { action: "unregister", token: "t1" }]);
  expect(phone.stored.size).toBe(0);
});

it.each([
  [{ call: "c1", answer: true }, true],
  [{ scope: "dm", id: "u1" }, true],
  [{ scope: "dm" }, false],
  [{}, false],
])("a launch by %j counts: %s", async (launch, counts) => {
  const { phone, readLaunchTarget } = createPhone();
  phone.launch = launch;
  expect(await readLaunchTarget()).toEqual(counts ? launch : null);
});

// Files without a path are dropped, and content with nothing left becomes null. In the last row
// the empty text turns into undefined, which `toEqual` treats as absent, and the nameless file is
// called "shared".
it.each([
  [{ files: [{ path: "" }] }, null],
  [{ subject: "Hi" }, { subject: "Hi", files: [] }],
  [
    { text: "", files: [{ path: "/data/a.jpg", mime: "image/jpeg", size: 3 }, { name: "b" }] },
    { files: [{ name: "shared", mime: "image/jpeg", size: 3, src: "https://localhost/_file_/data/a.jpg" }] },
  ],
])("shared %j arrives as %j", async (shared, content) => {
  const { phone, takeSharedContent } = createPhone();
  phone.takeShared.mockResolvedValue(shared);
  expect(await takeSharedContent()).toEqual(content);
});

it("looks for shared content at each return, one look at a time", async () => {
  const { phone, watchSharedContent } = createPhone();
  let arrive = (_: SharedIntoApp) => {};
  phone.takeShared.mockReturnValueOnce(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  watchSharedContent();
  phone.show(true);
  // Neither call starts a look: the first comes while one is under way, the second reports a
  // hidden page.
  phone.show(false);
  expect(phone.takeShared).toHaveBeenCalledTimes(1);
  arrive({ text: "Hi" });
  // The event is sent after the look has ended, so the next return is free to start another.
  await vi.waitFor(() => expect(phone.emit).toHaveBeenCalledWith("shared", { text: "Hi", files: [] }));
  phone.show(true);
  expect(phone.takeShared).toHaveBeenCalledTimes(2);
});
