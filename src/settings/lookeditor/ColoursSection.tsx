/*
 * Offers a colour field for each part of a message and for the accent, and writes the choices into
 * the draft. Fields without a choice show a colour measured from the live preview, so the preview
 * has to be on the page along with this section.
 */
import { useLayoutEffect, useState } from "react";
import { keepIfSame } from "../../core/store";
import { Group, Note } from "../../ui/rows";
import { ColourField } from "./ColourField";
import { shownColour } from "./shownColour";
import type { LookDraft } from "./useLookDraft";

/**
 * The ids are also the keys of the look. The accent is not measured, so without a choice it shows
 * the theme's.
 */
const FIELDS = [
  ["out", "رسائلك المرسلة"],
  ["inc", "الرسائل المستلمة"],
  ["outText", "نص رسائلك"],
  ["incText", "نص الرسائل المستلمة"],
  ["accent", "الأيقونات والأزرار"],
] as const;

/** Without a colour of its own, a field has the one that the preview shows: the theme's, by day or by night. */
const readShown = () => ({
  out: shownColour(".v2-look .mine", "backgroundColor"),
  inc: shownColour(".v2-look .v2-bubble:not(.mine)", "backgroundColor"),
  outText: shownColour(".v2-look .mine", "color"),
  incText: shownColour(".v2-look .v2-bubble:not(.mine)", "color"),
});

export function ColoursSection({ look, painted, theme, change }: LookDraft) {
  const [shown, setShown] = useState<Partial<Record<string, string>>>({});
  // biome-ignore lint/correctness/useExhaustiveDependencies: these change what the preview shows
  useLayoutEffect(() => setShown((now) => keepIfSame(now, readShown())), [painted, theme]);
  return (
    <>
      <Group title="ألوان الرسائل" hint="كل لون مستقل. «تلقائي» يعيده إلى لون الثيم.">
        {FIELDS.map(([field, label]) => (
          <ColourField
            key={field}
            label={label}
            value={look[field]}
            fallback={shown[field] ?? theme.accent}
            onChange={(color) => change({ [field]: color })}
          />
        ))}
      </Group>
      <Note>
        إذا اخترت لون نص لا يُقرأ على لون الرسالة، يستعمل التطبيق الأبيض أو الأسود بدلاً منه حتى تبقى الرسائل مقروءة.
      </Note>
    </>
  );
}
