/**
 * Builds SVG markup for the place of a case and for its clues. The scenes are put together once,
 * when the module loads, so the helpers they call have to stand above them. Within a scene later
 * shapes cover earlier ones, and a dashed outline marks the missing thing. scene and cluePicture
 * look up a finished drawing by name and wrap it in an svg with a matching viewBox.
 */
const ghost = (d: string) =>
  `<path class="ghost" fill="#ff9ba914" stroke="#ff9ba9" stroke-width="1.600" stroke-dasharray="4 3" stroke-linejoin="round" d="${d}"/>`;

const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join("");

/**
 * Drawn from its own zero point and moved by x, with base and top reaching 2 beyond the 34 on both
 * sides. The museum's 14 and 312 are therefore mirror places: 12 from the left edge, and 312 + 36
 * = 348, 12 from the right.
 */
const column = (x: number) =>
  `<g transform="translate(${x})"><path fill="#4a3a55" d="M0 12H34V20H0ZM-2 104H36V112H-2Z"/><path fill="#5d4b69" d="M4 20H30V104H4Z"/><path fill="#3a2d45" d="M21 20H30V104H21Z"/><path stroke="#4a3a55" stroke-width="2" d="M10 20V104M16 20V104"/></g>`;

/**
 * The columns follow the beams of light and cover them. The outline comes before the glass, so
 * that it appears to stand inside the case.
 */
const museum = `<path fill="#221626" d="M0 0H360V112H0Z"/><path fill="#33222f" d="M0 112H360V140H0Z"/>
<path fill="#2b1c31" d="M70 16H290V112H70Z"/><path fill="#ffe2a81f" d="M206 0H250L232 112H112Z"/><path fill="#ffe2a814" d="M176 0H206L112 112H74Z"/>
${column(14)}${column(312)}${column(66)}${column(260)}
<path fill="#c8102e" d="M148 92H212V132H148Z"/><path fill="#8f0d22" d="M190 92H212V132H190Z"/><path fill="#e0b04a" d="M142 86H218V93H142Z"/>
<path fill="#7a2438" d="M160 86Q180 72 200 86Z"/>
${ghost("M163 74 159 50 170 60 180 44 190 60 201 50 197 74Z")}
<path fill="#bfe3ff14" stroke="#bfe3ff" stroke-width="1.500" d="M148 32H212V86H148Z"/><path stroke="#ffffff70" stroke-width="2" d="M154 62 168 38M158 70 164 60"/>
<path fill="#bfe3ff22" stroke="#bfe3ff" stroke-width="1.500" d="M212 32 236 42V92L212 86Z"/>
<path fill="#e0b04a" d="M100 98H104V132H100ZM256 98H260V132H256Z"/><path fill="none" stroke="#c8102e" stroke-width="3" d="M102 102Q124 118 146 106M214 106Q236 118 258 102"/>`;

const door = (x: number) =>
  `<g transform="translate(${x})"><path fill="#6a3f2c" d="M0 26H44V118H0Z"/><path fill="#7f4e37" d="M4 30H40V118H4Z"/><path fill="#6a3f2c" d="M9 36H35V66H9ZM9 74H35V108H9Z"/><circle cx="36" cy="72" r="2.200" fill="#e0b04a"/></g>`;

/**
 * The doors are 44 wide, so 28 and 288 leave 28 free at either edge. The outline ends at y 115,
 * right above the platform of the trolley at 116; the two have to move together.
 */
const hotel = `<path fill="#3a2433" d="M0 0H360V118H0Z"/><path fill="#4a2f40" d="M0 80H360V118H0Z"/><path fill="#2a1a26" d="M0 78H360V81H0Z"/>
<path fill="#7d1c2e" d="M0 118H360V140H0Z"/><path fill="#a3283d" d="M0 122H360V125H0ZM0 134H360V136H0Z"/>
${door(28)}${door(288)}
<path fill="#ffdf9a" d="M158 26H206V118H158Z"/><path fill="#ffdf9a30" d="M158 118H206L252 140H134Z"/><path fill="#f0bf6a" d="M164 72H200V118H164Z"/><path fill="#fff3d0" d="M170 34H194V62H170Z"/><path stroke="#c98d4a" stroke-width="2" d="M182 34V62M170 48H194"/>
<path fill="#7f4e37" d="M158 26 134 18V128L158 118Z"/><path fill="#5b3424" d="M139 30 153 34V66L139 66ZM139 76 153 75V108L139 114Z"/><circle cx="139" cy="71" r="2.200" fill="#e0b04a"/>
<g fill="#ffdf9a"><path d="M98 34H112L116 48H94ZM248 34H262L266 48H244Z"/></g><path fill="#ffdf9a22" d="M94 48H116L128 92H82ZM244 48H266L278 92H232Z"/>
<path fill="none" stroke="#e0b04a" stroke-width="3" d="M218 120V72Q218 60 238 60T258 72V120"/><path fill="#e0b04a" d="M212 116H264V121H212Z"/><circle cx="222" cy="126" r="5" fill="#1c1218"/><circle cx="254" cy="126" r="5" fill="#1c1218"/>
${ghost("M224 115V91H252V115ZM232 91V85H244V91")}`;

/**
 * `colours` needs three entries, in this order: background, hills, disc. A shorter list would
 * write the word undefined into a fill.
 */
const painting = (x: number, colours: string[]) =>
  `<g transform="translate(${x} 34)"><path fill="#b98a35" d="M0 0H56V48H0Z"/><path fill="${colours[0]}" d="M5 5H51V43H5Z"/><path fill="${colours[1]}" d="M5 43V28L20 16 34 30 42 22 51 30V43Z"/><circle cx="40" cy="14" r="4" fill="${colours[2]}"/></g>`;

/**
 * The opening of the big frame runs from 142 to 218 and from 26 to 88. The outline has to fit in
 * there and follows the scraps of canvas, so it lies on top.
 */
const gallery = `<path fill="#32283f" d="M0 0H360V116H0Z"/><path fill="#463a55" d="M0 108H360V116H0Z"/><path fill="#251b2c" d="M0 116H360V140H0Z"/>
<path fill="#ffe9bd1c" d="M168 0H192L250 116H110ZM58 0H70L104 96H24ZM290 0H302L336 96H256Z"/>
${painting(36, ["#2c5a72", "#7fb0a0", "#f6dfa0"])}${painting(268, ["#8c3b4a", "#e0a24c", "#ffe9bd"])}
<path fill="#e0b04a" d="M132 16H228V98H132Z"/><path fill="#b98a35" d="M216 16H228V98H132V88H216Z"/><path fill="#1d1524" d="M142 26H218V88H142Z"/>
<path fill="#efe2cf" d="M142 26H218V31L206 35 196 31 182 37 168 31 155 36 146 32V60L142 66ZM218 88H190L198 83 210 86 213 72 218 66Z"/><path fill="#00000030" d="M142 26H218V29H142Z"/>
${ghost("M180 44C189 44 192 51 191 58C190 64 187 66 186 68C194 70 199 76 200 84H160C161 76 166 70 174 68C173 66 170 64 169 58C168 51 171 44 180 44Z")}
<path fill="#d9dbe0" d="M118 104H121V134H118ZM239 104H242V134H239Z"/><path fill="none" stroke="#c8102e" stroke-width="3" d="M120 107Q180 134 240 107"/>`;

const SPINES = ["#8c3b4a", "#2c5a72", "#b98a35", "#3f6a55", "#6a4a7a", "#a3573a", "#566074"];
/** Books from one end of a shelf to the other; `gap` is the place that stays empty. */
const shelf = (bottom: number, turn: number, gap = -1) =>
  repeat(30, (index) => {
    // A gap is two books wide. With gap 14 the books 14 and 15 are left out, which frees x 172 to
    // 196 for the library's outline from 173 to 194.
    if (index === gap || index === gap + 1) return "";
    // Gives 25, 27.5, 30 or 32.5 by a fixed rule, so the picture is the same each time. For turn
    // 1, book 2 has (14 + 5) % 4 = 3 and is 32.5 high. Shelves 44 apart with boards of 6 leave 38,
    // enough for the tallest.
    const height = 25 + ((index * 7 + turn * 5) % 4) * 2.5;
    // Steps of 3 through seven colours reach all of them before one returns. A number of colours
    // divisible by 3 would leave some unused on a shelf.
    const colour = SPINES[(index * 3 + turn) % SPINES.length];
    return `<path fill="${colour}" d="M${4 + index * 12} ${bottom - height}h10.500v${height}h-10.500Z"/>`;
  }) +
  `<path fill="#7f4e37" d="M0 ${bottom}H360V${bottom + 6}H0Z"/><path fill="#00000040" d="M0 ${bottom + 4}H360V${bottom + 6}H0Z"/>`;

/**
 * The outline depends on the second shelf: its bottom at 79 rests on the board at 80, and its
 * sides fit the gap at book 14. Changing either shelf value means moving the outline.
 */
const library = `<path fill="#2a1a1c" d="M0 0H360V140H0Z"/>${shelf(36, 1)}${shelf(80, 4, 14)}${shelf(124, 2)}
<path fill="#7f4e37" d="M116 0H122V140H116ZM238 0H244V140H238Z"/><path fill="#ffe2a826" d="M214 0H262L214 140H112Z"/>
${ghost("M173 79V48H194V79ZM177 54H190M177 59H190")}
<path stroke="#c98d5c" stroke-width="4" d="M278 140 300 0M306 140 328 0"/><path stroke="#a86f45" stroke-width="3" d="M282 118H309M286 92H313M290 66H317M294 40H321M298 14H325"/>`;

/** Where it happened: a picture for each theme, with the gap that the missing thing left. */
const SCENES = new Map(Object.entries({ museum, hotel, gallery, library }));

/**
 * An unknown theme, the empty one included, gets the museum. The theme serves as a key and does
 * not enter the markup. With slice the picture fills its box and loses what sticks out, equally on
 * both sides.
 */
export const scene = (theme: string): string =>
  `<svg class="scene" viewBox="0 0 360 140" preserveAspectRatio="xMidYMid slice" aria-hidden="true">${SCENES.get(theme) ?? museum}</svg>`;

const CLUES = new Map([
  [
    "access-log",
    '<path fill="#566074" d="M5 9H35V31H5Z"/><path fill="#2a1a20" d="M5 13H35V18H5Z"/><path fill="#e0b04a" d="M9 22H16V27H9Z"/><path fill="#e8e8ed" d="M20 22H31V24H20ZM20 26H28V28H20Z"/>',
  ],
  [
    "witness",
    '<path fill="#2f6e63" d="M4 7H36V27H20L12 34V27H4Z"/><path fill="#fff" d="M9 17Q20 7 31 17Q20 27 9 17Z"/><circle cx="20" cy="17" r="4" fill="#2a1a20"/>',
  ],
  [
    "receipt",
    '<path fill="#fff" stroke="#2a1a2040" d="M9 4H31V35L27.500 32 24 35 20 32 16 35 12.500 32 9 35Z"/><path fill="#2a1a20" d="M13 9H27V11H13ZM13 14H23V16H13ZM13 19H25V21H13Z"/><path fill="#c8102e" d="M13 25H27V28H13Z"/>',
  ],
]);
/**
 * Shown for a kind that has no picture of its own, so a new kind of clue still gets a drawing. It
 * is made for the same 40 by 40 box.
 */
const LENS =
  '<circle cx="17" cy="17" r="10" fill="#bfe3ff" stroke="#2a1a20" stroke-width="3"/><path stroke="#2a1a20" stroke-width="5" stroke-linecap="round" d="M26 26 34 34"/>';

export const cluePicture = (kind: string): string =>
  `<svg class="exhibit" viewBox="0 0 40 40" aria-hidden="true">${CLUES.get(kind) ?? LENS}</svg>`;
