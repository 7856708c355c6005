/*
 * Lets a person edit the look of a chat and see it before saving. One draft, held by a hook, feeds
 * the preview and the chosen section, and the section's changes flow back into it. The scope
 * decides where the look will apply; the section merely decides which controls are shown. Saving
 * and resetting act on the whole draft, not on the visible section.
 */
import { useState } from "react";
import { TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { InfoSheet } from "../../ui/profile";
import { Note } from "../../ui/rows";
import type { Theme } from "../themes/theme";
import { ColoursSection } from "./ColoursSection";
import type { LookScope } from "./draft";
import { LookPreview } from "./LookPreview";
import { ShapeSection } from "./ShapeSection";
import { ThemeSection } from "./ThemeSection";
import { useLookDraft } from "./useLookDraft";
import { WallSection } from "./WallSection";
import "./lookeditor.css";

interface ChatLookProps {
  profileId: string;
  chatKey: string;
  chatName?: string;
  theme: Theme;
  onTheme(theme: Theme): void;
  onClose(): void;
  onNotify(text: string): void;
}

/**
 * The constant types keep the ids literal, so the tab bar can hand back a scope rather than any
 * string.
 */
const SCOPES = [
  ["chat", "هذه المحادثة"],
  ["all", "كل المحادثات"],
  ["app", "التطبيق كله"],
] as const;

/**
 * Typed by scope, so a new scope does not compile until it has its note.
 */
const SCOPE_NOTES: Record<LookScope, string> = {
  chat: "يتغير هذا في هذه المحادثة وحدها.",
  all: "يتغير هذا في كل محادثاتك. المحادثات التي خصصتها تتبع الاختيار الجديد في الجزء الذي غيّرته فقط.",
  app: "الخلفية والألوان لكل المحادثات، والثيم وحجم الخط للتطبيق كله.",
};

const SECTIONS = [
  ["wall", "الخلفية"],
  ["colours", "الألوان"],
  ["shape", "الشكل والخط"],
  ["theme", "الثيم"],
] as const;

/**
 * The keys must match the ids in the tabs above, since the chosen id picks the component.
 */
const SECTION_SCREENS = { wall: WallSection, colours: ColoursSection, shape: ShapeSection, theme: ThemeSection };

/** The appearance of one chat, of all chats or of the whole app, with a live preview. */
export function ChatLook(props: ChatLookProps) {
  const { draft, error, canSave, busy, chooseScope, save, reset } = useLookDraft(props);
  // Switching sections unmounts the old one and its local state. Edits survive because they are in
  // the draft.
  const [section, setSection] = useState<keyof typeof SECTION_SCREENS>("wall");
  const Chosen = SECTION_SCREENS[section];

  return (
    <InfoSheet
      title="مظهر المحادثة"
      subtitle={props.chatName}
      raw
      onBack={props.onClose}
      className="zv-lookeditor"
      footer={
        <Actions>
          <Pill kind="main" disabled={!canSave} onClick={save}>
            حفظ
          </Pill>
          <Pill disabled={busy} onClick={reset}>
            إعادة الضبط
          </Pill>
        </Actions>
      }
    >
      <LookPreview {...draft} />
      <TabBar label="أين يُطبَّق" tabs={SCOPES} value={draft.scope} onChange={chooseScope} />
      <Note>{SCOPE_NOTES[draft.scope]}</Note>
      <TabBar label="ما الذي تغيّره" tabs={SECTIONS} value={section} onChange={setSection} />
      {error && <Note tone="error">{error}</Note>}
      <Chosen {...draft} />
    </InfoSheet>
  );
}
