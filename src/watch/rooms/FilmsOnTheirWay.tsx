/*
 * Shows a progress bar for a film on its way from this phone to the room, and one for a film
 * coming from there. Both can stand at once.
 */
import { useStore } from "../../core/store";
import { ProgressBar } from "../../ui/ProgressBar";
import type { Together } from "./room";
import "./FilmsOnTheirWay.css";

/** A film from somebody's own phone takes its time, to the room and from there. */
export function FilmsOnTheirWay({ together }: { together: Together }) {
  // A percent of 0 is a film that has just set out, so the checks below are against undefined and
  // not for a truthy number.
  const { arriving, leaving } = useStore(together, ({ arriving, leaving }) => ({ arriving, leaving }));
  return (
    <>
      {leaving !== undefined && (
        <OneFilm
          label="يُرفع الفيلم إلى الغرفة"
          percent={leaving}
          onStop={leaving < 100 ? together.stopSharing : undefined}
        />
      )}
      {arriving !== undefined && <OneFilm label="الفيلم في الطريق" percent={arriving} />}
    </>
  );
}

interface OneFilmProps {
  label: string;
  percent: number;
  /**
   * Given for an upload below 100 alone; from 100 on the room is being handed the file.
   */
  onStop?: (() => void) | undefined;
}

function OneFilm({ label, percent, onStop }: OneFilmProps) {
  return (
    <div className="wp-coming">
      <p>
        <span role="status">{label}</span>
        <bdi>{`${percent}%`}</bdi>
      </p>
      <ProgressBar label={label} percent={percent} onCancel={onStop} cancelLabel="إيقاف الرفع" />
    </div>
  );
}
