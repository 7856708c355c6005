/*
 * Has the server try the assistant's models on demand and lists how each one did. The check runs
 * as one of the deeds shared with the neighbouring sections, and its report lives only in this
 * component's state, so it is gone after leaving the panel.
 */
import { Activity } from "lucide-react";
import { useState } from "react";
import { api, device } from "../../../core/app";
import { withinTime } from "../../../core/device";
import { formatCount } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { FlatGroup, Note, PanelSection, Row } from "../../../ui/rows";
import type { Deeds } from "../../kit/deeds";
import { LiveMark } from "../../kit/marks";
import type { AiCheckResult } from "./aiPlans";

const CHECK_MS = 170_000;
/**
 * Tells this check from other work on the shared deeds: busy disables the button for any of it,
 * but only this mark changes its text.
 */
const CHECK = "check";

/** Asks each of the assistant's models whether it works. */
export function AiCheck({ deeds: { perform, busy, isBusy } }: { deeds: Deeds }) {
  const [report, setReport] = useState<AiCheckResult[]>();
  const working = report?.filter(({ ok }) => ok).length ?? 0;

  const check = () =>
    void perform({
      mark: CHECK,
      // The old report is cleared first, so it can't pass for the result of a check that is
      // running or has failed.
      run() {
        setReport(undefined);
        // The signal is handed on to the request so that running out of time, after 170 seconds,
        // can end it.
        return withinTime(device.clock, CHECK_MS, (signal) =>
          api<{ report: AiCheckResult[] }>("/ai/check", {}, { signal }),
        );
      },
      failure: "تعذر الفحص.",
      done: (answer) => setReport(answer.report),
    });

  return (
    <PanelSection title="فحص الذكاء الاصطناعي">
      <Pill icon={<Activity />} disabled={busy} onClick={check}>
        {isBusy(CHECK) ? "جارٍ فحص النماذج… (قد يستغرق دقيقة)" : "فحص الذكاء الاصطناعي الآن"}
      </Pill>
      {report && (
        <>
          <Note>{working > 0 ? `${working} من ${report.length} نماذج تعمل.` : "لا يعمل أي نموذج. السبب بالأسفل."}</Note>
          <FlatGroup>
            {report.map(({ level, model, ok, ms, error }) => (
              <Row
                key={`${level} ${model}`}
                icon={<LiveMark state={ok ? "on" : "off"} />}
                title={model.replace("@cf/", "")}
                titleDir="ltr"
                hint={`${level} · ${formatCount(ms)}ms${error ? ` — ${error}` : ""}`}
                hintDir="ltr"
                noI18n
              />
            ))}
          </FlatGroup>
        </>
      )}
    </PanelSection>
  );
}
