// Draws the town's films anew, in as long as they last: node dev/films/draw.mjs
import { writeFileSync } from "node:fs";
import { chromium } from "playwright";
import { runnerImport } from "vite";
import { findBrowser, mediaFlags } from "../../scripts/browser.mjs";

/**
 * Seconds that the page records in real time; `withLength` is handed the same number for the
 * finished file.
 */
const SECONDS = 60;
const NAMES = ["harbour", "souk", "rooftop"];

/** Runs in the page. The time stands in the picture, so that one sees whether two phones are in step. */
async function record({ name, seconds }) {
  const canvas = Object.assign(document.createElement("canvas"), { width: 384, height: 216 });
  const draw = canvas.getContext("2d");
  // The rest arguments are x, y, width and height, as `fillRect` takes them.
  const box = (colour, ...place) => {
    draw.fillStyle = colour;
    draw.fillRect(...place);
  };
  const disc = (colour, x, y, radius) => {
    draw.fillStyle = colour;
    draw.beginPath();
    // Seven radians are more than a full turn (about 6.28), so the arc closes to a whole disc.
    draw.arc(x, y, radius, 0, 7);
    draw.fill();
  };
  const scenes = {
    harbour(now) {
      box("#142338", 0, 0, 384, 216);
      disc("#f2e6c0", 320 - now * 3, 48, 17);
      box("#0c1726", 0, 132, 384, 84);
      for (let light = 0; light < 12; light++) box("#d99a3c", 20 + light * 32, 128 - (light % 3) * 6, 3, 3);
      const sail = 20 + now * 5;
      box("#b8432f", sail, 140 + Math.sin(now) * 3, 46, 9);
      box("#e8ecf0", sail + 21, 104 + Math.sin(now) * 3, 3, 36);
    },
    souk(now) {
      box("#6b3f24", 0, 0, 384, 216);
      for (let arch = 0; arch < 5; arch++) {
        // The arches drift left by 6 pixels a second and wrap after 96, their own spacing: at 15 s
        // the shift is 90, at 16 s it is 0 again. The fifth arch fills the gap that opens at the
        // right edge.
        const x = arch * 96 - ((now * 6) % 96);
        disc("#2c1a10", x + 48, 96, 34);
        box("#2c1a10", x + 14, 96, 68, 90);
        disc("#f0b429", x + 48, 62 + Math.sin(now * 2 + arch) * 4, 7);
      }
      box("#3d2415", 0, 186, 384, 30);
    },
    rooftop(now) {
      box("#d9825b", 0, 0, 384, 216);
      disc("#ffe0a3", 190, 60 + now * 1.6, 26);
      // Uneven roofs without chance, so that they stand still from frame to frame: houses 0, 1 and
      // 2 start at heights 150, 113 and 116.
      for (let house = 0; house < 8; house++) box("#5b3a4a", house * 50, 150 - ((house * 37) % 40), 46, 90);
      disc("#2b1c2c", 190, 128, 11);
      box("#2b1c2c", 180, 139, 20, 36);
      disc("#a8693a", 204 + Math.sin(now * 6) * 3, 156, 13);
    },
  };
  const sound = new AudioContext();
  const heard = sound.createMediaStreamDestination();
  const tune = { harbour: [220, 262, 294, 262], souk: [294, 311, 370, 392], rooftop: [330, 392, 440, 392] }[name];
  const voice = sound.createOscillator();
  const volume = new GainNode(sound, { gain: 0.12 });
  voice.type = "triangle";
  // Two notes a second, all set ahead on the audio clock. `beat >> 3` moves the tune on by one
  // note after eight beats: beats 0 to 7 play notes 0, 1, 2, 3 twice, and beat 8 starts at note 1.
  for (let beat = 0; beat < seconds * 2; beat++)
    voice.frequency.setValueAtTime(tune[(beat + (beat >> 3)) % tune.length], sound.currentTime + beat / 2);
  voice.connect(volume).connect(heard);
  voice.start();

  const picture = canvas.captureStream(12);
  const recorder = new MediaRecorder(new MediaStream([...picture.getTracks(), ...heard.stream.getTracks()]), {
    mimeType: "video/webm;codecs=vp9,opus",
    videoBitsPerSecond: 60_000,
    audioBitsPerSecond: 16_000,
    videoKeyFrameIntervalDuration: 2_000,
  });
  const parts = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const start = performance.now();
  const paint = () => {
    // Read from the clock, not counted in frames, so a late timer skips ahead instead of slowing
    // the picture against the sound.
    const now = (performance.now() - start) / 1000;
    scenes[name](now);
    box("#000", 296, 180, 80, 28);
    draw.fillStyle = "#fff";
    draw.font = "22px monospace";
    draw.fillText(`0:${String(Math.floor(now)).padStart(2, "0")}`, 309, 201);
  };
  paint();
  const painting = setInterval(paint, 80);
  recorder.start();
  await new Promise((done) => setTimeout(done, seconds * 1000));
  // The handler is set before `stop()` is called. The recorder hands over its last data before the
  // stop event, so `parts` is complete only after this wait.
  const stopped = new Promise((done) => {
    recorder.onstop = done;
  });
  recorder.stop();
  await stopped;
  clearInterval(painting);
  // A plain array of numbers, which comes out of `page.evaluate`; the caller builds the bytes from
  // it again.
  return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
}

/**
 * Vite loads the TypeScript module, which this plain script then uses outside the page.
 */
const { module } = await runnerImport("src/media/sound/withLength.ts");
const browser = await chromium.launch({ executablePath: findBrowser(), args: mediaFlags });
try {
  // The films are recorded side by side, each in a page of its own, so three films take about one
  // minute and not three.
  await Promise.all(
    NAMES.map(async (name) => {
      const page = await browser.newPage();
      // `record` is sent to the page as source text and can't reach this module's constants; what
      // it needs comes as its argument.
      const bytes = await page.evaluate(record, { name, seconds: SECONDS });
      const film = await module.withLength(new Blob([new Uint8Array(bytes)], { type: "video/webm" }), SECONDS);
      writeFileSync(`dev/films/${name}.webm`, new Uint8Array(await film.arrayBuffer()));
    }),
  );
} finally {
  await browser.close();
}
