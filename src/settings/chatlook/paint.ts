import type { CSSProperties } from "react";
import { themeCatalog } from "../themes/catalog";
import { contrastRatio, DARK_BELOW, inkOn, mixColors, relativeLuminance } from "../themes/colors";
import type { LookSettings, WallSetting } from "./look";
import { BUBBLE_RADII } from "./shapes";
import { type Wall, wallById } from "./walls";

/** A look turned into what the style sheet and the wallpaper layer need. */
export interface PaintedLook {
  vars: Record<`--chat-${string}`, string>;
  flags: Record<`data-${string}`, string>;
  wall: WallSetting;
  /** the library's entry of the wallpaper */
  item?: Wall;
  /** unknown for files of the phone */
  wallDark?: boolean;
  dim: number;
  blur: number;
  motion: boolean;
}

export function paintLook(settings: LookSettings): PaintedLook {
  const theme = themeCatalog.find(({ id }) => id === settings.theme);
  const vars: PaintedLook["vars"] = {};
  const flags: PaintedLook["flags"] = {};

  const paintBubble = (side: "out" | "in", fill?: string, text?: string, themeText?: string) => {
    if (fill) vars[`--chat-${side}`] = fill;
    const ink = fill ? readableInk(fill, text ?? themeText) : text;
    if (!ink) return;
    vars[`--chat-${side}-ink`] = ink;
    flags[`data-own-${side}`] = "";
  };
  const themeOut = theme && (theme.out ?? mixColors(theme.panel, theme.accent, 0.42));
  paintBubble("out", settings.out ?? themeOut, settings.outText, theme?.outText);
  paintBubble("in", settings.inc ?? theme?.inc ?? theme?.panel, settings.incText, theme?.incText);

  const accent = settings.accent ?? theme?.accent;
  if (accent) {
    vars["--chat-accent"] = accent;
    vars["--chat-on-accent"] = inkOn(accent);
    flags["data-own-accent"] = "";
  }
  if (settings.shape) {
    vars["--chat-r-in"] = BUBBLE_RADII[settings.shape].inc;
    vars["--chat-r-out"] = BUBBLE_RADII[settings.shape].out;
    flags["data-shape"] = settings.shape;
  }
  if (settings.opacity !== undefined && settings.opacity < 100) {
    vars["--chat-alpha"] = `${settings.opacity}%`;
    flags["data-alpha"] = "";
  }
  if (settings.font) vars["--chat-font"] = `${settings.font}px`;

  const wall = settings.wall ?? { kind: "none" };
  const item = wall.kind === "lib" ? wallById(wall.id) : undefined;
  const wallDark = isDarkWall(wall, item);
  const dim = settings.dim ?? 0;
  if (wall.kind !== "none") flags["data-wall"] = groundOf(wallDark, dim);
  return { vars, flags, wall, item, wallDark, dim, blur: settings.blur ?? 0, motion: settings.motion !== false };
}

/** A text colour that can't be read on its bubble gives way to black or white. */
const readableInk = (fill: string, wanted?: string) =>
  wanted && contrastRatio(wanted, fill) >= 3 ? wanted : inkOn(fill);

function isDarkWall(wall: WallSetting, item?: Wall): boolean | undefined {
  if (wall.kind === "color") return relativeLuminance(wall.color) < DARK_BELOW;
  if (wall.kind === "gradient") return (relativeLuminance(wall.from) + relativeLuminance(wall.to)) / 2 < DARK_BELOW;
  return item?.dark;
}

/** What lies under the messages once the veil is on: a file's own brightness isn't known, so less veil decides. */
function groundOf(wallDark: boolean | undefined, dim: number): "dark" | "light" | "any" {
  const decisive = wallDark === undefined ? 30 : 45;
  if (dim >= decisive) return "dark";
  if (dim <= -decisive) return "light";
  if (wallDark === undefined) return "any";
  return wallDark ? "dark" : "light";
}

/** To spread on the element that holds the chat. */
export const lookProps = ({ vars, flags }: PaintedLook) => ({ style: vars as CSSProperties, ...flags });
