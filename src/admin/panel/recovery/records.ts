import type { AccountRole } from "../../../core/records";
import type { Residence } from "../../../people/profile/residence";

/** What somebody says of where they live. */
export type Claim = Residence;

/** By part of the claim whether it is what the account has; null where nothing was said. */
export type ClaimMatch = Record<keyof Claim, boolean | null>;

export interface RecoveryResult {
  id: string;
  name: string;
  username: string;
  /** the address that the account was made with */
  email?: string;
  /** the one that leads to it now, if it is another */
  linkedEmail?: string;
  role?: AccountRole;
  active: boolean;
  residence: Partial<Residence>;
  match?: ClaimMatch;
  createdAt: number;
  seenAt?: number;
}
