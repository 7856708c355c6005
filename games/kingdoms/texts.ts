/*
 * Keeps the page's wording in three languages and hands it out in the one currently chosen. `L`
 * maps a key to a row with one text per language, and `LANGS` says which column belongs to which
 * code. `createTexts` holds the chosen column in a closure: `set` changes it, and `T` reads it
 * again at each call, fills the placeholders and returns a plain string. `N` goes through `T` with
 * a prefixed key. Strings already handed out don't change with the language, so a caller has to
 * ask for them again after `set`.
 */
import type { Building, Resource } from "./kingdom";

/**
 * The position of a code here is the column number in the rows of `L`: "ar" is 0, "en" is 1, "tr"
 * is 2. Both orders must change together, or one language shows the texts of another. Column 0 is
 * also what an unknown code and an empty cell fall back to, so the first language needs complete
 * texts.
 */
export const LANGS = ["ar", "en", "tr"] as const;
/**
 * Indexing the tuple type by `number` gives the union of the codes, so one added to `LANGS` joins
 * the type by itself. This depends on `as const`; without it the type would widen to `string`.
 */
type Lang = (typeof LANGS)[number];
/**
 * Values are listed under the placeholder names without braces, as in { g: 60, w: 40, s: 20 } for
 * `upgrade`. Numbers are inserted in JavaScript's plain form, so 12500 appears as 12500 in all
 * three languages; a caller that wants separators or rounding has to pass a finished string.
 */
type TextValues = Record<string, string | number>;

// biome-ignore format: a table reads best as rows
/** Every text of the page: Arabic, English, Turkish. A name in braces stands for a value. */
export const L: Record<string, readonly [arabic: string, english: string, turkish: string]> = {
  title: ["دازيداري", "Dazidari", "Dazidari"],
  subtitle: ["نمِّ مملكتك واهزم جارك.", "Grow your kingdom, beat your neighbour.", "Krallığını büyüt, komşunu yen."],
  reset: ["مملكة جديدة", "New kingdom", "Yeni krallık"],
  cancel: ["إلغاء", "Cancel", "Vazgeç"],
  pauseNote: ["تتوقف الساعة عند خروجك وتستأنف عند عودتك", "The clock stops when you leave and resumes when you return", "Çıkınca saat durur, dönünce devam eder"],
  campaignH: ["الحملة", "Campaign", "Sefer"],
  achH: ["الإنجازات", "Achievements", "Başarılar"],
  srvH: ["تقدمك في اللعب عبر الإنترنت (يحسبه خادم زورفا)", "Your online progress (computed by the ZORVA server)", "Çevrimiçi ilerlemen (ZORVA sunucusu hesaplar)"],
  resourcesH: ["مواردك", "Your resources", "Kaynakların"],
  power: ["القوة العسكرية", "Military strength", "Askerî güç"],
  train: ["درّب", "Train", "Eğit"],
  mapH: ["مملكتك", "Your kingdom", "Krallığın"],
  buildH: ["البناء", "Build", "İnşa"],
  buildNote: ["كل مستوى يزيد الإنتاج. ارفع القلعة أولاً، فلا مبنى يعلو عليها.", "Each level produces more. Raise the castle first: nothing may pass it.", "Her seviye daha çok üretir. Önce kaleyi yükselt: hiçbir bina onu geçemez."],
  rivalH: ["المملكة المنافسة", "Rival kingdom", "Rakip krallık"],
  attack: ["أرسل الجيش", "Send the army", "Orduyu gönder"],
  logH: ["سجل الأحداث", "Event log", "Olaylar"],
  footer: ["المعارك والاقتصاد والحفظ تجري على هاتفك بمحرك اللعبة نفسها، ولا توجد عملة حقيقية. أما مباريات الإنترنت داخل زورفا فيحسبها الخادم بالقواعد نفسها.", "Battles, economy and saves come from the game's own engines on your phone, and there is no real currency. Online matches inside ZORVA are computed by the server with the same rules.", "Savaşlar, ekonomi ve kayıtlar oyunun telefonundaki kendi motorlarıyla çalışır; gerçek para yoktur. ZORVA içindeki çevrimiçi maçları sunucu aynı kurallarla hesaplar."],

  modeSolo: ["دون إنترنت · محفوظة على هذا الهاتف", "Offline · saved on this phone", "Çevrimdışı · bu telefonda kayıtlı"],
  modeOnline: ["عبر الإنترنت · الخادم هو الحكم", "Online · the server referees", "Çevrimiçi · hakem sunucu"],
  saveOn: ["الحفظ على الهاتف يعمل", "Local save is on", "Telefona kayıt açık"],
  saved: ["آخر حفظ على الهاتف: الآن", "Last local save: just now", "Telefona son kayıt: az önce"],
  saveFail: ["تعذر الحفظ على الهاتف", "Could not save locally", "Telefona kaydedilemedi"],
  onlineSave: ["عبر الإنترنت · الخادم يحسب الموارد والمعارك", "Online · the server computes resources and battles", "Çevrimiçi · kaynakları ve savaşları sunucu hesaplar"],
  resetAsk: ["هل تبدأ مملكة جديدة؟ يبقى تقدم الحملة والإنجازات.", "Start a new kingdom? Campaign progress and achievements are kept.", "Yeni bir krallık kurulsun mu? Sefer ilerlemesi ve başarılar kalır."],

  "n.gold": ["ذهب", "Gold", "Altın"],
  "n.wood": ["خشب", "Wood", "Odun"],
  "n.stone": ["حجر", "Stone", "Taş"],
  "n.food": ["طعام", "Food", "Yiyecek"],
  "n.castle": ["القلعة", "Castle", "Kale"],
  "n.sawmill": ["المنشرة", "Sawmill", "Hızarhane"],
  "n.quarry": ["المقلع", "Quarry", "Taş ocağı"],
  "n.farm": ["المزرعة", "Farm", "Çiftlik"],

  troops: ["الجنود: {n}", "Troops: {n}", "Asker: {n}"],
  level: ["المستوى {n}", "Level {n}", "Seviye {n}"],
  upgrade: ["ترقية · {g} ذهب / {w} خشب / {s} حجر", "Upgrade · {g} gold / {w} wood / {s} stone", "Yükselt · {g} altın / {w} odun / {s} taş"],
  enemy: ["القلعة: المستوى {c} · الجنود: {t} · الذهب: {g}", "Castle level {c} · {t} troops · {g} gold", "Kale seviyesi {c} · {t} asker · {g} altın"],

  restored: ["استُعيدت مملكتك من حفظ الهاتف.", "Your kingdom was restored from the local save.", "Krallığın telefondaki kayıttan geri yüklendi."],
  fresh: ["بدأت مملكة جديدة. نمِّ اقتصادك قبل الهجوم الأول.", "A new kingdom begins. Grow your economy before the first attack.", "Yeni bir krallık doğuyor. İlk saldırıdan önce ekonomini büyüt."],
  readFail: ["تعذرت قراءة الحفظ، فبدأت جلسة مؤقتة وبقي الملف القديم كما هو.", "The save could not be read; a temporary session started and the old file was kept.", "Kayıt okunamadı; geçici bir oyun başladı, eski dosya korundu."],
  trained: ["جنود جدد في جيشك: {n}.", "{n} troops trained.", "{n} asker eğitildi."],
  upgraded: ["ارتقى مبنى: {b}.", "{b} upgraded.", "{b} yükseltildi."],
  win: ["انتصرت! خسائرك من الجنود: {lost}، وغنيمتك من الذهب: {gold}.", "Victory! You lost {lost} troops and took {gold} gold.", "Zafer! {lost} asker kaybettin, {gold} altın aldın."],
  loss: ["هُزمت. خسائرك من الجنود: {lost}. راقب قلعتهم وجيشهم.", "Defeat. You lost {lost} troops; watch their castle and army.", "Yenildin. {lost} asker kaybettin; kalelerine ve ordularına dikkat et."],
  botMoved: ["تحركت المملكة المنافسة.", "The rival kingdom made its move.", "Rakip krallık hamlesini yaptı."],
  raidWon: ["أغارت المملكة الآلية وانتصرت: خسرت من الجنود {lost} ومن الذهب {gold}.", "The robot kingdom raided and won: you lost {lost} troops and {gold} gold.", "Robot krallık akın yaptı ve kazandı: {lost} asker ve {gold} altın kaybettin."],
  raidHeld: ["صددت غارة المملكة الآلية. خسائرها من الجنود: {lost}.", "You held off the robot raid: it lost {lost} troops.", "Robotun akınını püskürttün: {lost} asker kaybetti."],
  stageDone: ["اكتملت مرحلة «{title}». المكافأة: {reward} و{xp} XP.", "Stage complete: {title}. Reward: {reward} and {xp} XP.", "Bölüm tamam: {title}. Ödül: {reward} ve {xp} XP."],
  rewardFull: ["المخازن ممتلئة", "storage is full", "depo dolu"],
  achDone: ["إنجاز جديد: {title}.", "New achievement: {title}.", "Yeni başarı: {title}."],
  levelUp: ["بلغت في الحملة المستوى {n}!", "Your campaign level is now {n}!", "Sefer seviyen artık {n}!"],
  cloudRestored: ["استُعيدت مملكتك من حسابك في زورفا.", "Your kingdom was restored from your ZORVA account.", "Krallığın ZORVA hesabından geri yüklendi."],
  cloudProgress: ["استُعيد تقدم الحملة من حسابك في زورفا.", "Campaign progress restored from your ZORVA account.", "Sefer ilerlemen ZORVA hesabından geri yüklendi."],

  preview: ["المتوقع {r} · الناجون: {s} · الخسائر: {l} · الذهب: {g}", "Expected {r} · survivors: {s} · losses: {l} · gold: {g}", "Beklenen: {r} · sağ kalan: {s} · kayıp: {l} · altın: {g}"],
  previewWin: ["نصر", "victory", "zafer"],
  previewLoss: ["هزيمة", "defeat", "yenilgi"],
  previewNone: ["اختر عدداً من جنودك المتاحين", "Choose a number of available troops", "Elindeki askerlerden bir sayı seç"],
  botInfo: ["الخصم الآلي: {style} · يتحرك كل {sec} ث", "Robot rival: {style} · moves every {sec} s", "Robot rakip: {style} · {sec} saniyede bir hamle"],
  botRaids: [" · يغير على مملكتك", " · raids your kingdom", " · krallığına akın yapar"],
  "bot.builder": ["بنّاء", "builder", "kurucu"],
  "bot.balanced": ["متوازن", "balanced", "dengeli"],
  "bot.guard": ["حارس", "guardian", "muhafız"],

  stageLine: ["المرحلة {n} من {total}: {title}", "Stage {n} of {total}: {title}", "Bölüm {n} / {total}: {title}"],
  campaignDone: ["اكتملت الحملة كلها!", "The whole campaign is complete!", "Seferin tamamı bitti!"],
  st1: ["قرية الحدود", "Border village", "Sınır köyü"],
  st2: ["اقتصاد مزدهر", "Thriving economy", "Canlı ekonomi"],
  st3: ["حرس المملكة", "Kingdom guard", "Krallık muhafızları"],
  st4: ["حصار الجار", "Siege of the neighbour", "Komşu kuşatması"],
  st5: ["مملكة الرخاء", "Prosperous kingdom", "Refah krallığı"],
  st6: ["حصون الجبال", "Mountain forts", "Dağ hisarları"],
  st7: ["جيش الإمبراطورية", "Imperial army", "İmparatorluk ordusu"],
  st8: ["عرش الممالك", "Throne of kingdoms", "Krallıkların tahtı"],
  "g.castle": ["القلعة إلى المستوى {t}", "Castle level {t}", "Kale seviye {t}"],
  "g.sawmill": ["المنشرة إلى المستوى {t}", "Sawmill level {t}", "Hızarhane seviye {t}"],
  "g.quarry": ["المقلع إلى المستوى {t}", "Quarry level {t}", "Taş ocağı seviye {t}"],
  "g.farm": ["المزرعة إلى المستوى {t}", "Farm level {t}", "Çiftlik seviye {t}"],
  "g.troops": ["جيش من {t} جندياً", "An army of {t} troops", "{t} askerlik ordu"],
  "g.xp": ["خبرة المملكة {t} XP", "{t} kingdom XP", "{t} krallık XP"],
  "g.wins": ["الانتصار في المعارك: {t}", "{t} battle victories", "{t} savaş zaferi"],
  goalDone: ["تمّ", "Done", "Tamam"],
  levelLine: ["مستوى الحملة {level} · {xp} / {next} XP · الانتصارات {wins}", "Campaign level {level} · {xp} / {next} XP · wins {wins}", "Sefer seviyesi {level} · {xp} / {next} XP · zafer {wins}"],

  "ach.builder": ["المهندس", "Engineer", "Mühendis"],
  "ach.army": ["قائد الحرس", "Guard captain", "Muhafız komutanı"],
  "ach.veteran": ["المخضرم", "Veteran", "Kıdemli"],
  "ach.wealth": ["خزينة ممتلئة", "Full treasury", "Dolu hazine"],
  "ach.first-victory": ["أول نصر", "First victory", "İlk zafer"],
  "ach.warlord": ["أمير الحرب", "Warlord", "Savaş beyi"],
  "ach.defender": ["حامي الأسوار", "Wall keeper", "Sur bekçisi"],
  "ach.campaign": ["سيد الممالك", "Lord of kingdoms", "Krallıkların efendisi"],
  "ach.first-match": ["أول مباراة", "First match", "İlk maç"],
  "ach.first-win": ["أول فوز", "First win", "İlk galibiyet"],
  "ach.ten-matches": ["عشر مباريات", "Ten matches", "On maç"],
  "ach.five-wins": ["خمسة انتصارات", "Five wins", "Beş galibiyet"],
  "ach.conqueror": ["الفاتح", "Conqueror", "Fatih"],
  "ach.castle-5": ["قلعة من المستوى 5", "Level 5 castle", "5. seviye kale"],

  onlineMatch: ["مباراة عبر الإنترنت", "Online match", "Çevrimiçi maç"],
  voice: ["🎙 الصوت", "🎙 Voice", "🎙 Ses"],
  voiceConnecting: ["🎙 يتصل…", "🎙 Connecting…", "🎙 Bağlanıyor…"],
  voiceConnected: ["🎙 الصوت يعمل", "🎙 Voice on", "🎙 Ses açık"],
  leave: ["غادر المباراة", "Leave the match", "Maçtan ayrıl"],
  waiting: ["بانتظار الخصم…", "Waiting for the opponent…", "Rakip bekleniyor…"],
  closed: ["أُغلقت الغرفة", "The room was closed", "Oda kapatıldı"],
  ended: ["انتهت المباراة", "Match over", "Maç bitti"],
  outWin: ["فزت بالمباراة", "You won the match", "Maçı kazandın"],
  outLoss: ["خسرت المباراة", "You lost the match", "Maçı kaybettin"],
  outDraw: ["تعادل", "Draw", "Berabere"],
  byForfeit: [" · بالانسحاب", " · by forfeit", " · hükmen"],
  remaining: ["بقي {m} د · الأعلى XP يفوز", "{m} min left · highest XP wins", "{m} dk kaldı · en yüksek XP kazanır"],
  rival: ["الخصم", "the rival", "rakip"],
  you: [" (أنت)", " (you)", " (sen)"],
  gone: [" · غادر", " · left", " · ayrıldı"],
  away: [" · غير متصل", " · offline", " · çevrimdışı"],
  oWin: ["انتصرت على {o}! خسائرك من الجنود: {lost}، وغنيمتك من الذهب: {gold}.", "Victory over {o}! You lost {lost} troops and took {gold} gold.", "{o} yenildi! {lost} asker kaybettin, {gold} altın aldın."],
  oLoss: ["هزمك {o}. خسائرك من الجنود: {lost}.", "Defeat against {o}. You lost {lost} troops.", "{o} seni yendi. {lost} asker kaybettin."],
  oHit: ["هاجمك {o} وانتصر: خسرت من الجنود {dl} ومن الذهب {gold}.", "{o} attacked and won: you lost {dl} troops and {gold} gold.", "{o} saldırdı ve kazandı: {dl} asker ve {gold} altın kaybettin."],
  oHeld: ["صددت هجوم {o}. خسائره من الجنود: {lost}.", "You held off {o}: they lost {lost} troops.", "{o} püskürtüldü: {lost} asker kaybetti."],
  oEnemy: ["{o} · القلعة: المستوى {c} · الجنود: {t} · الذهب: {g}", "{o} · castle level {c} · {t} troops · {g} gold", "{o} · kale seviyesi {c} · {t} asker · {g} altın"],
  srvLine: ["المستوى {level} · {xp} / {next} XP · الانتصارات {wins} · المباريات {played}", "Level {level} · {xp} / {next} XP · {wins} wins in {played} matches", "Seviye {level} · {xp} / {next} XP · {played} maçta {wins} galibiyet"],
  srvCh: ["{period}: {p}/{g} {metric} · +{xp} XP{state}", "{period}: {p}/{g} {metric} · +{xp} XP{state}", "{period}: {p}/{g} {metric} · +{xp} XP{state}"],
  daily: ["اليوم", "Daily", "Günlük"],
  weekly: ["الأسبوع", "Weekly", "Haftalık"],
  "m.played": ["مباريات", "matches", "maç"],
  "m.wins": ["انتصارات", "wins", "galibiyet"],
  chDone: [" · اكتمل", " · complete", " · tamam"],
  chClaimed: [" · استُلمت المكافأة", " · claimed", " · ödül alındı"],
};

/** The page's texts in the language that is set. */
export interface Texts {
  readonly lang: Lang;
  /** Sets the language; an unknown code gives Arabic. */
  set(code: string): void;
  /**
   * Gives the text of a row with its placeholders filled in. The key is a plain string and `L` is
   * typed by `string` too, so the compiler doesn't notice a misspelt key; it shows up on the page
   * as the key itself, because a missing row doesn't throw.
   */
  T(key: string, values?: TextValues): string;
  /**
   * The display name, taken from the `n.` rows. A new member of either type needs such a row, and
   * the compiler won't ask for it: without one the page shows a key such as "n.iron".
   */
  N(name: Resource | Building): string;
}

/**
 * Every call makes an independent set with a language of its own, Arabic until `set` is called.
 * Nothing is stored outside the closure, so a choice of language doesn't reach other sets or
 * outlast the page.
 */
export function createTexts(): Texts {
  // The index into a row of `L` and into `LANGS`, shared by the functions below. `set` is its only
  // writer and keeps it between 0 and 2.
  let column = 0;

  const T = (key: string, values?: TextValues): string => {
    // Own rows count and inherited members don't: a key such as "toString" gives `undefined` here,
    // not the function that a plain object inherits.
    const row = Object.hasOwn(L, key) ? L[key] : undefined;
    // The order is the current language, then Arabic, then the key. With `||` in place of `??` an
    // empty cell counts as untranslated and falls back as well, so a text that is meant to be
    // blank can't be written as an empty string.
    const text = row?.[column] || row?.[0] || key;
    // One pass replaces the placeholders, and inserted values aren't searched again, so a rival's
    // name with "{n}" in it stays as it is. The replacement is a function because a string would
    // give `$&` and the like in a value a special meaning. `??` keeps a loss of 0 visible as "0"
    // and turns a missing value into nothing. Without `values` the braces stay: T("troops") gives
    // "Troops: {n}" in English, whereas an empty object would give "Troops: ".
    return values ? text.replace(/\{(\w+)\}/g, (_, name: string) => String(values[name] ?? "")) : text;
  };

  return {
    // A getter, since a plain property would keep the language of the moment of creation. Taking
    // `lang` out by destructuring has that same effect: the copy doesn't follow later changes.
    get lang() {
      return LANGS[column] ?? "ar";
    },
    // Changes the column and nothing else: no text on the page is redrawn and nobody is told, so
    // the caller has to render again.
    set(code) {
      // `indexOf` gives -1 for an unknown code, and `Math.max` lifts that to 0, Arabic. The match
      // is exact: "tr" gives 2, but "TR" and "tr-TR" give 0, so a full locale has to be shortened
      // before it comes here. The cast satisfies the parameter type of `indexOf` and checks
      // nothing at run time.
      column = Math.max(0, LANGS.indexOf(code as Lang));
    },
    T,
    // The prefix keeps names apart from other rows about the same thing: `castle` reads
    // "n.castle", "Castle" in English, while "g.castle" is the text of a goal with a level in it.
    N: (name) => T(`n.${name}`),
  };
}
