/** What calls depend on outside the app, as the overview tells of it. */
export interface ServiceStatus {
  pushConfigured: boolean;
  turnConfigured: boolean;
  /** phones that can be woken */
  pushDevices?: number;
}

/**
 * Where each credential was set, never the credential itself: "panel" can be taken back here, "cloudflare" is a relay
 * of theirs, any other text was set on the server. Empty or missing: not set.
 */
export interface CredentialSources {
  push?: string;
  turn?: string;
  groq?: string;
  deepseek?: string;
  deepseekUsage?: ProviderUsage;
}

export interface ProviderUsage {
  /** a day; 0 requests stop the provider */
  limits: { requests: number; usd: number };
  /** the day that still runs, as the rows name it */
  today: string;
  rows: { day: string; provider: string; requests: number; usd: number; failures: number }[];
  /** why the first provider rests */
  paused?: string;
}

/** Saves credentials; it gives true once they are in place. */
export type SaveCredentials = (action: string, fields: object, success: string) => Promise<boolean>;

/** For fields that nothing may complete, correct or learn from. */
export const SECRET_FIELD = {
  dir: "ltr",
  autoComplete: "off",
  autoCapitalize: "none",
  autoCorrect: "off",
  spellCheck: false,
} as const;
