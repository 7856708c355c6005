/*
 * Shows the interface languages as a radio group and switches to the one clicked. A click on the
 * current language does nothing, and while something holds the page the person has to agree first.
 * The hold is read at the click, not at render, so it reflects that moment.
 */
import { pageHold } from "../../core/restart";
import { useConfirm } from "../../ui/Dialog";
import { Group, Note, Row } from "../../ui/rows";
import { setLanguage, storedLanguage, UI_LANGUAGES } from "./language";

/**
 * Decides the hint alone. It has to name the same languages as `BUILT_IN` in builtIn.ts, or a row
 * would promise the wrong thing.
 */
const BUILT_IN = ["en", "tr"];

const CUTS_OFF = {
  title: "تغيير اللغة الآن؟",
  text: "يُعاد تشغيل التطبيق فينقطع ما يجري فيه الآن، مثل المكالمة أو التسجيل أو الرفع.",
  ok: "غيّر اللغة",
  cancel: "ليس الآن",
  danger: true,
};

export function LanguagePicker() {
  const chosen = storedLanguage();
  const { ask, dialog } = useConfirm();
  /** The page starts anew for it. */
  const choose = async (code: string) => {
    // The order matters: without a hold `ask` isn't called and the change goes ahead at once.
    if (code === chosen || (pageHold.get() && !(await ask(CUTS_OFF)))) return;
    setLanguage(code);
  };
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
              onClick={() => void choose(code)}
            />
          ))}
        </div>
      </Group>
      {dialog}
    </>
  );
}
