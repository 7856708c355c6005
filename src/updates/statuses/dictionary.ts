/**
 * The wording of the status screens, one row for each text in Arabic, English and Turkish. The
 * Arabic column repeats what the components and errors write in their code, so a text changed
 * there has to be changed here too. A {} stands where a value goes: "المشاهدات: 5" on a button has
 * its row as "المشاهدات: {}". Each row has as many {} in one language as in the others, though the
 * place may differ, as in "{}'s status" and "Durum: {}". Fixed limits, such as the 16 MB and the
 * 24 hours, are plain words and do not follow any constant.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the strip
  ["حالتي", "My status", "Durumum"],
  [
    "لا توجد حالات بعد. انشر حالتك ليراها أصدقاؤك.",
    "No statuses yet. Post yours for your friends to see.",
    "Henüz durum yok. Seninkini paylaş, arkadaşların görsün.",
  ],
  ["تعذر تحميل الحالات.", "Couldn't load the statuses.", "Durumlar yüklenemedi."],

  // the viewer
  ["حالة {}", "{}'s status", "Durum: {}"],
  ["تعذر تحميل الحالة.", "Couldn't load the status.", "Durum yüklenemedi."],
  ["المشاهدات: {}", "Views: {}", "Görüntülenme: {}"],
  ["شاهدوا حالتك", "Seen by", "Görenler"],
  ["شاهدوا حالتك ({})", "Seen by ({})", "Görenler ({})"],
  ["لم يشاهدها أحد بعد.", "No one has seen it yet.", "Henüz kimse görmedi."],

  // one's own
  ["إضافة حالة", "Add a status", "Durum ekle"],
  [
    "الحالات النشطة: {} · المشاهدات: {}. تختفي كل حالة بعد 24 ساعة.",
    "Active statuses: {} · Views: {}. Each one is gone after 24 hours.",
    "Etkin durum: {} · Görüntülenme: {}. Her durum 24 saat sonra kaybolur.",
  ],
  ["عرض الحالة", "Show the status", "Durumu göster"],
  ["المشاهدات: {} · {}", "Views: {} · {}", "Görüntülenme: {} · {}"],
  ["من شاهد الحالة", "Who saw the status", "Durumu kim gördü"],
  ["حذف الحالة", "Delete the status", "Durumu sil"],
  ["اختر طريقة الحذف:", "Choose how to delete it:", "Nasıl silinsin?"],
  ["حذف من عند الجميع", "Delete for everyone", "Herkesten sil"],
  ["حذف من عندي فقط", "Delete for me only", "Yalnızca benden sil"],
  ["تعذر الحذف.", "Couldn't delete it.", "Silinemedi."],

  // a new one
  ["حالة جديدة", "New status", "Yeni durum"],
  ["نوع الحالة", "Kind of status", "Durum türü"],
  ["صورة أو فيديو", "Photo or video", "Fotoğraf veya video"],
  ["كاميرا", "Camera", "Kamera"],
  ["اختيار صورة أو فيديو", "Choose a photo or a video", "Fotoğraf veya video seç"],
  ["نص الحالة", "Status text", "Durum metni"],
  ["اكتب حالتك", "Write your status", "Durumunu yaz"],
  ["خلفية {}", "Background {}", "Arka plan {}"],
  ["تغيير", "Change", "Değiştir"],
  ["أضف تعليقاً (اختياري)", "Add a caption (optional)", "Açıklama ekle (isteğe bağlı)"],
  [
    "تظهر لأصدقائك فقط وتختفي بعد ٢٤ ساعة. ترى من شاهدها.",
    "Only your friends see it, for 24 hours. You see who did.",
    "Yalnızca arkadaşların görür, 24 saat sonra kaybolur. Kimin gördüğünü görürsün.",
  ],
  ["نشر الحالة", "Post the status", "Durumu paylaş"],
  ["جارٍ النشر…", "Posting…", "Paylaşılıyor…"],
  ["تعذر نشر الحالة.", "Couldn't post the status.", "Durum paylaşılamadı."],
  ["تعذر فتح الملف.", "Couldn't open the file.", "Dosya açılamadı."],
  ["اختر صورة أو فيديو.", "Choose a photo or a video.", "Bir fotoğraf veya video seç."],
  [
    "الفيديو كبير. اختر فيديو أقل من ١٦ ميغابايت.",
    "This video is too big. Choose one under 16 MB.",
    "Bu video çok büyük. 16 MB'tan küçük bir tane seç.",
  ],
  [
    "الفيديو أطول من {} ثانية. اقصّه ثم أعد المحاولة.",
    "The video is longer than {} seconds. Trim it and try again.",
    "Video {} saniyeden uzun. Kısaltıp yeniden dene.",
  ],
  [
    "تعذر فتح هذه الصورة. اختر صورة أخرى.",
    "This photo can't be opened. Choose another one.",
    "Bu fotoğraf açılamıyor. Başka bir tane seç.",
  ],
];
