export type ToneKind = "call" | "message";

/** The chosen tones. Each is "default", "silent", the id of one of `TONES`, or "device:" and a sound's address. */
export interface TonePrefs {
  call: string;
  message: string;
  /** by account id; only who has a tone of their own */
  people: Record<string, Partial<Record<ToneKind, string>>>;
  /** what the phone called the sounds that were once chosen from it */
  titles: Record<string, string>;
}

interface Tone {
  id: string;
  name: string;
  hint: string;
  /** the list that shows it first; it may be chosen for both */
  group: ToneKind;
}

export const DEFAULT_TONES: Readonly<TonePrefs> = { call: "default", message: "default", people: {}, titles: {} };

const tone = (group: ToneKind, id: string, name: string, hint: string): Tone => ({ id, name, hint, group });

export const TONES: readonly Tone[] = [
  tone("call", "rast_oud", "راست — عود", "مقام راست"),
  tone("call", "bayati_qanun", "بيّاتي — قانون", "مقام بيّاتي"),
  tone("call", "hijaz_oud", "حجاز — عود", "مقام حجاز"),
  tone("call", "saba_ney", "صبا — ناي", "مقام صبا"),
  tone("call", "nahawand_qanun", "نهاوند — قانون", "مقام نهاوند"),
  tone("call", "kurd_oud", "كرد — عود", "مقام كرد"),
  tone("call", "ajam_bells", "عجم — أجراس", "مقام عجم"),
  tone("call", "rast_ney", "راست — ناي", "مقام راست"),
  tone("call", "hijaz_qanun", "حجاز — قانون", "مقام حجاز"),
  tone("call", "bayati_oud", "بيّاتي — عود", "مقام بيّاتي"),
  tone("call", "classic", "رنين الهاتف القديم", "رنين كلاسيكي"),
  tone("call", "crystal_call", "كريستال", "هادئة وواضحة"),
  tone("message", "drop", "قطرة", "قصيرة"),
  tone("message", "ney_short", "ناي قصير", "مقام راست"),
  tone("message", "oud_short", "عود قصير", "مقام حجاز"),
  tone("message", "qanun_short", "قانون قصير", "مقام بيّاتي"),
  tone("message", "bell_short", "جرس", "مقام عجم"),
  tone("message", "pop", "نقرة", "مرحة"),
  tone("message", "crystal_soft", "كريستال ناعم", "هادئة"),
  tone("message", "saba_short", "صبا قصير", "مقام صبا"),
];

export const isDeviceTone = (spec: string): boolean => spec.startsWith("device:");

export function toneLabel(
  spec: string | undefined,
  { titles }: Pick<TonePrefs, "titles">,
  fallback = "افتراضي الجهاز",
): string {
  if (spec === "silent") return "بدون صوت";
  if (spec && isDeviceTone(spec)) return titles[spec] || "نغمة من الجهاز";
  return TONES.find(({ id }) => id === spec)?.name ?? fallback;
}

export interface ToneChoice {
  kind: ToneKind;
  spec: string;
  /** the phone's own name for the sound */
  title?: string | undefined;
  /** for one person only */
  personId?: string | undefined;
}

/** The record after a choice. For one person "default" is no choice: the tone for everyone holds. */
export function chooseTone(prefs: TonePrefs, { kind, spec, title, personId }: ToneChoice): TonePrefs {
  const titles = title ? { ...prefs.titles, [spec]: title } : prefs.titles;
  if (!personId) return { ...prefs, titles, [kind]: spec };
  const { [kind]: _, ...others } = prefs.people[personId] ?? {};
  const own = spec === "default" ? others : { ...others, [kind]: spec };
  const { people } = forgetPerson(prefs, personId);
  return { ...prefs, titles, people: Object.keys(own).length > 0 ? { ...people, [personId]: own } : people };
}

export function forgetPerson(prefs: TonePrefs, personId: string): TonePrefs {
  const { [personId]: _, ...people } = prefs.people;
  return { ...prefs, people };
}
