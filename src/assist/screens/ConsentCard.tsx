/*
 * Asks the owner what a helper may see and do, and sends the answer to the session. The choices
 * live in this card until the owner agrees; only then do they go to the controller in one call,
 * while declining sends none of them. What can be chosen depends on the device: a single app and
 * control need the Android app. The session's view supplies the app list, the busy state, errors
 * and whether a call is on.
 */
import { Eye, Pointer } from "lucide-react";
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Choices, Note } from "../../ui/rows";
import { useAssistSession } from "../session/hooks";
import type { PhoneApp } from "../session/plugin";
import { type AssistScope, type AssistSessionRecord, assistPeerName } from "../session/record";
import { AssistAppPicker } from "./AppPicker";
import { Card, CardFoot } from "./Card";
import { PhoneSign } from "./PhoneSign";
import "./ConsentCard.css";

const APP_ONLY = "متاح في تطبيق Android فقط";

/** Somebody is at the door: the owner says what he will see and may do. */
export function ConsentCard({ session }: { session: AssistSessionRecord }) {
  const { view, ctl } = useAssistSession();
  // The whole device is the one scope that is also enabled in a browser.
  const [scope, setScope] = useState<AssistScope>("device");
  // Stays when the scope changes back to the device, so the owner finds the picked app again on
  // returning to it.
  const [app, setApp] = useState<PhoneApp | null>(null);
  const [isPicking, setPicking] = useState(false);
  // Control and voice both begin as refused; agreeing without touching them grants neither.
  const [mayControl, setMayControl] = useState(false);
  const [mayTalk, setMayTalk] = useState(false);

  const { busy, error, inCall, device, apps } = view;
  // An sdk of 0 is treated as a browser: the single app and control are disabled, and the note
  // warns that nothing gets hidden there.
  const isPhone = device.sdk > 0;
  // Tells an offer of help from somebody who has joined; the headings depend on it.
  const isRequested = session.status === "requested";
  const name = assistPeerName(session);
  const username = session.peer?.username;

  // Choosing the single app changes the scope at once, before an app is picked. If the picker is
  // closed without a pick, the scope stays "app" and the button to agree is disabled until there
  // is one.
  const choose = (next: AssistScope) => {
    setScope(next);
    if (next !== "app") return;
    // Not awaited: the picker opens straight away and shows its loading sign while the apps are
    // null.
    void ctl.loadApps();
    setPicking(true);
  };
  // The picker doesn't close itself, so that happens here.
  const pick = (picked: PhoneApp) => {
    setApp(picked);
    setPicking(false);
  };
  // Settles what the choices left over. An app picked before switching back to the whole device is
  // sent as null, and a ticked voice is sent as false if a call has begun since, because its box
  // is then hidden and could no longer be unticked.
  const agree = () =>
    ctl.consent(scope, scope === "app" ? app : null, { control: mayControl, voice: mayTalk && !inCall });

  return (
    <Card label="طلب مساعدة">
      <header className="as-who">
        <p className="as-eye">{isRequested ? "طلب مساعدة" : "انضم إلى جلستك"}</p>
        <Title isRequested={isRequested} inCall={inCall} name={name} />
        {username && (
          <small>
            <bdi dir="ltr" {...noI18n(true)}>{`@${username}`}</bdi>
          </small>
        )}
      </header>
      <p id="as-line" className="as-text">
        اختر ما سيظهر له، ثم وافق. لن يرى شيئاً قبل أن تبدأ المشاركة بنفسك، والتحكم خطوة منفصلة تُفعّلها لاحقاً أو ترفضها.
      </p>
      <div className="as-choice">
        <h3>ما الذي سيراه</h3>
        <Choices
          label="ما الذي سيراه"
          value={scope}
          onChange={choose}
          options={[
            {
              id: "app",
              icon: <PhoneSign is="seen is-one" />,
              title: "تطبيق واحد فقط",
              hint: app ? <Picked app={app} /> : isPhone ? "يرى هذا التطبيق وحده؛ كل شيء آخر يختفي" : APP_ONLY,
              disabled: !isPhone,
            },
            {
              id: "device",
              icon: <PhoneSign is="seen" />,
              title: "الجهاز كاملاً",
              hint: "كل ما يظهر على شاشتك ضمن ما يسمح به Android",
            },
          ]}
        />
      </div>
      <div className="as-choice">
        <h3>ما الذي يُسمح به</h3>
        <Choices
          label="ما الذي يُسمح به"
          value={mayControl ? "control" : "view"}
          onChange={(mode) => setMayControl(mode === "control")}
          options={[
            {
              id: "view",
              icon: (
                <PhoneSign is="seen">
                  <Eye />
                </PhoneSign>
              ),
              title: "مشاهدة فقط",
              hint: isPhone ? `${name} يرى ويرشدك بالأسهم، ولا يلمس شيئاً` : `${name} يرى، ولا يلمس شيئاً`,
            },
            {
              id: "control",
              icon: (
                <PhoneSign is="held">
                  <Pointer />
                </PhoneSign>
              ),
              title: "مشاهدة وتحكم",
              hint: isPhone ? "التحكم يبقى مغلقاً حتى تضغط «السماح بالتحكم»" : APP_ONLY,
              disabled: !isPhone,
            },
          ]}
        />
      </div>
      {/* In a call the two talk already. */}
      {!inCall && (
        <TickBox checked={mayTalk} onChange={setMayTalk}>
          <span>مكالمة صوتية أثناء المساعدة (يمكن كتم الميكروفون والصوت في أي لحظة)</span>
        </TickBox>
      )}
      <Note>
        {isPhone
          ? "في كل الأحوال: عند كلمات المرور ورموز التحقق والدفع والأذونات وإعدادات الأمان وتطبيقات البنوك يعود الهاتف إليك وتُخفى الشاشة عن المساعد."
          : "المتصفح لا يخفي شيئاً: سيرى المساعد كلمات المرور والرموز أيضاً. أوقف المشاركة قبل أن تكتبها."}
      </Note>
      <CardFoot error={error}>
        <Actions>
          <Pill
            kind="main"
            icon={busy && <span className="id-loader" aria-hidden="true" />}
            disabled={busy || (scope === "app" && !app)}
            onClick={agree}
          >
            موافقة وبدء الإعداد
          </Pill>
          <Pill kind="danger" disabled={busy} onClick={ctl.decline}>
            رفض
          </Pill>
        </Actions>
      </CardFoot>
      {isPicking && <AssistAppPicker apps={apps} onPick={pick} onClose={() => setPicking(false)} />}
    </Card>
  );
}

/**
 * There are three headings: an offer of help, somebody who joined by the code, and, in a call, the
 * bare name. An offer keeps its sentence during a call too. Each carries the id "as-title", by
 * which the card describes itself.
 */
function Title({ isRequested, inCall, name }: { isRequested: boolean; inCall: boolean; name: string }) {
  // Whoever was invited in a call has needed no code.
  if (inCall && !isRequested)
    return (
      <h2 id="as-title" {...noI18n(true)}>
        {name}
      </h2>
    );
  return (
    <h2 id="as-title" data-tpl="">
      {isRequested ? `${name} يعرض مساعدتك` : `${name} انضم بالكود`}
    </h2>
  );
}

/**
 * Takes the place of the hint once an app is picked. Only the app's own label is marked with
 * noI18n, not the word before it.
 */
function Picked({ app }: { app: PhoneApp }) {
  return (
    <>
      المختار: <bdi {...noI18n(true)}>{app.label}</bdi>
    </>
  );
}
