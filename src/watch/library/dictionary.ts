/**
 * Holds the texts of the watch library in three languages, one row for each text. The Arabic
 * column repeats what the code itself writes, in its markup, in the errors it throws and in the
 * failure texts it passes on, so a change to one has to be made in the other, to the last full
 * stop. `{}` stands where the code puts a value: the row "العناصر: {}" belongs to the count in
 * ListRow, and "تابع من {}" to the time in WatchLibraryRow. A translation needs the same mark, or
 * the value has no place in it.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // the history and the favourites
  ["تابع من {}", "Continue from {}", "Devam et: {}"],
  ["لا نتائج مطابقة.", "No matching results.", "Eşleşen sonuç yok."],
  ["مسح القائمة بالكامل؟", "Clear the whole list?", "Liste tümüyle temizlensin mi?"],
  ["مسح الكل", "Clear all", "Tümünü temizle"],
  ["تعذر المسح.", "Couldn't clear it.", "Temizlenemedi."],
  [
    "المفضلة ممتلئة. احذف بعض العناصر أولاً.",
    "Your favourites are full. Remove some first.",
    "Favorilerin dolu. Önce bazı öğeleri sil.",
  ],
  ["سجّل الدخول لإرسال بلاغ.", "Sign in to send a report.", "Bildirmek için giriş yap."],

  // lists
  ["شاهد لاحقاً", "Watch later", "Sonra izle"],
  ["شاهد لاحقاً وقوائمك الخاصة", "Watch later and your own lists", "Sonra izle ve kendi listelerin"],
  ["العناصر: {}", "Items: {}", "Öğe: {}"],
  ["اسم قائمة جديدة", "New list name", "Yeni liste adı"],
  ["إنشاء قائمة", "Create list", "Liste oluştur"],
  ["تعذر الإنشاء.", "Couldn't create it.", "Oluşturulamadı."],
  [
    "لا قوائم بعد. أنشئ قائمة، أو أضف أي محتوى إلى «شاهد لاحقاً».",
    "No lists yet. Create one, or add anything to “Watch later”.",
    "Henüz liste yok. Bir tane oluştur veya “Sonra izle”ye bir şey ekle.",
  ],
  [
    "القوائم خاصة بك. مشاركة قائمة مع الأصدقاء ستُضاف لاحقاً.",
    "Your lists are private. Sharing them with friends is coming later.",
    "Listelerin yalnızca sana özel. Arkadaşlarınla paylaşmak sonra gelecek.",
  ],
  ["اكتب اسم القائمة.", "Enter a name for the list.", "Liste için bir ad yaz."],
  ["القائمة غير موجودة.", "This list doesn't exist.", "Böyle bir liste yok."],
  ["القائمة ممتلئة.", "The list is full.", "Liste dolu."],
  ["وصلت إلى الحد الأقصى من القوائم.", "You can't create any more lists.", "Daha fazla liste oluşturamazsın."],

  // one list
  ["تشغيل الكل", "Play all", "Tümünü oynat"],
  ["تشغيل عشوائي", "Shuffle", "Karıştır"],
  ["تكرار القائمة", "Repeat list", "Listeyi tekrarla"],
  ["تغيير الاسم", "Rename", "Yeniden adlandır"],
  ["الاسم الجديد", "New name", "Yeni ad"],
  ["تعذر التغيير.", "Couldn't change it.", "Değiştirilemedi."],
  ["حذف القائمة", "Delete list", "Listeyi sil"],
  ["حذف هذه القائمة؟", "Delete this list?", "Bu liste silinsin mi?"],
  ["لا يُحذف المحتوى نفسه.", "What's in it isn't deleted.", "İçindekiler silinmez."],
  [
    "القائمة فارغة. أضف محتوى من زر «إضافة لقائمة» في أي مشغل.",
    "The list is empty. Add something with “Add to list” in any player.",
    "Liste boş. Herhangi bir oynatıcıdaki “Listeye ekle” ile bir şey ekle.",
  ],
  ["تحريك للأعلى", "Move up", "Yukarı taşı"],
  ["تحريك للأسفل", "Move down", "Aşağı taşı"],
  ["إزالة من القائمة", "Remove from list", "Listeden çıkar"],
  ["تعذر الترتيب.", "Couldn't change the order.", "Sıra değiştirilemedi."],

  // into a list
  ["إضافة إلى قائمة", "Add to a list", "Bir listeye ekle"],
  ["إنشاء قائمة وإضافة", "Create list and add", "Liste oluştur ve ekle"],
  ["أُضيف إلى القائمة.", "Added to the list.", "Listeye eklendi."],
  ["العنصر موجود في هذه القائمة.", "It's already in this list.", "Bu listede zaten var."],
  ["تعذرت الإضافة.", "Couldn't add it.", "Eklenemedi."],
  ["تعذر إنشاء القائمة.", "Couldn't create the list.", "Liste oluşturulamadı."],
];
