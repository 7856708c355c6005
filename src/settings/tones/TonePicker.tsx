/*
 * Lets the person choose one tone from the app's own or from the phone's list, and try them out
 * first. A choice travels as a string: the id of a built-in tone, "default", "silent", or
 * "device:" followed by the sound's address on the phone. Taps on a row and results from the
 * phone's list both end in `pick`, which reports to the parent; the parent closes the dialog.
 */
import { Play, Square } from "lucide-react";
import { useState } from "react";
import { errorText } from "../../core/errors/text";
import { isNativeShell } from "../../core/native/shell";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Note, Row, Section } from "../../ui/rows";
import { chooseDeviceTone } from "./preview";
import { isDeviceTone, TONES, type ToneKind, type TonePrefs, toneLabel } from "./tones";
import { useTonePreview } from "./useTonePreview";
import "./TonePicker.css";

interface TonePickerProps {
  kind: ToneKind;
  value: string;
  /** for the names of the phone's own sounds */
  prefs: TonePrefs;
  title: string;
  /**
   * The title comes along for the phone's sounds only, whose names the app can't know by itself.
   */
  onPick(spec: string, title?: string): void;
  onClose(): void;
  /** what "default" is called here */
  resetLabel: string;
}

interface Option {
  id: string;
  name: string;
  hint?: string;
}

/** One tone out of all: the app's own, and through the phone's list any other. */
export function TonePicker({ kind, value, prefs, title, onPick, onClose, resetLabel }: TonePickerProps) {
  const [error, setError] = useState("");
  const forCalls = kind === "call";
  // Failures of the preview and of the phone's list share one error line, so the later message
  // replaces the earlier.
  const preview = useTonePreview(forCalls, setError);
  const inShell = isNativeShell();

  // The preview is stopped first, or it could play on after the dialog is gone.
  const pick = (spec: string, name?: string) => {
    preview.stop();
    onPick(spec, name);
  };
  const pickFromPhone = async () => {
    setError("");
    try {
      const { status, uri, title: name } = await chooseDeviceTone(forCalls, value);
      // Any other status, or a missing address, leaves the present choice and the dialog as they
      // are.
      if (status === "selected" && uri) pick(`device:${uri}`, name);
    } catch (failure) {
      setError(errorText(failure, "تعذر فتح نغمات الجهاز."));
    }
  };

  // Play buttons appear only inside the Android app, and not for "silent", which has nothing to
  // play. One preview state serves all rows, so the id tells which button shows the stop sign.
  const option = ({ id, name, hint }: Option) => (
    <div className="tone-option" key={id}>
      <Row title={name} hint={hint} selected={id === value} onClick={() => pick(id)} />
      {inShell && id !== "silent" && (
        <IconButton
          label={preview.playing === id ? "إيقاف" : `تشغيل ${name}`}
          icon={preview.playing === id ? <Square /> : <Play />}
          onClick={() => void preview.toggle(id)}
        />
      )}
    </div>
  );
  // Called for both groups: the tones made for this kind come first, and the other kind's follow
  // in a section of their own. A call can thus use a short message tone, and a message a long one.
  const ofGroup = (group: ToneKind) => <FlatGroup>{TONES.filter((one) => one.group === group).map(option)}</FlatGroup>;

  return (
    <Dialog title={title} onClose={onClose}>
      <div className="tone-list" role="radiogroup" aria-label={title}>
        <FlatGroup>
          {option({ id: "default", name: resetLabel, hint: "نغمة هاتفك الحالية" })}
          {!forCalls && option({ id: "silent", name: "بدون صوت" })}
        </FlatGroup>
        <Section title={forCalls ? "نغمات المكالمات" : "نغمات الرسائل"}>{ofGroup(kind)}</Section>
        <Section title={forCalls ? "نغمات قصيرة" : "نغمات طويلة"}>{ofGroup(forCalls ? "message" : "call")}</Section>
        {isDeviceTone(value) && (
          <FlatGroup>{option({ id: value, name: toneLabel(value, prefs), hint: "من نغمات الجهاز" })}</FlatGroup>
        )}
      </div>
      <div className="tone-more">
        {error && <Note tone="error">{error}</Note>}
        {!inShell && <Note>النغمات تعمل في تطبيق أندرويد.</Note>}
        <Pill disabled={!inShell} onClick={pickFromPhone}>
          اختيار من نغمات الجهاز
        </Pill>
      </div>
    </Dialog>
  );
}
