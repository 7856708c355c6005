import type { Sentence } from "./call";

/** What more than one family of endpoints says. */
export const commonSentences: Sentence[] = [
  [
    "أضف هذا الشخص إلى أصدقائك لتراسله.",
    "Add this person to your friends to message them.",
    "Mesaj göndermek için bu kişiyi arkadaşlarına ekle.",
  ],
  ["أكّد هويتك للمتابعة.", "Confirm it's you to continue.", "Devam etmek için kimliğini doğrula."],
  ["أُغلقت هذه المحادثة.", "This chat is closed.", "Bu sohbet kapandı."],
  ["الخدمة متوقفة مؤقتاً.", "The service is paused for now.", "Hizmet şimdilik durduruldu."],
  [
    "الكتابة في هذه المجموعة للمشرفين فقط.",
    "Only admins can write in this group.",
    "Bu grupta yalnızca yöneticiler yazabilir.",
  ],
  ["حدّث زورفا للمتابعة.", "Update ZORVA to continue.", "Devam etmek için ZORVA'yı güncelle."],
  ["حساب محذوف", "Deleted account", "Silinmiş hesap"],
  ["سجّل الدخول أولاً.", "Sign in first.", "Önce giriş yap."],
  ["لا تملك صلاحية الوصول إلى هذه المحادثة.", "You don't have access to this chat.", "Bu sohbete erişimin yok."],
  ["لا يمكنك مراسلة هذا الشخص.", "You can't message this person.", "Bu kişiye mesaj gönderemezsin."],
  ["لست عضواً في هذه المحادثة.", "You're not a member of this chat.", "Bu sohbetin üyesi değilsin."],
  ["لم تعد هذه الرسالة موجودة.", "This message no longer exists.", "Bu mesaj artık yok."],
  ["هذا الحساب غير موجود.", "This account doesn't exist.", "Böyle bir hesap yok."],
  ["هذه الخدمة غير موجودة.", "This service doesn't exist.", "Böyle bir hizmet yok."],
  ["هذا متاح للمشرفين فقط.", "Only admins can do this.", "Bunu yalnızca yöneticiler yapabilir."],
  [
    "النشر في هذه القناة للمالك والمشرفين فقط.",
    "Only the owner and admins can post in this channel.",
    "Bu kanalda yalnızca sahip ve yöneticiler paylaşabilir.",
  ],
];
