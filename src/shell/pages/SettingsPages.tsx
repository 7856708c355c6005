import { useDeferredValue, useEffect, useRef } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { account, place } from "../../state/app";
import { PageHeader } from "../../ui/bars";
import { ScrollPlace } from "../../ui/ScrollPlace";
import { SettingsPage } from "./settings/SettingsPage";
import { SETTINGS_SECTIONS, type SettingsSection } from "./settings/sections";

const PRELOAD_AFTER_MS = 500;

/** One after the other, so that opening one never waits. */
async function preloadSections(): Promise<void> {
  for (const section of Object.values(SETTINGS_SECTIONS)) await section?.Screen.preload?.();
}

/** The settings' list, or the section of it that is open. */
export function SettingsPages() {
  // The list rests until the section's code is there.
  const id = useDeferredValue(useStore(place, ({ section }) => section));
  const editable = useStore(account, ({ user }) => !user.site);
  const listTop = useRef(0);
  useEffect(() => device.clock.after(PRELOAD_AFTER_MS, () => void preloadSections()), []);
  const found = SETTINGS_SECTIONS[id];
  const section = found?.ownProfileOnly && !editable ? undefined : found;
  return (
    <>
      <ScrollPlace key={section ? id : "list"} kept={section ? undefined : listTop} />
      {section ? <Section {...section} /> : <SettingsPage />}
    </>
  );
}

function Section({ title, subtitle, Screen, wholePage }: SettingsSection) {
  if (wholePage) return <Screen />;
  return (
    <div className="zv-page">
      <PageHeader title={title} subtitle={subtitle} />
      <Screen />
    </div>
  );
}
