/**
 * Gives Arabic interface texts their English and Turkish wording. A {} stands where the component
 * puts a value, such as the recording's name or the speed, so a translation of such a row has to
 * carry it too.
 */
export const rows: [arabic: string, english: string, turkish: string][] = [
  ["رسالة صوتية {}", "Voice message {}", "Sesli mesaj {}"],
  ["ملف صوتي {}", "Audio file {}", "Ses dosyası {}"],
  ["تشغيل الصوت", "Play", "Oynat"],
  ["موضع التسجيل", "Playback position", "Oynatma konumu"],
  ["رجوع ١٠ ثوانٍ", "Back 10 seconds", "10 saniye geri"],
  ["تقديم ١٠ ثوانٍ", "Forward 10 seconds", "10 saniye ileri"],
  ["سرعة التشغيل {}", "Speed {}", "Hız {}"],
  [
    "تعذر تشغيل هذا التسجيل على جهازك. يمكنك حفظه وفتحه بتطبيق آخر.",
    "Your phone can't play this recording. You can save it and open it in another app.",
    "Telefonun bu kaydı oynatamıyor. Kaydedip başka bir uygulamada açabilirsin.",
  ],
];
