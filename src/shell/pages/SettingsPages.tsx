import { type RefObject, useLayoutEffect, useRef } from "react";
import { useStore } from "../../core/store";
import { account, place } from "../../state/app";
import { PageHeader } from "../../ui/bars";
import { SettingsPage } from "./settings/SettingsPage";
import { SETTINGS_SECTIONS, type SettingsSection } from "./settings/sections";

/** The settings' list, or the section of it that is open. */
export function SettingsPages() {
  const id = useStore(place, ({ section }) => section);
  const editable = useStore(account, ({ user }) => !user.site);
  const listTop = useRef(0);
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

/** A section starts at its top, and the list is found where it was left. */
function ScrollPlace({ kept }: { kept: RefObject<number> | undefined }) {
  useLayoutEffect(() => {
    window.scrollTo({ top: kept?.current ?? 0, behavior: "instant" });
    return () => {
      if (kept) kept.current = window.scrollY;
    };
  }, [kept]);
  return null;
}
