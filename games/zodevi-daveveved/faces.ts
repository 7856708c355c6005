/** Every suspect has a face: the robots one that fits their character, players one that their id decides. */

type Face = {
  plate: string;
  skin: string;
  /**
   * Used twice: as the fill of the hair groups and as the color of the svg, from which brows,
   * moustache and beard take currentColor. For the calm robot it tints a veil.
   */
  hair: string;
  cloth: string;
  head: keyof typeof HEADS;
  /** Behind the head, over it, and the parts that tell a character. */
  back?: keyof typeof BACKS;
  cut: keyof typeof CUTS;
  eyes: keyof typeof EYES;
  mouth: keyof typeof MOUTHS;
  extra?: keyof typeof EXTRAS;
};

const INK = "#2a1a20";

/**
 * Bare path data, unlike the whole elements in the tables below, because face draws each outline
 * twice: in the skin colour and again as shade. A new head has to be closed and leave room for
 * eyes around x 41 and 59 near y 50, and for a mouth down to y 73.
 */
const HEADS = {
  oval: "M29 44C29 29 38 22 50 22S71 29 71 44C71 62 61 78 50 78S29 62 29 44Z",
  long: "M32 42C32 28 40 20 50 20S68 28 68 42V58C68 72 60 83 50 83S32 72 32 58Z",
  square: "M28 40C28 27 38 21 50 21S72 27 72 40V61L63 75Q50 81 37 75L28 61Z",
  round: "M26 50C26 34 36 24 50 24S74 34 74 50S64 78 50 78S26 66 26 50Z",
};

/** Hair is drawn in the colour of the text, its shaded parts in black above it. */
const BACKS = {
  bob: '<path d="M22 46C20 24 34 13 50 13S80 24 78 46L80 72H20Z"/>',
  tail: '<path d="M66 20C84 18 92 34 88 58L80 70C82 52 78 40 66 34Z"/>',
  veil: '<path d="M20 50C18 24 32 11 50 11S82 24 80 50C80 70 90 84 94 100H6C10 84 20 70 20 50Z"/>',
  bun: '<circle cx="50" cy="13" r="11"/><path d="M24 48C22 28 34 16 50 16S78 28 76 48L72 58H28Z"/>',
  long: '<path d="M22 44C20 22 34 12 50 12S80 22 78 44L84 88H16Z"/>',
};

/**
 * Drawn over head and eyes in a group filled with the hair colour. A path with its own fill
 * overrides that, as all of the hat does and the white strip of the band. The inner outline of the
 * veil is a hole that shows the face.
 */
const CUTS = {
  fringe: '<path d="M27 47C25 26 36 16 50 16S75 26 73 47L68 38H34Z"/>',
  parted: '<path d="M29 45C24 26 36 14 54 16C68 16 75 28 71 45L67 34C56 36 46 33 40 27C38 34 33 38 29 45Z"/>',
  wild: '<path d="M27 46 17 40 25 34 16 24 29 24 27 11 39 17 46 5 54 16 66 7 67 19 80 15 76 28 86 32 75 38 79 46 72 46 67 33 58 36 50 30 41 36 33 33Z"/>',
  swept: '<path d="M28 42C28 26 38 17 50 17S72 26 72 42C66 32 58 29 50 29S34 32 28 42Z"/>',
  bald: '<path d="M27 52C23 44 25 36 29 34L32 44 31 54ZM73 52C77 44 75 36 71 34L68 44 69 54Z"/>',
  veil: '<path fill-rule="evenodd" d="M22 50C21 26 33 13 50 13S79 26 78 50C78 72 66 90 50 90S22 72 22 50ZM31 49C31 66 40 77 50 77S69 66 69 49C69 35 60 28 50 28S31 35 31 49Z"/>',
  band: '<path d="M28 42C26 24 36 15 50 15S74 24 72 42L66 34H34Z"/><path fill="#e8e8ed" d="M28 34Q50 27 72 34V41Q50 34 28 41Z"/>',
  curls:
    '<path d="M26 44A8 8 0 0 1 25 31A9 9 0 0 1 34 19A10 10 0 0 1 50 14A10 10 0 0 1 66 19A9 9 0 0 1 75 31A8 8 0 0 1 74 44L67 37A7 7 0 0 1 56 33A8 8 0 0 1 44 33A7 7 0 0 1 33 37Z"/>',
  hat: '<path fill="#3b3440" d="M30 30 34 9C42 13 46 5 52 8S64 6 67 10L70 30Z"/><path fill="#c8102e" d="M30.500 25 31.500 19Q50 25 69 19L70 25Q50 31 30.500 25Z"/><path fill="#4b4350" d="M12 33Q30 22 50 25T88 33Q70 41 50 38T12 33Z"/>',
};

/**
 * Strokes in currentColor, since the strings in EYES are built once, before any face is known, and
 * still have to match the hair of the face they land on.
 */
const brow = (d: string) =>
  `<path fill="none" stroke="currentColor" stroke-width="3.200" stroke-linecap="round" d="${d}"/>`;
const line = (d: string, width = 2.4) =>
  `<path fill="none" stroke="${INK}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" d="${d}"/>`;
/**
 * A positive `look` moves the pupil to the right of the picture. The worried eyes have r 4.6 and
 * look 2: the pupil's radius is 2.668, so its far edge lies 4.668 from the centre, just at the
 * rim. A larger shift would leave the white.
 */
const eye = (x: number, y: number, r: number, look = 0) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff"/><circle cx="${x + look}" cy="${y}" r="${r * 0.58}" fill="${INK}"/>`;
const dots = `<g fill="${INK}"><ellipse cx="41" cy="50" rx="2.600" ry="3.200"/><ellipse cx="59" cy="50" rx="2.600" ry="3.200"/></g>`;

/**
 * Each entry paints both eyes and their brows in the order of the string. In doubting the lid must
 * follow the eyes, as it hides the upper part of the left one; its colour is fixed and ignores the
 * skin. closed draws its brows with line, so they stay in ink where the hair colour belongs to a
 * veil.
 */
const EYES = {
  plain: dots + brow("M36 43Q41 40 46 43M54 43Q59 40 64 43"),
  level: dots + brow("M36 41.500H46M54 41.500H64"),
  worried: eye(41, 51, 4.6, 2) + eye(59, 51, 4.6, 2) + brow("M35 45 45 40M65 45 55 40"),
  wide: eye(41, 49, 5.4) + eye(59, 49, 5.4) + brow("M35 40Q41 35 47 39M53 39Q59 35 65 40"),
  doubting: `${eye(41, 51, 4.4, 1)}${eye(59, 50, 4.4, 1)}<path fill="#a9744f" d="M36 45H46.500V50H36Z"/>${brow("M35 46.500 46 46M54 39Q60 34 66 40")}`,
  closed: line("M36 50Q41 54 46 50M54 50Q59 54 64 50") + line("M36 42Q41 40 46 42M54 42Q59 40 64 42"),
  fierce: eye(41, 50, 4.4) + eye(59, 50, 4.4) + brow("M34 41 46 46M66 41 54 46"),
};

const MOUTHS = {
  smile: line("M43 66Q50 71 57 66"),
  straight: line("M44 67H56"),
  uneasy: line("M43 68Q46 65 49 68T55 68"),
  grin: `<path fill="#fff" stroke="${INK}" stroke-width="2" stroke-linejoin="round" d="M40 63H60Q58 73 50 73T40 63Z"/>`,
  smirk: line("M43 67Q52 70 58 63"),
  doubt: line("M44 69Q50 65 57 68"),
};

/**
 * Painted last, over eyes and hair. Glasses and lens have see-through fills to leave the eyes
 * visible; moustache and beard lie outside the hair groups and need currentColor.
 */
const EXTRAS = {
  glasses: `<g fill="#ffffff30" stroke="${INK}" stroke-width="2.200"><circle cx="40" cy="50" r="8.500"/><circle cx="60" cy="50" r="8.500"/><path d="M48.500 49Q50 47 51.500 49"/></g>`,
  lens: '<circle cx="60" cy="49" r="10" fill="#bfe3ff50" stroke="#e0b04a" stroke-width="2.600"/><path stroke="#e0b04a" stroke-width="1.600" fill="none" d="M69 54Q76 68 70 84"/>',
  moustache:
    '<path fill="currentColor" d="M50 61C44 57 36 60 33 68C40 69 46 68 50 65C54 68 60 69 67 68C64 60 56 57 50 61Z"/>',
  beard:
    '<path fill="currentColor" d="M29 50C30 62 36 62 42 61Q50 58 58 61C64 62 70 62 71 50C74 70 64 86 50 86S26 70 29 50ZM44 67Q50 72 56 67Q50 64 44 67Z"/>',
  scarf:
    '<path fill="#b9483c" d="M27 76Q50 66 73 76L76 88Q50 98 24 88Z"/><path fill="#00000026" d="M27 81Q50 73 74 81L75 84Q50 76 26 84Z"/>',
  rings:
    '<g fill="none" stroke="#e0b04a" stroke-width="2"><circle cx="27" cy="62" r="3.500"/><circle cx="73" cy="62" r="3.500"/></g>',
  lapels:
    '<path fill="#7d6441" d="M41 78 26 81 34 100H50ZM59 78 74 81 66 100H50Z"/><path fill="#e8e8ed" d="M43 80 50 98 57 80 50 86Z"/>',
  freckles:
    '<g fill="#00000030"><circle cx="35" cy="58" r="1"/><circle cx="38" cy="60" r="1"/><circle cx="62" cy="60" r="1"/><circle cx="65" cy="58" r="1"/></g>',
};

/**
 * Has to equal the id that game.ts gives the player, who would otherwise get a face from faceOf.
 */
const PLAYER = "human";

// biome-ignore format: a cast reads best as rows
const CAST = new Map<string, Face>([
  [PLAYER, { plate: "#5b1a2a", skin: "#e0a982", hair: "#3a2a2c", cloth: "#a98c63", head: "oval", cut: "hat", eyes: "level", mouth: "smirk", extra: "lapels" }],
  ["analytical", { plate: "#37566b", skin: "#f0c8a4", hair: "#2c2430", cloth: "#1f2a38", head: "oval", back: "bob", cut: "fringe", eyes: "level", mouth: "straight", extra: "glasses" }],
  ["cautious", { plate: "#6d6a45", skin: "#e7bb95", hair: "#7a4a2b", cloth: "#3f4a3a", head: "long", cut: "parted", eyes: "worried", mouth: "uneasy", extra: "scarf" }],
  ["impulsive", { plate: "#2f6e63", skin: "#f3c9a5", hair: "#d3642a", cloth: "#e0a93c", head: "round", cut: "wild", eyes: "wide", mouth: "grin", extra: "freckles" }],
  ["observant", { plate: "#64406f", skin: "#e9bd9c", hair: "#c9c6cf", cloth: "#3b2450", head: "round", back: "bun", cut: "swept", eyes: "wide", mouth: "smile", extra: "lens" }],
  ["skeptical", { plate: "#8a5634", skin: "#c98f66", hair: "#2b2020", cloth: "#2d3444", head: "square", cut: "bald", eyes: "doubting", mouth: "doubt", extra: "moustache" }],
  ["calm", { plate: "#48608c", skin: "#dba57d", hair: "#2f8f8a", cloth: "#23706c", head: "oval", back: "veil", cut: "veil", eyes: "closed", mouth: "smile" }],
  ["competitive", { plate: "#7d3046", skin: "#8a5a3c", hair: "#1f1618", cloth: "#c8102e", head: "oval", back: "tail", cut: "band", eyes: "fierce", mouth: "smirk", extra: "rings" }],
]);

/** The face of somebody who is not of the cast: the same id always gives the same one. */
function faceOf(id: string): Face {
  let seed = 0x811c9dc5;
  const stir = (value: number) => {
    seed = Math.imul(seed ^ value, 0x01000193) >>> 0;
    // Folds high bits into the low ones, because the remainder in pick depends on just the lowest
    // two bits for a list of four. The folded value is not written back to seed.
    return (seed ^ (seed >>> 15)) >>> 0;
  };
  for (const letter of `${id}face`) stir(letter.codePointAt(0) ?? 0);
  // Stirs once more for each part, so one id gives a fresh number every time. A result of 10 for
  // the four heads is 10 % 4 = 2, the round one. An empty list would give undefined.
  const pick = <Part>(list: readonly Part[]): Part => list[stir(list.length) % list.length] as Part;
  // The picks run from top to bottom on one shared seed. Reordering them, or changing the length
  // of a list, gives existing ids other parts from that point on.
  return {
    plate: pick(["#37566b", "#2f6e63", "#64406f", "#8a5634", "#48608c", "#7d3046"]),
    skin: pick(["#f3c9a5", "#e0a982", "#c98f66", "#8a5a3c", "#f0c8a4"]),
    hair: pick(["#2c2430", "#7a4a2b", "#a7672f", "#1f1618", "#5a5560"]),
    cloth: pick(["#1f2a38", "#c8102e", "#3f4a3a", "#e0a93c", "#3b2450"]),
    head: pick(["oval", "square", "round", "long"]),
    cut: pick(["parted", "curls", "swept", "wild", "fringe"]),
    eyes: pick(["plain", "level", "wide"]),
    mouth: pick(["smile", "smirk", "straight"]),
  };
}

/** The drawing of a face as markup. Nothing of the id gets into it. */
export function face(id: string, personality = ""): string {
  // The player is found by id, whatever personality comes along. For the others an empty or
  // unknown personality is not in the map and leads to faceOf.
  const look = CAST.get(id === PLAYER ? id : personality) ?? faceOf(id);
  const { plate, skin, hair, cloth, head, back, cut, eyes, mouth, extra } = look;
  // Later parts cover earlier ones: plate, back hair, clothes, neck, head, shade, nose, mouth,
  // eyes, cut, extra. Back hair moved behind the head in this order would hide the face. The clip
  // path named shade is not defined in this markup, so the page has to hold it.
  const drawing = `<svg class="face" viewBox="0 0 100 100" aria-hidden="true" color="${hair}">
<path fill="${plate}" d="M0 0H100V100H0Z"/><path fill="#ffffff1c" d="M60 0H100V100H28Z"/>
<g fill="${hair}">${back ? BACKS[back] : ""}</g>
<path fill="${cloth}" d="M8 100C10 85 25 80 40 77H60C75 80 90 85 92 100Z"/><path fill="#00000030" d="M60 77C75 80 90 85 92 100H54Z"/>
<path fill="${skin}" d="M41 66H59V79Q50 88 41 79Z"/><path fill="#00000030" d="M41 72Q50 82 59 72V79Q50 88 41 79Z"/>
<path fill="${skin}" d="${HEADS[head]}"/>
<path clip-path="url(#shade)" fill="#00000024" d="${HEADS[head]}"/>
<path fill="none" stroke="#00000045" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" d="M51 50 48 59H52"/>
${MOUTHS[mouth]}${EYES[eyes]}<g fill="${hair}">${CUTS[cut]}</g>${extra ? EXTRAS[extra] : ""}</svg>`;
  // The text of a button with a face is the name alone.
  return drawing.replaceAll("\n", "");
}
