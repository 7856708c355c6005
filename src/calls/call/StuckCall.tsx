/*
 * Appears while the calls store holds a stuck call and disappears when that is cleared. Only the
 * main button ends the old call; closing the dialog does the same as cancelling.
 */
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { calls } from "../app";

/** Asks before a call that the server still counts is ended for a new one. */
export function StuckCall() {
  // Compared with undefined, so any other value, even null, would open the dialog.
  const isStuck = useStore(calls, ({ stuck }) => stuck !== undefined);
  if (!isStuck) return null;
  return (
    <Dialog title="لديك مكالمة لم تُغلق" onClose={calls.leaveStuck} fromAfar>
      <Note>
        ما زال الخادم يعدّك في مكالمة أخرى، على هذا الهاتف أو هاتف آخر لحسابك (ربما لم يصله إنهاؤها). أنهِها ثم نتصل من
        جديد؟
      </Note>
      <Actions>
        <Pill kind="main" onClick={calls.endStuck}>
          إنهاء المكالمة العالقة
        </Pill>
        <Pill onClick={calls.leaveStuck}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}
