import { Group, Note, Row } from "../../ui/rows";
import { setLanguage, storedLanguage, UI_LANGUAGES } from "./language";

const BUILT_IN = ["en", "tr"];

export function LanguagePicker() {
  const chosen = storedLanguage();
  return (
    <>
      <Note>
        اختر لغة التطبيق. الإنجليزية والتركية مدمجة في التطبيق وتعمل فوراً بدون إنترنت، وبقية اللغات تُترجم مرة واحدة ثم
        تُحفظ.
      </Note>
      <Group>
        <div className="zv-choices" role="radiogroup" aria-label="لغة التطبيق">
          {UI_LANGUAGES.map(({ code, name, dir }) => (
            <Row
              key={code}
              title={name}
              titleDir={dir}
              // not translated: it says so in both
              hint={BUILT_IN.includes(code) ? "built-in · مدمجة" : undefined}
              noI18n
              selected={code === chosen}
              onClick={() => {
                if (code !== chosen) setLanguage(code);
              }}
            />
          ))}
        </div>
      </Group>
    </>
  );
}
