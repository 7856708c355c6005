/*
 * Frames the sign-in: a language switch and logo stay in place while the step in the flow's store
 * decides between the welcome and the profile form. Both steps get the same flow object, so what
 * one changes the other sees.
 */
import { useEffect } from "react";
import { useStore } from "../../core/store";
import { languageBase, setLanguage } from "../../settings/language/language";
import { noI18n } from "../../ui/noI18n";
import type { Join } from "./join";
import { ProfileForm } from "./ProfileForm";
import { Welcome } from "./Welcome";
import "./signin.css";

export function JoinScreen({ join }: { join: Join }) {
  const step = useStore(join, ({ step }) => step);
  // start() returns its own undo, which React runs on unmount or when another flow is passed.
  // Without it a late answer could still sign the person in after the screen has gone.
  useEffect(() => join.start(), [join]);
  return (
    <main className="v2 zv-lit zv-join" dir="rtl">
      <LanguageSwitch />
      <img className="zv-join-logo" src="/assets/zorva-lockup.svg" alt="زورفا" aria-label="زورفا" />
      {step === "welcome" ? <Welcome join={join} /> : <ProfileForm join={join} />}
    </main>
  );
}

// not translated: a person looks for the own language
const LANGUAGES = [
  { code: "ar", name: "العربية" },
  { code: "en", name: "English" },
  { code: "tr", name: "Türkçe" },
];

function LanguageSwitch() {
  const current = languageBase();
  return (
    <nav className="zv-join-lang" aria-label="Language" {...noI18n(true)}>
      {LANGUAGES.map(({ code, name }) => (
        <button
          key={code}
          type="button"
          lang={code}
          className={code === current ? "is-on" : undefined}
          aria-pressed={code === current}
          onClick={() => {
            // Pressing the language that is already on does nothing.
            if (code !== current) setLanguage(code);
          }}
        >
          {name}
        </button>
      ))}
    </nav>
  );
}
