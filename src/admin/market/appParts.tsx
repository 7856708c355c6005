/*
 * Small pieces for showing an app in the stores, in one's own list and on the admin desk: its
 * icon, its download count and words written by people. Apart from the icon, which remembers an
 * address that failed to load, they hold no state.
 */
import { ArrowDownToLine } from "lucide-react";
import { type CSSProperties, useState } from "react";
import { serverOrigin } from "../../core/app";
import { nameInitial } from "../../core/identity/profile";
import { formatCount } from "../../settings/language/format";
import { noI18n } from "../../ui/noI18n";
import type { MarketApp } from "./market";
import "./appParts.css";

// What an app looks like wherever it is shown.

interface MarketAppIconProps {
  app: Pick<MarketApp, "id" | "name" | "hasIcon" | "updatedAt">;
  size?: number;
}

export function MarketAppIcon({ app, size = 56 }: MarketAppIconProps) {
  // `updatedAt` is part of the address, so a changed app gets a new one and the browser doesn't go
  // on showing a cached icon. It is encoded because a "+" in a query may be read as a space.
  const address = `${serverOrigin}/api/apps-icon/${app.id}?v=${encodeURIComponent(app.updatedAt)}`;
  // Keeps the address that failed, not a mere flag. When the app changes, the address no longer
  // matches and the picture is tried again; until then the name's initial stands in.
  const [failed, setFailed] = useState("");
  const look = { className: "zv-app-icon", style: { "--size": `${size}px` } as CSSProperties };
  if (app.hasIcon && failed !== address)
    return (
      <img
        {...look}
        src={address}
        width={size}
        height={size}
        alt=""
        loading="lazy"
        onError={() => setFailed(address)}
      />
    );
  return (
    <span {...look} aria-hidden="true" {...noI18n(true)}>
      {nameInitial(app.name)}
    </span>
  );
}

/** How often an app was downloaded. */
export function Loads({ of }: { of: Pick<MarketApp, "downloads"> }) {
  return (
    <span className="zv-loads">
      <ArrowDownToLine />
      {formatCount(of.downloads)}
    </span>
  );
}

interface WordsProps {
  after?: string;
  /** said by the app itself */
  isOurs?: boolean;
  children: string | undefined;
}

/** What somebody wrote, in its own direction behind what is said before it. */
export function Words({ after = " · ", isOurs = false, children }: WordsProps) {
  // Text of blanks only counts as none, and the separator goes with it: "  " gives nothing, " hi "
  // gives " · hi".
  const words = children?.trim();
  if (!words) return null;
  return (
    <>
      {after}
      <bdi {...noI18n(!isOurs)}>{words}</bdi>
    </>
  );
}
