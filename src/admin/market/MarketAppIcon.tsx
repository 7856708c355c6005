/*
 * Draws an app's icon from the server, or the initial of its name when there is none or it didn't
 * load.
 */
import { type CSSProperties, useState } from "react";
import { serverOrigin } from "../../core/app";
import { nameInitial } from "../../core/identity/profile";
import { noI18n } from "../../ui/noI18n";
import type { MarketApp } from "./market";
import "./MarketAppIcon.css";

interface MarketAppIconProps {
  app: Pick<MarketApp, "id" | "name" | "hasIcon" | "updatedAt">;
  size?: number;
}

export function MarketAppIcon({ app, size = 56 }: MarketAppIconProps) {
  // `updatedAt` makes the address change with the app, so an icon cached under the old one isn't
  // shown again.
  const address = `${serverOrigin}/api/apps-icon/${app.id}?v=${encodeURIComponent(app.updatedAt)}`;
  // Remembers which address failed, not merely that one did, so an updated app's icon is tried
  // anew.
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
