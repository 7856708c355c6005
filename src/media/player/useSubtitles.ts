/*
 * Turns a chosen file into a text track: picking stores it as a blob, an effect gives that blob an
 * address, and the address makes the track available to whoever renders the film.
 */
import { type RefObject, useEffect, useLayoutEffect, useState } from "react";
import { decodeSubtitles, isSubtitleFile, srtToVtt, withFewAtOnce, withWholeFractions } from "./subtitles";

/** The subtitles that a person lays over a film, from a file of their own. */
export function useSubtitles(film: RefObject<HTMLMediaElement | null>, say: (text: string) => void) {
  const [file, setFile] = useState<{ name: string; vtt: Blob }>();
  const [url, setUrl] = useState("");
  const [isOn, setOn] = useState(true);

  useEffect(() => {
    if (!file) return;
    const made = URL.createObjectURL(file.vtt);
    setUrl(made);
    // Runs when another file replaces this one and on unmounting; until then the address keeps the
    // blob in memory.
    return () => URL.revokeObjectURL(made);
  }, [file]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the track comes with its address
  useLayoutEffect(() => {
    for (const track of film.current?.textTracks ?? []) track.mode = isOn ? "showing" : "hidden";
  }, [film, isOn, url]);

  return {
    track: url && file ? { name: file.name, url } : undefined,
    isOn,
    toggle: () => setOn(!isOn),
    async pick(chosen: File): Promise<void> {
      if (!isSubtitleFile(chosen)) return say("اختر ملف ترجمة SRT أو VTT");
      // The order matters: conversion puts dots where SRT has commas, padding needs those dots,
      // and the limit only recognises times with three digits after them.
      const vtt = withFewAtOnce(withWholeFractions(srtToVtt(decodeSubtitles(await chosen.arrayBuffer()))));
      setFile({ name: chosen.name, vtt: new Blob([vtt], { type: "text/vtt" }) });
      setOn(true);
    },
  };
}

export type Subtitles = ReturnType<typeof useSubtitles>;
