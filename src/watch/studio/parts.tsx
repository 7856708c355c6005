import type { ReactNode } from "react";
import { FilePicker } from "../../ui/FilePicker";
import type { StudioClip } from "./project";
import type { Studio } from "./studio";
import { STUDIO_TEXTS, type StudioLanguage } from "./texts";

/** What every part of the studio's screen is given. */
export interface PartProps {
  studio: Studio;
  lang: StudioLanguage;
}

export function ClipPicker({ studio, lang, children }: PartProps & { children(open: () => void): ReactNode }) {
  return (
    <FilePicker
      accept="video/*"
      multiple
      label={STUDIO_TEXTS[lang].import}
      onFiles={(files) => void studio.importStudioClips(files)}
    >
      {children}
    </FilePicker>
  );
}

/** A clip's small picture, or its place while there is none. */
export const Picture = ({ clip, filter }: { clip: StudioClip | undefined; filter?: string }) =>
  clip?.thumb ? <img src={clip.thumb} alt="" style={{ filter }} /> : <span className="zs-blank" />;
