import { api } from "../../../core/app";
import { account, perform } from "../../../state/app";
import { useConfirm } from "../../../ui/Dialog";

/** The two ways out of an account. The caller draws `dialog`. */
export function useLeaving() {
  const { ask, dialog } = useConfirm();
  const signOut = () => void perform(account.signOut, "تم تسجيل الخروج.");
  const deleteAccount = async () => {
    const sure = await ask({
      title: "حذف حسابي نهائياً؟",
      text: "سيُحذف حسابك ورسائلك وملفاتك وصداقاتك نهائياً ولا يمكن التراجع.",
      ok: "حذف حسابي",
      danger: true,
    });
    if (!sure) return;
    await perform(async () => {
      await api("/account", { action: "delete" });
      await account.signOut();
    }, "تم حذف حسابك.");
  };
  return { signOut, deleteAccount, dialog };
}
