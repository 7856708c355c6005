/** How long new messages of a chat stay. */
export const DISAPPEARING_CHOICES = [
  { seconds: 0, label: "متوقفة" },
  { seconds: 3_600, label: "ساعة واحدة" },
  { seconds: 86_400, label: "24 ساعة" },
  { seconds: 604_800, label: "7 أيام" },
  { seconds: 7_776_000, label: "90 يوماً" },
];

export const disappearingLabel = (seconds = 0): string =>
  DISAPPEARING_CHOICES.find((choice) => choice.seconds === seconds)?.label ?? "مفعّلة";
