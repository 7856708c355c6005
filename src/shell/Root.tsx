/*
 * Chooses the one whole screen that fits the state of the account, the releases and the start,
 * with the sign-out cover and the toasts beside it. It reads stores only, so a change there
 * switches the screen.
 */
import { Suspense } from "react";
import { useStore } from "../core/store";
import { account } from "../state/app";
import { BootSplash } from "../ui/BootSplash";
import { releases } from "./app";
import { BanScreen } from "./frame/BanScreen";
import { Frame } from "./frame/Frame";
import { Toast } from "./frame/Toast";
import { MandatoryUpdate } from "./screens";
import { Onboarding } from "./signin/Onboarding";
import { isReady } from "./start/start";

/** Which whole screen shows. */
export function App() {
  return (
    <>
      <Screen />
      <Leaving />
      <Toast />
    </>
  );
}

/** Covers the page of whoever signs out, which ends while it still shows. */
function Leaving() {
  const leaving = useStore(account, ({ leaving }) => leaving);
  return leaving && <BootSplash label="جارٍ تسجيل الخروج" />;
}

/**
 * The order of the checks decides. A mandatory update comes before the sign-in and the ban, so it
 * also reaches people who are signed out or banned.
 */
function Screen() {
  const { known, signedIn, ban } = useStore(account, ({ known, signedIn, ban }) => ({ known, signedIn, ban }));
  const isOutdated = useStore(releases, ({ offer }) => offer === "mandatory");
  const ready = useStore(isReady);
  if (!known) return <BootSplash />;
  if (isOutdated)
    return (
      <Suspense fallback={<BootSplash />}>
        <MandatoryUpdate />
      </Suspense>
    );
  if (!signedIn) return <Onboarding />;
  if (ban) return <BanScreen message={ban} />;
  if (!ready) return <BootSplash />;
  return <Frame />;
}
