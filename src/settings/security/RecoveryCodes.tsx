/*
 * Shows fresh recovery codes once, to be copied together, one to a line, or selected by hand.
 * Closing only calls onClose, with which AccountSecurityPanel empties the list.
 */
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { copySilently } from "./code";

/**
 * Each code is also the React key of its line, so no two may be alike.
 */
export function RecoveryCodes({ codes, onClose }: { codes: readonly string[]; onClose(): void }) {
  return (
    <Dialog title="رموز الاسترداد" onClose={onClose}>
      <Note>احفظ هذه الرموز في مكان آمن خارج الهاتف. كل رمز يعمل مرة واحدة إن فقدت هاتفك، ولن تُعرض مرة أخرى.</Note>
      <ul className="security-codes selectable" dir="ltr" {...noI18n(true)}>
        {codes.map((code) => (
          <li key={code}>{code}</li>
        ))}
      </ul>
      <Actions>
        <Pill kind="main" onClick={() => void copySilently(codes.join("\n"))}>
          نسخ الكل
        </Pill>
        <Pill onClick={onClose}>حفظتها</Pill>
      </Actions>
    </Dialog>
  );
}
