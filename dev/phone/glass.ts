/*
 * Draws the phone's other apps over the page in an iframe, with the helper's marks, the stop
 * button and the agent's bar. Each draw reads handset, help state and agent state afresh and
 * builds the whole body anew, so no element has to be kept in step. Taps and typing go the other
 * way, into the handset, the agent or the stop function, and a change there leads to the next
 * draw. While the app itself is in front there is no frame at all.
 */
import type { BarKey } from "../handset/agent";
import { HOME, OWN_APP, type PlacedPart } from "../handset/handset";
import type { Mark, PhoneService } from "../handset/service";

/**
 * Sides are mostly given as inline start and end. The frame is set to right-to-left, so inline end
 * is its left edge.
 */
const STYLE = `
  * { box-sizing: border-box; margin: 0; font: 600 16px Cairo, sans-serif }
  body { position: relative; height: 100vh; overflow: hidden; background: #edf1f4; color: #1c232b }
  main { position: absolute; inset: 0 }
  h1 { position: absolute; top: 6.5%; inset-inline: 20px; font-size: 20px; font-weight: 800 }
  .part { position: absolute; inset-inline: 14px; width: auto; padding: 0 18px; border: 0; border-radius: 14px;
    background: #fff; color: inherit; text-align: start }
  p.part { display: flex; align-items: center; background: none; font-weight: 400 }
  button.part { width: calc(100% - 28px) }
  input.part { width: calc(100% - 28px); border: 1px solid #b9c3cd }
  nav { position: absolute; inset: auto 0 0; display: flex; justify-content: space-around; padding: 6px }
  nav button { min-width: 96px; min-height: 44px; border: 0; background: none; color: #55606b }
  svg { position: absolute; inset: 0; width: 100%; height: 100%; pointer-events: none; fill: none;
    stroke-linecap: round; stroke-linejoin: round }
  .end { min-height: 46px; padding: 0 16px; border: 0; border-radius: 23px; background: #c8202f; color: #fff }
  .stop, .bar { position: absolute; border: 2px solid #c8202f; border-radius: 30px; background: #170a0e; color: #fff;
    box-shadow: 0 8px 24px #0006 }
  .stop { inset-block-start: 38px; inset-inline-end: 10px; display: flex; align-items: center; gap: 10px; padding: 5px;
    padding-inline-start: 13px }
  .stop i { width: 22px; height: 36px; border: 2px solid #fff; border-radius: 6px; background: #2f9e5b }
  .stop i.is-held { background: #c8202f }
  .bar { inset: 34px 8px auto; display: grid; grid-template-columns: minmax(0, 1fr) auto; align-items: center; gap: 8px;
    padding: 8px 10px; border-color: #e8e4e9; border-radius: 22px }
  .bar div { grid-column: 1 / -1; display: flex; gap: 8px }
  .bar div button { flex: 1; min-height: 46px; border: 1px solid #fff2; border-radius: 14px; background: #271a1e;
    color: #fff }
  .bar div button.is-main { flex: 2; background: #c8202f }
`;

/**
 * Both are strokes of one path: the dark one is 12 wide and the bright one 7, which leaves a rim
 * of 2.5 pixels on either side.
 */
const SHADOW = { color: "#000000b3", width: 12 };
const INK = { color: "#ffb84d", width: 7 };
const HEAD = 34;

/** What a person sees of the other apps, over the page: the apps, the helper's marks, the stop button, the agent's bar. */
export function coverPage({ state, handset, agent, stop }: PhoneService): void {
  // Kept between draws, and undefined while the app itself is in front.
  let frame: HTMLIFrameElement | undefined;

  function draw(): void {
    const shown = handset.show();
    if (shown.pkg === OWN_APP) {
      frame?.remove();
      frame = undefined;
      return;
    }
    // An open frame is used again: only its body is replaced below, so the style in its head
    // stays.
    frame ??= openFrame();
    const page = frame.contentDocument as Document;
    // Sets properties, not attributes, hence className and onclick. The children come last,
    // because setting textContent would remove them.
    const make = (tag: string, given: object, ...children: Node[]): HTMLElement => {
      const element = Object.assign(page.createElement(tag), given);
      element.append(...children);
      return element;
    };
    const key = (text: string, onclick: () => void, className = "") =>
      make("button", { textContent: text, onclick, className });

    function makePart(part: PlacedPart): HTMLElement {
      const { is, text, value } = part;
      if (is === "text") return make("p", { className: "part", textContent: text });
      if (is === "button") return key(text, () => handset.press(part), "part");
      const field = page.createElement("input");
      return Object.assign(field, {
        className: "part",
        type: is === "password" ? "password" : "text",
        placeholder: text,
        value,
        // Nothing is pressed when the handset's focus is already on a part with this text. The
        // focus that a draw puts back at its end therefore doesn't count as a new press.
        onfocus: () => handset.focused()?.text !== text && handset.press(part),
        oninput: () => handset.write(text, field.value),
      });
    }

    // Places are shares of the height: a top of 0.25 becomes 25% of the main element, so the parts
    // move closer together when the bar makes that element shorter.
    const parts = shown.parts.map((part) => {
      const element = makePart(part);
      Object.assign(element.style, { top: `${part.top * 100}%`, height: `${part.height * 100}%` });
      return element;
    });
    const { isArmed, isControlled, marks } = state.get();
    const { isStarted, isPaused, isVoiceOff, isMicOff, text, mayDraw } = agent.state.get();
    const barKey = (name: string, button: BarKey, className = "") => key(name, () => agent.press(button), className);
    const bar = make(
      "section",
      { className: "bar", ariaLabel: "شريط المهمة" },
      make("p", { textContent: text }),
      barKey("إيقاف", "stop", "end"),
      make(
        "div",
        {},
        barKey(isVoiceOff ? "تشغيل الصوت" : "كتم الصوت", "voice"),
        barKey(isMicOff ? "تشغيل الميكروفون" : "كتم الميكروفون", "mic"),
        isPaused ? barKey("أكمل", "continue", "is-main") : barKey("إيقاف مؤقت", "pause"),
      ),
    );
    const end = make(
      "section",
      { className: "stop" },
      make("i", { className: isControlled ? "is-held" : "" }),
      key("إيقاف", () => stop("owner"), "end"),
    );
    const app = make("main", {}, make("h1", { textContent: shown.title }), ...parts);
    const hasBar = isStarted && mayDraw;
    // Order decides what lies on top, as these layers have no z-index: the app, the keys, the
    // marks, the stop button, then the bar. The marks let taps through by their style.
    page.body.replaceChildren(
      app,
      make(
        "nav",
        {},
        key("رجوع", handset.back),
        key("الرئيسية", () => handset.open(HOME)),
      ),
      ...marks.map((mark) => drawMark(page, mark)),
      ...(isArmed ? [end] : []),
      ...(hasBar ? [bar] : []),
    );
    // What the bar asks about stays in sight below it.
    if (hasBar) app.style.insetBlockStart = `${bar.offsetTop + bar.offsetHeight}px`;
    // The old field went with the old body, so its successor takes the focus, which works only
    // once it is in the document. Without a focused part the index is -1 and nothing happens.
    parts[shown.parts.findIndex(({ hasFocus }) => hasFocus)]?.focus();
  }

  for (const watched of [handset, state, agent.state]) watched.subscribe(draw);
}

/**
 * The frame must be attached before its document is touched, as it has none until then. Its
 * z-index is one below that of the account picker and the player, which therefore cover it.
 */
function openFrame(): HTMLIFrameElement {
  const frame = Object.assign(document.createElement("iframe"), { id: "phone-glass", title: "الهاتف" });
  frame.style.cssText = "position:fixed;inset:0;width:100%;height:100%;border:0;z-index:9998";
  document.documentElement.append(frame);
  const page = frame.contentDocument as Document;
  page.documentElement.lang = "ar";
  page.documentElement.dir = "rtl";
  // A frame doesn't share the fonts of the page around it, so the font rules are copied in ahead
  // of the style. The browser must allow the page to read its sheets' rules.
  const fonts = [...document.styleSheets].flatMap((sheet) =>
    [...sheet.cssRules].filter((rule) => rule instanceof CSSFontFaceRule).map(({ cssText }) => cssText),
  );
  page.head.append(Object.assign(page.createElement("style"), { textContent: fonts.join("") + STYLE }));
  return frame;
}

/** A helper's mark, in the page's pixels. */
function drawMark(page: Document, { kind, xy }: Mark): SVGElement {
  const { innerWidth: width, innerHeight: height } = window;
  // The list holds x and y in turn, as shares of the window: 0.5, 0.25 in a window of 400 by 800
  // becomes the point 200, 200.
  const points = Array.from({ length: xy.length / 2 }, (_, index) => ({
    x: (xy[2 * index] ?? 0) * width,
    y: (xy[2 * index + 1] ?? 0) * height,
  }));
  // A single point stands for both, and an empty list leaves both undefined.
  const [before, last] = [points.at(-2) ?? points[0], points.at(-1)];
  // A path that only moves to a point paints nothing, so one point gets a tiny line, which the
  // round caps turn into a dot.
  const line = `M${points.map(({ x, y }) => `${x} ${y}`).join("L")}${points.length === 1 ? "h0.1" : ""}`;
  // Two strokes lead back from the tip, each turned 0.5 radians from the line. From 0, 100 to 100,
  // 100 they end near 70, 84 and 70, 116.
  const head = [0.5, -0.5].map((turn) => {
    if (kind !== "arrow" || !before || !last) return "";
    const angle = Math.atan2(before.y - last.y, before.x - last.x) + turn;
    return `M${last.x} ${last.y}L${last.x + HEAD * Math.cos(angle)} ${last.y + HEAD * Math.sin(angle)}`;
  });
  const svg = page.createElementNS("http://www.w3.org/2000/svg", "svg");
  // The shadow goes in first, since later paths are painted over earlier ones.
  for (const { color, width: thickness } of [SHADOW, INK]) {
    const path = page.createElementNS("http://www.w3.org/2000/svg", "path");
    path.setAttribute("d", line + head.join(""));
    path.setAttribute("stroke", color);
    path.setAttribute("stroke-width", String(kind === "dot" ? thickness * 3 : thickness));
    svg.append(path);
  }
  return svg;
}
