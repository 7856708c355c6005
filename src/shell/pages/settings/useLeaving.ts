/*
 * Offers signing out and deleting the account, each asking through the same confirm dialog. Both
 * end in `account.signOut`, run inside `perform` with a success text. Unless the caller renders
 * `dialog`, a question has nowhere to appear.
 */
import { api } from "../../../core/app";
import { account, perform } from "../../../state/app";
import { useConfirm } from "../../../ui/Dialog";
import { hasUnsent } from "../../app";

/** The two ways out of an account. The caller draws `dialog`. */
export function useLeaving() {
  const { ask, dialog } = useConfirm();
  const signOut = async () => {
    const question = {
      title: "تسجيل الخروج؟",
      text: "في محادثاتك نص لم تكمله أو ملف لم يُرسل، وسيُحذف من هذا الجهاز.",
      ok: "تسجيل الخروج",
      danger: true,
    };
    // The question is asked only when something is unsent; otherwise signing out starts at once. A
    // refusal leaves everything as it was.
    if (!(await hasUnsent()) || (await ask(question))) await perform(account.signOut, "تم تسجيل الخروج.");
  };
  const deleteAccount = async () => {
    const sure = await ask({
      title: "حذف حسابي نهائياً؟",
      text: "سيُحذف حسابك ورسائلك وملفاتك وصداقاتك نهائياً ولا يمكن التراجع.",
      ok: "حذف حسابي",
      danger: true,
    });
    if (!sure) return;
    await perform(async () => {
      // The request goes out while the account is still signed in. If it rejects, `signOut` is
      // skipped and the user stays in the account.
      await api("/account", { action: "delete" });
      await account.signOut();
    }, "تم حذف حسابك.");
  };
  return { signOut, deleteAccount, dialog };
}
