/*
 * Shows the call and message tones of one person and lets either be changed. `kind` decides what
 * is on screen: unset, it is the overview dialog; set, the tone picker takes its place. Nothing is
 * stored here: choices go up through `onChoose`, and the new tones come back as `own`.
 */
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { FlatGroup, Row } from "../../ui/rows";
import { TonePicker } from "./TonePicker";
import { type ToneChoice, type ToneKind, type TonePrefs, toneLabel } from "./tones";

interface PersonTonesProps {
  /** missing for who is no longer a friend */
  name: string | undefined;
  /**
   * Undefined when the person has no tones of their own, which also hides the reset button. With
   * only one kind set, the other shows as "default".
   */
  own: Partial<Record<ToneKind, string>> | undefined;
  prefs: TonePrefs;
  onChoose(choice: ToneChoice): void;
  /** back to the tones for everyone */
  onReset(): void;
  onClose(): void;
}

/** The two tones of one person. */
export function PersonTones({ name = "صديق", own, prefs, onChoose, onReset, onClose }: PersonTonesProps) {
  const [kind, setKind] = useState<ToneKind>();
  if (kind)
    return (
      <TonePicker
        kind={kind}
        value={own?.[kind] ?? "default"}
        prefs={prefs}
        title={kind === "call" ? `مكالمات ${name}` : `رسائل ${name}`}
        resetLabel="النغمة العامة"
        onPick={(spec, title) => {
          // The picker knows only the tone, so its kind is added here; clearing `kind` then leads
          // back to the overview.
          onChoose({ kind, spec, title });
          setKind(undefined);
        }}
        onClose={() => setKind(undefined)}
      />
    );
  return (
    <Dialog title={`نغمة ${name}`} onClose={onClose}>
      <FlatGroup>
        <Row title="عند اتصاله" hint={toneLabel(own?.call, prefs, "النغمة العامة")} onClick={() => setKind("call")} />
        <Row
          title="عند مراسلته"
          hint={toneLabel(own?.message, prefs, "النغمة العامة")}
          onClick={() => setKind("message")}
        />
      </FlatGroup>
      {own && (
        <Actions>
          <Pill onClick={onReset}>إعادة النغمات العامة</Pill>
        </Actions>
      )}
    </Dialog>
  );
}
