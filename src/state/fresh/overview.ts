import type { AccountRole } from "../../core/records";
import { keepEach, keepIfSame } from "../../core/store";

// What the staff's panel shows, as `/admin` answers it. A list whose tab somebody lacks comes empty.

export interface AdminCapabilities {
  recovery?: boolean;
  safetyQueues?: unknown;
  staffRolesV2?: boolean;
  devAgent?: boolean;
  /** the roles that this person may give */
  grantRoles?: AccountRole[];
  access?: {
    legacy?: boolean;
    accounts?: { read?: boolean; restrict?: boolean };
    names?: { edit?: boolean };
    operations?: { read?: boolean; manage?: boolean };
    tickets?: { read?: boolean };
  };
}

export interface AdminUserRow {
  id: string;
  name: string;
  username?: string;
  email?: string;
  role?: AccountRole;
  /** false: suspended or banned */
  active: boolean;
  seen_at: number;
}

export interface AdminSetting {
  key: string;
  /** JSON */
  value: string;
}

export interface StaffEmailEntry {
  email: string;
  role: AccountRole;
  /** the owner's first address */
  fixed?: boolean;
}

export interface AuditEntry {
  id: string;
  action: string;
  /** an account's id */
  actor: string;
  detail?: string;
  created_at: number;
}

export interface AdminRelease {
  id: string;
  version: string;
  version_code: number;
  /** 0: not known */
  size?: number;
  sha256?: string;
  notes?: string;
  state: "draft" | "published" | "stopped" | "archived" | "rejected";
  /** offered to phones now */
  active?: boolean;
  /** 1: the server has checked who signed it */
  verified?: number;
  verify_error?: string;
  required?: boolean;
  /** below 0: never required */
  grace_minutes?: number;
  published_at?: number;
  stop_reason?: string;
  rollback?: boolean;
  apk_package?: string;
  apk_version_code?: number;
  /** these three with commas between */
  signer_sha256?: string;
  signer_lineage?: string;
  signature_schemes?: string;
  apk_debuggable?: number;
}

export interface AdminReleaseNotice {
  id: string;
  active: boolean;
  version?: string;
  builds: number[];
  reason: string;
  /** how many phones of that build have reached the installer */
  reached?: number;
}

export interface AdminOverview {
  capabilities?: AdminCapabilities;
  summary?: { tickets?: number; users?: number; groups?: number; online?: number };
  users?: AdminUserRow[];
  settings?: AdminSetting[];
  /** `perms` with commas between */
  staffPerms?: { email: string; perms: string }[];
  adminEmails?: StaffEmailEntry[];
  audit?: AuditEntry[];
  releases?: AdminRelease[];
  releaseNotices?: AdminReleaseNotice[];
  serviceStatus?: unknown;
}

const isListOfRecords = (part: unknown): part is { id: string }[] =>
  Array.isArray(part) && typeof part[0]?.id === "string";

/** Keeps each part that is the same, and each record of a list, so that one who comes online redraws one row. */
export function keepOverview(held: AdminOverview, next: AdminOverview): AdminOverview {
  const known = held as Record<string, unknown>;
  const kept = Object.entries(next).map(([name, part]) => {
    const before = known[name];
    const isList = isListOfRecords(part) && isListOfRecords(before);
    return [name, isList ? keepEach(before, part) : keepIfSame(before, part)] as const;
  });
  const isSame = kept.length === Object.keys(held).length && kept.every(([name, part]) => part === known[name]);
  return isSame ? held : Object.fromEntries(kept);
}
