/*
 * Draws the bar above the pages: a back button or the person's own avatar at its start, the lock
 * and the bell at its end. What stands at the start follows the current back action, which the bar
 * itself supplies on the profile page.
 */
import { EyeOff } from "lucide-react";
import { useStore } from "../../core/store";
import { appLock } from "../../settings/lock/lock";
import { quickPrivacyLock } from "../../settings/lock/quickLock";
import { account, place } from "../../state/app";
import { useNews } from "../../state/fresh/news";
import { openSheet } from "../../state/place/sheets";
import { Avatar } from "../../ui/Avatar";
import { useBackAction, useCurrentBackAction } from "../../ui/back";
import { BackButton, TopBar as Bar, BellButton } from "../../ui/bars";

export function TopBar() {
  const inSettings = useStore(place, ({ page }) => page === "profile");
  // The hook runs on each render, as React demands, and gets null outside the settings instead of
  // being skipped.
  useBackAction(inSettings ? place.back : null);
  const back = useCurrentBackAction();
  // The bell shows only a dot, so any total above zero looks the same.
  const { total } = useNews();
  return (
    <header className="v2-topbar sk-top zv-shell-top">
      <Bar
        lead={back ? <BackButton onClick={back} /> : <MyAccount />}
        bell={
          <>
            <LockButton />
            <BellButton dot={total > 0} onClick={() => openSheet({ notifications: true })} />
          </>
        }
      />
    </header>
  );
}

function LockButton() {
  // Null in the lock store means that no lock is set, and then there is no button to hide the
  // screen.
  const hasPin = useStore(appLock, (lock) => lock !== null);
  return hasPin ? (
    <button
      type="button"
      className="v2-icon-button"
      aria-label="قفل خصوصية سريع"
      title="إخفاء شاشة زورفا الآن"
      onClick={quickPrivacyLock}
    >
      <EyeOff />
    </button>
  ) : null;
}

function MyAccount() {
  const user = useStore(account, ({ user }) => user);
  return (
    <button type="button" className="sk-me" aria-label="حسابي" onClick={() => place.openSettings()}>
      <Avatar person={user} />
    </button>
  );
}
