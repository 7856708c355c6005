/*
 * Gives each kind of file the Lucide icon that stands for it.
 */
import {
  Archive,
  CodeXml,
  File,
  FileHeadphone,
  FileImage,
  FilePlay,
  FileSpreadsheet,
  FileText,
  FileType,
  type LucideIcon,
  Package,
  Palette,
  Presentation,
  ScrollText,
} from "lucide-react";
import type { FileKind } from "./kinds";

/**
 * `Record<FileKind, …>` makes a kind without an icon a type error, so a new kind needs an entry
 * here too.
 */
export const FILE_KIND_ICONS: Record<FileKind, LucideIcon> = {
  image: FileImage,
  video: FilePlay,
  audio: FileHeadphone,
  pdf: FileText,
  doc: FileText,
  sheet: FileSpreadsheet,
  slides: Presentation,
  archive: Archive,
  code: CodeXml,
  text: ScrollText,
  apk: Package,
  design: Palette,
  font: FileType,
  other: File,
};
