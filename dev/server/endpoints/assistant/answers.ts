import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { memories } from "./memory";
import { checkLevel, spend } from "./plan";

type Texts = [arabic: string, english: string, turkish: string];

const inLanguage = ({ text }: Call, [arabic, english, turkish]: Texts) =>
  ({ en: english, tr: turkish })[text("lang")] ?? arabic;

/** Who asks for one of these gets an answer that could be real. */
const SUBJECTS: [about: RegExp, answer: Texts][] = [
  [
    /مجد+ّ?رة|lentil|mercimek/i,
    [
      "بكاسة ونص عدس وكاسة برغل خشن بتكفي أربعة.\n\n1. اسلق العدس 20 دقيقة حتى يطرى.\n2. قلّب بصلتين بالزيت حتى يصيروا بنّي غامق.\n3. ضيف البرغل والملح والكمّون مع كاستين مي، وغطّيه 15 دقيقة على نار هادية.",
      "A cup and a half of lentils and a cup of coarse bulgur feed four.\n\n1. Boil the lentils for 20 minutes.\n2. Fry two onions until dark brown.\n3. Add bulgur, salt, cumin and two cups of water; cover for 15 minutes on low heat.",
      "Bir buçuk bardak mercimek ve bir bardak bulgur dört kişiye yeter.\n\n1. Mercimeği 20 dakika haşla.\n2. İki soğanı koyulaşana dek kavur.\n3. Bulgur, tuz, kimyon ve iki bardak su ekle; kısık ateşte 15 dakika pişir.",
    ],
  ],
  [
    /بايثون|python/i,
    [
      "تحوّل الدالة التاريخين ثم تطرح أحدهما من الآخر:\n```python\nfrom datetime import date\n\ndef days_between(a: str, b: str) -> int:\n    return abs((date.fromisoformat(b) - date.fromisoformat(a)).days)\n```\nوتعطيك عدد الأيام بينهما.",
      "The function reads both dates and subtracts one from the other:\n```python\nfrom datetime import date\n\ndef days_between(a: str, b: str) -> int:\n    return abs((date.fromisoformat(b) - date.fromisoformat(a)).days)\n```\nIt gives the days between them.",
      "İşlev iki tarihi okur ve birini diğerinden çıkarır:\n```python\nfrom datetime import date\n\ndef days_between(a: str, b: str) -> int:\n    return abs((date.fromisoformat(b) - date.fromisoformat(a)).days)\n```\nAradaki gün sayısını verir.",
    ],
  ],
];

const STAND_IN: Texts = [
  "أنا بديل للتجربة، ولا أعرف الجواب الحقيقي.",
  "I'm a stand-in for trying things out, and don't know the real answer.",
  "Ben deneme amaçlı bir vekilim, gerçek yanıtı bilmiyorum.",
];
const KNOWN: Texts = ["أعرف عنك:", "I know about you:", "Senin hakkında bildiklerim:"];
const SEEN: Texts = ["وصلتني صورتك.", "I got your picture.", "Resmin geldi."];
const HEARD: Texts = ["مرحبا، ماذا تستطيع أن تفعل؟", "Hello, what can you do?", "Merhaba, neler yapabilirsin?"];

export const endpoints: Endpoints = {
  "POST /ai/chat": (call) => {
    checkLevel(call);
    const messages = call.field("messages") as { role: string; content: string }[];
    const question = messages.at(-1)?.content ?? refuse(400, "اكتب سؤالك أولاً.", "empty");
    spend(call, "chat");
    const subject = SUBJECTS.find(([about]) => about.test(question));
    if (subject) return { reply: inLanguage(call, subject[1]) };
    const { enabled, notes } = memories(call.me);
    const known = enabled && notes ? `\n\n${inLanguage(call, KNOWN)}\n${notes}` : "";
    return { reply: `${inLanguage(call, STAND_IN)} (${call.text("level")}, ${messages.length})${known}` };
  },

  "POST /ai/vision": (call) => {
    const [first, second] = call.body;
    if (first !== 0xff || second !== 0xd8) refuse(415, "هذه الصورة لا تُقرأ.", "picture");
    spend(call, "chat");
    const question = call.text("q");
    return { reply: [inLanguage(call, SEEN), question && `«${question}»`, inLanguage(call, STAND_IN)].join(" ") };
  },

  // A test says with `next` what was said.
  "POST /ai/transcribe": (call) => ({ text: call.body.length > 0 ? inLanguage(call, HEARD) : "" }),
};

export const sentences: Sentence[] = [
  ["اكتب سؤالك أولاً.", "Write your question first.", "Önce sorunu yaz."],
  ["هذه الصورة لا تُقرأ.", "This picture can't be read.", "Bu resim okunamıyor."],
];
