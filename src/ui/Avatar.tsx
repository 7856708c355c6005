import { Suspense, useEffect, useState } from "react";
import { serverOrigin } from "../core/app";
import { listen } from "../core/events";
import { nameInitial } from "../core/identity/profile";
import { lazyScreen } from "./lazy";
import { noI18n } from "./noI18n";
import "./Avatar.css";

// The countries and their names are no part of the first paint. A flag that doesn't load leaves its place empty.
const CountryFlag = lazyScreen(() =>
  import("./CountryFlag").then(
    (file) => file.CountryFlag,
    () => () => null,
  ),
);

interface AvatarProps {
  person: {
    name: string;
    avatarUrl?: string | undefined;
    frame?: string | undefined;
    countryCode?: string | undefined;
    showCountry?: boolean | undefined;
  };
  large?: boolean;
}

/** A person's picture, or the first letter of the name. */
export function Avatar({ person, large = false }: AvatarProps) {
  const { picture, fail } = usePicture(pictureAddress(person.avatarUrl));
  return (
    <span className={large ? "v2-avatar large" : "v2-avatar"} data-frame={person.frame || undefined}>
      {picture ? (
        <img src={picture} alt={person.name} decoding="async" loading="lazy" onError={fail} />
      ) : (
        <span {...noI18n(true)}>{nameInitial(person.name)}</span>
      )}
      {person.showCountry !== false && person.countryCode && (
        <Suspense>
          <CountryFlag code={person.countryCode} size="sm" />
        </Suspense>
      )}
    </span>
  );
}

/** The address while there is a picture at it. One that didn't load is tried again when the connection is back. */
export function usePicture(address: string) {
  const [broken, setBroken] = useState("");
  useEffect(() => {
    if (broken) return listen("live-state", (connected) => connected && setBroken(""));
  }, [broken]);
  return { picture: address === broken ? "" : address, fail: () => setBroken(address) };
}

/** The whole address of a picture whose record names it relative to the server; nothing for one that has none. */
export function pictureAddress(path: string | undefined): string {
  if (!path) return "";
  try {
    return new URL(path, serverOrigin).href;
  } catch {
    return ""; // a malformed address shows like a missing picture
  }
}
