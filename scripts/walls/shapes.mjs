import { ground, HEIGHT, number, WIDTH } from "./pen.mjs";

// What several wallpapers share: light, sky and land.

/** A soft light. It fades like a blur would, at a hundredth of its price. */
export function glow(pen, color, x, y, width, height = width, opacity = 1, turn = 0) {
  const steps = [1, 0.92, 0.72, 0.47, 0.25, 0.1, 0.03, 0];
  const fill = pen.radial(steps.map((step, at) => `${color}/${(step * opacity).toFixed(3)} ${(at * 100) / 7}%`));
  const place = turn ? ` transform="rotate(${turn} ${x} ${y})"` : "";
  return `<ellipse cx="${number(x)}" cy="${number(y)}" rx="${width}" ry="${height}" fill="${fill}"${place}/>`;
}

/** A wave from edge to edge that is strongest at its rim and fades downwards. */
export function veil(pen, color, height, { opacity = 0.6, depth = 700, step = 90 } = {}) {
  const ys = [];
  for (let x = -120; x <= WIDTH + 120; x += step) ys.push(height(x));
  const bottom = Math.max(...ys) + depth;
  const fill = pen.linear([`${color}/${opacity}`, `${color}/${opacity * 0.45} 45%`, `${color}/0`]);
  return `<path d="${ground(height, step, bottom)}" fill="${fill}"/>`;
}

export function stars(pen, count, { top = 0, bottom = HEIGHT, color = "#fff", largest = 3.2 } = {}) {
  const dots = Array.from({ length: count }, () => {
    const size = largest * (0.3 + 0.7 * pen.random() ** 3);
    const [x, y] = [pen.between(0, WIDTH), pen.between(top, bottom)];
    return `<circle cx="${number(x)}" cy="${number(y)}" r="${size.toFixed(1)}" opacity="${pen.between(0.35, 1).toFixed(2)}"/>`;
  });
  return `<g fill="${color}">${dots.join("")}</g>`;
}

/** The outline of a mountain range. Each finer chain has sharp crests of its own. */
export function range(pen, y, height, width = 420, chains = 5) {
  const noise = pen.noise();
  const shift = pen.between(0, 400);
  return (x) => {
    let rise = 0;
    for (let chain = 0; chain < chains; chain++)
      rise += (1 - Math.abs(noise((x / width) * 2.1 ** chain + shift + chain * 60))) / 2.3 ** chain;
    return y - height * (rise - 0.75);
  };
}

/** A cloud with a flat foot that fades into the sky. */
export function cloud(pen, x, y, size, color = "#ffffff", opacity = 0.85) {
  const heaps = [
    [-0.72, 0.2],
    [-0.4, 0.34],
    [0, 0.46],
    [0.38, 0.36],
    [0.74, 0.22],
  ].map(
    ([left, radius]) =>
      `<circle cx="${number(left * size)}" cy="${number(-radius * size * pen.between(0.7, 0.95))}" r="${number(radius * size)}"/>`,
  );
  const paint = `<linearGradient id="cloud${number(x)}" gradientUnits="userSpaceOnUse" x1="0" y1="${number(-size * 0.8)}" x2="0" y2="0"><stop stop-color="${color}" stop-opacity="${opacity}"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></linearGradient>`;
  const shape = pen.clip(heaps.join(""));
  return `${paint}<g transform="translate(${number(x)} ${number(y)})"><rect x="${-size * 1.1}" y="${-size}" width="${size * 2.2}" height="${size}" fill="url(#cloud${number(x)})" clip-path="${shape}"/></g>`;
}

/** Rolling land. */
export function hills(pen, y, height, width = 620) {
  const noise = pen.noise();
  const shift = pen.between(0, 400);
  return (x) => y - height * noise(x / width + shift, 2);
}

/** A fir seen from afar. */
export function fir(x, y, size) {
  const tiers = [];
  for (let tier = 0; tier < 6; tier++) {
    const [half, top] = [size * (0.05 + tier * 0.034), y - size * (1 - tier * 0.15)];
    tiers.push(`M${number(x)} ${number(top)}L${number(x + half)} ${number(top + size * 0.24)}H${number(x - half)}Z`);
  }
  return `${tiers.join("")}M${number(x - size * 0.018)} ${number(y)}V${number(y - size * 0.2)}H${number(x + size * 0.018)}V${number(y)}Z`;
}
