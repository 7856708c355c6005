/*
 * Takes a task in words and lets an agent carry it out on the phone, showing its log, its errors
 * and whatever it needs from the owner. Without the native plugin there is only a note. Otherwise
 * TaskMode makes one agent, opens it while mounted and draws its store; presses go to the agent's
 * methods, and a prompt carries its own answer function, which YourTurn calls to let the waiting
 * task go on.
 */
import { Bot, CircleStop, Hand, Mic } from "lucide-react";
import { type SubmitEvent, useEffect, useEffectEvent, useState } from "react";
import { api, device } from "../../../core/app";
import { useStore } from "../../../core/store";
import { inOwnLanguage } from "../../../settings/language/builtIn";
import { languageBase } from "../../../settings/language/language";
import { ensurePermission } from "../../../settings/permissions/permissions";
import { Pill } from "../../../ui/buttons";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { bringIntoView } from "../../../ui/nearScreen";
import { noI18n } from "../../../ui/noI18n";
import { Note, Panel } from "../../../ui/rows";
import { recordUtterance, speaker, transcribe } from "../app";
import type { AgentReply } from "./action";
import { type AgentPrompt, createAgent, SHORTEST_TASK } from "./agent";
import { type AgentPlugin, getAgentPlugin } from "./plugin";
import "./AgentPanel.css";

const ABOUT =
  "اكتب مهمة، وينفذها زورفا على هاتفك خطوة خطوة: يفتح التطبيقات ويضغط ويكتب. شريط أعلى الشاشة يُظهر ما يفعله، ومنه توقفه فوراً. لا يعمل في تطبيقات البنوك والدفع وإعدادات الحماية، ويترك لك كلمات السر ورموز التحقق واختيار حساب Google، ويسألك «موافق؟» قبل الشراء والدفع والحذف والإرسال باسمك.";

export interface AgentPanelProps {
  /** speaks a text while replies are spoken */
  say(text: string): void;
  /** speaks a text, and comes back when it has been spoken */
  voice(text: string): Promise<void>;
}

/** A task that the assistant does on the phone while its owner watches. */
export function AgentPanel(props: AgentPanelProps) {
  // The split into two components keeps the hooks of TaskMode unconditional: it is mounted only
  // where a plugin exists, so nothing in it has to check for one.
  const plugin = getAgentPlugin();
  if (plugin) return <TaskMode plugin={plugin} {...props} />;
  return (
    <Panel>
      <Note>«وضع المهام» يعمل داخل تطبيق زورفا على أندرويد فقط.</Note>
    </Panel>
  );
}

function TaskMode({ plugin, ...props }: AgentPanelProps & { plugin: AgentPlugin }) {
  // The agent outlives many renders, while these props may change with each. The wrappers make it
  // call the current functions.
  const say = useEffectEvent(props.say);
  const voice = useEffectEvent(props.voice);
  // Kept in state so that typing in the field or a new log line doesn't make a second agent.
  // Everything it needs from outside is passed in here, which is also how the tests replace it.
  const [agent] = useState(() =>
    createAgent({
      device,
      plugin,
      // The signal lets a stop cancel a request that is still on its way, instead of waiting for a
      // reply nobody wants.
      think: (request, signal) => api<AgentReply>("/ai/agent", request, { signal }),
      language: languageBase,
      translate: inOwnLanguage,
      say,
      voice: speaker.isAble ? voice : undefined,
      stopSaying: speaker.stop,
      allowMicrophone: () => ensurePermission("microphone", "voice"),
      record: recordUtterance,
      transcribe,
    }),
  );
  // Opening starts listening to the phone's service, and the returned cleanup removes those
  // listeners and stops a running task. Leaving the panel therefore ends the task.
  useEffect(() => agent.open(), [agent]);
  // isEnabled has three values: it is undefined until the phone has answered, so the button for
  // the accessibility service is compared with false and doesn't appear too early.
  const { isEnabled, isRunning, isListening, isHearing, prompt, error, log } = useStore(agent);
  const [task, setTask] = useState("");

  return (
    <Panel className="ag-panel">
      <Note>{ABOUT}</Note>
      {isEnabled === false && (
        <Pill kind="main" onClick={() => void plugin.openAccessibility().catch(ignore)}>
          تفعيل خدمة إمكانية الوصول
        </Pill>
      )}
      <TextArea
        aria-label="المهمة"
        rows={2}
        maxLength={600}
        dir="auto"
        placeholder="مثال: افتح الرسائل واكتب لأم يزن: أنا بالطريق"
        value={task}
        disabled={isRunning}
        onChange={({ target }) => setTask(target.value)}
      />
      {isRunning ? (
        <Pill kind="danger" className="ag-stop" icon={<CircleStop />} onClick={agent.stop}>
          إيقاف فوري
        </Pill>
      ) : (
        <Pill
          kind={isEnabled === false ? "quiet" : "main"}
          disabled={task.trim().length < SHORTEST_TASK}
          onClick={() => void agent.start(task)}
        >
          ابدأ المهمة
        </Pill>
      )}
      <Pill className="ag-ear" icon={<Mic />} aria-pressed={isListening} onClick={() => void agent.toggleListening()}>
        {isHearing ? "أسمعك…" : isListening ? "الكلام مفعّل" : "تكلّم معه أثناء المهمة"}
      </Pill>
      {prompt && <YourTurn key={prompt.text} {...prompt} />}
      {error && <Note tone="error">{error}</Note>}
      {log.length > 0 && (
        <ol className="ag-log" dir="auto" {...noI18n(true)}>
          {log.map((line, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same words may come twice
            <li key={index}>
              <Bot aria-hidden="true" />
              {line}
            </li>
          ))}
        </ol>
      )}
    </Panel>
  );
}

/** What waits for the phone's owner: a step, an answer or a consent. */
function YourTurn({ kind, text, answer }: AgentPrompt) {
  // TaskMode keys this form by the prompt's text, so a question in other words mounts a new form,
  // and words typed for the previous one don't end up in it.
  const [words, setWords] = useState("");
  // Submitting covers both the main button and the Enter key in the answer field. Without
  // preventDefault the browser would send the form and leave the page.
  const goOn = (event: SubmitEvent) => {
    event.preventDefault();
    // The words go along for each kind of prompt; where no field was drawn they are simply empty.
    // The other button answers false and drops them.
    answer(true, words);
  };
  return (
    <form className="ag-turn" role="alert" onSubmit={goOn} ref={bringIntoView}>
      <Hand aria-hidden="true" />
      <b dir="auto" {...noI18n(true)}>
        {text}
      </b>
      {kind === "question" && (
        <Field
          aria-label="جوابك"
          placeholder="جوابك"
          maxLength={140}
          dir="auto"
          value={words}
          onChange={({ target }) => setWords(target.value)}
        />
      )}
      <Actions>
        <Pill kind="main" type="submit">
          {kind === "confirm" ? "موافق" : "أكمل"}
        </Pill>
        <Pill onClick={() => answer(false)}>{kind === "confirm" ? "لا" : "إيقاف المهمة"}</Pill>
      </Actions>
    </form>
  );
}

/** The button stays for another try. */
function ignore() {}
