/*
 * Shows the phone's apps in a dialog with a search field and hands the chosen one to the parent.
 * It holds nothing but the search text; the list and the decision to close belong to the parent.
 */
import { useState } from "react";
import { searchOf } from "../../core/searchText";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { LoadingIndicator } from "../../ui/states";
import type { PhoneApp } from "../session/plugin";
import "./AppPicker.css";

interface AssistAppPickerProps {
  /** null until they are there */
  apps: readonly PhoneApp[] | null;
  /**
   * Picking doesn't call onClose, so the parent has to take the dialog away itself.
   */
  onPick(app: PhoneApp): void;
  onClose(): void;
}

/**
 * Made once for the module; called with the search text, it gives the test for the filter.
 */
const appsLike = searchOf(({ label }: PhoneApp) => label);

/** Which of the phone's apps is shown. */
export function AssistAppPicker({ apps, onPick, onClose }: AssistAppPickerProps) {
  const [query, setQuery] = useState("");
  // Undefined while the apps are loading and empty when none matches, which keeps the loading sign
  // and the note apart.
  const found = apps?.filter(appsLike(query));
  return (
    <Dialog title="اختر التطبيق" onClose={onClose}>
      <SearchField value={query} onChange={setQuery} placeholder="ابحث عن تطبيق" aria-label="ابحث عن تطبيق" />
      {!found && <LoadingIndicator label="جارٍ تحميل التطبيقات…" />}
      {found?.length === 0 && <Note>لا توجد تطبيقات مطابقة.</Note>}
      <div className="as-apps">
        {found?.map((app) => (
          <button key={app.pkg} type="button" className="zv-row" onClick={() => onPick(app)} {...noI18n(true)}>
            <span className="as-appmark" aria-hidden="true">
              {[...app.label][0] ?? "؟"}
            </span>
            <b dir="auto">{app.label}</b>
          </button>
        ))}
      </div>
    </Dialog>
  );
}
