import { Group, Note } from "../../ui/rows";
import { ColourField } from "./ColourField";
import type { LookDraft } from "./useLookDraft";

export function ColoursSection({ look, painted, theme, change }: LookDraft) {
  const text = theme.text ?? "#ffffff";
  const fields = [
    ["out", "رسائلك المرسلة", theme.out ?? "#7a2332"],
    ["inc", "الرسائل المستلمة", theme.inc ?? theme.panel],
    ["outText", "نص رسائلك", painted.vars["--chat-out-ink"] ?? text],
    ["incText", "نص الرسائل المستلمة", painted.vars["--chat-in-ink"] ?? text],
    ["accent", "الأيقونات والأزرار", theme.accent],
  ] as const;
  return (
    <>
      <Group title="ألوان الرسائل" hint="كل لون مستقل. «تلقائي» يعيده إلى لون الثيم.">
        {fields.map(([field, label, fallback]) => (
          <ColourField
            key={field}
            label={label}
            value={look[field]}
            fallback={fallback}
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
