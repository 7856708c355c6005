/*
 * Holds what people have said to each other, as plain data: private chats, groups, and a stock of
 * everyday phrases to fill long chats with. Times are minutes before the moment of seeding, so no
 * line needs a date. town.ts turns each talk into a chat, putting repeated phrases before a
 * group's own lines where it asks for them, and crowd.ts builds its chats and tickets from the
 * same phrases. People appear by user name, which has to exist in people.ts.
 */
import type { MessagePayload } from "../../../src/core/records";
import { EVENING_TOKEN, FILMS_ORIGIN } from "../../films/films";

/** One message: who, how many minutes ago, what, and what else there is to it. */
export type Line = [who: string, ago: number, text: string, more?: More];

/**
 * Whatever a line has beyond author, time and text. Because a reply counts upwards from its own
 * line, it stays right when phrases are put before the talk, but a line inserted between the two
 * shifts it. Omar's last line in "group-hara" has 3, which leads past Ahmad and Tariq to Yazan.
 */
export interface More {
  /** answers the message that many lines above */
  reply?: number;
  /**
   * From user name to emoji, so a person has at most one reaction to a message.
   */
  reactions?: Record<string, string>;
  /**
   * A key in files.ts, such as "voice-1". The text beside it may be empty, or go with the file, as
   * with the photo of the Corniche.
   */
  file?: string;
  /**
   * For calls, polls and events. The lines here that have one leave their text empty.
   */
  payload?: MessagePayload;
  /**
   * This and the flags below can be true or missing, never false.
   */
  pinned?: true;
  edited?: true;
  /**
   * The line stays in the list with its author and time, so that the replies after it still count
   * correctly.
   */
  deleted?: true;
  forwarded?: true;
}

/**
 * Lines run from the oldest to the newest. town.ts relies on that: it takes the first line's time
 * as the beginning of a group's talk.
 */
export interface Talk {
  lines: Line[];
  /** how many of the last messages a person hasn't read */
  unread?: Record<string, number>;
}

/**
 * In minutes, like the second place of a line, and not in milliseconds like the spans that
 * people.ts uses. `2 * DAY - 30` is 2,850 minutes ago, half an hour after a line at `2 * DAY`.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

/** Private chats, by the two user names. */
export const privateTalks: Record<string, Talk> = {
  "ahmad sara": {
    unread: { sara: 2, ahmad: 0 },
    lines: [
      ["ahmad", 3 * DAY + 40, "صباح الخير سارة، خلصتِ تصميم الشعار؟"],
      ["sara", 3 * DAY + 31, "صباح النور! تقريباً، باقي الألوان."],
      ["sara", 3 * DAY + 30, "ميّال أكتر للأحمر ولا الأزرق؟"],
      ["ahmad", 3 * DAY + 22, "الأحمر، بلا تردد 😄", { reply: 1, reactions: { sara: "😂" } }],
      ["ahmad", 2 * DAY + 4 * HOUR, "", { payload: { type: "call", mode: "audio", outcome: "missed" } }],
      [
        "ahmad",
        2 * DAY + 3 * HOUR,
        "جربت النسخة الجديدة على الموبايل القديم. الـ scroll صار smooth جداً، بس الـ keyboard لسه بيغطي آخر رسالة.",
      ],
      ["sara", 2 * DAY + 2 * HOUR, "منيح إنك لاحظت. بشوفها الليلة."],
      ["sara", 2 * DAY + 50, "انحلّت ✅", { reactions: { ahmad: "👏" } }],
      ["ahmad", DAY + 5 * HOUR, "بكرا العصر عالكورنيش؟ ليلى وعمر جايين."],
      ["sara", DAY + 4 * HOUR + 50, "أكيد! الموعد هون: https://maps.example.com/corniche", { pinned: true }],
      ["ahmad", 128, "وينكم؟"],
      ["sara", 125, "وصلنا عالكورنيش قبل شوي"],
      ["sara", 124, "شوف لون السما الليلة", { file: "photo-corniche", reactions: { ahmad: "❤️" } }],
      ["ahmad", 120, "يا سلام! نص ساعة وبوصل", { reply: 1 }],
      ["ahmad", 120, "أجيب معي قهوة؟"],
      ["sara", 117, "", { file: "voice-1" }],
      ["ahmad", 116, "تكرم عينك، أربعة سادة"],
      [
        "ahmad",
        14,
        "على فكرة، فكّرت بكلامك عن المشروع طول الطريق. أظن لازم نبدأ بأصغر شي ينفع الناس، ونتركه بين إيديهم أسبوع كامل قبل ما نضيف أي شي جديد. كل مرة منكبّر الفكرة قبل ما نجربها، وبالآخر منتعب وما منوصل. شو رأيك نقعد بكرا ساعة ونكتب أول ثلاث شاشات بس؟",
      ],
      ["ahmad", 12, "وخلّي ليلى تجي كمان 🌿"],
    ],
  },
  "layla sara": {
    unread: { sara: 0, layla: 1 },
    lines: [
      ["layla", 4 * DAY, "هاي حبيبتي، كيفك؟"],
      ["sara", 4 * DAY - 10, "تمام الحمد لله، وإنتِ؟"],
      ["layla", 3 * DAY, "", { payload: { type: "call", mode: "video", outcome: "completed", duration: 1265 } }],
      ["layla", DAY + 200, "بتعرفي شو؟ افتتاح المهرجان يوم الجمعة https://news.example.com/jasmine"],
      ["sara", DAY + 190, "لازم نروح!", { reply: 1 }],
      ["layla", 300, "حجزتلنا مكانين 🎉", { reactions: { sara: "🎉" } }],
      ["sara", 46, "إنتِ أحلى صديقة بالدنيا"],
    ],
  },
  "omar sara": {
    lines: [
      ["sara", 5 * HOUR + 2, "", { payload: { type: "call", mode: "audio", outcome: "busy" } }],
      ["sara", 5 * HOUR, "عمر، المفاتيح وين؟"],
      ["omar", 4 * HOUR + 40, "تمام، المفاتيح عند أبو يزن"],
    ],
  },
  "sara souad": {
    unread: { sara: 1 },
    lines: [
      ["souad", 2 * DAY, "اتصلي لما تفضي يا ماما"],
      ["sara", 2 * DAY - 30, "حاضر ماما، الليلة"],
      [
        "sara",
        2 * DAY - 5 * HOUR,
        "",
        { payload: { type: "call", mode: "audio", outcome: "completed", duration: 754 } },
      ],
      ["souad", 21, "", { file: "voice-2" }],
    ],
  },
  "sara yazan": {
    unread: { sara: 1 },
    lines: [
      ["yazan", 6 * DAY, "اشتقنا!"],
      ["sara", 6 * DAY - 60, "وأنا أكتر. متى الزيارة؟"],
      ["yazan", 6 * DAY - 90, "بالصيف إن شاء الله"],
      ["yazan", 9 * HOUR, "", { payload: { type: "call", mode: "audio", outcome: "missed" } }],
    ],
  },
  "heba sara": {
    lines: [
      ["heba", 2 * DAY, `صوّرنا السوق الصبح، شوفي: ${FILMS_ORIGIN}/souk.webm`],
      ["heba", 2 * DAY - 5, `والليلة سهرة أفلام، تعالي: https://zorva.example/?watch=${EVENING_TOKEN}`],
      ["sara", DAY + 6 * HOUR, "في حدا كتب المحاضرة؟"],
      ["sara", DAY + 5 * HOUR + 30, "", { payload: { type: "call", mode: "audio", outcome: "declined" } }],
      ["heba", DAY + 5 * HOUR, "بعتلك ملخص المحاضرة، راجعيه اليوم", { file: "notes" }],
      ["sara", DAY + 4 * HOUR, "أنقذتيني 🙏"],
    ],
  },
  "maher sara": {
    lines: [
      ["maher", 12 * DAY, "مرحبا سارة، وصلتني صورتك من المعرض. الله يوفقك!"],
      ["sara", 12 * DAY - 100, "شكراً ماهر"],
    ],
  },
  "ahmad layla": {
    unread: { ahmad: 1 },
    lines: [
      ["ahmad", DAY, "ليلى، عندك نسخة من الكتاب؟"],
      ["layla", 75, "إي، بجيبها معي المسا 📚"],
    ],
  },
  "ahmad omar": {
    lines: [
      ["omar", 2 * DAY, "الشباب بدهم مباراة الخميس"],
      ["ahmad", 2 * DAY - 20, "حاضر، بس بدنا حارس 😅"],
      ["omar", 2 * DAY - 21, "", { payload: { type: "call", mode: "video", outcome: "completed", duration: 312 } }],
    ],
  },
};

/**
 * A group along with its talk. town.ts takes out the fields named here and passes on what is left,
 * so a field added here has to be taken out there as well, or it ends up in the talk.
 */
interface Circle extends Talk {
  /**
   * The id is also the source of the invitation, from its first 24 characters. Two groups that
   * agree in all of those would get the same one.
   */
  id: string;
  name: string;
  description: string;
  /** the owner first */
  members: string[];
  /**
   * User names that are in `members` too; a name missing there has no effect. The first member
   * stays the owner even when listed here.
   */
  admins?: string[];
  /**
   * The whole key of the file, "picture-dunes", whereas people.ts leaves out the prefix.
   */
  picture?: string;
  /** so many everyday messages before the lines */
  chatter?: number;
}

/**
 * Each group needs at least one member, since the first becomes the owner and the authors of the
 * chatter are picked from this list.
 */
export const circles: Circle[] = [
  {
    id: "group-hara",
    name: "شباب الحارة القدامى",
    description: "من أيام المدرسة، وما زلنا هون.",
    members: ["omar", "sara", "ahmad", "layla", "yazan", "maher", "tariq"],
    admins: ["ahmad"],
    picture: "picture-dunes",
    chatter: 260,
    unread: { sara: 4, ahmad: 2, layla: 4 },
    lines: [
      ["layla", DAY + 3 * HOUR, "مين جاي عالكورنيش بكرا؟"],
      [
        "omar",
        DAY + 2 * HOUR,
        "",
        { payload: { type: "poll", question: "أي ساعة بتناسبكم؟", options: ["الخمسة", "الستة", "بعد الغروب"] } },
      ],
      ["sara", DAY + 100, "بعد الغروب أحلى 🌅", { reactions: { layla: "👍", omar: "👍" } }],
      ["yazan", 7 * HOUR, "صوروا منشان اللي بالغربة"],
      ["tariq", 6 * HOUR, "بجيب العود 🎶 https://video.example.com/oud", { reactions: { layla: "😍", sara: "😍" } }],
      ["ahmad", 5 * HOUR, "@sara لا تنسي السماعة"],
      ["omar", 190, "مين معه رقم النجّار؟", { reply: 3 }],
    ],
  },
  {
    id: "group-work",
    name: "فريق التصميم",
    description: "مراجعات وأفكار. الاجتماع كل أحد الساعة العاشرة.",
    members: ["sara", "ahmad", "heba", "layla"],
    admins: ["ahmad"],
    unread: { ahmad: 1 },
    lines: [
      [
        "sara",
        2 * DAY,
        "",
        {
          pinned: true,
          payload: {
            type: "event",
            title: "مراجعة الشاشات",
            startsAt: 0,
            place: "المكتب، الطابق الثاني",
            description: "كل واحد يجيب شاشة وحدة.",
          },
        },
      ],
      ["heba", 2 * DAY - 30, "موجودة"],
      ["ahmad", 26 * HOUR, "رفعت الـ build الجديد. release notes بالملف.", { edited: true }],
      ["layla", 25 * HOUR, "", { deleted: true }],
      ["sara", 55, "شكراً للجميع، نتيجة رائعة 👏"],
    ],
  },
  {
    id: "group-family",
    name: "عيلة العلي",
    description: "",
    members: ["souad", "sara", "maher"],
    picture: "picture-jasmine",
    lines: [
      ["souad", 3 * DAY, "الغدا الجمعة عندي، لا حدا يعتذر"],
      ["maher", 3 * DAY - 60, "حاضرين يا خالة"],
      ["souad", 8 * HOUR, "جمعة مباركة يا أحباب 🌹", { forwarded: true, reactions: { sara: "🌹", maher: "🙏" } }],
    ],
  },
];

/**
 * Picked by a running number modulo the length, so texts can be added or moved, though every
 * generated chat changes with them. There are 20 now, and crowd.ts walks through them in steps of
 * 13. With a length that is a multiple of 13, its chats would repeat a single text.
 */
export const everyday = [
  "صباح الخير يا جماعة ☀️",
  "صباح النور",
  "حدا شاف المباراة مبارح؟",
  "لا تحكولي النتيجة!",
  "😂😂😂",
  "أنا بالطريق",
  "الزحمة اليوم مو طبيعية",
  "مين بيعرف مطعم فلافل مفتوح هلق؟",
  "اللي جنب الجامع، أطيب واحد",
  "تمام",
  "والله اشتقت لأيام المدرسة",
  "بتتذكروا الأستاذ عدنان؟ لما قال: اللي ما بيكتب الوظيفة بيوقف عالحيط، ووقف الصف كله؟",
  "كيف بنسى!",
  "شو الأخبار؟",
  "كل شي منيح، الحمد لله",
  "حدا يبعت موقع الكافيه",
  "ok",
  "إن شاء الله",
  "الكهربا رجعت 🎉",
  "الله يعطيكم العافية",
];
