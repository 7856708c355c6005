import type { CSSProperties } from "react";
import { noI18n } from "../../ui/noI18n";
import { FILE_KIND_ICONS } from "./kindIcons";
import { FILE_KIND_LOOKS, type FileKind, fileExtension } from "./kinds";
import "./FileTile.css";

/** The kind's colour for everything inside an element. */
export const kindColor = (kind: FileKind): CSSProperties => ({ "--fk": FILE_KIND_LOOKS[kind].color }) as CSSProperties;

interface FileTileProps {
  kind: FileKind;
  name: string;
  /** what stands under the icon; else how the name ends */
  ending?: string;
  busy?: boolean;
}

/** What stands for a file that can't be shown itself. */
export function FileTile({ kind, name, ending = fileExtension(name).slice(0, 4), busy = false }: FileTileProps) {
  const Icon = FILE_KIND_ICONS[kind];
  return (
    <span className="file-tile" style={kindColor(kind)} aria-hidden="true">
      {busy ? <span className="id-loader" /> : <Icon />}
      {ending && <small {...noI18n(true)}>{ending.toUpperCase()}</small>}
    </span>
  );
}
