import { Check } from "lucide-react";
import { type ReactNode, useState } from "react";
import { Note } from "../../ui/rows";
import { type Deed, useDeeds } from "../kit/deeds";
import { Said } from "../kit/marks";

interface Saving {
  busy: boolean;
  save<Answer>(deed: Deed<Answer>): Promise<boolean>;
  /** how the last one went, to be drawn where it happened */
  outcome: ReactNode;
}

/** Deeds that speak in their own section in place of a toast. */
export function useSaving(onChanged: () => Promise<unknown>): Saving {
  const [said, setSaid] = useState<{ text: string; isGood: boolean }>();
  const { perform, busy } = useDeeds({
    notify: (text, tone) => setSaid({ text, isGood: tone === "good" }),
    onChanged,
  });
  return {
    busy,
    save(deed) {
      setSaid(undefined);
      return perform(deed);
    },
    outcome:
      said &&
      (said.isGood ? (
        <div role="status">
          <Said icon={<Check />} tone="good">
            {said.text}
          </Said>
        </div>
      ) : (
        <Note tone="error">{said.text}</Note>
      )),
  };
}
