export const WIDTH = 1080;
export const HEIGHT = 2160;

/**
 * What a wallpaper is drawn with: gradients and filters that collect themselves, and chance that is the same each time.
 * A colour of a gradient may name its opacity and its place: "#ffffff/0.4 30%".
 */
export function createPen(seed) {
  const definitions = [];
  const define = (tag, attributes, content) => {
    const id = `d${definitions.length}`;
    definitions.push(`<${tag} id="${id}" ${attributes}>${content}</${tag}>`);
    return `url(#${id})`;
  };
  const random = randomFrom(seed);
  const between = (low, high) => low + (high - low) * random();
  const filter = (content, region = 'x="-50%" y="-50%" width="200%" height="200%"') =>
    define("filter", `${region} color-interpolation-filters="sRGB"`, content);

  return {
    random,
    between,
    pick: (list) => list[Math.floor(random() * list.length)],
    /** Along an angle: 0 is to the right, 90 downwards. */
    linear(colors, angle = 90) {
      const [x, y] = [Math.cos((angle * Math.PI) / 180) / 2, Math.sin((angle * Math.PI) / 180) / 2];
      const line = `x1="${0.5 - x}" y1="${0.5 - y}" x2="${0.5 + x}" y2="${0.5 + y}"`;
      return define("linearGradient", line, stops(colors));
    },
    radial: (colors, x = 0.5, y = 0.5, radius = 0.5) =>
      define("radialGradient", `cx="${x}" cy="${y}" r="${radius}"`, stops(colors)),
    blur: (x, y = x) =>
      filter(`<feGaussianBlur stdDeviation="${x} ${y}"/>`, 'x="-100%" y="-100%" width="300%" height="300%"'),
    filter,
    clip: (content) => define("clipPath", "", content),
    mask: (content) => define("mask", "", content),
    pattern: (width, height, content, transform = "") =>
      define(
        "pattern",
        `width="${width}" height="${height}" patternUnits="userSpaceOnUse" patternTransform="${transform}"`,
        content,
      ),
    noise: () => createNoise(random),
    finish: (body, width = WIDTH, height = HEIGHT) =>
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${definitions.join("")}</defs>${body}</svg>`,
  };
}

function stops(colors) {
  return colors
    .map((text, at) => {
      const [paint, place = `${(at / Math.max(1, colors.length - 1)) * 100}%`] = text.split(" ");
      const [color, opacity = 1] = paint.split("/");
      return `<stop offset="${place}" stop-color="${color}" stop-opacity="${opacity}"/>`;
    })
    .join("");
}

function randomFrom(text) {
  let state = [...text].reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0, 7);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/** Smooth chance along a line, from -1 to 1; each octave adds finer and weaker waves. */
function createNoise(random) {
  const values = Array.from({ length: 512 }, () => random() * 2 - 1);
  const smooth = (x) => {
    const at = Math.floor(x);
    const share = x - at;
    const [one, other] = [values[at & 511], values[(at + 1) & 511]];
    return one + (other - one) * share * share * (3 - 2 * share);
  };
  return (x, octaves = 1) => {
    let sum = 0;
    let weight = 0;
    for (let octave = 0; octave < octaves; octave++) {
      sum += smooth(x * 2 ** octave + octave * 97) / 2 ** octave;
      weight += 1 / 2 ** octave;
    }
    return sum / weight;
  };
}

export const number = (value) => Math.round(value * 10) / 10;

/** A place on a circle; 0 degrees lie to the right. */
export function polar(x, y, radius, degrees) {
  const angle = (degrees * Math.PI) / 180;
  return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)];
}

export const polygon = (points) => `M${points.map((point) => point.map(number).join(" ")).join("L")}Z`;

/** A smooth line through points. */
export function curve(points, start = "M") {
  let path = `${start}${points[0].map(number).join(" ")}`;
  for (let at = 0; at < points.length - 1; at++) {
    const [before, from, to, after] = [-1, 0, 1, 2].map(
      (step) => points[Math.min(points.length - 1, Math.max(0, at + step))],
    );
    const handle = (point, next, last, sign) =>
      point.map((value, axis) => number(value + (sign * (next[axis] - last[axis])) / 6));
    path += `C${handle(from, to, before, 1).join(" ")} ${handle(to, after, from, -1).join(" ")} ${to.map(number).join(" ")}`;
  }
  return path;
}

/** Everything below a line from edge to edge: a hill, a wave, a bank of fog. `height` gives the line's y for each x. */
export function ground(height, step = 40, bottom = HEIGHT + 100) {
  const points = [];
  for (let x = -120; x <= WIDTH + 120; x += step) points.push([x, height(x)]);
  return `${curve(points)}V${bottom}H-120Z`;
}

export const rect = (fill, more = "") => `<rect width="${WIDTH}" height="${HEIGHT}" fill="${fill}" ${more}/>`;

/** One entry of the library. `grain` hides the steps of slow gradients; a fine drawing needs its room for itself. */
export const picture = (draw, settings) => ({ draw: (pen) => draw(pen).join(""), ...settings });
