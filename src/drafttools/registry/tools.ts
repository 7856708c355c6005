/*
 * Keeps one table of sections and tools and derives the rest from it. The compiler reads the
 * section and tool ids from its keys; when the module loads, the same table is flattened into
 * ALL_TOOLS, from which TOOL_IDS is built, and its sections are divided into two kinds of group by
 * the prefix of their ids. availableTools then narrows the flat list to what a chat offers. A tool
 * is therefore added, moved or renamed in the table alone, and its place there sets its place in
 * the lists.
 */
import {
  Activity,
  ALargeSmall,
  AlarmClock,
  Album,
  Aperture,
  AudioLines,
  AudioWaveform,
  Axis3d,
  BadgePercent,
  Bandage,
  BellRing,
  BookAudio,
  BookImage,
  BookLock,
  Box,
  Brain,
  Brush,
  CalendarCheck,
  CalendarClock,
  CalendarX,
  Captions,
  CircleQuestionMark,
  ClipboardCheck,
  ClipboardPenLine,
  Columns2,
  ConciergeBell,
  Copy,
  Drama,
  Ear,
  Eye,
  EyeOff,
  Factory,
  FileAudio,
  FileLock,
  FileSearch,
  FileText,
  FileUser,
  FingerprintPattern,
  Focus,
  Gauge,
  GraduationCap,
  HandCoins,
  Handshake,
  Headphones,
  History,
  Hourglass,
  Images,
  Languages,
  Lightbulb,
  Link,
  ListMusic,
  ListTodo,
  ListVideo,
  LockKeyhole,
  type LucideIcon,
  MessageCircleHeart,
  MessageCircleQuestionMark,
  MessagesSquare,
  Mic,
  MicVocal,
  Newspaper,
  PaintRoller,
  Palette,
  PenLine,
  PhoneCall,
  Quote,
  Repeat2,
  Rotate3d,
  Route,
  Scale,
  ScanFace,
  ScanText,
  Scissors,
  Share2,
  ShieldAlert,
  Signature,
  Signpost,
  Siren,
  Speech,
  SpellCheck,
  SquareKanban,
  Sun,
  Tags,
  TextCursorInput,
  TextSearch,
  TrendingDown,
  Truck,
  Usb,
  UserSearch,
  VenetianMask,
  Volume2,
  VolumeOff,
  Vote,
  WandSparkles,
  Wind,
  Wrench,
} from "lucide-react";

/** What a chat has to offer before some tools make sense in it. */
export type Offer = "file" | "messages" | "recipient" | "group";

/**
 * TABLE is checked against this shape with satisfies, which leaves its own type narrow. Annotating
 * TABLE with the shape instead would turn its keys into plain strings, and the id types below
 * would be lost.
 */
interface SectionTable {
  title: string;
  /** title, icon, and what it can't do without */
  tools: Record<string, readonly [title: string, icon: LucideIcon, needs?: Offer]>;
}

/**
 * Every tool beside the composer, in the order in which people find it. Phones keep what is switched off by these ids: they
 * never change.
 */
const TABLE = {
  base: {
    title: "الأدوات الأساسية",
    tools: {
      review: ["مراجعة المسودة", ClipboardCheck],
      split: ["تقسيم مصروف", HandCoins],
      doc: ["تفاصيل مستند", FileText],
      audio: ["حجب صوتي", VolumeOff, "file"],
      photo: ["تغطية بالصورة", PaintRoller, "file"],
      schedule: ["تعارض المواعيد", CalendarX, "messages"],
      handoff: ["تقرير للمختص", ClipboardPenLine, "recipient"],
      practice: ["تدريب محادثة", MessagesSquare],
      duplicates: ["ملفات مكررة", Copy],
      factory: ["مصنع الأدوات", Factory],
    },
  },
  work: {
    title: "كتابة ودراسة",
    tools: {
      writing: ["مساعد الكتابة", PenLine],
      style: ["اقتراح بأسلوبك", Signature],
      study: ["بطاقات دراسة", GraduationCap],
      career: ["مسودة سيرة ذاتية", FileUser],
    },
  },
  learning: {
    title: "مستندات وتعلّم",
    tools: {
      forms: ["تعبئة استمارة", TextCursorInput],
      topics: ["مواضيع المجموعة", Tags, "group"],
      glossary: ["مصطلحات المستند", Scale],
      lessons: ["خطوات الفيديو", ListVideo],
    },
  },
  media: {
    title: "صورة وصوت",
    tools: {
      "restore-photo": ["تنظيف صورة", WandSparkles],
      "audio-cleanup": ["تحسين صوت", AudioLines],
      "visual-hearing": ["تنبيهات صوت مرئية", Ear],
      provenance: ["تحقّق من بصمة الملف", FingerprintPattern],
    },
  },
  safety: {
    title: "أمان وبحث",
    tools: {
      "link-review": ["مراجعة رابط", Link],
      "coercion-review": ["مؤشرات ابتزاز", ShieldAlert],
      "media-search": ["بحث وسائط مختارة", FileSearch],
    },
  },
  "next-text": {
    title: "فهم الرسائل",
    tools: {
      f2: ["مراجعة اعتذار وقت الانشغال", Hourglass],
      f6: ["توضيح الصياغة", MessageCircleHeart],
      f8: ["مؤشرات الاحتيال بالرسائل", Siren],
      f24: ["فرز الطلبات المستعجلة", MessageCircleQuestionMark],
      f25: ["بسّطلي المصطلح", Lightbulb],
      f35: ["شرح التعابير الثقافية", Quote],
      f43: ["عرض الرسالة حسب الحاجة", ALargeSmall],
      f49: ["وساطة مكتوبة", Handshake],
    },
  },
  "next-chat": {
    title: "تنظيم المحادثات",
    tools: {
      f14: ["تخطيط مشترك", Route],
      f15: ["نسخة مسودة مشفّرة", FileLock],
      f17: ["بحث بسياق المحادثة", TextSearch],
      f23: ["أوقات التواصل", CalendarClock],
      f28: ["منظّم الذكريات", Album],
      f29: ["مراجعة الرسائل المتكررة", Repeat2],
      f31: ["استخراج إجراءات من نص", ListTodo],
      f32: ["ذكّرني بالرد", AlarmClock],
    },
  },
  "next-assist": {
    title: "مساعدات عملية",
    tools: {
      f38: ["رسالة بأسئلة وأجوبة", CircleQuestionMark],
      f42: ["لوحة النقاش", SquareKanban],
      f46: ["مقارنة ادعاء بالمصادر", Newspaper],
      f60: ["مساعد تعريف الجهاز", Usb],
      f61: ["مقارنة عروض مختارة", BadgePercent],
      f62: ["دليل أعطال الهاتف", Wrench],
      f80: ["ملخّص خيارات المجموعة", Vote],
      f82: ["البحث بالمهارات المشتركة", UserSearch],
    },
  },
  "next-audio": {
    title: "معالجة الصوت",
    tools: {
      f16: ["عزل ضوضاء التسجيل", Wind],
      f22: ["خطوات من تسجيل", ListMusic],
      f39: ["مراجعة سلامة التسجيل", Activity],
      f41: ["ترميم طقطقة التسجيل", Bandage],
      f45: ["تعديل طابع الصوت", Drama],
      f64: ["مزج صوت مكاني", Headphones],
      f76: ["تركيز مسار صوتي", MicVocal],
      f81: ["معاينة استرجاع مقطع", History],
    },
  },
  "next-visual": {
    title: "أدوات المشهد",
    tools: {
      f11: ["معاينة عرض لمرة", Eye],
      f12: ["ارسم على الصورة", Brush],
      f26: ["خصوصية خلفية الصورة", Focus],
      f40: ["معاينة أفاتار ثلاثي الأبعاد", Rotate3d],
      f44: ["وضع عناصر على المشهد", Box],
      f50: ["مونتاج صور مختارة", Images],
      f51: ["تحسين تأطير المشهد", Sun],
      f98: ["مجسّم من ثلاث زوايا", Axis3d],
    },
  },
  "next-control": {
    title: "التحكم والخصوصية",
    tools: {
      f18: ["مراجعة وقت التسليم", Truck],
      f37: ["مساعد مرجعي خاص", BookLock],
      f75: ["اقتراح وقت مشترك", CalendarCheck],
      f83: ["ذاكرة تفضيلات شخصية", Brain],
      f84: ["مشاركة رابط محلياً", Share2],
      f93: ["تقليل المعلومات الحساسة", EyeOff],
    },
  },
  "final-sec": {
    title: "الحماية والهوية",
    tools: {
      f3: ["إخفاء معاينة حساسة", LockKeyhole],
      f20: ["مؤشرات انتحال الحساب", ScanFace],
      f33: ["جلسة باسم مؤقت", VenetianMask],
      f59: ["التحقق من إثبات مكالمة", PhoneCall],
    },
  },
  "final-network": {
    title: "الاتصال والرفع",
    tools: {
      f5: ["تنبيه توفر الطرفين", BellRing],
      f10: ["مراجعة جودة الاتصال", Gauge],
      f85: ["متابعة تغيّر عرض", TrendingDown],
    },
  },
  "final-voice": {
    title: "الرد والقراءة الصوتية",
    tools: {
      f1: ["معاينة الرد الصامت", Speech],
      f7: ["معاينة ترجمة صوتية", Languages],
      f13: ["رسالة ناطقة", Volume2],
      f19: ["قارئ عبارة مختارة", BookAudio],
      f74: ["معاينة السكرتير الصوتي", ConciergeBell],
    },
  },
  "final-caption": {
    title: "تفريغ وأوامر صوتية",
    tools: {
      f9: ["تفريغ تسجيل مختار", FileAudio],
      f21: ["شريط نص لتسجيل", Captions],
      f48: ["مساعدة توضيح النطق", SpellCheck],
      f53: ["تنقّل بأمر مسموع", Mic],
      f68: ["سؤال عن مقطع صوتي", AudioWaveform],
    },
  },
  "final-video": {
    title: "الكاميرا والفيديو",
    tools: {
      f34: ["معاينة مصدرين مرئيين", Columns2],
      f36: ["معاينة استوديو الاتصال", Aperture],
      f72: ["قص فيديو بأمر مكتوب", Scissors],
    },
  },
  "final-vision": {
    title: "الرؤية والمستندات",
    tools: {
      f47: ["دليل بصري محلي", BookImage],
      f57: ["ترجمة لافتة مختارة", Signpost],
      f65: ["وصف بصري للمساعدة", Palette],
      f69: ["نص قابل للتحرير من صورة", ScanText],
    },
  },
} as const satisfies Record<string, SectionTable>;

export type SectionId = keyof typeof TABLE;
/**
 * Meant for one section at a time: ToolsOf<"learning"> is "forms" | "topics" | "glossary" |
 * "lessons". For a union of sections, keyof would give just the keys they share.
 */
export type ToolsOf<Section extends SectionId> = keyof (typeof TABLE)[Section]["tools"];
/**
 * Takes the keys of each section separately and then joins them, because keyof over all sections
 * at once would leave nothing.
 */
export type ToolId = { [Section in SectionId]: ToolsOf<Section> }[SectionId];

/**
 * Turns "f38" into the number 38 and leaves "forms" or "factory" as they are, since what follows
 * their "f" is no number. A union of ids is converted member by member.
 */
type FeatureOf<Id> = Id extends `f${infer Number extends number}` ? Number : Id;
/** By what a module knows its tools: some have a number, the others go by their name. */
export type ToolFeature<Section extends SectionId> = FeatureOf<ToolsOf<Section>>;

/**
 * One row of the table as an object, with the id of its section added so that it can stand in a
 * flat list.
 */
export interface Tool {
  id: ToolId;
  title: string;
  icon: LucideIcon;
  /**
   * Undefined means that the tool asks nothing of a chat, and availableTools then lets it through.
   */
  needs: Offer | undefined;
  section: SectionId;
  /**
   * Wider than ToolFeature, so the compiler doesn't notice when featureOf and FeatureOf drift
   * apart.
   */
  feature: string | number;
}

interface ToolSection {
  id: SectionId;
  title: string;
}

/**
 * Does at run time what FeatureOf does for types, and the two have to agree: "f38" gives 38, while
 * "factory" stays text because the pattern wants digits up to the end.
 */
const featureOf = (id: string) => (/^f\d+$/.test(id) ? Number(id.slice(1)) : id);

/**
 * Object.entries types its keys as plain strings, hence the cast. It follows the written order as
 * long as no key is a bare whole number: a key such as "38" would jump to the front, which the
 * leading "f" prevents.
 */
const sections = Object.entries(TABLE) as [SectionId, SectionTable][];
/**
 * The prefix of a section id decides where the section appears: "next-text" and "final-sec" go to
 * the shared list, "base" gets a button of its own. Renaming a section can therefore move it.
 */
const isBatch = (id: SectionId) => /^(next|final)-/.test(id);

/**
 * The entry "audio" under "base" becomes a tool with needs "file", section "base" and feature
 * "audio"; "f38" gets feature 38 and needs undefined. Ids have to be unique across all sections:
 * ToolId and TOOL_IDS would merge two equal ones, while this list would hold both.
 */
export const ALL_TOOLS: readonly Tool[] = sections.flatMap(([section, { tools }]) =>
  Object.entries(tools).map(([id, [title, icon, needs]]) => ({
    id: id as ToolId,
    title,
    icon,
    needs,
    section,
    feature: featureOf(id),
  })),
);
/**
 * Typed as a set of strings, not of ToolId, so that text from storage can be looked up in it.
 * parseDraftPrivacy drops ids that aren't in here, so a renamed tool would be on again for someone
 * who had switched it off.
 */
export const TOOL_IDS: ReadonlySet<string> = new Set(ALL_TOOLS.map(({ id }) => id));

/**
 * Both lists below filter this one by the same test, so a section lands in exactly one of them and
 * keeps its order.
 */
const groups = sections.map(([id, { title }]): ToolSection => ({ id, title }));
/** those with a button of their own */
export const NAMED_TOOL_GROUPS = groups.filter(({ id }) => !isBatch(id));
/** those that share a list */
export const BATCH_GROUPS = groups.filter(({ id }) => isBatch(id));

/** Which tools a chat can have. */
export const availableTools = (offers: Record<Offer, boolean>): Tool[] =>
  ALL_TOOLS.filter(({ needs }) => !needs || offers[needs]);
