/*
 * Lets a person look at a theme on a stage before the app takes it. The cards set `picked`, the
 * editor sets `draft`, and `isEditing` decides which of the two is shown; `onTheme` is called by
 * the apply and default buttons only. The draft is kept here, not in the editor, so it outlives
 * closing the editor or picking a card.
 */
import { Paintbrush, PartyPopper } from "lucide-react";
import { useCallback, useState } from "react";
import { Pill } from "../../ui/buttons";
import { Group, Note, Row, Section } from "../../ui/rows";
import { setLiberationLook, useLiberationSeason } from "../season/season";
import { CUSTOM_THEME_ID } from "../themes/custom";
import { DEFAULT_THEME_ID, defaultTheme, type Theme } from "../themes/theme";
import { firstDraft, isSameTheme, THEME_GROUPS } from "./rules";
import { ThemeCard } from "./ThemeCard";
import { ThemeEditor } from "./ThemeEditor";
import { ThemePreview } from "./ThemePreview";
import "./gallery.css";

interface ThemeGalleryProps {
  /** the person's own theme, also while the season's look covers it */
  theme: Theme;
  /**
   * The gallery shows a theme as applied only once it comes back as `theme`.
   */
  onTheme(theme: Theme): void;
  onNotify(text: string): void;
}

export function ThemeGallery({ theme, onTheme, onNotify }: ThemeGalleryProps) {
  const [picked, setPicked] = useState(theme);
  const [draft, setDraft] = useState(() => firstDraft(theme));
  const [isEditing, setEditing] = useState(theme.id === CUSTOM_THEME_ID);
  const shown = isEditing ? draft : picked;
  // A colour chosen above the gallery is a new theme to look at, and to begin from where nothing was drawn yet.
  const [known, setKnown] = useState(theme);
  // React renders again at once when state is set during a render, so the old pick is never
  // painted. `known` must be set in here, or the condition would stay true and the render would
  // loop.
  if (known !== theme) {
    setKnown(theme);
    setPicked(theme);
    // `known` still holds the former theme in this render. A draft equal to what that one gave was
    // never edited and follows the new theme; one with a changed colour stays.
    if (isSameTheme(draft, firstDraft(known))) setDraft(firstDraft(theme));
  }
  const isApplied = isSameTheme(shown, theme);
  // With the default in use the button still works while the editor is open or another card is
  // picked, as it also brings the stage back.
  const isDefault = theme.id === DEFAULT_THEME_ID && !isEditing && picked.id === DEFAULT_THEME_ID;

  // One function for all renders, so the memoised cards don't render again with each colour drawn
  // in the editor.
  const pick = useCallback((next: Theme) => {
    setEditing(false);
    setPicked(next);
  }, []);
  const apply = () => {
    onTheme(shown);
    onNotify("تم تطبيق الثيم.");
  };
  const reset = () => {
    // Needed besides `onTheme`: if the default is in use already, `theme` doesn't change and the
    // check during render wouldn't move the pick. That check doesn't close the editor either.
    pick(defaultTheme);
    onTheme(defaultTheme);
    onNotify("عاد التطبيق إلى الثيم الافتراضي.");
  };

  return (
    <section className="zv-gallery" aria-label="ثيمات التطبيق">
      <SeasonSwitch />
      <div className={isApplied ? "zv-stage" : "zv-stage is-trying"}>
        <ThemePreview theme={shown} label="معاينة مباشرة" />
        <div>
          <h2>{shown.name}</h2>
          <p>{isApplied ? "هذا هو الثيم المفعّل حالياً" : "معاينة فقط. لن يتغير التطبيق حتى تطبّقه."}</p>
          <Pill mini kind="main" disabled={isApplied} onClick={apply}>
            تطبيق الثيم
          </Pill>
          <Pill mini disabled={isDefault} onClick={reset}>
            الثيم الافتراضي
          </Pill>
        </div>
      </div>
      {THEME_GROUPS.map(({ title, hint, themes }) => (
        <Section key={title} title={title}>
          {hint && <Note>{hint}</Note>}
          <div className="zv-themes">
            {themes.map((one) => (
              <ThemeCard
                key={one.id}
                theme={one}
                isActive={one.id === theme.id}
                isPicked={!isEditing && one.id === picked.id}
                onPick={pick}
              />
            ))}
          </div>
        </Section>
      ))}
      <Group title="ثيمك الخاص">
        <Row
          icon={<Paintbrush />}
          title="صمّم ألوانك"
          hint="كل لون وحده: الأزرار، الخلفية، البطاقات، النص، الرسائل، شريط التنقل، والغرف والمتجر والإدارة كلٌّ وحده. الشعار لا يتغير."
          expanded={isEditing}
          onClick={() => setEditing(!isEditing)}
        />
        {isEditing && <ThemeEditor draft={draft} onDraft={setDraft} />}
      </Group>
    </section>
  );
}

/**
 * Shown unless the phase is "off". It switches the season's look alone; the pick and the draft
 * stay as they are.
 */
function SeasonSwitch() {
  const { phase, wanted } = useLiberationSeason();
  if (phase === "off") return null;
  return (
    <Group title="شكل مؤقت">
      <Row
        icon={<PartyPopper />}
        title="شكل احتفال ذكرى التحرير"
        hint={
          wanted
            ? "يغطي التطبيق كله بالأخضر والعدّ التنازلي حتى انتهاء الاحتفال. أوقفه لترى ثيمك"
            : "موقوف. ثيمك الخاص هو الظاهر"
        }
        checked={wanted}
        onClick={() => setLiberationLook(!wanted)}
      />
    </Group>
  );
}
