/*
 * Chooses which word about a release stands above the page, from what the server offers, what is
 * installed and how far the update has come. The phone's shell gets the optional offer and the
 * word on a withdrawn build; a browser is told of a newer release with its notes. Once the updater
 * shows its dialog, that takes the place of the notices on new releases.
 */
import { CircleArrowUp } from "lucide-react";
import { useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { isUpdateBusy, type UpdateFlow, updateStatusText } from "../../settings/update/flow";
import { UpdateDialog } from "../../settings/update/UpdateDialog";
import { Pill } from "../../ui/buttons";
import { releases } from "../app";
import { Notice } from "./Notice";
import { appUpdate, useAppUpdate } from "./phoneUpdate";
import { WithdrawnBuild } from "./WithdrawnBuild";

const inShell = device.native.shell;

/** What the app has to say about releases while it can still be used. */
export function UpdateNotices() {
  const { offer, release, installed } = useStore(releases);
  const { flow, showing } = useAppUpdate();
  /** the version code whose notice was put away, until the app starts again */
  const [dismissed, setDismissed] = useState(0);
  // Goes by the version code and not by the version's name: with build 12 installed, release 13 is
  // new, while 12 and 11 are not.
  const isNew = release !== undefined && release.version_code > installed.build;
  // One code is remembered, not a yes or no: whoever puts away 13 is told again when 14 comes.
  const isTold = isNew && dismissed !== release.version_code && !showing;
  // The fallback 0 equals the starting state, in which nothing is put away.
  const later = (
    <Pill mini onClick={() => setDismissed(release?.version_code ?? 0)}>
      لاحقاً
    </Pill>
  );
  return (
    <>
      {showing && release && (
        <UpdateDialog
          mandatory={false}
          release={release}
          current={installed.version}
          progress={flow}
          onUpdate={appUpdate.start}
          onAllow={appUpdate.allow}
          onLater={appUpdate.putOff}
        />
      )}
      {isTold && offer === "optional" && (
        <Notice
          icon={<CircleArrowUp />}
          title="يتوفر تحديث جديد"
          actions={
            <>
              <Pill mini kind="main" data-tpl="" onClick={() => appUpdate.open()}>
                {offerButton(flow)}
              </Pill>
              {!isUpdateBusy(flow) && later}
            </>
          }
        >
          <p data-tpl="">{`الإصدار ${release.version}`}</p>
        </Notice>
      )}
      {inShell && <WithdrawnBuild />}
      {isTold && !inShell && (
        <Notice
          icon={<CircleArrowUp />}
          title={
            release.rollback ? `تم استرجاع الإصدار ${release.version}` : `تم التحديث إلى الإصدار ${release.version}`
          }
          actions={
            <>
              <Pill mini kind="main" onClick={appUpdate.start}>
                تحديث
              </Pill>
              {later}
            </>
          }
        >
          {release.notes && (
            <p>
              <bdi>{release.notes}</bdi>
            </p>
          )}
        </Notice>
      )}
    </>
  );
}

/**
 * While the update is busy its status stands on the button, and the caller takes the button for
 * later away.
 */
function offerButton(flow: UpdateFlow): string {
  if (isUpdateBusy(flow)) return updateStatusText(flow);
  // In these two phases the update has been started before and waits for the phone, so the button
  // speaks of finishing.
  return flow.phase === "install" || flow.phase === "permission" ? "إكمال التثبيت" : "تحديث";
}
