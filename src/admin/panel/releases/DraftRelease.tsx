/*
 * Shows one build that is not yet published, with the proof of its package, its description, its
 * update policy and the buttons that decide on it. It keeps no state: the description comes from
 * the desk through notes and onNotes, and the requests go through the shared actions and tests.
 * Publishing needs a verified package, whereas saving the text and rejecting don't.
 */
import { isNativeShell } from "../../../core/native/shell";
import { updateStatusText } from "../../../settings/update/flow";
import type { AdminRelease } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Actions, TextArea } from "../../../ui/fields";
import { Note, SubHeading } from "../../../ui/rows";
import { PackageProof } from "./PackageProof";
import { NOTES_FIELD, type NotesProps, ReleaseHead } from "./PublishedRelease";
import { packageProof } from "./release";
import type { useTestInstall } from "./testInstall";
import { UpdatePolicyEditor } from "./UpdatePolicyEditor";
import type { ReleaseActions } from "./useReleaseActions";

interface DraftReleaseProps extends NotesProps {
  release: AdminRelease;
  actions: ReleaseActions;
  /**
   * One test state serves all the drafts, so a test that is under way disables the test button on
   * each of them.
   */
  tests: ReturnType<typeof useTestInstall>;
}

/** A build that waits for somebody's decision. */
export function DraftRelease({ release, actions, tests, notes, onNotes }: DraftReleaseProps) {
  const { busy, decideRelease } = actions;
  const { test, testInstall } = tests;
  // The release carries a number here, not a boolean. Anything but 1, a missing value included,
  // counts as not verified and offers the check in place of publishing.
  const isVerified = release.verified === 1;
  // A test installs on the phone that shows this page, so outside the native app its heading,
  // status and button are left out.
  const canTest = isNativeShell();
  // The test's status appears under the draft whose id it carries, not under the others. Approving
  // hands over the text as it stands in the field, so it needn't be saved first.
  return (
    <>
      <ReleaseHead release={release} title={`إصدار جديد ${release.version}`} />
      <PackageProof proof={packageProof(release)} />
      {release.verify_error && <Note tone="error">{release.verify_error}</Note>}
      <TextArea
        rows={5}
        aria-label="وصف التحديث"
        {...NOTES_FIELD}
        value={notes}
        onChange={({ target }) => onNotes(target.value)}
      />
      <UpdatePolicyEditor
        release={release}
        disabled={busy}
        onChange={(policy, minutes) => void actions.setUpdatePolicy(release, policy, minutes)}
      />
      {canTest && (
        <>
          <SubHeading>تجربة قبل النشر</SubHeading>
          <Note>ينزّل هاتفك هذا الإصدار بمحدّث التطبيق نفسه ويفتح مثبّت Android، دون أن يصل لأي مستخدم.</Note>
          {test?.id === release.id && <Note>{updateStatusText(test.flow)}</Note>}
        </>
      )}
      <div className="zv-verdict">
        <Pill kind="main" disabled={busy || !isVerified} onClick={() => void decideRelease(release, "approve", notes)}>
          اعتماد ونشر
        </Pill>
        <Actions>
          {!isVerified && (
            <Pill disabled={busy} onClick={() => void actions.verifyRelease(release)}>
              تحقق من الملف
            </Pill>
          )}
          <Pill disabled={busy} onClick={() => void decideRelease(release, "save", notes)}>
            حفظ النص
          </Pill>
          {canTest && (
            <Pill disabled={busy || Boolean(test)} onClick={() => void testInstall(release)}>
              تجربة على هاتفي
            </Pill>
          )}
        </Actions>
        <Pill kind="danger" disabled={busy} onClick={() => void decideRelease(release, "reject", notes)}>
          رفض
        </Pill>
      </div>
    </>
  );
}
