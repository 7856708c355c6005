import type { Release } from "../../core/records";

export type UpdateOffer = "none" | "optional" | "mandatory";

export interface OfferFacts {
  release: Release | null | undefined;
  /** the build on this phone, 0 when it can't be read */
  installed: number;
  /** the app runs as an Android package, and its build is known */
  native: boolean;
  /** the server's time */
  now: number;
  /** the server has refused this build */
  refused: boolean;
  /** the oldest build that the server still serves */
  minBuild?: number | undefined;
}

export function updateOffer({ release, installed, native, now, refused, minBuild = 0 }: OfferFacts): UpdateOffer {
  if (refused) return "mandatory";
  if (!release || !native || !installed || release.version_code <= installed) return "none";
  const { required, mandatory_at = 0 } = release;
  return required || minBuild > installed || (mandatory_at > 0 && now >= mandatory_at) ? "mandatory" : "optional";
}
