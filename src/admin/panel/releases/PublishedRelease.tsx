/*
 * Shows the release that people get now, and lets its policy and description be changed, its
 * download address be copied and its publishing be stopped. Description and stop reason are held
 * by the desk and come in as props with their setters. The head and the notes settings are
 * exported because a draft is shown with them too.
 */
import { Copy, OctagonX } from "lucide-react";
import { formatBytes } from "../../../settings/language/format";
import type { Notify } from "../../../state/actions";
import type { AdminRelease } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Actions, TextArea } from "../../../ui/fields";
import { Note, SubHeading } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { PackageProof } from "./PackageProof";
import { policyLabel } from "./policy";
import { packageProof } from "./release";
import { downloadAddress } from "./testInstall";
import { UpdatePolicyEditor } from "./UpdatePolicyEditor";
import type { ReleaseActions } from "./useReleaseActions";

/** What people read of an update. */
export const NOTES_FIELD = {
  dir: "auto",
  maxLength: 4000,
  placeholder: "اكتب ما سيقرؤه الناس: ما الجديد وما الذي أُصلح…",
} as const;

/**
 * The owner of the text is whoever renders the release, so a typed description doesn't depend on
 * this component staying mounted.
 */
export interface NotesProps {
  notes: string;
  onNotes(text: string): void;
}

interface PublishedReleaseProps extends NotesProps {
  release: AdminRelease;
  actions: ReleaseActions;
  notify: Notify;
  stopReason: string;
  onStopReason(text: string): void;
  /**
   * Takes no reason, since the desk already holds the one that was typed.
   */
  onStop(): void;
}

export function PublishedRelease(props: PublishedReleaseProps) {
  const { release, actions, notify, notes, onNotes, stopReason, onStopReason, onStop } = props;
  // Both outcomes are handled in the one then, so a refused clipboard ends in a message and not in
  // an unhandled rejection.
  const copyAddress = () =>
    navigator.clipboard.writeText(downloadAddress(release)).then(
      () => notify("نُسخ رابط التنزيل."),
      () => notify("تعذر النسخ."),
    );
  // Saving is possible once the text differs from the stored one. A release without notes is
  // compared as "", so an untouched empty field leaves the button disabled. Copying the address
  // changes nothing on the server and therefore ignores busy.
  return (
    <>
      <ReleaseHead release={release} title={`الإصدار ${release.version}`} policy={policyLabel(release)} />
      <PackageProof proof={packageProof(release)} />
      <UpdatePolicyEditor
        release={release}
        disabled={actions.busy}
        onChange={(policy, minutes) => void actions.setUpdatePolicy(release, policy, minutes)}
      />
      <SubHeading>وصف التحديث</SubHeading>
      <TextArea
        rows={4}
        aria-label="وصف التحديث"
        {...NOTES_FIELD}
        value={notes}
        onChange={({ target }) => onNotes(target.value)}
      />
      <Actions>
        <Pill
          kind="main"
          disabled={actions.busy || notes === (release.notes ?? "")}
          onClick={() => void actions.saveDescription(release, notes)}
        >
          حفظ الوصف
        </Pill>
        <Pill icon={<Copy />} onClick={() => void copyAddress()}>
          نسخ رابط التنزيل
        </Pill>
      </Actions>
      <div className="zv-beyond">
        <TextArea
          label="سبب الإيقاف (اختياري)"
          dir="auto"
          rows={2}
          maxLength={500}
          placeholder="إن كتبته: يراه فقط من ثبّت هذا البناء، مع زر الدعم وتخطٍّ دائم"
          value={stopReason}
          onChange={({ target }) => onStopReason(target.value)}
        />
        <Pill kind="danger" icon={<OctagonX />} disabled={actions.busy} onClick={onStop}>
          إيقاف النشر
        </Pill>
      </div>
    </>
  );
}

interface ReleaseHeadProps {
  release: AdminRelease;
  title: string;
  /**
   * Given for the published release; a draft leaves it out, as its policy is still being chosen in
   * the editor below.
   */
  policy?: string;
}

/**
 * A missing size counts as 0, and then the size is left out instead of being shown as zero. Build
 * 7 without a size or policy shows its build number alone.
 */
export function ReleaseHead({ release: { version_code, size = 0 }, title, policy }: ReleaseHeadProps) {
  return (
    <div className="zv-version">
      <b data-tpl="">{title}</b>
      <Note>
        <Facts of={[`رقم البناء ${version_code}`, size > 0 && `الحجم ${formatBytes(size)}`, policy]} />
      </Note>
    </div>
  );
}
