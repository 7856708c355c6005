/*
 * Polls the hosting state from /bot-host-admin and renders it as a runner status, a switch that
 * opens hosting to all users, the prices and the list of hosted bots. Changes go through act,
 * which posts an action and puts the overview that comes back in place of the polled one, so the
 * card needs no second request. The install command for the runner comes from another endpoint and
 * is kept in component state only.
 */
import { Copy } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import { ApiError } from "../../../core/server/answer";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { FlatGroup, Note, PanelSection, Row } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { type DeedQuestion, useDeeds } from "../../kit/deeds";
import { LiveMark } from "../../kit/marks";
import { isolate } from "../../kit/texts";
import type { BotHostOverview } from "./bots";
import { HostedBots } from "./HostedBots";
import "./services.css";

const POLL_MS = 20_000;

interface BotHostingPanelProps {
  isOwner: boolean;
  notify: Notify;
}

/** The bots that people run on our server, and the server that runs them. */
export function BotHostingPanel({ isOwner, notify }: BotHostingPanelProps) {
  // Only a 403 is turned into a null answer, which makes the panel render nothing. Any other
  // failure is thrown again and stays an error for useQuestion.
  const { answer: hosting, change } = useQuestion(
    () =>
      api<BotHostOverview>("/bot-host-admin").catch((error) => {
        if (error instanceof ApiError && error.status === 403) return null;
        throw error;
      }),
    { every: POLL_MS },
  );
  /** with its secret: it is shown as long as the card is there, and never again */
  const [command, setCommand] = useState("");
  const { perform, busy, dialog } = useDeeds({ notify });
  // Covers both the time before the first answer and the null of a 403. It has to stay below the
  // hooks, which React needs to run in the same order on each render.
  if (!hosting) return null;
  const { runnerOnline, open, prices, max, bots } = hosting;

  // The fields are spread beside the action, so act("stop", { id }) posts { action: "stop", id }.
  // Of the three callers only the deletion passes a question.
  const act = (action: string, fields: object, success: string, question?: DeedQuestion) =>
    void perform({
      question,
      run: () => api<BotHostOverview>("/bot-host-admin", { action, ...fields }),
      success,
      failure: "تعذر التنفيذ.",
      // An action answers with a whole overview, so it replaces the old answer instead of being
      // merged into it.
      done: (next) => change(() => next),
    });
  const makeRunner = () =>
    void perform({
      run: () => api<{ command: string }>("/admin-secrets", { action: "make-runner" }),
      failure: "تعذر الإنشاء.",
      // Kept apart from the polled answer, so the next poll can't wipe the command. Making another
      // one replaces it.
      done: (made) => setCommand(made.command),
    });

  return (
    <>
      {dialog}
      <PanelSection title="استضافة البوتات">
        <FlatGroup>
          <Row
            icon={<LiveMark state={runnerOnline ? "on" : "off"} />}
            title="سيرفر التشغيل"
            hint={runnerOnline ? "متصل ويعمل." : "غير متصل. ثبّت المشغّل على سيرفر Oracle ثم يظهر هنا."}
          />
          <Row
            title="فتح الاستضافة لجميع المستخدمين"
            hint="مغلقة الآن = للفريق فقط (مجاناً)"
            checked={open}
            disabled={busy}
            onClick={() =>
              act("set-open", { open: !open }, open ? "أُغلقت الاستضافة إلا للفريق." : "فُتحت الاستضافة للجميع.")
            }
          />
        </FlatGroup>
        {isOwner && (
          <Pill disabled={busy} onClick={makeRunner}>
            {runnerOnline ? "إنشاء سر جديد للمشغّل" : "إنشاء أمر تثبيت المشغّل"}
          </Pill>
        )}
        {command && <RunnerCommand command={command} notify={notify} />}
        <Note>
          {`الأسعار بالعملات لكل 30 يوماً: ${prices.join(" / ")} (صغير / متوسط / كبير). الحد الأقصى للبوتات الشغالة: ${max}.`}
        </Note>
      </PanelSection>
      {bots.length > 0 && (
        <HostedBots
          bots={bots}
          busy={busy}
          onStop={({ id }) => act("stop", { id }, "أُوقف.")}
          onDelete={({ id, name }) =>
            act("delete", { id }, "حُذف.", {
              title: "حذف هذا البوت نهائياً؟",
              text: isolate(name),
              ok: "حذف",
              danger: true,
            })
          }
        />
      )}
    </>
  );
}

function RunnerCommand({ command, notify }: { command: string; notify: Notify }) {
  async function copy() {
    // The browser can refuse clipboard access, for example without permission. The message then
    // asks for copying by hand, which the text area helps with by selecting its whole content on
    // focus.
    try {
      await navigator.clipboard.writeText(command);
      notify("نُسخ الأمر.", "good");
    } catch {
      notify("حدّد النص وانسخه يدوياً.");
    }
  }
  return (
    <>
      <Note>انسخ هذا الأمر الآن وشغّله على سيرفر Ubuntu مرة واحدة. لن يظهر السر مرة أخرى.</Note>
      <TextArea
        className="is-mono"
        rows={4}
        dir="ltr"
        readOnly
        aria-label="أمر تثبيت المشغّل"
        value={command}
        onFocus={({ target }) => target.select()}
        {...noI18n(true)}
      />
      <Pill kind="main" icon={<Copy />} onClick={() => void copy()}>
        نسخ الأمر
      </Pill>
    </>
  );
}
