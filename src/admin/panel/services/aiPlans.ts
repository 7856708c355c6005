export interface AiPlanInfo {
  id: string;
  label: string;
  /** a day */
  chat: number;
  image: number;
  code: number;
}

export interface AiPlanGrant {
  id: string;
  name: string;
  username: string;
  /** a plan's id */
  tier: string;
  /** empty: for good */
  until?: number;
  active: boolean;
}

/** What one model said when it was asked whether it works. */
export interface AiCheckResult {
  level: string;
  model: string;
  ok: boolean;
  ms: number;
  error?: string;
}

/** Whether a field holds a number from 0 to the most that is allowed. */
export const isUpTo = (most: number, typed: string): boolean => Number(typed) >= 0 && Number(typed) <= most;
