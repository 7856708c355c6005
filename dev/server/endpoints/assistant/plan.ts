/*
 * Counts the chats and images that an account uses in a day and holds them against the limits of
 * its plan. `spend` checks and counts in one step, so each call that passes costs one use, while
 * `checkLevel` changes nothing. The one record per account is reset when it is first read on
 * another day, so no timer is needed, and the endpoint reads it the same way.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { DAY_MS } from "../../spans";
import { type Account, records } from "../../state";
import { planList, planOf } from "../admin/aiPlans";

type Spent = "chat" | "image";

/** what was used on the day that it was used last */
const spending = records<Account, Record<Spent, number> & { day: number }>(() => ({ day: 0, chat: 0, image: 0 }));

function usedToday({ desk, me }: Call) {
  const used = spending(me);
  const day = Math.floor(desk.now() / DAY_MS);
  // Changed in place, because `spend` goes on counting in this same object.
  if (used.day !== day) Object.assign(used, { day, chat: 0, image: 0 });
  return used;
}

/** One question or picture of the day, as long as the plan has any left. */
export function spend(call: Call, what: Spent): void {
  const used = usedToday(call);
  const limit = planOf(call).limits[what];
  // A negative limit means no limit. With a limit of 3, the counts 0, 1 and 2 pass and the fourth
  // use is refused before it is counted.
  if (limit >= 0 && used[what] >= limit) refuse(429, "انتهى ما تسمح به باقتك اليوم. يتجدد غداً.", "limit");
  used[what]++;
}

export function checkLevel(call: Call): void {
  if (!planOf(call).levels.includes(call.text("level"))) refuse(403, "هذا المستوى ليس ضمن باقتك.", "plan");
}

export const endpoints: Endpoints = {
  "POST /ai/plan me": (call) => {
    const { chat, image } = usedToday(call);
    return { ...planOf(call), used: { chat, image }, plans: planList };
  },
};

export const sentences: Sentence[] = [
  [
    "انتهى ما تسمح به باقتك اليوم. يتجدد غداً.",
    "That's all your plan allows today. It starts anew tomorrow.",
    "Paketinin bugünkü hakkı bitti. Yarın yenilenir.",
  ],
  ["هذا المستوى ليس ضمن باقتك.", "This level isn't part of your plan.", "Bu düzey paketinde yok."],
];
