/*
 * Gathers the release desk's deeds, each a post to the admin endpoint run through one shared
 * perform. A method first refuses input it can't use with a notice, then passes perform the
 * question to ask, the request and the words for either outcome. Because all share one useDeeds,
 * its busy flag and dialog serve the whole desk. Warnings about shutting people out are worked out
 * from the policy functions and the server's time, not the phone's.
 */
import { api } from "../../../core/app";
import { serverNow } from "../../../state/app";
import type { AdminRelease, AdminReleaseNotice } from "../../../state/fresh/overview";
import { type DeedQuestion, useDeeds } from "../../kit/deeds";
import { paragraphs } from "../../kit/texts";
import { maintenanceConfirm } from "../confirms";
import type { AdminSectionContract } from "../section";
import { isRequiredAt, policyActions, type UpdatePolicy, withPolicy } from "./policy";

const FAILED = "تعذرت العملية.";
const WRITE_FIRST = "اكتب نص التحديث أولاً.";
const SHUTS_OUT = "سيُغلق التطبيق على شاشة التحديث عند كل من لم يحدّث بعد.";
const SHORTEST_REASON = 3;

/**
 * Merges the action's name and its fields into one body. The Answer type is the caller's claim and
 * isn't checked at run time.
 */
const post = <Answer = unknown>(action: string, fields: object) => api<Answer>("/admin", { action, ...fields });

/** Published now, it shuts out who hasn't got it. */
const publishWarning = (release: AdminRelease) =>
  isRequiredAt({ ...release, published_at: serverNow() }, serverNow()) && SHUTS_OUT;

/**
 * Derived from the hook, so components that take the actions follow any change to it.
 */
export type ReleaseActions = ReturnType<typeof useReleaseActions>;

/** Everything that the release desk does, one thing at a time. */
export function useReleaseActions({ notify, onChanged }: AdminSectionContract) {
  const { perform, busy, dialog } = useDeeds({ notify, onChanged });

  // Gives back a function instead of posting, so it can be handed to perform as it is or be
  // chained before a publish.
  const saveNotes = (release: AdminRelease, notes: string) => () => post("release-notes", { id: release.id, notes });
  const verifyRelease = ({ id }: AdminRelease) =>
    perform({
      async run() {
        const { verified, error = "" } = await post<{ verified?: boolean; error?: string }>("release-verify", { id });
        // The server can answer normally and still say the check failed; throwing turns that into
        // a failure that carries its explanation.
        if (!verified) throw new Error(`لم يتحقق: ${error}`);
      },
      success: "تحقق الخادم من التوقيع والحزمة ورقم البناء.",
      failure: FAILED,
      inSteps: true,
    });

  return {
    busy,
    dialog,
    verifyRelease,

    setUpdatePolicy(release: AdminRelease, policy: UpdatePolicy, minutes: number) {
      // Tries the new policy on a copy that keeps its publication time. For an active release
      // published a day ago, a grace of 120 minutes is already over, so the question is asked;
      // 4320 minutes pass without one.
      const shutsOut = release.active && isRequiredAt(withPolicy(release, policy, minutes), serverNow());
      return perform({
        question: shutsOut
          ? { title: "جعل التحديث إجبارياً؟", text: SHUTS_OUT, ok: "إجباري", danger: true, forAll: true }
          : undefined,
        async run() {
          // Posted one after another, in the order policyActions gives. For "grace" the required
          // flag is switched off before the minutes are set; if a post fails, the rest are not
          // sent.
          for (const { action, ...fields } of policyActions(policy, minutes))
            await post(action, { id: release.id, ...fields });
        },
        success: POLICY_SAVED[policy],
        failure: FAILED,
        inSteps: true,
      });
    },

    async saveDescription(release: AdminRelease, notes: string) {
      if (!notes.trim()) return notify(WRITE_FIRST, "bad");
      await perform({ run: saveNotes(release, notes), success: "حُفظ النص.", failure: FAILED });
    },

    async decideRelease(release: AdminRelease, decision: "approve" | "save" | "reject", notes: string) {
      const { id } = release;
      const save = saveNotes(release, notes);
      // Saving accepts blank notes here; only approval, further down, insists on text.
      if (decision === "save") return perform({ run: save, success: "حُفظ النص.", failure: FAILED });
      if (decision === "reject")
        return perform({
          question: { title: "رفض هذا الإصدار؟", text: "لن يُعرض على أحد.", ok: "رفض", danger: true },
          run: () => post("release-reject", { id }),
          success: "رُفض الإصدار.",
          failure: FAILED,
        });
      if (!notes.trim()) return notify(WRITE_FIRST, "bad");
      // Approval needs the server's check to have passed, which only the number 1 says.
      if (release.verified !== 1)
        return notify("لا يُنشر إصدار لم يتحقق الخادم من توقيعه. اضغط «تحقق من الملف» أولاً.", "bad");
      return perform({
        question: {
          title: "نشر هذا الإصدار؟",
          text: paragraphs("سيصل لكل المستخدمين الآن.", publishWarning(release)),
          ok: "نشر",
          forAll: true,
        },
        // The notes are saved first, and publish is posted only if that worked, so a build doesn't
        // go out with older text.
        run: () => save().then(() => post("publish", { id })),
        success: "نُشر الإصدار.",
        failure: FAILED,
        inSteps: true,
      });
    },

    /** `target`: the earlier release that takes its place */
    unpublishRelease(release: AdminRelease, typed: string, done: () => void, target?: AdminRelease) {
      // A reason is optional here. Left blank, the question leaves out the line about affected
      // people, and the success message mentions no notice.
      const reason = typed.trim();
      const consequences = paragraphs(
        "لن يبقى متاحاً للتنزيل العام. لن تُحذف النسخ المثبتة ولا يُفرض أي تحديث.",
        reason && `سيرى من على البناء ${release.version_code} فقط هذا السبب.`,
        target && `الرجوع إلى ${target.version} اختياري لمن لم يحدّث.`,
      );
      return perform({
        question: {
          title: target ? "إيقاف الإصدار والرجوع؟" : "إيقاف نشر الإصدار؟",
          text: consequences,
          ok: "إيقاف النشر",
          danger: true,
          forAll: true,
        },
        // rollbackTo is sent only with a target; otherwise the release is just stopped.
        run: () => post("unpublish", { id: release.id, reason, ...(target && { rollbackTo: target.id }) }),
        success: reason ? "أُوقف النشر وأُرسل الإشعار للبناء المتأثر فقط." : "أُوقف النشر.",
        failure: FAILED,
        done,
      });
    },

    // Uses the same publish action as an approval but leaves the notes alone. The warning counts
    // from now: it appears for a required release or a grace of 0, while 120 minutes would still
    // lie ahead.
    restoreRelease: (release: AdminRelease) =>
      perform({
        question: {
          title: "استرجاع الإصدار المستقر؟",
          text: paragraphs(
            `الإصدار ${release.version}`,
            "سيختفي التحديث الموقوف لمن لم يثبّته. من ثبّته يحتاج نسخة استرجاع متوافقة برقم بناء أعلى.",
            publishWarning(release),
          ),
          ok: "اعتماد",
          forAll: true,
        },
        run: () => post("publish", { id: release.id }),
        success: `اعتُمد الإصدار ${release.version}.`,
        failure: FAILED,
      }),

    async sendReleaseNotice(release: AdminRelease, typed: string, done: () => void) {
      const reason = typed.trim();
      // Measured after trimming, so spaces don't count. This way out never calls done, and the
      // typed text stays where it is.
      if (reason.length < SHORTEST_REASON) return notify("اكتب السبب الذي سيقرؤه المتأثرون.", "bad");
      await perform({
        run: () => post("release-notice", { id: release.id, reason }),
        success: `سيظهر الإشعار لمن على البناء ${release.version_code} فقط.`,
        failure: FAILED,
        done,
      });
    },

    endNotice: ({ id }: AdminReleaseNotice) =>
      perform({ run: () => post("release-notice-end", { id }), success: "أُنهي الإشعار.", failure: FAILED }),

    /** Switching it off asks nothing. */
    setMaintenance(enabled: boolean, kind: string, message: string) {
      // Only switching on brings a question; undefined lets perform go without one.
      const question: DeedQuestion | undefined = enabled ? maintenanceConfirm(kind) : undefined;
      // "pause" has its own wording, and any other kind reads as maintenance.
      const on = kind === "pause" ? "أُوقف التطبيق مؤقتاً." : "فُعّل وضع الصيانة.";
      return perform({
        question,
        run: () => post("maintenance", { enabled, kind, message: message.trim() }),
        success: enabled ? on : "عاد التطبيق للعمل.",
        failure: FAILED,
      });
    },
  };
}

/**
 * Keyed by UpdatePolicy, so a new policy won't compile without its message. It may stand below the
 * hook because it is read only when a policy is set, after the module has loaded.
 */
const POLICY_SAVED: Record<UpdatePolicy, string> = {
  required: "صار التحديث إجبارياً.",
  optional: "صار التحديث اختيارياً.",
  grace: "حُفظت مهلة التحديث.",
};
