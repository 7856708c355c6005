/*
 * Greets a signed-out person, offers the Google sign-in and lists what the app has. The button
 * starts join.signIn; the busy flag and any problem come back through the store, including a
 * notice that was there on arrival. The legal links lead to pages on the server's origin.
 */
import { Gamepad2, MessagesSquare, Phone } from "lucide-react";
import { serverOrigin } from "../../core/app";
import { useStore } from "../../core/store";
import { Note } from "../../ui/rows";
import { GoogleButton } from "./GoogleButton";
import type { Join } from "./join";

/**
 * The title is also the React key, so two facts must not share one. Titles and lines match the
 * Arabic column of the sign-in dictionary, so a changed text needs its row changed too.
 */
export const WELCOME_FACTS = [
  { Icon: Gamepad2, title: "ألعاب بلا تكرار", line: "العب ضد أصحابك أو ضد بوت." },
  { Icon: MessagesSquare, title: "محادثات ومجموعات", line: "نصوص وصور وتسجيلات صوتية." },
  { Icon: Phone, title: "مكالمات صوت وفيديو", line: "مباشرة بينك وبين صديقك." },
];

export function Welcome({ join }: { join: Join }) {
  const { busy, problem } = useStore(join, ({ busy, problem }) => ({ busy, problem }));
  return (
    <>
      <h1>مرحباً بك في زورفا</h1>
      <p className="zv-join-lead">العبوا معاً، تحادثوا، واتصلوا صوتاً وفيديو. سجّل دخولك بحساب Google وابدأ في ثوانٍ.</p>
      <GoogleButton busy={busy} onClick={join.signIn} />
      {problem && <Note tone="error">{problem.text}</Note>}
      <ul className="zv-join-facts">
        {WELCOME_FACTS.map(({ Icon, title, line }) => (
          <li key={title}>
            <Icon size={22} aria-hidden="true" />
            <span>
              <b>{title}</b>
              <small>{line}</small>
            </span>
          </li>
        ))}
      </ul>
      <p className="zv-join-legal">
        بمتابعتك توافق على <PageLink path="/terms">شروط الاستخدام</PageLink> <span>{"و\u200f"}</span>
        <PageLink path="/privacy">سياسة الخصوصية</PageLink>. نستخدم اسمك وبريدك من Google لإنشاء حسابك فقط، ولا نصل إلى
        كلمة مرورك.
      </p>
    </>
  );
}

/** A page of the server's own, in a window of its own. */
function PageLink({ path, children }: { path: string; children: string }) {
  // The path is appended to the origin as it is and so needs its leading slash. The new window
  // gets no handle on this one and no referrer.
  return (
    <a href={serverOrigin + path} target="_blank" rel="noopener noreferrer">
      {children}
    </a>
  );
}
