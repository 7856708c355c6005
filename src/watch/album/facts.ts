export interface AlbumImage {
  src: string;
  title: string;
  mime?: string | undefined;
  /** bytes */
  size?: number | undefined;
  shareUrl?: string | undefined;
}

const MB = 1_048_576;

/** Its type, else the ending of its address. */
export function imageFormat({ src, mime }: Pick<AlbumImage, "src" | "mime">): string {
  return mime || (/\.(\w{2,5})(?=[?#]|$)/.exec(src)?.[1]?.toUpperCase() ?? "");
}

/** Empty while it is unknown. */
export function imageSize(size: number): string {
  return size > MB ? `${(size / MB).toFixed(1)} MB` : `${Math.max(1, Math.round(size / 1024))} KB`;
}
