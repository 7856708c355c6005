import { type ComponentProps, type Ref, useEffect, useImperativeHandle, useRef } from "react";
import { announceMedium, yieldToOthers } from "../../core/media";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import "./film.css";

interface FilmPlayerProps extends Omit<ComponentProps<"video">, "src" | "ref"> {
  film: Blob;
  /** what it is, as in "الفيديو الأصلي" */
  label: string;
  /** gets the element that plays */
  player?: Ref<HTMLVideoElement>;
  /** how it makes way for other media, unless for all of them */
  joins?: typeof yieldToOthers;
}

/** Plays one film of the phone, and makes way for others and for a call. */
export function FilmPlayer({ film, label, player, joins = yieldToOthers, ...video }: FilmPlayerProps) {
  const url = useObjectUrl(film);
  const element = useRef<HTMLVideoElement>(null);
  useImperativeHandle(player, () => element.current as HTMLVideoElement, []);
  useEffect(() => (element.current ? joins(element.current) : undefined), [joins]);
  return (
    <div className="dt-film">
      <video
        ref={element}
        src={url || undefined}
        aria-label={label}
        controls
        playsInline
        preload="metadata"
        onPlay={(event) => announceMedium(event.currentTarget)}
        {...video}
      />
    </div>
  );
}
