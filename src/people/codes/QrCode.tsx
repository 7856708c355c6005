import { useMemo } from "react";
import { encodeQr, type QrMatrix } from "./encodeQr";
import "./QrCode.css";

interface QrCodeProps {
  text: string;
  /** what it leads to, for those who can't see it */
  label: string;
  /** the white rim, in modules */
  quiet?: number;
}

/** The text as a code for cameras, as wide as its place. A text too long for one shows nothing. */
export function QrCode({ text, label, quiet }: QrCodeProps) {
  const picture = useMemo(() => {
    try {
      return qrSvgPath(encodeQr(text).modules, quiet);
    } catch {
      return undefined; // too long: whoever shows a code has the text beside it
    }
  }, [text, quiet]);
  if (!picture) return null;
  const { path, size } = picture;
  return (
    <svg className="zv-qr" role="img" aria-label={label} viewBox={`0 0 ${size} ${size}`} shapeRendering="crispEdges">
      <path fill="#fff" d={`M0 0h${size}v${size}H0z`} />
      <path fill="#000" d={path} />
    </svg>
  );
}

/** One closed square for each dark module, inside a rim of `quiet` modules. */
export function qrSvgPath(modules: QrMatrix, quiet = 4): { path: string; size: number } {
  const squares = modules.flatMap((row, down) =>
    row.map((dark, across) => (dark ? `M${across + quiet} ${down + quiet}h1v1h-1z` : "")),
  );
  return { path: squares.join(""), size: modules.length + 2 * quiet };
}
