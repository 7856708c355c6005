import { withLength } from "../../media/sound/withLength";

const FIELDS = 8;
const STEP_MS = 40;

/** Eight fields that count: a picture tells when it was drawn. */
function drawClock(context: CanvasRenderingContext2D, ms: number, color: string): void {
  const { width, height } = context.canvas;
  const step = Math.floor(ms / STEP_MS);
  // One field changes at a time, so that between two pictures there is never a wholly different one.
  const code = step ^ (step >> 1);
  for (let field = 0; field < FIELDS; field++) {
    context.fillStyle = code & (1 << field) ? color : "#000";
    context.fillRect((field % 2) * (width / 2), Math.floor(field / 2) * (height / 4), width / 2, height / 4);
  }
}

/** A film that tells its time in every picture, and sounds one tone. */
export async function recordFilm(seconds: number, hertz: number, color: string): Promise<File> {
  const canvas = Object.assign(document.createElement("canvas"), { width: 180, height: 320 });
  const context = canvas.getContext("2d") as CanvasRenderingContext2D;
  const graph = new AudioContext();
  const sound = graph.createMediaStreamDestination();
  const tone = new OscillatorNode(graph, { frequency: hertz });
  tone.connect(new GainNode(graph, { gain: 0.3 })).connect(sound);
  tone.start();
  const stream = new MediaStream([...canvas.captureStream(30).getTracks(), ...sound.stream.getTracks()]);
  const type = "video/webm";
  const recorder = new MediaRecorder(stream, { mimeType: `${type};codecs=vp8,opus`, videoBitsPerSecond: 2_000_000 });
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  const stopped = new Promise((resolve) => {
    recorder.onstop = resolve;
  });
  recorder.start();
  const startedAt = performance.now();
  for (let now = 0; now < seconds * 1000; now = performance.now() - startedAt) {
    drawClock(context, now, color);
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  await stopped;
  for (const track of stream.getTracks()) track.stop();
  await graph.close();
  return new File([await withLength(new Blob(pieces, { type }), seconds)], "clock.webm", { type });
}
