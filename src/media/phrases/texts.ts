// nothing here is translated: what the recorded phrases say, in each language

export type PhraseLanguage = "ar" | "en" | "tr" | "fr";
/**
 * With `satisfies`, a phrase that lacks one of the four languages doesn't compile, while the keys
 * keep their exact names; `PHRASE_TEXTS` also lets Arabic stand alone. Key and language together
 * name the recording: `hello` in `en` is looked up as `clips/hello.en.ogg`. A key can therefore
 * only be renamed together with its files, since a recording that isn't found becomes an empty
 * string and raises no error. The text is shown and searched for apart from the sound, so new
 * wording needs a new recording, or people will read one thing and hear another.
 */
type Texts = Record<PhraseLanguage, string>;

/** The first four are offered in calls; the others belong to the preview of a voice secretary. */
export const PHRASE_TEXTS = {
  hello: { ar: "مرحباً.", en: "Hello.", tr: "Merhaba.", fr: "Bonjour." },
  thanks: { ar: "شكراً لك.", en: "Thank you.", tr: "Teşekkür ederim.", fr: "Merci." },
  later: {
    ar: "أستطيع التحدث لاحقاً.",
    en: "I can talk later.",
    tr: "Daha sonra konuşabilirim.",
    fr: "Je peux parler plus tard.",
  },
  repeat: {
    ar: "هل يمكنك إعادة الجملة؟",
    en: "Can you repeat that?",
    tr: "Tekrar eder misiniz?",
    fr: "Pouvez-vous répéter ?",
  },
  secretary: { ar: "مرحباً، أنا مساعد اصطناعي. لا أسجل هذه المكالمة. يمكنك ترك سبب الاتصال." },
  callback: { ar: "المتصل بيطلب معاودة الاتصال." },
  question: { ar: "المتصل عنده سؤال." },
  appointment: { ar: "المتصل بدّه ينسّق موعد." },
  morning: { ar: "الوقت المقترح بكرا الصبح." },
  evening: { ar: "الوقت المقترح هالمسا." },
  "no-time": { ar: "ما حدّد وقت." },
} satisfies Record<string, Texts | { ar: string }>;

/** All of these are offered in calls, in this order. */
export const EXTRA_PHRASE_TEXTS = {
  cantTalk: {
    ar: "ما بقدر أحكي هلأ.",
    en: "I cannot talk right now.",
    tr: "Şu anda konuşamıyorum.",
    fr: "Je ne peux pas parler maintenant.",
  },
  canHear: { ar: "أنا عم اسمعك.", en: "I can hear you.", tr: "Seni duyabiliyorum.", fr: "Je vous entends." },
  cantHear: {
    ar: "ما عم اسمعك منيح.",
    en: "I cannot hear you well.",
    tr: "Seni iyi duyamıyorum.",
    fr: "Je vous entends mal.",
  },
  yes: { ar: "نعم.", en: "Yes.", tr: "Evet.", fr: "Oui." },
  no: { ar: "لا.", en: "No.", tr: "Hayır.", fr: "Non." },
  wait: {
    ar: "لحظة من فضلك.",
    en: "One moment, please.",
    tr: "Bir dakika lütfen.",
    fr: "Un instant, s'il vous plaît.",
  },
  write: { ar: "اكتبلي رسالة.", en: "Please write to me.", tr: "Bana mesaj yaz.", fr: "Écrivez-moi." },
  goodbye: { ar: "مع السلامة.", en: "Goodbye.", tr: "Hoşça kal.", fr: "Au revoir." },
} satisfies Record<string, Texts>;
