/**
 * Holds the lab's texts as rows of Arabic, English and Turkish, in that order. The Arabic repeats
 * what the lab's components and `SECTION_MODES` write, down to punctuation and vowel marks, so a
 * text changed there has to be changed here as well. "{}" stands where the code puts in a value:
 * "إتاحة {}" belongs to the label that AdminLab builds around the name of a kind of call, and
 * "المختبرون: {}" to the one around a group's name. The names of sections and groups come with the
 * server's answer and have no rows here.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  [
    "اختبر الميزة بحسابين إداريين قبل إتاحتها للمستخدمين.",
    "Try a feature with two staff accounts before everyone gets it.",
    "Bir özelliği herkese açmadan önce iki ekip hesabıyla dene.",
  ],
  // calls
  ["نشر الميزات من الخادم", "Feature rollout from the server", "Sunucudan özellik açma"],
  [
    "هذه الخيارات تفعّل الميزات الموجودة في نسختك. التغييرات التي تحتاج شيفرة أو صلاحيات جديدة تحتاج تحديث التطبيق أولاً.",
    "These switch on features that your version already has. Anything that needs new code or permissions takes an app update first.",
    "Bu seçenekler sürümünde zaten bulunan özellikleri açar. Yeni kod ya da izin gerektirenler için önce uygulama güncellenmeli.",
  ],
  ["المكالمات الصوتية", "Voice calls", "Sesli aramalar"],
  ["مكالمات الفيديو", "Video calls", "Görüntülü aramalar"],
  ["إتاحة {}", "Who gets: {}", "Kime açık: {}"],
  ["متوقفة", "Off", "Kapalı"],
  ["الإدارة فقط — تجربة", "Staff only — trial", "Yalnızca ekip — deneme"],
  ["جميع المستخدمين", "All users", "Tüm kullanıcılar"],
  ["تعذر حفظ التجربة.", "The trial couldn't be saved.", "Deneme kaydedilemedi."],
  ["جاهزية الاتصال", "Ready to connect", "Bağlantı hazırlığı"],
  [
    "إعداد خادم الترحيل موجود. اختبر هاتفين على شبكتين مختلفتين للتأكد من الاتصال.",
    "The relay server is set up. Try two phones on two different networks to make sure they connect.",
    "Aktarma sunucusu ayarlı. Bağlantıdan emin olmak için iki telefonu iki ayrı ağda dene.",
  ],
  [
    "خادم الترحيل غير مجهز بعد؛ الاتصال على الشبكات المقيدة غير جاهز.",
    "The relay server isn't set up yet; calls on restricted networks aren't ready.",
    "Aktarma sunucusu henüz ayarlı değil; kısıtlı ağlarda arama hazır değil.",
  ],
  [
    "أبقِ التطبيق مفتوحاً على الجهازين. أثناء الصيانة يجب أن يكون حساب الصديق إدارياً أيضاً.",
    "Keep the app open on both phones. During maintenance, your friend's account must be a staff account too.",
    "Uygulamayı iki telefonda da açık tut. Bakım sırasında arkadaşının hesabı da ekip hesabı olmalı.",
  ],
  ["ابدأ مكالمة تجريبية", "Start a test call", "Deneme araması başlat"],
  [
    "أضف حساب التجربة الآخر من «أصدقائي» واقبل الطلب أولاً.",
    "First add the other test account in “My friends” and accept the request.",
    "Önce diğer deneme hesabını “Arkadaşlarım”dan ekle ve isteği kabul et.",
  ],
  ["صوت", "voice", "ses"],
  // sections
  ["أقسام التطبيق", "Sections of the app", "Uygulamanın bölümleri"],
  ["تعذر تحميل الأقسام.", "The sections couldn't be loaded.", "Bölümler yüklenemedi."],
  [
    "مفعّل، أو متوقف مؤقتاً (يظهر ولا يعمل)، أو مخفي عن العامة، أو للمختبرين فقط. لا يُحذف شيء؛ إعادة التفعيل تعيد القسم كما كان.",
    "On, paused (shown, but doesn't work), hidden from the public, or for testers only. Nothing is deleted; turning a section on again brings it back as it was.",
    "Açık, durdurulmuş (görünür ama çalışmaz), herkesten gizli ya da yalnızca test kullanıcılarına açık. Hiçbir şey silinmez; yeniden açılan bölüm eski haline döner.",
  ],
  [
    "تغيير المفاتيح للمالك، أو لنائب المالك بإذن منه.",
    "Only the owner can change these, or the deputy owner with their permission.",
    "Bunları yalnızca sahip ya da onun izniyle sahip vekili değiştirebilir.",
  ],
  ["مفعّل للجميع", "On for everyone", "Herkese açık"],
  ["مخفي عن العامة", "Hidden from the public", "Herkesten gizli"],
  ["للمختبرين فقط", "Testers only", "Yalnızca test kullanıcıları"],
  ["المختبرون: {}", "Testers: {}", "Test kullanıcıları: {}"],
  [
    "المختبرون (معرّف حساب في كل سطر)",
    "Testers (one account ID per line)",
    "Test kullanıcıları (her satırda bir hesap kimliği)",
  ],
  ["معرّفات المختبرين", "Tester IDs", "Test kullanıcılarının kimlikleri"],
  ["حفظ المختبرين", "Save testers", "Test kullanıcılarını kaydet"],
  [
    "حُفظ. يصل التغيير إلى كل الهواتف خلال نصف دقيقة.",
    "Saved. The change reaches all phones within half a minute.",
    "Kaydedildi. Değişiklik yarım dakika içinde tüm telefonlara ulaşır.",
  ],
];
