import { crc32, deflateSync } from "node:zlib";
import { Bytes, type Endpoints, type OpenEndpoints, refuse, type Sentence } from "../../call";
import { records, type State } from "../../state";
import { spend } from "./plan";

const SIZES: Record<string, [width: number, height: number] | undefined> = { wide: [480, 288], tall: [288, 480] };
const SQUARE: [number, number] = [384, 384];

/** by name */
const drawings = records<State, Map<string, Bytes>>(() => new Map());

type Colour = [red: number, green: number, blue: number];

const mix = (one: Colour, other: Colour, share: number): Colour => [
  one[0] + (other[0] - one[0]) * share,
  one[1] + (other[1] - one[1]) * share,
  one[2] + (other[2] - one[2]) * share,
];

/** A boat at sea, whatever was asked for; the words choose the colour of its sail. */
function paint(words: string, [width, height]: [number, number]): Uint8Array {
  const mood = [...words].reduce((sum, letter) => (sum * 31 + (letter.codePointAt(0) ?? 0)) % 256, 7);
  const sail: Colour = [255 - mood / 3, 60 + mood / 2, mood];
  const horizon = height * 0.58;
  const size = Math.min(width, height);
  const colourAt = (x: number, y: number): Colour => {
    const right = (x - width / 2) / size;
    const up = (height * 0.72 - y) / size;
    if (up > 0.04 && up < 0.5 && right > -0.02 && right < (0.5 - up) * 0.5) return [240, 238, 232];
    if (up > 0.04 && up < 0.38 && right < -0.04 && right > (up - 0.38) * 0.6) return sail;
    if (up <= 0.02 && up > -0.08 && Math.abs(right) < 0.28 + up) return [128, 62, 40];
    if (y < horizon) return mix([38, 110, 170], [190, 220, 225], y / horizon);
    return mix([120, 165, 185], [25, 70, 110], (y - horizon) / (height - horizon));
  };
  const rows = Buffer.alloc((width * 3 + 1) * height);
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) rows.set(colourAt(x, y).map(Math.round), y * (width * 3 + 1) + 1 + x * 3);
  return png(width, height, rows);
}

function png(width: number, height: number, rows: Uint8Array): Uint8Array {
  const chunk = (name: string, data: Uint8Array) => {
    const content = Buffer.concat([Buffer.from(name), data]);
    const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    check.writeUInt32BE(crc32(content));
    return Buffer.concat([length, content, check]);
  };
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    chunk("IHDR", header),
    chunk("IDAT", deflateSync(rows)),
    chunk("IEND", Buffer.alloc(0)),
  ]);
}

export const endpoints: Endpoints = {
  "POST /ai/image": (call) => {
    const { desk, text } = call;
    if (!text("prompt").trim()) refuse(400, "صف الصورة أولاً.", "empty");
    spend(call, "image");
    const name = `${desk.newId()}.png`;
    const picture = paint(text("prompt") + text("style"), SIZES[text("size")] ?? SQUARE);
    drawings(desk.state).set(name, new Bytes(picture, "image/png"));
    return { image: `/api/ai/picture/${name}` };
  },
};

export const openEndpoints: OpenEndpoints = {
  "GET /ai/picture/*": ({ desk, rest }) => drawings(desk.state).get(rest) ?? refuse(404, "لم تعد الصورة هنا.", "gone"),
};

export const sentences: Sentence[] = [
  ["صف الصورة أولاً.", "Describe the picture first.", "Önce resmi anlat."],
  ["لم تعد الصورة هنا.", "The picture is no longer here.", "Resim artık burada değil."],
];
