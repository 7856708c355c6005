/**
 * Pairs the Arabic texts of the residence form, its dialog and its section in the profile with
 * their English and Turkish wording. The first column repeats the text exactly as the components
 * write it, down to the full stop or the ellipsis, so a text reworded there no longer equals its
 * row here until both are changed.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["أكمل بيانات السكن", "Complete your residence details", "İkamet bilgilerini tamamla"],
  ["بيانات السكن", "Residence details", "İkamet bilgileri"],
  [
    "نطلبها لنتأكد أنك صاحب الحساب إن احتجت استرجاعه. لا يراها أحد غيرك سوى الإدارة المخوّلة.",
    "They prove that the account is yours if you ever need it restored. Only you and authorised staff see them.",
    "Hesabını geri alman gerekirse sahibinin sen olduğunu gösterir. Senden başka yalnızca yetkili yönetim görür.",
  ],
  ["جارٍ التحميل…", "Loading…", "Yükleniyor…"],
  ["الدولة التي تسكن فيها", "The country you live in", "Yaşadığın ülke"],
  ["المحافظة أو الولاية", "Governorate or state", "İl veya eyalet"],
  ["مثال: عمّان", "For example: Amman", "Örnek: Amman"],
  ["المدينة أو المنطقة (اختياري)", "City or area (optional)", "Şehir veya semt (isteğe bağlı)"],
  ["مثال: ماركا", "For example: Marka", "Örnek: Marka"],
  ["حفظ بيانات السكن", "Save residence details", "İkamet bilgilerini kaydet"],
  ["حُفظت بيانات السكن.", "Residence details saved.", "İkamet bilgileri kaydedildi."],
  ["تعذر الحفظ.", "Couldn't save.", "Kaydedilemedi."],
  ["لاحقاً", "Later", "Daha sonra"],
];
