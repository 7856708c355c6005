/*
 * Answers the staff's operations page with a snapshot computed afresh on each read, and takes the
 * writes for notes, watch marks and the emergency switch. Two stores hold what lasts between
 * calls: one record per account for notes and the watch mark, and one list per state for reported
 * events. Events that leave no trace in the accounts or the staff log enter through
 * tellOperations, and eventsOf merges them with signups and log entries. The emergency switch asks
 * for the "control" right, the rest for "operations".
 */
import type { OperationsEvent, OperationsSnapshot } from "../../../../src/admin/panel/operations/OperationsRoom";
import type { NotesAnswer } from "../../../../src/admin/panel/operations/StaffNotes";
import { AUDIT_LABELS } from "../../../../src/admin/panel/team/tables";
import { type Desk, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import { DAY_MS, MINUTE_MS } from "../../spans";
import { behind, staffLog } from "../../staff";
import { type Account, records, type State } from "../../state";

/**
 * Length of the traffic series in minutes, with the running minute included.
 */
const MINUTES = 30;
const MOST_EVENTS = 30;
/**
 * The refusal text spells this number out in three languages, so a new limit means new sentences
 * too.
 */
const LONGEST_NOTE = 500;

interface StaffRecord {
  watched: boolean;
  /** the latest first */
  notes: NotesAnswer["notes"];
}

/**
 * An account nobody has touched reads as unwatched and without notes. Callers change the returned
 * record in place, so it must stay the stored one.
 */
const aboutAccount = records<Account, StaffRecord>(() => ({ watched: false, notes: [] }));

/** What the staff hear of that neither the accounts nor their own log tell. */
const reported = records<State, OperationsEvent[]>(() => []);

/** Shows the staff that something has happened: a report, a fault. */
export const tellOperations = ({ state, now }: Pick<Desk, "state" | "now">, type: string, title: string): void => {
  // The list itself is not cut here. Only the answer is, in eventsOf.
  reported(state).unshift({ type, title, at: now() });
};

export function seed({ state, now }: Town): void {
  const omar = aboutAccount(accountOf(state, idOf("omar")));
  omar.watched = true;
  const note = { author_name: "نور الدين الأيوبي", created_at: now - 40 * MINUTE_MS };
  omar.notes.push({ id: "note-omar", text: "يرسل الدعوة نفسها إلى مجموعات كثيرة. نبّهناه مرة.", ...note });
  reported(state).push(
    { type: "report", title: "بلاغ: إزعاج", at: now - 6 * MINUTE_MS },
    { type: "error", title: "عطل جديد 7F3A91C2", at: now - 42 * MINUTE_MS },
  );
}

function eventsOf({ state, now }: Desk): OperationsEvent[] {
  // An actor whose account is gone still shows up, by the bare id.
  const nameOf = (id: string) => state.accounts.get(id)?.name ?? id;
  // A rolling day, not a calendar one: an account made exactly 24 hours ago is already out.
  const signups = [...state.accounts.values()]
    .filter(({ createdAt }) => now() - createdAt < DAY_MS)
    .map(({ id, name, createdAt }) => ({ type: "signup", title: `حساب جديد: ${name}`, at: createdAt, ref: id }));
  // Bans keep a type of their own and other actions become "audit". An empty detail is filtered
  // out, so the title gets no doubled separator.
  const deeds = staffLog(state).map(({ action, actor, detail, created_at }) => ({
    type: action === "ban" ? "ban" : "audit",
    title: [AUDIT_LABELS[action] ?? action, detail, nameOf(actor)].filter(Boolean).join(" · "),
    at: created_at,
  }));
  // Sorting has to come before the cut, because the three lists are merely joined. With 25
  // signups, 10 deeds and no reports, the 5 oldest of the 35 drop out.
  return [...signups, ...deeds, ...reported(state)].sort((one, other) => other.at - one.at).slice(0, MOST_EVENTS);
}

/** Whole minutes of the clock: within one, only what is new changes the answer. */
function messagesPerMinute({ state, now }: Desk): number[] {
  const minuteOf = (time: number) => Math.floor(time / MINUTE_MS);
  // If the clock stands in minute 1000, this is 971, and places 0 to 29 stand for minutes 971 to
  // 1000.
  const first = minuteOf(now()) - MINUTES + 1;
  const counts = Array.from({ length: MINUTES }, () => 0);
  for (const { messages } of state.chats.values())
    for (let index = messages.length - 1; index >= 0; index--) {
      const place = minuteOf(messages[index]?.created_at ?? 0) - first;
      // Leaving at the first message that is too old spares the rest of a long chat. It relies on
      // each chat keeping its messages in order of time.
      if (place < 0) break;
      counts[place] = (counts[place] ?? 0) + 1;
    }
  return counts;
}

export const endpoints: Endpoints = {
  ...behind("operations", {
    "GET /admin-ops": ({ desk, text }): OperationsSnapshot | NotesAnswer => {
      const { state } = desk;
      // With a user given, the answer is that account's record instead of the snapshot.
      if (text("user")) return aboutAccount(accountOf(state, text("user")));
      return {
        emergency: { on: state.settings.emergency },
        perMinute: messagesPerMinute(desk),
        watched: [...state.accounts.values()]
          .filter((account) => aboutAccount(account).watched)
          .map(({ id, name, username, seenAt }) => ({ id, name, username, seen_at: Math.min(seenAt, desk.now()) })),
        events: eventsOf(desk),
      };
    },
    "POST /admin-ops note-add": ({ desk, me, text }) => {
      const note = text("text").trim();
      // Measured after trimming, so blanks alone are refused; 2 and 500 characters pass, 1 and 501
      // don't.
      if (note.length < 2 || note.length > LONGEST_NOTE) refuse(400, "اكتب ملاحظة من حرفين إلى 500 حرف.", "bad-note");
      const { notes } = aboutAccount(accountOf(desk.state, text("userId")));
      // Put in front to keep the notes latest first. The author's name is stored as text, so a
      // later change of name leaves old notes as they were.
      notes.unshift({ id: desk.newId(), text: note, author_name: me.name, created_at: desk.now() });
    },
    "POST /admin-ops note-delete": ({ desk, text }) => {
      // The request names the note but not its account, so all accounts are gone through. An
      // unknown id changes nothing.
      for (const account of desk.state.accounts.values()) {
        const kept = aboutAccount(account);
        kept.notes = kept.notes.filter(({ id }) => id !== text("id"));
      }
    },
    "POST /admin-ops watch": ({ desk, text, field }) => {
      // Only a real true sets the mark; a missing field or the text "true" clears it.
      aboutAccount(accountOf(desk.state, text("userId"))).watched = field("on") === true;
    },
  }),
  ...behind("control", {
    "POST /admin-ops emergency": ({ desk, field }) => {
      desk.state.settings.emergency = field("on") === true;
      // Goes to the reported events, not the staff log, but with the type that log entries get in
      // eventsOf.
      tellOperations(desk, "audit", field("on") === true ? "فُعّل وضع الطوارئ" : "أُوقف وضع الطوارئ");
    },
  }),
};

/**
 * The first text must stay the same, letter for letter, as the one note-add refuses with.
 */
export const sentences: Sentence[] = [
  [
    "اكتب ملاحظة من حرفين إلى 500 حرف.",
    "Write a note of 2 to 500 characters.",
    "2 ile 500 karakter arasında bir not yaz.",
  ],
  ["إجراء احترازي مؤقت", "A passing precaution", "Geçici önlem"],
  [
    "أوقفنا التسجيل الجديد ورفع الملفات لبعض الوقت. رسائلك تعمل كالمعتاد.",
    "We have stopped new accounts and file uploads for a while. Your messages work as usual.",
    "Yeni hesapları ve dosya yüklemeyi bir süreliğine durdurduk. Mesajların her zamanki gibi çalışıyor.",
  ],
];
