/*
 * Leads the owner step by step to a running accessibility service. The phone's state is looked at
 * repeatedly, and together with the accepted disclosure and the note that switching on was tried,
 * it goes into assistSetupStep, whose answer decides what is drawn. The buttons only open settings
 * pages, record the attempt or read the step aloud; the guide moves on when one of those three
 * inputs changes. Reaching "done" calls onReady.
 */
import { Volume2 } from "lucide-react";
import { useEffect, useEffectEvent, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { assistSession } from "../app";
import type { AccessState, AssistPlugin } from "../session/plugin";
import {
  acceptAssistDisclosure,
  assistSetupStep,
  isAssistDisclosureAccepted,
  isSamsungDevice,
  RESTRICTING_SDK,
} from "../session/setup";
import { RestrictedSettingsIllustration } from "./RestrictedSettingsIllustration";
import { assistSetupStepText, type GuidedStep, SERVICE_FACTS } from "./setupTexts";
import "./ServiceSetupGuide.css";

/**
 * Milliseconds between two looks at the state of the service.
 */
const LOOK_EVERY_MS = 1_500;
/**
 * Milliseconds before the second and last attempt to speak.
 */
const SAY_AGAIN_MS = 1_200;

interface AssistServiceSetupGuideProps {
  native: AssistPlugin | undefined;
  onReady(): void;
}

/** Leads the owner to a running service. It is there for as long as the service is wanted. */
export function AssistServiceSetupGuide({ native, onReady }: AssistServiceSetupGuideProps) {
  const state = useAccessState(native);
  // Storage is read once, when the guide mounts. Accepting later sets this state as well, because
  // the stored value isn't read again.
  const [isDisclosed, setDisclosed] = useState(() => isAssistDisclosureAccepted(device.storage));
  // Lives in memory only, so a guide that is mounted anew doesn't know of earlier attempts.
  const [hasTried, setTried] = useState(false);
  const step = assistSetupStep(state, isDisclosed, hasTried);
  // Calls the newest onReady without making it a dependency. A parent that passes a new function
  // on each render would otherwise set off the effect every time.
  const readyLatest = useEffectEvent(onReady);
  // Runs when the step changes, so onReady is called once on reaching "done", and again only if
  // the step leaves "done" and comes back.
  useEffect(() => {
    if (step === "done") readyLatest();
  }, [step]);

  // Stands after the hooks, which have to run in the same order on every render. useAccessState
  // copes with a missing plugin itself.
  if (!native) return null;
  if (step === "disclose")
    return (
      <Disclosure
        onAccept={() => {
          // Written to storage with the time for later visits; the state set after it moves this
          // guide on now.
          acceptAssistDisclosure(device.storage, device.clock.now());
          setDisclosed(true);
        }}
      />
    );
  // One that is switched on but doesn't run has to be switched on anew.
  const next = step === "done" ? "enable" : step;
  const isSamsung = isSamsungDevice(state);
  const text = assistSetupStepText(next, isSamsung);
  return (
    <section className="as-guide as-wide" aria-label="تفعيل خدمة المساعدة">
      <h4>تفعيل «زورفا — المساعدة عن بُعد»</h4>
      <ServiceState state={state} />
      <p className="as-how">{text}</p>
      {next === "allow" && <RestrictedSettingsIllustration samsung={isSamsung} />}
      <StepButtons key={next} native={native} step={next} text={text} onTried={() => setTried(true)} />
      <Note>
        هذه حماية من Android نفسه، ولا توجد طريقة أخرى غير هذه الخطوات. لا تحتاج أي برنامج على الحاسوب، ولا تعطّل Play
        Protect.
      </Note>
    </section>
  );
}

/** How far the service is, as the phone says again and again. */
function useAccessState(native: AssistPlugin | undefined): AccessState | undefined {
  const [state, setState] = useState<AccessState>();
  useEffect(() => {
    if (!native) return;
    // An answer may arrive after unmounting or after the plugin was exchanged. This flag makes
    // such a late one count for nothing.
    let isGone = false;
    // A look that fails leaves the last known state in place, so one error doesn't throw the guide
    // back a step.
    const look = () =>
      void native.accessState().then(
        (next) => isGone || setState(next),
        () => {
          // The next look tells.
        },
      );
    // Asks right away instead of leaving the first answer to the timer.
    look();
    const stop = everyVisible(device, look, LOOK_EVERY_MS);
    return () => {
      isGone = true;
      stop();
    };
  }, [native]);
  return state;
}

function Disclosure({ onAccept }: { onAccept(): void }) {
  return (
    <section className="as-guide as-wide" aria-label="قبل التفعيل">
      <h4>قبل أن تفعّل «زورفا — المساعدة عن بُعد»</h4>
      <Note>
        هذه الخدمة تستخدم صلاحية «إمكانية الوصول» في Android. نطلبها الآن فقط لأنك بدأت جلسة مساعدة، ولن نطلبها في أي
        وقت آخر.
      </Note>
      <ul className="as-facts">
        {SERVICE_FACTS.map(({ Icon, title, text }) => (
          <li key={title}>
            <Icon aria-hidden="true" />
            <p>
              <b>{title}</b> <span>{text}</span>
            </p>
          </li>
        ))}
      </ul>
      <Note>هذه ليست أداة لذوي الإعاقة، وزورفا يصرّح بذلك لـAndroid.</Note>
      <div className="as-foot">
        <Pill kind="main" onClick={onAccept}>
          أوافق، أكمل الإعداد
        </Pill>
      </div>
    </section>
  );
}

function ServiceState({ state }: { state: AccessState | undefined }) {
  // Either flag is enough, so a service that is enabled but not running reads as on here while the
  // guide still asks to switch it on. Before the first answer it reads as off.
  const isOn = state?.enabled || state?.running;
  const [tone, restriction] = restrictionOf(state);
  return (
    <p className="as-chips" aria-live="polite">
      <span className={isOn ? "is-good" : undefined}>
        الخدمة: <b>{isOn ? "مفعّلة" : "غير مفعّلة"}</b>
      </span>
      <span className={tone}>
        الحظر: <b>{restriction}</b>
      </span>
    </p>
  );
}

/**
 * The age of the system is asked first, as older ones have no such restriction. Then only a plain
 * true or false counts: no state yet, or a state without `restricted`, ends as unknown. An sdk
 * equal to RESTRICTING_SDK isn't older and goes on to the second question.
 */
function restrictionOf(state: AccessState | undefined): [tone: string, text: string] {
  if (state && state.sdk < RESTRICTING_SDK) return ["", "لا يوجد (Android أقدم من 13)"];
  if (state?.restricted === true) return ["is-warn", "قائم"];
  if (state?.restricted === false) return ["is-good", "مرفوع"];
  return ["", "غير معروف (اتبع الخطوات)"];
}

interface StepButtonsProps {
  native: AssistPlugin;
  step: GuidedStep;
  text: string;
  onTried(): void;
}

function StepButtons({ native, step, text, onTried }: StepButtonsProps) {
  // The guide mounts these buttons under the step as their key. A new step thus starts with a
  // fresh reading: the mute note is gone and a pending repeat is cancelled.
  const { isMute, read } = useReading(native);
  // If the page of this one service can't be opened, the session's way to the accessibility
  // settings is used instead.
  const openService = () => void native.openAssistService().catch(assistSession.openAccessibility);
  const tryIt = () => {
    // Recorded before the settings open, so the attempt counts whatever happens there. The link
    // below records it without opening anything.
    onTried();
    openService();
  };
  return (
    <>
      <div className="as-foot">
        {step === "try" && (
          <Pill kind="main" onClick={tryIt}>
            حاول التفعيل
          </Pill>
        )}
        {step === "allow" && (
          <Pill kind="main" onClick={assistSession.openAppInfo}>
            معلومات التطبيق
          </Pill>
        )}
        {step === "enable" && (
          <Pill kind="main" onClick={openService}>
            فعّل الخدمة
          </Pill>
        )}
        <Actions>
          {step === "allow" && <Pill onClick={openService}>فعّل الخدمة</Pill>}
          <Pill icon={<Volume2 />} onClick={() => read(text)}>
            اسمع الخطوة
          </Pill>
        </Actions>
      </div>
      {step === "try" && (
        <button type="button" className="zv-link" onClick={onTried}>
          جرّبت ورأيت «الإعداد محظور»؟ انتقل إلى الخطوة الثانية
        </button>
      )}
      {isMute && <Note>لا يوجد صوت عربي مثبت على هاتفك. يمكنك تثبيته من إعدادات Android: «تحويل النص إلى كلام».</Note>}
    </>
  );
}

/** Reads a text aloud. The phone's voice may need a moment to wake up. */
function useReading(native: AssistPlugin) {
  // The words are wrapped in an object because a new object is always a change: pressing again for
  // the same step runs the effect again, which an equal string wouldn't. The same object then
  // serves as the argument of native.say.
  const [text, read] = useState<{ text: string }>();
  const [isMute, setMute] = useState(false);
  useEffect(() => {
    if (!text) return;
    let isGone = false;
    // Does nothing until a repeat is scheduled, so the cleanup can call it in any case.
    let stop = () => {};
    // Speaks at most twice. If say(false) answers that the voice isn't ready, say(true) follows
    // after 1200 ms, and only a second "not ready" shows the mute note. A rejected call shows it
    // at once, and a ready voice takes it away.
    const say = (isLast: boolean) =>
      void native.say(text).then(
        ({ ready }) => {
          if (isGone) return;
          if (ready || isLast) setMute(!ready);
          else stop = device.clock.after(SAY_AGAIN_MS, () => say(true));
        },
        () => isGone || setMute(true),
      );
    say(false);
    // Runs before the next reading and on unmounting: it cancels a waiting repeat and makes a late
    // answer count for nothing.
    return () => {
      isGone = true;
      stop();
    };
  }, [native, text]);
  return { isMute, read: (words: string) => read({ text: words }) };
}
