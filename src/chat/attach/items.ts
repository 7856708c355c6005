import { File, Headphones, Images, type LucideIcon } from "lucide-react";

/** One tile of the attachment sheet with all that belongs to it. */
export interface AttachItem {
  id: string;
  label: string;
  Icon: LucideIcon;
  tone: string;
  /** how much of the tile stands in the light */
  depth: string;
  /** what the phone's file picker offers; everything when absent */
  accept?: string;
  pickerLabel: string;
}

export const ATTACH_ITEMS: AttachItem[] = [
  {
    id: "media",
    label: "الصور والفيديو",
    Icon: Images,
    tone: "#c93a85",
    depth: "52%",
    accept: "image/*,video/*",
    pickerLabel: "اختيار صور وفيديو",
  },
  { id: "file", label: "ملف", Icon: File, tone: "#8d70d4", depth: "40%", pickerLabel: "اختيار أي ملف" },
  {
    id: "audio",
    label: "ملف صوتي",
    Icon: Headphones,
    tone: "#f2802f",
    depth: "56%",
    accept: "audio/*",
    pickerLabel: "اختيار ملف صوتي",
  },
];
