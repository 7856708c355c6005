import { describe, expect, it, vi } from "vitest";
import { createServer } from "../../core/server/server";
import { createStorage } from "../../core/storage/storage";
import { createTestDevice } from "../../core/testDevice";
import { createAssistant } from "./createAssistant";

interface Asked {
  path: string;
  body: Record<string, unknown>;
  answer(value: object, status?: number): void;
}

/** A phone whose questions to the AI wait until the test answers them. */
async function createWorld() {
  const asked: Asked[] = [];
  const memory = { notes: "", enabled: true, asked: true };
  const test = createTestDevice((url, { body }) => {
    const path = url.replace("https://app.test/api", "");
    const fields = typeof body === "string" ? JSON.parse(body) : {};
    const used = { chat: asked.filter(({ path }) => path === "/ai/chat").length };
    if (path === "/ai/plan") return Response.json({ label: "بلس", levels: ["fast", "smart"], limits: {}, used });
    if (fields.action === "get") return Response.json(memory);
    return new Promise<Response>((resolve) => {
      asked.push({ path, body: fields, answer: (value, status = 200) => resolve(Response.json(value, { status })) });
    });
  });
  const storage = createStorage(test.device);
  const server = createServer(test.device, storage, { origin: "https://app.test", publicOrigin: "" });
  const spoken: string[] = [];
  const transcribe = vi.fn(async (_: Blob) => "كم الساعة؟");
  const make = () =>
    createAssistant({
      device: test.device,
      storage,
      server,
      transcribe,
      shrink: async (picture) => picture,
      speaker: { speak: async (text) => void spoken.push(text), stop: () => {} },
      language: () => "ar",
      translate: async (text) => text,
    });
  const signIn = (user: string) => {
    test.phone.user = user;
    storage.setSessionIdentity(user);
  };
  const started = make();
  storage.whileSignedIn(started.start);
  signIn("sara");
  const close = started.open();
  await test.pass(0);
  const last = () => asked.at(-1) as Asked;
  const told = () => started.get().thread.map(({ content }) => content);
  const write = (text: string) => {
    started.type(text);
    void started.send();
    return test.pass(0);
  };
  /** The app is killed and started again. */
  const restart = async () => {
    const next = make();
    next.open();
    await test.pass(0);
    return next;
  };
  return { ...test, assistant: started, storage, asked, last, told, write, spoken, transcribe, signIn, close, restart };
}

const photo = new Blob(["jpeg"], { type: "image/jpeg" });

describe("a question", () => {
  it("goes out with the talk before it, and teaches the memory until that isn't wanted", async () => {
    const { assistant, write, last, told, pass } = await createWorld();
    await write("مرحبا");
    last().answer({ reply: "أهلاً" });
    await pass(0);
    expect(last()).toMatchObject({ path: "/ai/memory", body: { action: "learn", user: "مرحبا", reply: "أهلاً" } });
    await write("كيف الحال؟");
    expect(last().body).toEqual({
      level: "smart",
      lang: "ar",
      messages: [
        { role: "user", content: "مرحبا" },
        { role: "assistant", content: "أهلاً" },
        { role: "user", content: "كيف الحال؟" },
      ],
    });
    expect(told()).toEqual(["مرحبا", "أهلاً", "كيف الحال؟"]);
    expect(assistant.get()).toMatchObject({ isBusy: true, draft: "" });

    const question = last();
    void assistant.memory.enable(false);
    question.answer({ reply: "بخير" });
    await pass(0);
    expect(last().body).toEqual({ action: "toggle", enabled: false });
  });

  it("that failed keeps its photo, through a new start of the app, and can be sent again", async () => {
    const { assistant, write, last, asked, pass, restart } = await createWorld();
    await assistant.attach(photo);
    await write("لماذا تصفرّ؟");
    expect(last().path).toBe(`/ai/vision?lang=ar&q=${encodeURIComponent("لماذا تصفرّ؟")}`);
    last().answer({ error: "الخدمة متوقفة" }, 503);
    await pass(0);
    expect(assistant.get()).toMatchObject({ error: "الخدمة متوقفة", isBusy: false, photo: "" });

    const next = await restart();
    const [message] = next.get().thread;
    expect(message).toMatchObject({ content: "📷 لماذا تصفرّ؟" });
    void next.sendAgain(message as never);
    await pass(0);
    expect(asked).toHaveLength(2);
    last().answer({ reply: "من كثرة الماء" });
    await pass(0);
    expect(next.get().thread).toEqual([
      { role: "user", content: "📷 لماذا تصفرّ؟" },
      { role: "assistant", content: "من كثرة الماء" },
    ]);
  });

  it("takes as long as it takes, but not for ever", async () => {
    const { assistant, write, pass } = await createWorld();
    await write("سؤال صعب");
    await pass(119_000);
    expect(assistant.get().isBusy).toBe(true);
    await pass(2_000);
    expect(assistant.get()).toMatchObject({ isBusy: false, error: "تأخر الرد. تحقق من الشبكة وأعد المحاولة." });
  });

  it("is never cut: what is too long stays where it is written", async () => {
    const { assistant, write, asked } = await createWorld();
    await write("س".repeat(2_001));
    expect(asked).toHaveLength(0);
    expect(assistant.get().draft).toHaveLength(2_001);
    await assistant.attach(photo);
    await write("س".repeat(1_601));
    expect(asked).toHaveLength(0);
  });
});

describe("a late answer", () => {
  it("doesn't bring back a talk that was cleared", async () => {
    const { assistant, write, last, told, pass, restart } = await createWorld();
    await write("قديم");
    await assistant.clear();
    last().answer({ reply: "متأخر" });
    await pass(0);
    expect(told()).toEqual([]);
    expect(assistant.get().isBusy).toBe(false);
    expect(assistant.plan.get().answer?.used.chat).toBe(1);
    expect((await restart()).get().thread).toEqual([]);
  });

  it("never reaches the next account, its memory or its ears", async () => {
    const world = await createWorld();
    const { assistant, write, last, asked, spoken, told, pass, storage, signIn, cache } = world;
    assistant.setAloud(true);
    await write("سر");
    const question = last();
    await storage.wipeLocalSession();
    signIn("omar");
    assistant.open();
    question.answer({ reply: "جواب السر" });
    await pass(0);
    expect([told(), spoken, asked.length]).toEqual([[], [], 1]);
    expect(JSON.stringify([...cache.values()])).not.toContain("سر");
  });
});

describe("a voice note", () => {
  it("joins what is written, whole, and is kept when it can't become a text yet", async () => {
    const { assistant, transcribe, restart } = await createWorld();
    const draft = "س".repeat(2_500);
    assistant.type(draft);
    transcribe.mockRejectedValueOnce(new Error("لا شبكة"));
    await assistant.hear(new Blob(["said"], { type: "audio/webm" }));
    expect(assistant.get()).toMatchObject({ draft, error: "لا شبكة", notes: [{ hasFailed: true }] });

    await assistant.hearAgain();
    expect(assistant.get()).toMatchObject({ draft: `${draft} كم الساعة؟`, notes: [] });
    expect(await transcribe.mock.lastCall?.[0].text()).toBe("said");
    expect((await restart()).get().notes).toEqual([]);
  });

  it("is sent at once while replies are spoken, and goes to the draft while another question waits", async () => {
    const { assistant, write, last, asked, spoken, pass } = await createWorld();
    assistant.setAloud(true);
    assistant.type("أكتب الآن");
    await assistant.attach(photo);
    await assistant.hear(new Blob());
    await pass(0);
    expect(last()).toMatchObject({ path: "/ai/chat", body: { messages: [{ content: "كم الساعة؟" }] } });
    expect(assistant.get()).toMatchObject({ draft: "أكتب الآن", photo: expect.stringMatching(/./) });

    await assistant.hear(new Blob());
    expect(assistant.get().draft).toBe("أكتب الآن كم الساعة؟");
    last().answer({ reply: "الثالثة" });
    await pass(0);
    expect(spoken).toEqual(["الثالثة"]);
    assistant.detach();
    await write("");
    expect(asked.filter(({ path }) => path === "/ai/chat")).toHaveLength(1);
  });
});

it("what is asked aloud waits for the question before it", async () => {
  const { assistant, write, last, asked, pass } = await createWorld();
  await write("أولاً");
  const reply = assistant.askAloud("ثانياً");
  await pass(0);
  expect(asked).toHaveLength(1);
  last().answer({ reply: "واحد" });
  await pass(0);
  asked
    .find(({ path, body }) => path === "/ai/chat" && JSON.stringify(body).includes("ثانياً"))
    ?.answer({ reply: "اثنان" });
  expect(await reply).toBe("اثنان");
});

it("a beginning of a question takes nothing that was written", async () => {
  const { assistant } = await createWorld();
  const { STARTER_PROMPTS } = await import("./choices");
  const [letter, answer] = STARTER_PROMPTS;
  assistant.type("وصلني هذا");
  await assistant.begin(answer as never);
  expect(assistant.get().draft).toBe("ساعدني أرد على هذه الرسالة بأسلوب مهذب وواضح:\nوصلني هذا");
  await assistant.begin(letter as never);
  expect(assistant.get().draft).toBe("اكتب لي رسالة قصيرة ولطيفة إلى: … أقول فيها: …\nوصلني هذا");
});

it("a locked level says so and changes nothing", async () => {
  const { assistant } = await createWorld();
  assistant.chooseLevel("deep");
  expect(assistant.get()).toMatchObject({
    level: "smart",
    error: expect.stringContaining("«عميق» ضمن الباقات المدفوعة"),
  });
  assistant.chooseLevel("fast");
  expect(assistant.get()).toMatchObject({ level: "fast", error: "" });
});
