/*
 * Shows two local films in two panes that work independently: each has its own file, size, sound
 * and visibility. The outer component decides about their arrangement and changes nothing but
 * class names for it. Films in the panes may play together, while media elsewhere pause them
 * through a shared event.
 */
import { ArrowLeftRight, Trash2 } from "lucide-react";
import { useState } from "react";
import { listen } from "../../core/events";
import { leaveFullscreen } from "../../core/media";
import { TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import { Aside, Line } from "../kit/asides";
import { FilmPlayer } from "../kit/FilmPlayer";
import { Alert, Hint, Step } from "../kit/face";
import { NamedTool } from "../kit/NamedTool";
import { comeIntoSight } from "../kit/sight";
import { VideoPicker } from "./VideoPicker";
import "./video.css";

/** Shows two films beside each other. */
export function TwoVideoPreview() {
  // Swapping and stacking are left to the style sheet. The panes keep their places in the tree, so
  // neither is mounted anew and both keep their film and position.
  const [isSwapped, setSwapped] = useState(false);
  const [isStacked, setStacked] = useState(false);
  return (
    <NamedTool name="معاينة فيديوهين محليين">
      <Step>
        <Hint>عاين مقطعين محليين جنب بعض. فيك توقف أو تخفي كل واحد لحاله. هاد مو تشغيل كاميرتين ولا مكالمة.</Hint>
        <Line>
          <Aside icon={<ArrowLeftRight aria-hidden="true" />} onClick={() => setSwapped(!isSwapped)}>
            بدّل ترتيب الفيديوهين
          </Aside>
          <TickBox checked={isStacked} onChange={setStacked}>
            ترتيب عمودي
          </TickBox>
        </Line>
        <section
          className={`dt-panes${isStacked ? " is-stacked" : ""}${isSwapped ? " is-swapped" : ""}`}
          aria-label="ترتيب الفيديوهين"
        >
          <VideoPane number={1} />
          <VideoPane number={2} />
        </section>
      </Step>
    </NamedTool>
  );
}

/** Both may play at once; other media and calls stop them. */
const joinAsPair = (film: HTMLMediaElement) =>
  listen("audio-playing", (playing) => {
    // The event also comes for the films in the panes, including this one. An element inside the
    // panes is let through, or starting one film would pause the other.
    if (playing instanceof Element && playing.closest(".dt-panes")) return;
    film.pause();
    // No playing element means that something other than a player asked for silence. A film in
    // fullscreen then has to give the screen back, too.
    if (!playing) void leaveFullscreen(film);
  });

/**
 * The film is the switch for the whole pane: without one, just the picker is left. Removing it
 * keeps the chosen size, which also applies to the next film.
 */
function VideoPane({ number }: { number: number }) {
  const [film, setFilm] = useState<File>();
  const [isShown, setShown] = useState(true);
  // Starts muted, so two films don't sound at once unasked. The tick box sets this, and the
  // player's own volume control reports back to it, so both agree.
  const [isMuted, setMuted] = useState(true);
  const [hasFailed, setFailed] = useState(false);
  const [size, setSize] = useState(100);
  // Held as state because its setter is passed on to receive the element. It is null while no
  // player is there.
  const [player, setPlayer] = useState<HTMLVideoElement | null>(null);

  const choose = (film: File) => {
    setFilm(film);
    // A film chosen while the pane is hidden would otherwise stay out of sight.
    setShown(true);
    setMuted(true);
    setFailed(false);
  };
  const show = (isShown: boolean) => {
    setShown(isShown);
    // A hidden player stays mounted and would go on sounding, so it is paused. Showing it again
    // keeps the position but doesn't start it.
    if (!isShown) player?.pause();
  };
  return (
    <section className="dt-pane" aria-label={`عرض فيديو ${number}`}>
      <VideoPicker name={`اختَر فيديو ${number}`} onFile={choose} />
      {film && (
        <>
          <div ref={comeIntoSight} className="dt-sized" style={{ width: `${size}%` }} hidden={!isShown}>
            <FilmPlayer
              film={film}
              label={`المقطع ${number}`}
              player={setPlayer}
              joins={joinAsPair}
              muted={isMuted}
              onVolumeChange={({ currentTarget }) => setMuted(currentTarget.muted)}
              onError={() => setFailed(true)}
            />
          </div>
          {hasFailed && <Alert>{`تعذّر فك ترميز الفيديو ${number} على هالجهاز.`}</Alert>}
          <TickBox checked={isShown} onChange={show}>
            {`أظهر الفيديو ${number}`}
          </TickBox>
          <TickBox checked={isMuted} onChange={setMuted}>
            {`اكتم الفيديو ${number}`}
          </TickBox>
          <Slider label={`حجم الفيديو ${number}`} min={45} max={100} unit="%" value={size} onChange={setSize} />
          <Aside icon={<Trash2 aria-hidden="true" />} onClick={() => setFilm(undefined)}>
            {`أزل الفيديو ${number}`}
          </Aside>
        </>
      )}
    </section>
  );
}
