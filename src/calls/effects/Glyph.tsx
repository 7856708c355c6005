import { Gift, type LucideIcon, Rocket, Trophy } from "lucide-react";
import "./Glyph.css";

/** What phones draw as a picture is drawn as a line, like everything around it. */
const LINES: Readonly<Record<string, LucideIcon>> = { "🏆": Trophy, "🚀": Rocket, "🎁": Gift };
/** asks for the letter, not for the phone's coloured picture of it */
const AS_TEXT = "\uFE0E";

/** The sign of a gift or an entrance on its leaning plate. */
export function Glyph({ glyph }: { glyph: string }) {
  const Line = LINES[glyph];
  return (
    <span className="rm-glyph zv-lean" aria-hidden="true">
      {Line ? <Line /> : glyph + AS_TEXT}
    </span>
  );
}
