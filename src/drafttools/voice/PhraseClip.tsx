/*
 * Turns a recorded phrase into a sound file and hands it, with the words it speaks, to the shared
 * player.
 */
import { useMemo } from "react";
import type { PhraseClip as Phrase } from "../../media/phrases/phrases";
import { noI18n } from "../../ui/noI18n";
import { SoundPlayer } from "../kit/files";
import { phraseFile } from "./phrases";
import "./voice.css";

interface PhraseClipProps {
  entry: Phrase;
  label: string;
  rate?: number;
  /** It may be sent. */
  mine?: boolean;
}

/** A recorded phrase: its words and its voice. */
export function PhraseClip({ entry, label, rate, mine }: PhraseClipProps) {
  // The File is rebuilt when `entry` is another object. A new speed or label renders again with
  // the same sound.
  const sound = useMemo(() => phraseFile(entry), [entry]);
  return (
    <SoundPlayer sound={sound} label={label} speed={rate} mine={mine}>
      <p className="dt-phrase" dir="auto" {...noI18n(true)}>
        {entry.text}
      </p>
    </SoundPlayer>
  );
}
