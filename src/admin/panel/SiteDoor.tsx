import { useEffect, useState } from "react";
import { identityAuth } from "../../core/app";
import { prepareSignIn } from "../../core/identity/google";
import { perform } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { hasFreshSignIn, openAdminWebSession } from "./webSession";

/**
 * Leads from the app to the staff's site. Who has to sign in again is asked first: a browser opens Google's window only
 * right after a press.
 */
export function SiteDoor({ onClose }: { onClose(): void }) {
  const [asks, setAsks] = useState(false);
  const open = () => void perform(openAdminWebSession).finally(onClose);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when somebody comes to it
  useEffect(() => {
    let isOpen = true;
    const ask = async () => {
      setAsks(true);
      const auth = await identityAuth();
      if (auth) await prepareSignIn(auth);
    };
    void hasFreshSignIn()
      .catch(() => true) // the opening itself says what is wrong
      .then((isFresh) => isOpen && (isFresh ? open() : void ask()));
    return () => {
      isOpen = false;
    };
  }, []);
  if (!asks) return null;
  return (
    <Dialog title="لوحة الإدارة" onClose={onClose}>
      <Note>مضى وقت على دخولك. أكّد حسابك لدى Google لتفتح لوحة الموقع.</Note>
      <Actions>
        <Pill kind="main" onClick={open}>
          متابعة
        </Pill>
        <Pill onClick={() => onClose()}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}
