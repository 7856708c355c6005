/*
 * Lists the themes as cards and marks the one that holds for the scope. In the app scope a pick
 * waits beside the look through `pickTheme`; for chats its id becomes part of the look through
 * `change`.
 */
import { Note } from "../../ui/rows";
import { ThemeCard } from "../gallery/ThemeCard";
import { themeCatalog } from "../themes/catalog";
import type { LookDraft } from "./useLookDraft";

export function ThemeSection({ scope, look, theme, change, pickTheme }: LookDraft) {
  const isApp = scope === "app";
  // For chats an undefined id means the app's theme, and the extra first card is then the marked
  // one.
  const chosen = isApp ? theme.id : look.theme;
  return (
    <>
      <Note>
        {isApp
          ? "اختر ثيماً للتطبيق كله: الرئيسية والمحادثات والمكالمات والمتجر والإعدادات."
          : "ثيم المحادثة يغيّر ألوان الرسائل والأزرار داخل المحادثة فقط، ولا يغيّر خلفيتها ولا ثيم التطبيق."}
      </Note>
      <div className="zv-themes">
        {!isApp && (
          <ThemeCard theme={theme} name="ثيم التطبيق" isPicked={!chosen} onPick={() => change({ theme: undefined })} />
        )}
        {themeCatalog.map((one) => (
          <ThemeCard
            key={one.id}
            theme={one}
            isPicked={one.id === chosen}
            onPick={() => (isApp ? pickTheme(one) : change({ theme: one.id }))}
          />
        ))}
      </div>
    </>
  );
}
