/*
 * Drives the simulated phone service through two long stories, one of a remote helper and one of
 * the agent, and checks what is refused, which events are fired and how it ends. Both start from
 * startPhone, which collects the fired events in news. The steps build on one another: later
 * expectations depend on the page, the permissions and the typed text that earlier steps left
 * behind.
 */
import { expect, test } from "vitest";
import { createTestDevice } from "../../src/core/testDevice";
import { createPhoneService } from "./service";

function startPhone() {
  const news: [event: string, data?: object][] = [];
  const phone = createPhoneService({ clock: createTestDevice().device.clock, fire: (...one) => void news.push(one) });
  const tap = (name: string) => {
    const part = phone.handset.show().parts.find(({ text }) => text === name);
    if (!part) throw new Error(`There is no ${name}.`);
    // Goes through perform, so the service's refusals apply to it as well. 0.01 below the top is
    // well inside a part's height of 0.068.
    return phone.answers.perform({ kind: "tap", x: 0.5, y: part.top + 0.01 });
  };
  return { ...phone, news, tap };
}

test("who helps from afar writes a message, but never touches our own app or what is the owner's alone", () => {
  const { answers, handset, visit, tap, news, stillOpen, stop } = startPhone();
  expect(answers.perform({ kind: "back" })).toEqual({ done: false, reason: "control-off" });
  // Control needs a session, so switching it on before begin throws.
  expect(() => answers.setControl({ on: true })).toThrow();
  answers.begin({ scope: "device", pkg: "", control: true });
  answers.setControl({ on: true });
  expect(answers.perform({ kind: "home" })).toEqual({ done: false, reason: "own-app" });
  handset.open("home");
  // The pause is still empty; the event is fired because our own app was left while the session
  // was armed.
  expect(news).toEqual([["gate", { paused: "" }]]);

  for (const name of ["الرسائل", "أم يزن", "اكتب رسالة"]) tap(name);
  answers.perform({ kind: "text", text: "أنا بالطريق" });
  tap("إرسال");
  expect(handset.show().parts[0]?.text).toBe("أنا بالطريق");

  visit("password");
  expect(answers.perform({ kind: "back" }).reason).toBe("password");
  answers.setHelperTypes({ on: true });
  tap("كلمة المرور");
  answers.perform({ kind: "text", text: "ياسمين" });
  tap("دخول");
  // Permission to type lifts the pause for passwords, but the code page has a secret of its own
  // and pauses again.
  expect(news.at(-1)).toEqual(["gate", { paused: "handover:otp" }]);
  expect(answers.handoverDone()).toEqual({ done: true });
  expect(answers.perform({ kind: "back" }).done).toBe(true);
  visit("handover:bank");
  // The bank can't be released this way; it stays paused while it is in front.
  expect(answers.handoverDone()).toEqual({ done: false });

  expect(stillOpen()).toEqual(["protection", "control", "typing"]);
  stop("owner");
  expect([stillOpen(), news.at(-1)]).toEqual([[], ["ended", { reason: "owner" }]]);
});

test("the agent reads no password and no bank, and nothing that has changed is touched", () => {
  const { agent, handset, enable, news } = startPhone();
  const { agentStart, agentScreen, agentAct } = agent.answers;
  expect(agentScreen()).toEqual({ reason: "inactive" });
  agentStart({ text: "" });
  expect(agentScreen().nodes).toEqual([]);
  expect(agentAct({ kind: "open", package: "com.example.bank" }).reason).toBe("money-app");
  handset.open("com.example.bank");
  expect(agentScreen()).toMatchObject({ nodes: [], reason: "money-app" });

  handset.open("com.android.mail");
  // Written straight into the handset, past the agent, so that there is a typed password to look
  // for.
  handset.write("كلمة المرور", "ياسمين");
  expect(JSON.stringify(agentScreen())).not.toContain("ياسمين");
  // Taken from the mail page, so the signature no longer fits once messages is in front.
  const { i: node, sig } = agentScreen().nodes?.[0] ?? { i: -1 };
  handset.open("com.android.messages");
  expect(agentAct({ kind: "tap", node, sig }).reason).toBe("changed");
  agent.press("pause");
  expect(agentAct({ kind: "home" }).reason).toBe("paused");
  enable(false);
  // No "gate" or "ended" appears, since no helper session was armed.
  expect([agentAct({ kind: "home" }).reason, news.map(([event]) => event)]).toEqual([
    "inactive",
    ["agentBar", "agentEnded", "service"],
  ]);
});
