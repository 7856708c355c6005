/*
 * Holds the fixed choices of the photo editor: its tools, colours, stickers and two size factors.
 * A tool's id decides what a press on the picture starts in the session, while the optional fields
 * say which controls and hint go with it. The session starts with the first sticker and multiplies
 * the chosen size by a factor when it adds a text or sticker.
 */
import {
  ArrowUpRight,
  Crop,
  Droplets,
  Grid3x3,
  type LucideIcon,
  Pencil,
  Shield,
  SlidersHorizontal,
  Smile,
  Square,
  Type,
} from "lucide-react";
import type { PhotoLayer } from "./layers";

/**
 * Layer kinds double as tool ids, so a new kind of layer widens this too. The first two make no
 * layer.
 */
export type ToolId = "crop" | "adjust" | PhotoLayer["kind"];

/** One tool with all that its panel offers beside what is its own. */
export interface PhotoTool {
  id: ToolId;
  label: string;
  Icon: LucideIcon;
  hasColour?: boolean;
  /** what its size is called; without a name it has none */
  sizeLabel?: string;
  hint?: string;
}

export const PHOTO_TOOLS: readonly PhotoTool[] = [
  { id: "crop", label: "قص وتدوير", Icon: Crop },
  { id: "adjust", label: "ضبط وفلاتر", Icon: SlidersHorizontal },
  {
    id: "pen",
    label: "رسم",
    Icon: Pencil,
    hasColour: true,
    sizeLabel: "الحجم",
    hint: "ارسم بإصبعك على الصورة.",
  },
  {
    id: "text",
    label: "نص",
    Icon: Type,
    hasColour: true,
    sizeLabel: "الحجم",
    hint: "المس المكان الذي تريد النص فيه.",
  },
  { id: "sticker", label: "ملصق", Icon: Smile, sizeLabel: "الحجم", hint: "المس الصورة لوضع الملصق." },
  {
    id: "arrow",
    label: "سهم",
    Icon: ArrowUpRight,
    hasColour: true,
    sizeLabel: "الحجم",
    hint: "اسحب على الصورة من نقطة إلى نقطة.",
  },
  {
    id: "box",
    label: "مربع",
    Icon: Square,
    hasColour: true,
    sizeLabel: "الحجم",
    hint: "اسحب على الصورة من نقطة إلى نقطة.",
  },
  {
    id: "blur",
    label: "تمويه جزء",
    Icon: Droplets,
    sizeLabel: "قوة التمويه",
    hint: "التمويه ليس إخفاءً آمناً للمعلومات الحساسة؛ استخدم إخفاء معلومات.",
  },
  {
    id: "pixelate",
    label: "تكسير بكسلات",
    Icon: Grid3x3,
    sizeLabel: "حجم المربعات",
    hint: "اسحب على الجزء الذي تريد إخفاءه: يتحول إلى مربعات تمحو تفاصيله من الصورة المرسلة نفسها، لا من الشاشة فقط. يثبت القص والتدوير بعدها.",
  },
  {
    id: "redact",
    label: "إخفاء معلومات",
    Icon: Shield,
    hint: "اسحب لتغطية المعلومات بالأسود. اختر القص والتدوير أولاً؛ يثبت موضعهما بعد رسم التغطية. راجع الصورة قبل الإرسال.",
  },
];

/**
 * Black text gets a white outline when drawn, the other colours a translucent black one.
 */
export const PHOTO_COLOURS = [
  "#ffffff",
  "#000000",
  "#ef4444",
  "#f59e0b",
  "#22c55e",
  "#3b82f6",
  "#a855f7",
  "#ec4899",
] as const;

export const PHOTO_STICKERS = ["😀", "😂", "😍", "😎", "👍", "❤️", "🔥", "🎉", "⭐", "✅", "❌", "📍"] as const;

/** How much larger than a line of the same size a text and a sticker are. */
export const TEXT_SCALE = 3;
/**
 * At size 1.6 on a shorter side of 1000 pixels, a sticker's layer has size 6.4, a thickness of 64
 * and a font of 140.8 pixels.
 */
export const STICKER_SCALE = 4;
