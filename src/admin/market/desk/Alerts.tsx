/*
 * Lists the flags raised on people and offers three answers to each: ban from downloading, ban
 * from the whole market, or dismiss the flag. It keeps no state: flags and names come from the
 * overview, every answer goes through `runMarketAction`, and `busy` disables all the buttons
 * together.
 */
import { Ban, Check, Download, ShieldCheck, TriangleAlert } from "lucide-react";
import { formatCount } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { LongList } from "../../../ui/LongList";
import { noI18n } from "../../../ui/noI18n";
import { EmptyState } from "../../../ui/states";
import { Decide } from "../../kit/Decide";
import { marketDate } from "../market";
import { type DeskProps, personLabel } from "./overview";

/** What looks wrong, and what to do about it. */
export function Alerts({ overview: { flags, people }, busy, runMarketAction }: DeskProps) {
  if (flags.length === 0) return <EmptyState icon={<ShieldCheck />} title="لا يوجد سلوك مشبوه مرصود الآن." />;
  return (
    <div className="zv-app-cases is-alarms">
      <LongList items={flags}>
        {({ userId, reason, label, hits, lastAt }) => {
          // Gives back a click handler, so each button only names its scope and success text. The
          // flag's readable `label` is sent as the ban's reason, not its `reason` key. The person
          // goes in `user` here, but in `userId` when a flag is cleared.
          const ban = (scope: string, success: string) => () =>
            runMarketAction({ action: "ban", user: userId, scope, reason: label }, success);
          // One person can be flagged for several reasons, so the id alone wouldn't be a unique
          // key. Clearing sends the same pair, which leaves that person's other flags out of it.
          return (
            <section key={`${userId} ${reason}`} className="zv-app-case">
              <b className="zv-app-suspect">
                <TriangleAlert />
                <bdi {...noI18n(true)}>{personLabel(people, userId)}</bdi>
              </b>
              <p>
                <span>{label}</span>
                <span>{` · ×${formatCount(hits)} · ${marketDate(lastAt)}`}</span>
              </p>
              <Decide>
                <Pill kind="danger" icon={<Download />} disabled={busy} onClick={ban("download", "حُظر من التنزيل.")}>
                  حظر التنزيل
                </Pill>
                <Pill kind="danger" icon={<Ban />} disabled={busy} onClick={ban("all", "حُظر من المتجر.")}>
                  حظر كامل
                </Pill>
                <Pill
                  icon={<Check />}
                  disabled={busy}
                  onClick={() => runMarketAction({ action: "flag-clear", userId, reason })}
                >
                  تجاهل
                </Pill>
              </Decide>
            </section>
          );
        }}
      </LongList>
    </div>
  );
}
