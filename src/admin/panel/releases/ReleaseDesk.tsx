/*
 * Puts the release page together: upload, published release, drafts, history and the maintenance
 * switch. The releases are sorted into these places on each render, while typed descriptions and
 * the stop reason are kept here, above the parts that show them. One set of actions serves the
 * whole page, so its busy state locks the parts together and its questions appear in a single
 * dialog.
 */
import { useState } from "react";
import type { AccountRole } from "../../../core/records";
import type { AdminRelease, AdminReleaseNotice } from "../../../state/fresh/overview";
import { Note, PanelSection } from "../../../ui/rows";
import type { AdminSectionContract } from "../section";
import { DraftRelease } from "./DraftRelease";
import { type Maintenance, MaintenanceSwitch } from "./MaintenanceSwitch";
import { PublishedRelease } from "./PublishedRelease";
import { ReleaseHistory } from "./ReleaseHistory";
import { ReleaseUploadForm } from "./ReleaseUploadForm";
import { sortReleases } from "./release";
import { useTestInstall } from "./testInstall";
import { useReleaseActions } from "./useReleaseActions";

interface ReleaseDeskProps extends AdminSectionContract {
  releases: readonly AdminRelease[];
  notices: readonly AdminReleaseNotice[];
  maintenance: Maintenance | null;
  userRole: AccountRole | undefined;
}

/** Where builds are published, stopped and taken back, and where the whole app is closed for a while. */
export function ReleaseDesk({ releases, notices, maintenance, userRole, ...contract }: ReleaseDeskProps) {
  const actions = useReleaseActions(contract);
  const tests = useTestInstall(contract.notify);
  /** by release, what was typed over its description */
  const [notes, setNotes] = useState<Record<string, string>>({});
  // One text is enough, as there is one active release at most to stop.
  const [stopReason, setStopReason] = useState("");
  const { active, drafts, history } = sortReleases(releases);

  // What was typed wins over the stored description, even when it was cleared to "". A release
  // that has neither shows an empty field.
  const notesOf = (release: AdminRelease) => ({
    notes: notes[release.id] ?? release.notes ?? "",
    // Builds on the latest state, so text typed for one release doesn't overwrite that of another.
    onNotes: (text: string) => setNotes((now) => ({ ...now, [release.id]: text })),
  });
  // Serves both a plain stop and going back, where the history gives the release to return to as
  // target. Without an active release it does nothing. The reason is cleared by the callback and
  // not at once, so it isn't lost if the question is cancelled.
  const stop = (target?: AdminRelease) =>
    active && void actions.unpublishRelease(active, stopReason, () => setStopReason(""), target);

  // The published release calls stop through an arrow because its button would otherwise pass the
  // click event on as target. With several drafts the first alone carries the section's title.
  return (
    <>
      {actions.dialog}
      <ReleaseUploadForm {...contract} />
      <PanelSection title="الإصدار المنشور">
        {active ? (
          <PublishedRelease
            release={active}
            actions={actions}
            notify={contract.notify}
            {...notesOf(active)}
            stopReason={stopReason}
            onStopReason={setStopReason}
            onStop={() => stop()}
          />
        ) : (
          <Note>لا يوجد إصدار منشور.</Note>
        )}
      </PanelSection>
      {drafts.length === 0 ? (
        <PanelSection title="التحديثات">
          <Note>لا توجد إصدارات بانتظار قرارك.</Note>
        </PanelSection>
      ) : (
        drafts.map((draft, index) => (
          <PanelSection key={draft.id} title={index === 0 && "التحديثات"}>
            <DraftRelease release={draft} actions={actions} tests={tests} {...notesOf(draft)} />
          </PanelSection>
        ))
      )}
      <ReleaseHistory history={history} notices={notices} userRole={userRole} actions={actions} onGoBack={stop} />
      <MaintenanceSwitch maintenance={maintenance} actions={actions} />
    </>
  );
}
