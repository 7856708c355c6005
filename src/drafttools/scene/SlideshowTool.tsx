/*
 * Plays chosen pictures in order, with a fixed time for each, and lets them be reordered. The
 * list, the current place and the playing flag drive everything: while playing, an effect sets one
 * timer per slide, and its firing moves the place on, which sets the next timer. Choosing,
 * reordering or jumping goes through one function that also stops playback, so a running timer
 * does not move on from a place picked by hand.
 */
import { ArrowUp, ChevronFirst, Pause, Play } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { Select } from "../../ui/choosing";
import { Aside, Fact, Line } from "../kit/asides";
import { Alert, Hint, Next, Step } from "../kit/face";
import { FileName } from "../kit/files";
import { Held } from "../kit/Held";
import { NamedTool } from "../kit/NamedTool";
import { comeIntoSight } from "../kit/sight";
import { VisualPicker } from "./VisualPicker";

const FAILURE = "تعذّرت معاينة الملف أو حجم المجموعة كبير.";
/**
 * 24 MiB, or 25,165,824 bytes, for all chosen pictures together. Exactly that much still passes.
 */
const MAX_BYTES = 24 * 1_048_576;

/** Plays a few pictures one after the other. */
export function SlideshowTool() {
  const [slides, setSlides] = useState<{ id: number; picture: File }[]>([]);
  const [at, setAt] = useState(0);
  const [isPlaying, setPlaying] = useState(false);
  const [seconds, setSeconds] = useState(1);
  const [isTooLarge, setTooLarge] = useState(false);
  // Undefined while there are no slides, which keeps the player and the list hidden.
  const shown = slides[at];
  const isLast = at === slides.length - 1;

  // Waits for one slide, then goes on or, at the last one, stops. A change of place or seconds
  // runs the effect again, so a new duration starts a full new wait for the current slide.
  useEffect(() => {
    if (!isPlaying) return;
    // What the clock returns serves as the effect's cleanup, which ends the old wait before
    // another begins.
    return device.clock.after(seconds * 1_000, () => (isLast ? setPlaying(false) : setAt(at + 1)));
  }, [isPlaying, seconds, at, isLast]);

  const go = (at: number) => {
    setAt(at);
    setPlaying(false);
  };
  const choose = (files: File[]) => {
    const isTooLarge = files.reduce((all, { size }) => all + size, 0) > MAX_BYTES;
    setTooLarge(isTooLarge);
    // A set that is too large leaves the earlier slides and their place untouched; only the alert
    // appears.
    if (isTooLarge) return;
    // The id is the place at the time of choosing. It moves with its picture when slides are
    // reordered, so React keeps each list item and its preview with the right file.
    setSlides(files.map((picture, id) => ({ id, picture })));
    go(0);
  };
  // Needs a place of at least 1; the first slide's button is disabled for that reason.
  const bringForward = (at: number) => {
    const next = [...slides];
    // The inner splice runs first and takes the slide out, then the outer one puts it back one
    // place earlier. With A, B, C and place 2, C comes out and goes in at 1, giving A, C, B.
    next.splice(at - 1, 0, ...next.splice(at, 1));
    setSlides(next);
    go(0);
  };
  const toggle = () => {
    // Starting on the last slide plays from the beginning; otherwise playback would stop after a
    // single wait.
    if (!isPlaying && isLast) setAt(0);
    setPlaying(!isPlaying);
  };
  return (
    <NamedTool name="مونتاج شرائح محلي">
      <Step>
        <Hint>اختَر حتى ست صور ورتّبها وشغّلها كمونتاج محلي. هالنسخة للمعاينة؛ ما بتصدّر فيديو.</Hint>
        <VisualPicker multiple label="اختَر صور المونتاج" onSelect={choose} />
        {isTooLarge && <Alert>{FAILURE}</Alert>}
        {shown && (
          <>
            <Frame picture={shown.picture} onBroken={() => setPlaying(false)} />
            <Line>
              <Fact>{`صورة ${at + 1} من ${slides.length}`}</Fact>
              <Aside icon={<ChevronFirst className="zv-flip" aria-hidden="true" />} onClick={() => go(0)}>
                ارجع للبداية
              </Aside>
            </Line>
            <Next
              ref={comeIntoSight}
              still
              icon={isPlaying ? <Pause aria-hidden="true" /> : <Play aria-hidden="true" />}
              disabled={slides.length < 2}
              onClick={toggle}
            >
              {isPlaying ? "أوقف مؤقتاً" : "شغّل المونتاج"}
            </Next>
            <Select label="مدة كل صورة" value={seconds} onChange={({ target }) => setSeconds(Number(target.value))}>
              <option value={1}>ثانية</option>
              <option value={2}>ثانيتان</option>
              <option value={3}>٣ ثوان</option>
            </Select>
            <ol className="dt-slides">
              {slides.map(({ id, picture }, place) => (
                <Slide
                  key={id}
                  picture={picture}
                  number={place + 1}
                  isShown={place === at}
                  onForward={() => bringForward(place)}
                  onShow={() => go(place)}
                />
              ))}
            </ol>
          </>
        )}
      </Step>
    </NamedTool>
  );
}

function Frame({ picture, onBroken }: { picture: File; onBroken(): void }) {
  const url = useObjectUrl(picture);
  // Holds the URL that failed, not a plain flag. Another picture has another URL, so it gets its
  // own attempt without any reset.
  const [broken, setBroken] = useState<string>();
  const stop = () => {
    // Marks this URL as broken and tells the parent, which stops playback so that the alert stays
    // in view.
    setBroken(url);
    onBroken();
  };
  return (
    <Held>
      {url && url === broken ? (
        <Alert>{FAILURE}</Alert>
      ) : (
        <div className="dt-canvas dt-slide">{url && <img src={url} alt="إطار المونتاج الحالي" onError={stop} />}</div>
      )}
    </Held>
  );
}

interface SlideProps {
  picture: File;
  /**
   * Counts from 1, for the button labels and for finding the first slide, which cannot move
   * forward.
   */
  number: number;
  isShown: boolean;
  onForward(): void;
  onShow(): void;
}

function Slide({ picture, number, isShown, onForward, onShow }: SlideProps) {
  const url = useObjectUrl(picture);
  return (
    <li aria-current={isShown}>
      {url && <img src={url} alt="" />}
      <FileName file={picture} />
      <button type="button" aria-label={`قدّم الصورة ${number}`} disabled={number === 1} onClick={onForward}>
        <ArrowUp aria-hidden="true" />
      </button>
      <button type="button" aria-label={`اعرض الصورة ${number}`} onClick={onShow}>
        عرض
      </button>
    </li>
  );
}
