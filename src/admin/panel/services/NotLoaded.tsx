import { Pill } from "../../../ui/buttons";
import { Note, PanelSection } from "../../../ui/rows";

interface NotLoadedProps {
  title: string;
  error: string;
  load(): unknown;
}

/** In the place of a section whose answer couldn't be had. */
export function NotLoaded({ title, error, load }: NotLoadedProps) {
  return (
    <PanelSection title={title}>
      <Note tone="error">{error}</Note>
      <Pill mini onClick={() => void load()}>
        إعادة المحاولة
      </Pill>
    </PanelSection>
  );
}
