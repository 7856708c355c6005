/*
 * Passes the text of a link between tabs of one browser over a BroadcastChannel, without opening
 * it. Each tab enters the same code, lists the links it allows and agrees before it can join.
 * While a session is open these fields are locked, and the list taken at joining decides what may
 * be sent and what is accepted. Leaving ends the session and takes back the consent.
 */
import { LogOut } from "lucide-react";
import { useEffect, useState } from "react";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { Area } from "../kit/draft";
import { type Answer, Hint, Made, Next, Results, Step, Told } from "../kit/face";
import { Group } from "../kit/group";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { allowedLinks, checkPublicLink, isSessionCode, linkChannelName, MAX_LINK, readSharedLink } from "./link";

interface Session {
  channel: BroadcastChannel;
  /**
   * The list as it was on joining, used for sending and receiving alike.
   */
  allowed: string[];
}

/** Passes a link that both sides have allowed from one tab of this browser to another. */
export function PublicLinkShare({ accountId, scopeKey }: Pick<ToolHost, "accountId" | "scopeKey">) {
  const [code, setCode] = useState("");
  const [links, setLinks] = useState("");
  const [hasAgreed, setAgreed] = useState(false);
  const [session, setSession] = useState<Session>();
  const [received, setReceived] = useState("");
  const [answer, setAnswer] = useState<Answer>();
  // Closes the channel when the session is replaced or ended and when the component unmounts.
  // `leave` therefore only has to clear the session.
  useEffect(() => () => session?.channel.close(), [session]);
  const isIn = session !== undefined;
  const allowed = allowedLinks(links);
  // The account and scope go into the channel's name, so an empty one would leave tabs less well
  // separated.
  const canJoin = hasAgreed && isSessionCode(code) && allowed.length > 0 && accountId !== "" && scopeKey !== "";

  // The constructor throws where the browser has no such channel. The catch then reports it, and
  // no session is set.
  const join = () => {
    try {
      const channel = new BroadcastChannel(linkChannelName(accountId, scopeKey, code));
      // A message that yields no allowed link leaves the last received one in place.
      channel.onmessage = ({ data }) => setReceived((held) => readSharedLink(data, allowed) || held);
      setSession({ channel, allowed });
      setAnswer({ is: "said", text: "القناة المحلية جاهزة." });
    } catch {
      setAnswer({ is: "failed", text: "القناة المحلية مو متاحة بهالمتصفح." });
    }
  };
  // The code and links stay in their fields for another try, but joining again needs a new tick.
  const leave = () => {
    setSession(undefined);
    setReceived("");
    setAgreed(false);
    setAnswer({ is: "said", text: "انسكرت القناة المحلية." });
  };
  const share = ({ channel }: Session, url: string) => {
    // A channel doesn't deliver to the object that posted, so the sender's own received link is
    // unchanged.
    channel.postMessage({ kind: "review-link", url });
    setAnswer({ is: "said", text: "انعرض نص الرابط على القناة المحلية، بلا فتح الموقع." });
  };
  return (
    <>
      <Hint>
        مشاركة نص رابط فقط بين تبويبين بنفس الأصل والحساب ونطاق المحادثة. كل تبويب لازم يتأكد بنفسه إن الرابط عام ويسمح
        فيه. ما منفتح الموقع ولا منقرأ محتواه أو الجلسة.
      </Hint>
      <Step>
        <Group title="مراجعة الانضمام">
          <TextField
            label="رمز جلسة متفق عليه"
            dir="ltr"
            autoComplete="off"
            autoCapitalize="off"
            spellCheck={false}
            maxLength={36}
            disabled={isIn}
            value={code}
            onChange={(text) => {
              setCode(text);
              // Agreement is to this code and these links together, so editing either takes it
              // back.
              setAgreed(false);
            }}
          />
          <Area
            label="روابط عامة مسموحة"
            dir="ltr"
            maxLength={2_500}
            disabled={isIn}
            value={links}
            onChange={(next) => {
              setLinks(next);
              setAgreed(false);
            }}
          />
          <TickBox checked={hasAgreed} disabled={isIn} onChange={setAgreed}>
            بوافق على القناة المحلية وهالروابط
          </TickBox>
          {!isIn && (
            <Next disabled={!canJoin} onClick={join}>
              انضم للقناة المحلية
            </Next>
          )}
        </Group>
      </Step>
      {session && <Share allowed={session.allowed} onShare={(url) => share(session, url)} onLeave={leave} />}
      <Results>
        {answer && <Told {...answer} />}
        {received && (
          <Made title="الرابط المستلم">
            <p className="dt-address" dir="ltr" {...noI18n(true)}>
              {received}
            </p>
          </Made>
        )}
      </Results>
    </>
  );
}

interface ShareProps {
  allowed: string[];
  onShare(url: string): void;
  onLeave(): void;
}

/**
 * React calls this with the element on mounting and with null on unmounting. It has to stay
 * outside the component: a function made anew in each render would be called again each time and
 * scroll the page at every keystroke.
 */
function show(step: HTMLElement | null): void {
  if (step) bringIntoSight(step, "start");
}

function Share({ allowed, onShare, onLeave }: ShareProps) {
  const [typed, setTyped] = useState("");
  // The checked form is what gets compared and shared, not the raw typing. It must equal an entry
  // in the allowed list exactly, or the button stays disabled.
  const link = checkPublicLink(typed);
  return (
    <div ref={show} className="dt-step">
      <TextField
        label="رابط عام للمشاركة"
        dir="ltr"
        inputMode="url"
        maxLength={MAX_LINK}
        value={typed}
        onChange={setTyped}
      />
      <Next disabled={!allowed.includes(link)} onClick={() => onShare(link)}>
        شارك الرابط المراجَع
      </Next>
      <Aside icon={<LogOut aria-hidden="true" />} onClick={onLeave}>
        غادر القناة
      </Aside>
    </div>
  );
}
