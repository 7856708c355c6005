import { noI18n } from "../../ui/noI18n";

/** What somebody wrote, in its own direction behind what is said before it. */
export function Words({ after = " · ", children }: { after?: string; children: string | undefined }) {
  const words = children?.trim();
  if (!words) return null;
  return (
    <>
      {after}
      <bdi {...noI18n(true)}>{words}</bdi>
    </>
  );
}
