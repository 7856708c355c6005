import { clampNumber } from "../../../core/clampNumber";
import type { AdminRelease } from "../../../state/fresh/overview";

// When people must have a release: at once, some time after it was published, or never.

export type UpdatePolicy = "required" | "grace" | "optional";

type Terms = Pick<AdminRelease, "required" | "grace_minutes" | "published_at">;

export const DEFAULT_GRACE_MINUTES = 120;
export const GRACE_CHOICES = [30, 120, 360, 1440, 4320, 10_080] as const;
const LONGEST_GRACE = 10_080;
const MINUTE_MS = 60_000;
const HOUR = 60;
const DAY = 24 * HOUR;

/** Below 0: never required. */
export function graceMinutes({ grace_minutes }: Terms): number {
  const minutes = Number(grace_minutes ?? DEFAULT_GRACE_MINUTES);
  return Number.isFinite(minutes) ? minutes : DEFAULT_GRACE_MINUTES;
}

export function effectiveGrace(release: Terms): number {
  const minutes = graceMinutes(release);
  return minutes >= 0 ? Math.floor(minutes) : DEFAULT_GRACE_MINUTES;
}

export function updatePolicy(release: Terms): UpdatePolicy {
  if (release.required) return "required";
  return graceMinutes(release) < 0 ? "optional" : "grace";
}

/** When the grace is over; 0 where there is none, or nothing is published. */
export function mandatoryAt(release: Terms): number {
  const { published_at = 0 } = release;
  return updatePolicy(release) === "grace" && published_at > 0 ? published_at + effectiveGrace(release) * MINUTE_MS : 0;
}

/** The release as it will be with another policy. */
export const withPolicy = <Release extends Terms>(
  release: Release,
  policy: UpdatePolicy,
  minutes: number,
): Release => ({
  ...release,
  required: policy === "required",
  grace_minutes: policy === "optional" ? -1 : clampGrace(minutes),
});

/** Whether it shuts out who hasn't got it. */
export const isRequiredAt = (release: Terms, now: number): boolean => {
  const at = mandatoryAt(release);
  return updatePolicy(release) === "required" || (at > 0 && at <= now);
};

const clampGrace = (minutes: number) => clampNumber(Math.floor(minutes), 0, LONGEST_GRACE);

/** The server's actions that set a policy, in their order. */
export function policyActions(policy: UpdatePolicy, minutes = DEFAULT_GRACE_MINUTES) {
  if (policy === "required") return [{ action: "release-required", required: true }];
  return [
    { action: "release-required", required: false },
    { action: "release-grace", minutes: policy === "optional" ? -1 : clampGrace(minutes) },
  ];
}

const GRACE_WORDS: Record<number, string> = {
  30: "نصف ساعة",
  60: "ساعة",
  120: "ساعتان",
  1440: "يوم",
  2880: "يومان",
  10080: "أسبوع",
};

export function graceText(minutes: number): string {
  if (minutes <= 0) return "فور النشر";
  const words = GRACE_WORDS[minutes];
  if (words) return words;
  if (minutes % DAY === 0) return minutes <= 10 * DAY ? `${minutes / DAY} أيام` : `${minutes / DAY} يوماً`;
  if (minutes % HOUR === 0) return minutes <= 10 * HOUR ? `${minutes / HOUR} ساعات` : `${minutes / HOUR} ساعة`;
  return `${minutes} دقيقة`;
}

/** What can be chosen, with what is chosen now. */
export function graceChoiceList(current: number): number[] {
  const choices = new Set<number>(GRACE_CHOICES);
  if (current >= 0) choices.add(current);
  return [...choices].sort((one, other) => one - other);
}

export function policyLabel(release: Terms): string {
  const policy = updatePolicy(release);
  if (policy === "optional") return "اختياري";
  const grace = effectiveGrace(release);
  if (policy === "required" || grace <= 0) return "إجباري";
  const after = graceText(grace).replace("ساعتان", "ساعتين").replace("يومان", "يومين");
  return `إجباري بعد ${after}`;
}
