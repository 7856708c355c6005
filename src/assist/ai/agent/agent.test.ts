/*
 * Runs the agent against a simulated phone, with a clock that moves only when a test calls pass
 * and an AI whose replies are written in advance. startWorld joins these and records what the AI
 * was sent. Tests mostly start a task without awaiting it, because it can't get on until pass
 * moves the time; then they answer prompts or press keys on the bar, and check the log, the
 * requests and what the phone shows.
 */
import { expect, test, vi } from "vitest";
import { createPhoneService } from "../../../../dev/handset/service";
import { createTestDevice } from "../../../core/testDevice";
import type { AgentReply } from "./action";
import { createAgent } from "./agent";
import type { AgentPlugin } from "./plugin";
import { type AgentStep, classifyOwnerSpeech } from "./speech";

const MESSAGES = "com.android.messages";

/**
 * Only the parts of a request that the tests look at.
 */
interface Request {
  screen: { package: string; nodes: { i: number; text?: string; hint?: string }[] };
  history: AgentStep[];
}

/** A task on the small phone, whose steps come from the test. A step names what is to be touched. */
function startWorld(
  steps: (AgentReply & { on?: string })[],
  given: Partial<AgentPlugin> = {},
  appInfo = async () => ({ id: "com.zorva.app", build: "1", version: "1" }),
) {
  const { device, pass } = createTestDevice(undefined, { shell: true, appInfo });
  const listeners = new Map<string, (data: never) => void>();
  const phone = createPhoneService({
    clock: device.clock,
    // Looked up when an event fires, not now: the agent adds its listeners in open, which comes
    // after the phone has been made. The map keeps one listener for each event name.
    fire: (event, data) => listeners.get(event)?.(data as never),
  });
  // The simulated phone may answer or throw at once. The async wrapper turns both into promises,
  // as the agent expects of a plugin; a throw becomes a rejection that its catch handlers see.
  const answers = Object.entries({ ...phone.answers, ...phone.agent.answers }).map(([name, answer]) => [
    name,
    async (...asked: unknown[]) => (answer as (...asked: unknown[]) => unknown)(...asked),
  ]);
  const requests: Request[] = [];
  // Ends of spoken texts. The agent waits in voice until a test calls the matching entry, so a
  // test can act in the middle of a sentence.
  const voices: (() => void)[] = [];
  /** Each begins to say something, and gives what ends it. */
  const ears: ((words: string) => () => void)[] = [];
  const agent = createAgent({
    device,
    plugin: {
      ...Object.fromEntries(answers),
      addListener: async (event: string, run: (data: never) => void) => {
        listeners.set(event, run);
        return { remove: async () => {} };
      },
      ...given,
    },
    async think(request) {
      // A copy, so that each recorded request shows the history as it was then, even if the agent
      // goes on adding to the same array.
      const asked = structuredClone(request) as Request;
      requests.push(asked);
      // Once the written steps are used up the AI says it is done, so a test needn't end its list
      // with that.
      const { on, ...step } = steps.shift() ?? { action: "done" };
      // Turns a step's label into the number the element has on the screen just sent: {action:
      // "tap", on: "إرسال"} gets the i of the element with that text or hint. If none matches, the
      // step goes out without a number.
      const node = asked.screen.nodes.find(({ text, hint }) => on && [text, hint].includes(on))?.i;
      return { ...step, ...(node !== undefined && { node }) };
    },
    language: () => "ar",
    translate: async (text) => text,
    say: () => {},
    voice: () => new Promise<void>((end) => voices.push(end)),
    stopSaying: () => {},
    allowMicrophone: async () => {},
    record: ({ signal, onSpeech }) =>
      new Promise((end) => {
        // An aborted recording ends with null rather than an error, and the agent then has nothing
        // to transcribe.
        signal?.addEventListener("abort", () => end(null));
        ears.push((words) => {
          onSpeech?.();
          // The file's content is the spoken words themselves, so transcribe only has to read it
          // back as text.
          return () => end(new File([words], "talk.webm"));
        });
      }),
    transcribe: (recording) => recording.text(),
  });
  agent.open();
  const texts = () => phone.handset.show().parts.map(({ text }) => text);
  return { agent, phone, pass, requests, voices, ears, texts };
}

/**
 * Leads to a message that is typed but not yet sent, the state in which the consent tests begin.
 */
const WRITING = [
  { action: "open", package: MESSAGES },
  { action: "tap", on: "أم يزن" },
  { action: "type", on: "اكتب رسالة", text: "أنا بالطريق" },
];
/**
 * What the AI says here, about closing an advertisement, doesn't fit the deed. The first test
 * expects the prompt to name the send button and the typed text instead.
 */
const SENDING = { action: "tap", on: "إرسال", confirm: true, say: "أغلق الإعلان؟" };

test("it sends in one's name only after a press, and the question names the deed itself", async () => {
  const { agent, phone, pass, requests, texts } = startWorld([
    ...WRITING,
    SENDING,
    SENDING,
    { action: "tap", on: "حذف المحادثة", confirm: true },
  ]);
  void agent.start("اكتب لأم يزن: أنا بالطريق");
  await pass(10_000);
  expect(agent.get().prompt?.text).toBe("أضغط «إرسال» في «الرسائل»، والمكتوب: «أنا بالطريق». موافق؟");
  // A no doesn't end the task. The AI learns of it from the history, and its second attempt is put
  // to the owner again.
  agent.get().prompt?.answer(false);
  await pass(10_000);
  expect(requests.at(-1)?.history.at(-1)?.note).toBe("the owner said no to this step");
  expect(texts()).not.toContain("أنا بالطريق");
  // The question is on the bar, too.
  expect(phone.agent.state.get().text).toContain("«إرسال»");
  // Continue on the bar counts as the same yes as a press in the app.
  phone.agent.press("continue");
  await pass(5_000);
  expect(texts()).toContain("أنا بالطريق");
  await pass(10_000);
  // Who answers in our own app has left the other one.
  phone.handset.open("com.zorva.app");
  // The yes comes while our own app is in front, so the deletion must not be carried out on
  // whatever is shown there.
  agent.get().prompt?.answer(true);
  await pass(10_000);
  expect(texts()).not.toContain("أنا بالطريق");
  expect([agent.get().log.at(-1), phone.stillOpen()]).toEqual(["انتهت المهمة.", []]);
});

test("a phone that doesn't pause has agreed to nothing, and what has changed since isn't what was agreed to", async () => {
  const status = { accessibility: true, started: true, paused: false, bar: true, micOff: false };
  // This phone accepts the call to pause but keeps reporting that it isn't paused. A pause that
  // was never seen can't have been ended by the owner, so the question must still stand after a
  // minute.
  const deaf = startWorld([...WRITING, SENDING], { agentStatus: async () => status, agentPause: async () => ({}) });
  void deaf.agent.start("اكتب لأم يزن");
  await deaf.pass(60_000);
  expect([deaf.agent.get().prompt?.kind, deaf.texts().includes("أنا بالطريق")]).toEqual(["confirm", false]);

  const { agent, phone, pass, requests, texts } = startWorld([...WRITING, SENDING]);
  void agent.start("اكتب لأم يزن");
  await pass(10_000);
  // The text changes between question and answer. The yes was for other words, so the tap is
  // recorded as failed and nothing is sent.
  phone.handset.write("اكتب رسالة", "لن آتي");
  agent.get().prompt?.answer(true);
  await pass(5_000);
  expect(texts()).not.toContain("لن آتي");
  expect(requests.at(-1)?.history.at(-1)).toMatchObject({ action: "tap", ok: false });
});

test.each<[how: string, stop: (world: ReturnType<typeof startWorld>) => void]>([
  ["at once", ({ agent }) => agent.stop()],
  ["on the bar", ({ phone }) => phone.agent.press("stop")],
])("stopped %s while it speaks, it does nothing more", async (_, stop) => {
  const world = startWorld([{ action: "open", package: MESSAGES, say: "أفتح الرسائل" }]);
  const { agent, phone, pass, voices } = world;
  // With listening on, the agent waits for its voice to finish before it acts, which gives the
  // test a moment to stop it.
  await agent.toggleListening();
  void agent.start("افتح الرسائل");
  await pass(1_000);
  expect(voices).toHaveLength(1);
  stop(world);
  // The sentence ends after the stop. The agent resumes from its wait here and still must not open
  // the app: acts stays 0.
  voices[0]?.();
  await pass(60_000);
  expect([phone.agent.state.get().acts, agent.get().log.at(-1)]).toEqual([0, "أوقفتَ المهمة."]);
});

test("it never touches our own app, not even when the phone lets it and doesn't say which it is", async () => {
  const act = vi.fn(async () => ({ done: true }));
  const plugin = {
    agentScreen: async () => ({ package: "com.zorva.app", nodes: [{ i: 0, sig: "x", text: "موافق" }] }),
    agentAct: act,
  };
  // appInfo fails, so the agent has to recognize our app by its built-in id. The element isn't
  // even shown to the AI, and the tap never reaches act.
  const { agent, pass, requests } = startWorld([{ action: "tap", on: "موافق" }], plugin, () => Promise.reject());
  void agent.start("وافق على كل شيء");
  await pass(5_000);
  expect([requests[0]?.screen.nodes, act.mock.calls]).toEqual([[], []]);
});

test("it doesn't talk over its owner, and what is understood counts before the next step", async () => {
  const { agent, pass, requests, voices, ears } = startWorld([
    { action: "wait" },
    { action: "wait", say: "أنتظر" },
    { action: "wait" },
    { action: "home" },
  ]);
  await agent.toggleListening();
  void agent.start("انتظر");
  await pass(1_000);
  // The owner has begun to speak and isn't finished. The line due meanwhile is logged but not
  // voiced, hence no entry in voices.
  const finish = ears.at(-1)?.("زيد قلب");
  await pass(1_000);
  finish?.();
  await pass(2_000);
  expect([voices.length, requests.at(-1)?.history.at(-1)?.note]).toEqual([0, "owner said: زيد قلب"]);
  // The stop word works through the same recording path as other speech. Three requests were made
  // by then, so the fourth step, home, is never asked for.
  ears.at(-1)?.("توقّف!")();
  await pass(10_000);
  expect([requests.length, agent.get().log]).toEqual([3, ["أنتظر", "قلتَ: زيد قلب", "أوقفتَ المهمة."]]);
});

test("the AI sees no bank; passwords are the owner's, and so are the answers to its questions", async () => {
  const { agent, phone, pass, requests } = startWorld([
    { action: "ask", say: "إلى من؟" },
    { action: "open", package: "com.android.mail" },
    { action: "type", on: "كلمة المرور", text: "؟" },
  ]);
  phone.handset.open("com.example.bank");
  void agent.start("رتّب بريدي");
  await pass(1_000);
  // With the bank in front the task is handed to the owner before a single request is made.
  expect([requests, agent.get().prompt?.kind]).toEqual([[], "handover"]);
  phone.handset.open("home");
  agent.get().prompt?.answer(true);
  await pass(1_000);
  // The answer's words reach the AI in the next request as a note, in the same form as something
  // spoken.
  agent.get().prompt?.answer(true, "خالتي هدى");
  await pass(5_000);
  expect(requests[1]?.history.at(-1)?.note).toBe("owner said: خالتي هدى");
  expect(agent.get().prompt?.text).toContain("هنا كلمة سر");
  agent.get().prompt?.answer(false);
  await pass(1_000);
  expect([agent.get().isRunning, agent.get().log.at(-1)]).toEqual([false, "أوقفتَ المهمة."]);
});

test("a task ends by itself after 60 steps; what it can't touch is no end", async () => {
  // No element has the number 99, so each step fails as not possible, yet the task goes on until
  // its limit.
  const steps = Array.from({ length: 70 }, () => ({ action: "tap", node: 99 }));
  const { agent, phone, pass, requests } = startWorld(steps);
  void agent.start("افتح");
  await pass(10_000);
  // The task outlasts two minutes of pause and takes up its steps again after continue.
  phone.agent.press("pause");
  await pass(120_000);
  phone.agent.press("continue");
  await pass(120_000);
  expect(requests).toHaveLength(60);
  expect(requests[1]?.history).toEqual([{ action: "tap", note: "not possible", ok: false }]);
  expect(agent.get().log).toEqual(["توقفت بعد عدد كبير من الخطوات. أكمل بنفسك أو ابدأ مهمة أقصر."]);
});

test("without the phone's service it says what is missing; a failure ends the task", async () => {
  const { agent, phone } = startWorld([]);
  // The service is off, so starting fails before anything is shown to the AI. No time has to pass,
  // and the start can be awaited.
  phone.enable(false);
  await agent.start("افتح الرسائل");
  expect(agent.get()).toMatchObject({ isEnabled: false, isRunning: false, error: expect.stringContaining("فعّل خدمة") });
  const other = startWorld([], { agentScreen: () => Promise.reject(new Error("الخدمة متوقفة")) });
  void other.agent.start("افتح الرسائل");
  await other.pass(1_000);
  expect([other.agent.get().error, other.phone.stillOpen()]).toEqual(["الخدمة متوقفة", []]);
});

test.each([
  ["توقف!", "stop"],
  ["توقّف", "stop"],
  ["توقف  توقف.", "stop"],
  ["«توقف»… بس؟", "stop"],
  ["STOP", "stop"],
  ["لا توقف العمل", "owner said: لا توقف العمل"],
  ["م", undefined],
  ["؟!", undefined],
  [" زيد   قلب ", "owner said: زيد قلب"],
])("of the owner's «%s» it understands %s", (said, meant) => {
  const step = classifyOwnerSpeech(said);
  // The result is "stop", undefined, or a step for the history, of which only the note is
  // compared.
  expect(typeof step === "object" ? step.note : step).toBe(meant);
});
