/*
 * Joins the stores of releases and of the running update into the dialog that can't be put off,
 * and hands its buttons to the shared updater. A release without an address sends the site button
 * to the general download address.
 */
import { site } from "../../core/site";
import { useStore } from "../../core/store";
import { UpdateDialog } from "../../settings/update/UpdateDialog";
import { releases } from "../app";
import { appUpdate, openAddress, useAppUpdate } from "./phoneUpdate";

/** In place of the whole app, which this build may no longer use. */
export function MandatoryUpdate() {
  const { release, installed } = useStore(releases);
  const { flow } = useAppUpdate();
  return (
    <UpdateDialog
      mandatory
      release={release ?? null}
      current={installed.version}
      progress={flow}
      onUpdate={appUpdate.start}
      onAllow={appUpdate.allow}
      onLeave={appUpdate.leave}
      onSite={() => openAddress(release?.url || site.apkAddress)}
    />
  );
}
