/*
 * Reads a recording's text as a command to open a page, in two steps: one asks to review the
 * command, then agrees to the page found. Nothing is opened before the second button.
 */
import { useState } from "react";
import { type SpokenTarget, voiceCommandTarget } from "../../media/speech/captions";
import type { ToolHost } from "../kit/contract";
import { Hint, Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { type CaptionToolProps, textOf } from "./Segments";

/**
 * Has to name every SpokenTarget, so a new target without a label doesn't compile.
 */
const NAV_TARGET_LABELS: Record<SpokenTarget, string> = {
  settings: "الإعدادات",
  chats: "المحادثات",
  contacts: "الأصدقاء",
};

/** Opens the page that a recording asks for, once one has agreed. */
export function SpokenNavigation({ segments, onNavigate }: CaptionToolProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Made>
      <Step>
        <Hint>النص المستورد:</Hint>
        <Quote>{textOf(segments)}</Quote>
        <Next onClick={() => setOpen(true)}>راجع أمر التنقّل</Next>
      </Step>
      <Results>
        {isOpen && (
          <Made title="مراجعة أمر التنقل">
            <Command target={voiceCommandTarget(segments)} onNavigate={onNavigate} />
          </Made>
        )}
      </Results>
    </Made>
  );
}

interface CommandProps extends Pick<ToolHost, "onNavigate"> {
  target: SpokenTarget | undefined;
}

function Command({ target, onNavigate }: CommandProps) {
  // No target means that the words matched no known page. It ends here, before a label is looked
  // up or a button drawn.
  if (!target) return <Reading>ما في أمر تنقّل مطابق. الاتصال والإرسال وأي أمر غير معروف ما بيتنفّذوا.</Reading>;
  const label = NAV_TARGET_LABELS[target];
  // A host that passes no onNavigate still gets the target named, but without a button.
  return (
    <>
      <Reading>{`المقصد المحدّد: ${label}.`}</Reading>
      {onNavigate ? (
        <Next onClick={() => onNavigate(target)}>{`وافق وافتح ${label}`}</Next>
      ) : (
        <Reading>هالمسار غير موصول من الشاشة الحالية؛ ما رح يتنفّذ شيء.</Reading>
      )}
    </>
  );
}
