import { RotateCw } from "lucide-react";
import { Pill } from "../../ui/buttons";
import { Note, PanelSection } from "../../ui/rows";

interface NotLoadedProps {
  /** of the section in whose place it stands; without one it stands inside a section */
  title?: string;
  error: string;
  load(): unknown;
}

/** In the place of what couldn't be had. */
export function NotLoaded({ title, error, load }: NotLoadedProps) {
  const said = (
    <>
      <Note tone="error">{error}</Note>
      <Pill icon={<RotateCw />} onClick={() => void load()}>
        إعادة المحاولة
      </Pill>
    </>
  );
  return title ? <PanelSection title={title}>{said}</PanelSection> : said;
}
