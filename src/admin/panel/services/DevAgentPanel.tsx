/*
 * Reads the agent's status from /dev-agent and shows a form for linking GitHub, a note for those
 * who may not link it, or the working desk with its tasks. All parts share one deeds object, so a
 * running deed disables the buttons of the others, and marks tell which of them is at work. The
 * desk sends questions and change requests, and the resulting tasks are moved on from DevTasks
 * through the run callback. Slow requests go through ask, which sets a time limit and passes its
 * abort signal to the request.
 */
import { useEffect, useRef, useState } from "react";
import { api, device } from "../../../core/app";
import { withinTime } from "../../../core/device";
import { site } from "../../../core/site";
import { formatCount } from "../../../settings/language/format";
import type { Notify } from "../../../state/actions";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { Field, TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { type Deeds, useDeeds } from "../../kit/deeds";
import { SECRET_FIELD } from "./credentials";
import { DevTasks } from "./DevTasks";
import { type DevAgentStatus, type DevAnswer, indexProject } from "./devAgent";
import "../releases/releases.css";
import "./services.css";

/**
 * The limit holds for each index request that indexProject makes, not for the indexing as a whole.
 */
const INDEX_MS = 120_000;
/**
 * The default of ask: questions, plans and the steps of a task each get two and a half minutes.
 */
const THINKING_MS = 150_000;
/**
 * Compared with the trimmed token: 19 characters keep the link button disabled, 20 enable it.
 */
const SHORTEST_TOKEN = 20;

/** Asks the agent for something that takes it a while. */
const ask = <Answer,>(action: string, fields: object = {}, ms = THINKING_MS) =>
  withinTime(device.clock, ms, (signal) => api<Answer>("/dev-agent", { action, ...fields }, { signal }));

interface DevAgentPanelProps {
  isOwner: boolean;
  notify: Notify;
}

/** Knows the app's code, answers questions about it, and changes it step by step with a person's leave. */
export function DevAgentPanel({ isOwner, notify }: DevAgentPanelProps) {
  const { answer: status, load } = useQuestion(() => api<DevAgentStatus>("/dev-agent", { action: "status" }));
  // The status has no polling interval, so load is handed over as onChanged to bring new tasks and
  // the new index count onto the screen.
  const deeds = useDeeds({ notify, onChanged: load });
  if (!status) return null;
  // Nothing else here works before the link exists, so the desk and the tasks are left out. The
  // form is for the owner; others are told to ask the owner.
  if (!status.configured)
    return (
      <PanelSection title="مطوّر زورفا الآلي">
        {isOwner ? (
          <LinkForm deeds={deeds} />
        ) : (
          <Note>لم يربط المالك GitHub بعد. اطلب منه ربطه ليعمل المطوّر الآلي.</Note>
        )}
      </PanelSection>
    );
  return (
    <>
      {deeds.dialog}
      <PanelSection title="مطوّر زورفا الآلي">
        <Desk indexed={status.indexed ?? 0} deeds={deeds} />
      </PanelSection>
      {status.tasks.length > 0 && (
        <DevTasks
          tasks={status.tasks}
          deeds={deeds}
          run={(action, { id }, success, question) =>
            void deeds.perform({
              mark: `${action} ${id}`,
              question,
              // Only the id of the task is sent. The mark above joins action and id, as in "apply
              // 7", and Proposal asks isBusy for the very same string, so the two must be spelled
              // alike.
              run: () => ask(action, { id }),
              success,
              failure: "تعذر التنفيذ.",
              inSteps: true,
            })
          }
        />
      )}
    </>
  );
}

function LinkForm({ deeds: { perform, busy } }: { deeds: Deeds }) {
  const [repo, setRepo] = useState(site.sourceRepository);
  const [token, setToken] = useState("");
  const link = () =>
    void perform({
      run: () => api("/admin-secrets", { action: "save-github", token, repo }),
      success: "تم ربط GitHub.",
      failure: "تعذر الربط.",
      // Drops the token from the state once it has been saved. The repository name stays.
      done: () => setToken(""),
    });
  return (
    <>
      <Note>
        يعدّل كود التطبيق بطلب منك. لا ينشر شيئاً قبل موافقتك. اربطه مرة واحدة برمز وصول من GitHub: Settings ← Developer
        settings ← Fine-grained tokens ← Generate. اختر مستودع المشروع فقط، وأعطِ Contents و Pull requests صلاحية Read
        and write، و Checks صلاحية Read. ثم الصق الرمز هنا.
      </Note>
      <Field {...SECRET_FIELD} label="المستودع" value={repo} onChange={({ target }) => setRepo(target.value)} />
      <Field
        {...SECRET_FIELD}
        type="password"
        label="رمز GitHub"
        placeholder="github_pat_…"
        value={token}
        onChange={({ target }) => setToken(target.value)}
      />
      <Pill kind="main" disabled={busy || token.trim().length < SHORTEST_TOKEN} onClick={link}>
        {busy ? "جارٍ التحقق…" : "ربط GitHub"}
      </Pill>
    </>
  );
}

type Mode = "edit" | "ask";

/**
 * Both modes share one text, so what was typed is still there after switching tabs. The reply is
 * kept as well, but rendered in the ask mode only.
 */
function Desk({ indexed, deeds }: { indexed: number; deeds: Deeds }) {
  const { perform, busy, isBusy } = deeds;
  const [mode, setMode] = useState<Mode>("edit");
  const [text, setText] = useState("");
  const [reply, setReply] = useState<DevAnswer>();
  // Spaces at the ends don't count: a question needs 5 characters and a change request 8. Asking
  // also needs at least one indexed file, while planning goes without.
  const length = text.trim().length;

  const askAbout = () => {
    // Removes the old answer first, so it doesn't stand below a new question while that one is
    // being worked out.
    setReply(undefined);
    void perform({
      mark: "ask",
      run: () => ask<DevAnswer>("ask", { question: text }),
      failure: "تعذر التنفيذ.",
      done: setReply,
      inSteps: true,
    });
  };
  const plan = () =>
    void perform({
      mark: "plan",
      run: () => ask("plan", { request: text }),
      success: "جهّزت لك اقتراحاً، راجعه قبل الاعتماد.",
      failure: "تعذر التنفيذ.",
      // Here text is what was sent and now is what the field holds when the plan is ready. They
      // differ if somebody went on typing during the wait, and then the newer text is kept; only
      // an unchanged request is cleared.
      done: () => setText((now) => (now === text ? "" : now)),
      inSteps: true,
    });

  return (
    <>
      <TabBar
        label="وضع المطوّر الآلي"
        tabs={[
          ["edit", "عدّل التطبيق"],
          ["ask", "اسأل عن التطبيق"],
        ]}
        value={mode}
        onChange={setMode}
      />
      <ProjectIndex indexed={indexed} deeds={deeds} />
      {mode === "ask" ? (
        <>
          <TextArea
            dir="auto"
            rows={3}
            maxLength={1500}
            aria-label="سؤالك عن التطبيق"
            placeholder="اسأل عن أي شيء في التطبيق. مثلاً: كيف تعمل المكالمة الصوتية؟ أين يُخزَّن رصيد العملات؟"
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
          <Pill kind="main" disabled={busy || length < 5 || indexed === 0} onClick={askAbout}>
            {isBusy("ask") ? "جارٍ البحث في الكود…" : "اسأل"}
          </Pill>
          {reply && (
            <div className="zv-reply" {...noI18n(true)}>
              <p>
                <bdi>{reply.answer}</bdi>
              </p>
              {reply.files.length > 0 && <small dir="ltr">{reply.files.join("  ·  ")}</small>}
            </div>
          )}
        </>
      ) : (
        <>
          <TextArea
            dir="auto"
            rows={4}
            maxLength={2500}
            aria-label="التعديل المطلوب"
            placeholder="اكتب التعديل الذي تريده. مثلاً: أضف زر «اتصل بالدعم» أسفل صفحة الإعدادات، وغيّر لون شريط المحادثة إلى الأحمر."
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
          <Pill kind="main" disabled={busy || length < 8} onClick={plan}>
            {isBusy("plan") ? "جارٍ القراءة والكتابة… قد يستغرق دقيقة" : "حلّل واقترح التعديل"}
          </Pill>
        </>
      )}
      <Note>
        الخطوات: اقتراح ← نسخة تجريبية تُفحص وتُبنى ← دمج ونشر للجميع. كل خطوة بموافقتك. الذكاء قد يخطئ في التعديلات
        الكبيرة، وفحص البناء يمنع الدمج إن فشل.
      </Note>
    </>
  );
}

function ProjectIndex({ indexed, deeds: { perform, busy, isBusy } }: { indexed: number; deeds: Deeds }) {
  const [progress, setProgress] = useState("");
  // A ref and not state, because the running indexing reads it through a closure made at the start
  // and must see the current value. Changing it needs no render.
  const isOpen = useRef(true);
  useEffect(() => {
    // Set again on each mount: React's Strict Mode runs the cleanup and then the effect once more
    // in development, and the initial true alone would leave it false from then on.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const index = async () => {
    await perform({
      mark: "index",
      // indexProject gets the request to make, a callback for the files left and the total, and a
      // way to ask whether this component is still mounted.
      run: () =>
        indexProject(
          () => ask("index", {}, INDEX_MS),
          (left, total) => setProgress(`جارٍ الفهرسة… متبقٍ ${formatCount(left)} ملف من ${formatCount(total)}`),
          () => isOpen.current,
        ),
      // Files left over are no failure. With 12 left the message asks for another press to go on;
      // with 0 it says that the index is complete.
      success: (left) =>
        left > 0 ? `بقي ${formatCount(left)} ملف. اضغط مرة أخرى لإكمال الفهرسة.` : "اكتملت فهرسة المشروع.",
      failure: "تعذرت الفهرسة.",
      inSteps: true,
    });
    // Runs after the deed has ended, so that the next run starts with the plain label and not with
    // the last count of this one.
    setProgress("");
  };

  return (
    <div className="zv-beside">
      <Note>
        {indexed > 0
          ? `الذكاء يفهم ${formatCount(indexed)} ملفاً من المشروع.`
          : "لم يُفهرس المشروع بعد. الفهرسة تجعل الذكاء يعرف أين يعدّل بدقة."}
      </Note>
      <Pill mini disabled={busy} onClick={() => void index()} data-tpl="">
        {isBusy("index") ? progress || "جارٍ الفهرسة…" : indexed > 0 ? "تحديث الفهرس" : "فهرسة المشروع"}
      </Pill>
    </div>
  );
}
