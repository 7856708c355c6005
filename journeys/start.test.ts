import { test } from "vitest";
import { createWorld } from "./world";

test("a known person opens the built app and hears at once from others", async () => {
  const { open, control } = await createWorld();
  const sara = await open("sara");
  // Without the live connection the polls would bring it too, only later.
  const live = sara.waitForEvent("websocket");
  await sara.reload();
  await live;
  await sara.getByRole("button", { name: "المحادثات" }).click();
  await sara.getByText("سعاد العلي").first().waitFor();

  const message = { scope: "dm", scopeId: "user-ahmad~user-sara", text: "وصلت القهوة" };
  await control({ call: { as: "ahmad", path: "/messages", body: message } });
  await sara.getByText("وصلت القهوة").waitFor({ timeout: 5000 });
});
