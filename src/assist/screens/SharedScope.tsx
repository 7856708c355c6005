import { noI18n } from "../../ui/noI18n";
import type { AssistSessionRecord } from "../session/record";

/** What of the phone is shared: one app, or all of it. */
export function SharedScope({ scope, appLabel }: Partial<Pick<AssistSessionRecord, "scope" | "appLabel">>) {
  if (scope !== "app") return <span>الجهاز كاملاً</span>;
  return (
    <>
      <span>تطبيق:</span> {appLabel ? <bdi {...noI18n(true)}>{appLabel}</bdi> : <span>واحد</span>}
    </>
  );
}
