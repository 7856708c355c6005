import { type ReactNode, useLayoutEffect, useRef } from "react";
import "./vision.css";

/** The picture, and what stands in it by shares of its width and height. */
export function Picture({ canvas, children }: { canvas: HTMLCanvasElement; children?: ReactNode }) {
  const { width, height } = canvas;
  const shown = useRef<HTMLCanvasElement>(null);
  useLayoutEffect(() => {
    shown.current?.getContext("2d")?.drawImage(canvas, 0, 0);
  }, [canvas]);
  return (
    <div className="dt-seen" style={{ aspectRatio: width / height }}>
      <canvas ref={shown} width={width} height={height} role="img" aria-label="الصورة المحددة" />
      {children}
    </div>
  );
}
