import { test } from "vitest";
import { createWorld } from "./world";

const message = { scope: "dm", scopeId: "user-ahmad~user-sara", text: "وصلت القهوة" };
const COFFEE = { call: { as: "ahmad", path: "/messages", body: message } };

test("a known person opens the built app and hears at once from others", async () => {
  const { open, control } = await createWorld();
  const sara = await open("sara");
  // Without the live connection the polls would bring it too, half a minute later.
  const live = sara.waitForEvent("websocket");
  await sara.reload();
  await live;
  await sara.getByRole("button", { name: "المحادثات" }).click();
  await sara.getByText("سعاد العلي").first().waitFor();

  await control(COFFEE);
  await sara.getByText("وصلت القهوة").waitFor({ timeout: 20_000 });
});

test("the home page shows what came while the phone had no network", async () => {
  const { open, control, connect } = await createWorld();
  const sara = await open("sara");
  await sara.getByText("أكمل من حيث توقفت").waitFor();
  await connect(sara, false);
  await control(COFFEE);
  await connect(sara, true);
  await sara.getByText("وصلت القهوة").waitFor();
});
