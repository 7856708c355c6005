/*
 * Describes the attachment sheet as a list of tiles, each with its look and what it does. A tile
 * leads to one of three things: the phone's file picker, a source that makes a File itself, or a
 * form. A form's read gets the draft and gives back either the payload to send or a string that
 * says why not. Which of the two camera variants is used is settled once, when the module is
 * loaded.
 */
import {
  CalendarDays,
  Camera,
  ChartNoAxesColumn,
  ContactRound,
  FileText,
  Headphones,
  Images,
  type LucideIcon,
  MapPin,
} from "lucide-react";
import { isNativeShell } from "../../core/native/shell";
import { takeCameraPhoto } from "../../media/capture/cameraPhoto";
import { ContactFields } from "./forms/ContactFields";
import { readContact, readEvent, readLocation, readPoll } from "./forms/draft";
import { EventFields } from "./forms/EventFields";
import type { AttachForm } from "./forms/form";
import { LocationFields } from "./forms/LocationFields";
import { PollFields } from "./forms/PollFields";

/** One tile of the attachment sheet with all that belongs to it. */
export interface AttachItem {
  id: string;
  label: string;
  Icon: LucideIcon;
  tone: string;
  /** how much of the tile stands in the light */
  depth: string;
  /**
   * The three shapes carry no tag, so whoever handles a tile has to tell them apart by a property
   * that only one has: pickerLabel, take or read.
   */
  does: FilePicker | FileSource | AttachForm;
}

/** The phone's own choice of files. */
export interface FilePicker {
  pickerLabel: string;
  /** everything when absent */
  accept?: string;
  /**
   * As in HTML's capture attribute: asks for the camera that faces away from the person.
   */
  capture?: "environment";
}

/** Something that makes the file first. */
export interface FileSource {
  take(): Promise<File>;
}

export const ATTACH_ITEMS: AttachItem[] = [
  {
    id: "media",
    label: "الصور والفيديو",
    Icon: Images,
    tone: "#c93a85",
    depth: "52%",
    does: { accept: "image/*,video/*", pickerLabel: "اختيار صور وفيديو" },
  },
  {
    id: "camera",
    label: "الكاميرا",
    Icon: Camera,
    tone: "#ff2a4a",
    depth: "62%",
    does: isNativeShell()
      ? { take: takeCameraPhoto }
      : { accept: "image/*", capture: "environment", pickerLabel: "التقاط صورة بالكاميرا" },
  },
  {
    id: "location",
    label: "الموقع",
    Icon: MapPin,
    tone: "#35d197",
    depth: "34%",
    does: {
      title: "إرسال موقع",
      Fields: LocationFields,
      read: readLocation,
      // Zero minutes means a fixed place and gives undefined, so there is no label of its own; 15
      // gives the live one.
      sendLabel: ({ minutes }) => (minutes > 0 ? "بدء الموقع المباشر" : undefined),
    },
  },
  {
    id: "contact",
    label: "جهة اتصال",
    Icon: ContactRound,
    tone: "#4aa6e0",
    depth: "40%",
    does: { title: "مشاركة جهة اتصال", Fields: ContactFields, read: readContact },
  },
  {
    id: "file",
    label: "ملف",
    Icon: FileText,
    tone: "#8d70d4",
    depth: "40%",
    does: { pickerLabel: "اختيار أي ملف" },
  },
  {
    id: "poll",
    label: "استطلاع رأي",
    Icon: ChartNoAxesColumn,
    tone: "#f09a2e",
    depth: "50%",
    does: { title: "إنشاء استطلاع", Fields: PollFields, read: readPoll },
  },
  {
    id: "audio",
    label: "ملف صوتي",
    Icon: Headphones,
    tone: "#f2802f",
    depth: "56%",
    does: { accept: "audio/*", pickerLabel: "اختيار ملف صوتي" },
  },
  {
    id: "event",
    label: "مناسبة",
    Icon: CalendarDays,
    tone: "#f04a6e",
    depth: "58%",
    does: { title: "إنشاء مناسبة", Fields: EventFields, read: readEvent },
  },
];
