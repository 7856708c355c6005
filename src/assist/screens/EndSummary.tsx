/*
 * Shows the closing card of a session: the end reason is picked from the shared session store, put
 * into words by assistEndText, and the card's one key calls the store's dismiss.
 */
import { EyeOff } from "lucide-react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { assistSession } from "../app";
import { assistEndText } from "../session/texts";
import { Card, CardFoot } from "./Card";
import { PhoneSign } from "./PhoneSign";

/** Nobody sees anything any more, and why. */
export function EndSummary() {
  // The reason on `ended` wins; a missing or empty one falls through to the session's own
  // endReason. With neither record there, assistEndText is called with undefined.
  const reason = useStore(assistSession, ({ ended, session }) => ended?.reason || session?.endReason);
  return (
    <Card label="انتهت الجلسة" role="alertdialog" className="is-middle">
      <PhoneSign isBig>
        <EyeOff />
      </PhoneSign>
      <h2>انتهت الجلسة</h2>
      <p id="as-line" className="as-text">
        {assistEndText(reason)}
      </p>
      <CardFoot>
        <Pill kind="main" onClick={assistSession.dismiss}>
          حسناً
        </Pill>
      </CardFoot>
    </Card>
  );
}
