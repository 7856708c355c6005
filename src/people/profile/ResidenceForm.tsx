/*
 * Reads the residence once when mounted, lets it be edited, and saves it by button or Enter. The
 * residence is undefined until the read has ended, which keeps the button away and saving blocked.
 * Success is announced before `onSaved` runs.
 */
import { type KeyboardEvent, useEffect, useState } from "react";
import { errorText } from "../../core/errors/text";
import { Pill } from "../../ui/buttons";
import { ResidenceFields } from "./ResidenceFields";
import { canSave, NO_RESIDENCE, type Residence, readResidence, saveResidence } from "./residence";
import "./residence.css";
import type { Notify } from "../../state/actions";

interface ResidenceFormProps {
  onSaved(): void;
  notify: Notify;
}

/** Where one lives, by itself; the profile has the same fields and one button for all. */
export function ResidenceForm({ onSaved, notify }: ResidenceFormProps) {
  const [residence, setResidence] = useState<Residence>();
  const [saving, setSaving] = useState(false);

  useEffect(() => {
    let gone = false;
    // A failed read counts as an empty residence, so the form can still be filled in. Spreading
    // over `NO_RESIDENCE` gives each field a string even if the answer lacks one. After unmounting
    // the result is dropped.
    readResidence()
      .then(
        (answer) => answer.residence,
        () => NO_RESIDENCE,
      )
      .then((read) => gone || setResidence({ ...NO_RESIDENCE, ...read }));
    return () => {
      gone = true;
    };
  }, []);

  const ready = residence !== undefined && !saving && canSave(residence);
  const save = async () => {
    // Enter calls this too, even while the button is disabled, so the check is needed here as
    // well.
    if (!ready) return;
    setSaving(true);
    try {
      // The fields take the server's version. If the call fails this line sets nothing, and what
      // was typed stays.
      setResidence(await saveResidence(residence));
      notify("حُفظت بيانات السكن.");
      onSaved();
    } catch (error) {
      notify(errorText(error, "تعذر الحفظ."), "bad");
    } finally {
      setSaving(false);
    }
  };
  const saveOnEnter = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    event.preventDefault();
    void save();
  };
  return (
    <div className="zv-residence">
      <ResidenceFields
        residence={residence}
        onChange={(part) => setResidence((now) => ({ ...NO_RESIDENCE, ...now, ...part }))}
        onKeyDown={saveOnEnter}
      />
      {residence && (
        <Pill kind="main" disabled={!ready} onClick={save}>
          حفظ بيانات السكن
        </Pill>
      )}
    </div>
  );
}
