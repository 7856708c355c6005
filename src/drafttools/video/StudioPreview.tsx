/*
 * Previews a chosen picture or film with other brightness, contrast and loudness. The look is a
 * CSS filter on the shown element and the loudness is the player's own volume, so the file itself
 * isn't touched. Ticking the box first remembers the current volume, then an effect sets the new
 * one; unticking it brings the remembered one back. A new file starts with the preview switched
 * off.
 */
import { useEffect, useRef, useState } from "react";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import { Fact, Line } from "../kit/asides";
import { FilmPlayer } from "../kit/FilmPlayer";
import { Alert, Hint, Step } from "../kit/face";
import { Held } from "../kit/Held";
import { NamedTool } from "../kit/NamedTool";
import { comeIntoSight } from "../kit/sight";
import { VideoPicker } from "./VideoPicker";
import "./video.css";

/** Shows a picture or a film in another light, and leaves it as it is. */
export function StudioPreview() {
  const [file, setFile] = useState<File>();
  const [isOn, setOn] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const [brightness, setBrightness] = useState(110);
  const [contrast, setContrast] = useState(108);
  const [volume, setVolume] = useState(75);
  const player = useRef<HTMLVideoElement>(null);
  /** as loud as the person had it */
  const ownVolume = useRef(1);
  // Undefined while no file is chosen. Whatever isn't a film is drawn as a picture, which has no
  // volume slider.
  const isFilm = file?.type.startsWith("video/");
  // "none" shows the original, while the slider values are kept for the next time the box is
  // ticked.
  const style = { filter: isOn ? `brightness(${brightness}%) contrast(${contrast}%)` : "none" };
  const onError = () => setFailed(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another film begins as loud as it should be, too
  useEffect(() => {
    // A player takes a volume from 0 to 1, so 75 on the slider becomes 0.75. There is no player
    // while a picture is shown.
    if (player.current) player.current.volume = isOn ? volume / 100 : ownVolume.current;
  }, [isOn, volume, file]);

  const choose = (file: File) => {
    // Reset before the effect runs for the new file; otherwise that film would start with the
    // volume remembered from the last one.
    ownVolume.current = 1;
    setFile(file);
    setOn(false);
    setFailed(false);
  };
  const turn = (isOn: boolean) => {
    // Has to be read before the state changes, because the effect then overwrites the player's
    // volume. Somebody listening at 0.4 hears 0.75 with the box ticked, and 0.4 again without it.
    if (isOn) ownVolume.current = player.current?.volume ?? 1;
    setOn(isOn);
  };
  return (
    <NamedTool name="استوديو تحسين الوسائط">
      <Step>
        <Hint>معاينة اختيارية للإضاءة والتباين ومستوى الصوت من ملفك. ما في كاميرا أو معالجة اتصال مباشر.</Hint>
        <VideoPicker images name="اختَر ملف للاستوديو" onFile={choose} />
        {hasFailed && <Alert>صيغة الملف ما اشتغلت بهالمتصفح.</Alert>}
        {file && (
          <>
            <Held>
              {isFilm ? (
                <FilmPlayer film={file} label="معاينة الاستوديو" player={player} style={style} onError={onError} />
              ) : (
                <Picture file={file} style={style} onError={onError} />
              )}
            </Held>
            <Line>
              <TickBox checked={isOn} onChange={turn}>
                طبّق التحسين بالمعاينة
              </TickBox>
              <Fact>{isOn ? "عم تشوف النسخة المحسّنة" : "عم تشوف الأصل"}</Fact>
            </Line>
            <fieldset ref={comeIntoSight} className="dt-levels" aria-label="تحسين اختياري" disabled={!isOn}>
              <Slider label="إضاءة الاستوديو" min={50} max={160} unit="%" value={brightness} onChange={setBrightness} />
              <Slider label="تباين الاستوديو" min={55} max={155} unit="%" value={contrast} onChange={setContrast} />
              {isFilm && (
                <Slider label="صوت الاستوديو" min={0} max={100} unit="%" value={volume} onChange={setVolume} />
              )}
            </fieldset>
          </>
        )}
      </Step>
    </NamedTool>
  );
}

interface PictureProps {
  file: File;
  style: { filter: string };
  onError(): void;
}

/**
 * Everything but the file goes straight to the image, so a picture gets the same filter and error
 * handling as a film. Nothing is drawn until there is a URL for the file.
 */
function Picture({ file, ...image }: PictureProps) {
  const url = useObjectUrl(file);
  return <div className="dt-canvas">{url && <img src={url} alt="معاينة الاستوديو" {...image} />}</div>;
}
