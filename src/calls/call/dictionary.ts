/**
 * Holds the wording of the call notices in three languages, one row per notice. The order inside a
 * row is fixed by the tuple type: Arabic, English, Turkish. The Arabic entry is the same literal
 * text that the call code passes to `tell`, `errorText` or `new Error`, so it has to match down to
 * the full stop: if "تعذر الاتصال." changes in `placeCall`, its row here must change with it. A
 * `{}` marks the spot for a value put in later, and a row that has one carries it in all three
 * texts, each where that language's word order wants it.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  // why a call ended, or never began
  ["تعذر الاتصال.", "The call didn't go through.", "Arama yapılamadı."],
  ["تعذر قبول المكالمة.", "The call couldn't be answered.", "Arama yanıtlanamadı."],
  ["تعذر تحديث المكالمة.", "The call couldn't be updated.", "Görüşme güncellenemedi."],
  ["انقطعت المكالمة على هذا الجهاز.", "The call was cut off on this phone.", "Görüşme bu telefonda kesildi."],
  ["أُلغيت المكالمة.", "Call cancelled.", "Arama iptal edildi."],
  ["تعذر إنهاء المكالمة العالقة.", "The stuck call couldn't be ended.", "Takılı kalan görüşme sonlandırılamadı."],
  [
    "لم يكتمل الاتصال. حاول مجدداً أو استخدم شبكة أخرى.",
    "The call didn't connect. Try again or use another network.",
    "Bağlantı kurulamadı. Yeniden dene ya da başka bir ağ kullan.",
  ],
  ["الشخص", "This person", "Bu kişi"],
  [
    "{} مشغول الآن. تركنا له إشعاراً بمكالمتك.",
    "{} is busy right now. We let them know you called.",
    "{} şu anda meşgul. Aradığını kendisine bildirdik.",
  ],
  ["{} رفض المكالمة.", "{} declined the call.", "{} aramayı reddetti."],
  [
    "انقطع الاتصال. أعد الاتصال عندما تتحسن الشبكة.",
    "The connection was lost. Call again when the network is better.",
    "Bağlantı koptu. Ağ düzelince yeniden ara.",
  ],
  [
    "تعذر إنشاء مسار بين الشبكتين. جرّب شبكة أخرى.",
    "The two networks couldn't reach each other. Try another network.",
    "İki ağ birbirine ulaşamadı. Başka bir ağ dene.",
  ],
  ["هذا الجهاز لا يدعم المكالمات.", "This device doesn't support calls.", "Bu cihaz aramaları desteklemiyor."],
  [
    "هذه الميزة غير مفعلة لحسابك حالياً.",
    "This isn't available for your account yet.",
    "Bu özellik hesabında şu anda açık değil.",
  ],
  [
    "تعذر تجهيز مسار الاتصال على هذه الشبكة. يلزم خادم ترحيل TURN للشبكات المقيدة.",
    "This network doesn't let calls through. Restricted networks need a TURN relay server.",
    "Bu ağ aramalara izin vermiyor. Kısıtlı ağlar için bir TURN aktarma sunucusu gerekiyor.",
  ],

  // camera and screen
  ["الكاميرا متوقفة.", "The camera is off.", "Kamera kapalı."],
  [
    "انتظر حتى تتصل المكالمة ثم شغّل الكاميرا.",
    "Wait until the call connects, then turn on the camera.",
    "Görüşme bağlanınca kamerayı aç.",
  ],
  ["تعذر تشغيل الكاميرا.", "The camera couldn't be turned on.", "Kamera açılamadı."],
  [
    "الكاميرا غير متاحة في هذه المكالمة.",
    "The camera isn't available in this call.",
    "Bu görüşmede kamera kullanılamıyor.",
  ],
  ["تعذر تبديل الكاميرا.", "The camera couldn't be switched.", "Kamera değiştirilemedi."],
  [
    "انتظر حتى تتصل المكالمة ثم شارك الشاشة.",
    "Wait until the call connects, then share your screen.",
    "Görüşme bağlanınca ekranını paylaş.",
  ],
  [
    "شاشتك تُشارَك الآن في جلسة مساعدة عن بُعد. أنهِها أولاً.",
    "Your screen is being shared in a remote help session. End that first.",
    "Ekranın şu anda bir uzaktan yardım oturumunda paylaşılıyor. Önce onu bitir.",
  ],
  [
    "لم تتم مشاركة الشاشة. المكالمة مستمرة.",
    "Your screen wasn't shared. The call goes on.",
    "Ekran paylaşılmadı. Görüşme sürüyor.",
  ],
  [
    "تعذر بدء مشاركة الشاشة على هذا الجهاز.",
    "Screen sharing couldn't be started on this device.",
    "Bu cihazda ekran paylaşımı başlatılamadı.",
  ],
];
