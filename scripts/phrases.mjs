/**
 * node scripts/phrases.mjs
 *
 * Speaks the phrases that a call or a draft can play, and writes them to src/media/phrases/clips. Needs Debian's
 * packages espeak-ng and opus-tools. The clips are committed: run it again only when a phrase changes.
 */
import { execFileSync } from "node:child_process";
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { runnerImport } from "vite";

const FOLDER = "src/media/phrases/clips";
const VOICES = { ar: ["ar", 130], en: ["en-us", 140], tr: ["tr", 140], fr: ["fr-fr", 140] };

/** What the other side hears first. */
const ANNOUNCEMENTS = {
  ar: "أَلْآنَ صَوْتُنْ صْطِنَاعِي.",
  en: "A synthetic voice follows.",
  tr: "Şimdi sentetik bir ses.",
  fr: "Voici une voix de synthèse.",
};

/** The engine reads Arabic by its vowel marks, as it sounds: doubled letters written twice, silent ones left out. */
const SOUNDS = {
  hello: "مَرْحَبَنْ.",
  thanks: "شُكْرَنْ لَكْ.",
  later: "أَسْتَطِيعُ تْتَحَدْدُثَ لَاحِقَنْ.",
  repeat: "هَلْ يُمْكِنُكَ إِعَادَةُ لْجُمْلَ؟",
  secretary: "مَرْحَبَنْ، أَنَا مُسَاعِدُنْ صْطِنَاعِي. لَا أُسَجْجِلُ هَاذِهِ لْمُكَالَمَ. يُمْكِنُكَ تَرْكُ سَبَبِ تْتِصَالْ.",
  callback: "إِلْمُتْتَصِلْ بِيطْلُبْ مُعَاوَدَةِ تْتِصَالْ.",
  question: "إِلْمُتْتَصِلْ عِنْدُو سُؤَالْ.",
  appointment: "إِلْمُتْتَصِلْ بَدْدُو يْنَسْسِئْ مَوْعِدْ.",
  morning: "إِلْوَقْتْ إِلْمُقْتَرَحْ بُكْرَا صْصُبْحْ.",
  evening: "إِلْوَقْتْ إِلْمُقْتَرَحْ هَلْمَسَا.",
  "no-time": "مَا حَدْدَدْ وَقْتْ.",
  cantTalk: "مَا بِئْدِرْ إِحْكِي هَلْلَءْ.",
  canHear: "أَنَا عَمْ إِسْمَعَكْ.",
  cantHear: "مَا عَمْ إِسْمَعَكْ مْنِيحْ.",
  yes: "نَعَمْ.",
  no: "لَا.",
  wait: "لَحْظَ مِنْ فَضْلَكْ.",
  write: "كْتُبْلِي رِسَالِ.",
  goodbye: "مَعَ سْسَلامِ.",
};

const HEADER = 44;
const SILENCE = 0.01;
/** seconds of rest left before the first and after the last sound */
const MARGIN = 0.03;
/** of full scale: alike loud for all, and never cut */
const LOUDNESS = 0.12;
const PEAK = 0.89;

const { module } = await runnerImport("./src/media/phrases/texts.ts", { configFile: false, logLevel: "error" });
const work = mkdtempSync(join(tmpdir(), "phrases-"));
rmSync(FOLDER, { recursive: true, force: true });
mkdirSync(FOLDER, { recursive: true });

try {
  for (const [language, text] of Object.entries(ANNOUNCEMENTS)) speak("announce", language, text);
  for (const [key, texts] of Object.entries({ ...module.PHRASE_TEXTS, ...module.EXTRA_PHRASE_TEXTS }))
    for (const [language, text] of Object.entries(texts)) speak(key, language, language === "ar" ? SOUNDS[key] : text);
} finally {
  rmSync(work, { recursive: true });
}

function speak(key, language, text) {
  const spoken = join(work, "spoken.wav");
  const [voice, rate] = VOICES[language];
  execFileSync("espeak-ng", ["-v", voice, "-s", String(rate), "-w", spoken, text]);
  writeFileSync(spoken, level(readFileSync(spoken)));
  const clip = join(FOLDER, `${key}.${language}.ogg`);
  const speech = ["--speech", "--bitrate", "16", "--framesize", "40", "--comp", "10"];
  execFileSync("opusenc", ["--quiet", ...speech, "--padding", "0", "--serial", "1", spoken, clip]);
}

/** Cuts the silence around the speech and makes all clips alike loud. The engine writes one channel of 16 bits. */
function level(wav) {
  const rate = wav.readUInt32LE(24);
  const samples = new Int16Array(wav.buffer.slice(wav.byteOffset + HEADER, wav.byteOffset + wav.length));
  const isLoud = (sample) => Math.abs(sample) > SILENCE * 32_768;
  const margin = Math.round(MARGIN * rate);
  const start = Math.max(0, samples.findIndex(isLoud) - margin);
  const speech = samples.slice(start, samples.findLastIndex(isLoud) + 1 + margin);
  const loudness = Math.sqrt(speech.reduce((sum, sample) => sum + sample ** 2, 0) / speech.length) / 32_768;
  const peak = speech.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0) / 32_768;
  const gain = Math.min(LOUDNESS / loudness, PEAK / peak);
  const bytes = Buffer.from(speech.map((sample) => Math.round(sample * gain)).buffer);
  const header = Buffer.from(wav.subarray(0, HEADER));
  header.writeUInt32LE(HEADER - 8 + bytes.length, 4);
  header.writeUInt32LE(bytes.length, 40);
  return Buffer.concat([header, bytes]);
}
