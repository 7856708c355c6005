/*
 * Keeps the hosted bots and the switch that opens hosting, both as plain records in memory:
 * stopping or deleting a bot changes its entry and no process. Each change answers with the whole
 * overview from `hostingOf`, so the caller gets the new state without a second request.
 */
import type { BotHostOverview, HostedBot } from "../../../../src/admin/panel/services/bots";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import { behind } from "../../staff";
import { records, type State } from "../../state";

/**
 * Here `owner` is an account id. `hostingOf` puts the name and username in its place on the way
 * out.
 */
interface Bot extends Omit<HostedBot, "owner" | "ownerUsername"> {
  owner: string;
}

const hosting = records<State, { open: boolean; bots: Bot[] }>(() => ({ open: false, bots: [] }));

/**
 * One bot each that is running, building and suspended.
 */
export function seed({ state }: Town): void {
  hosting(state).bots.push(
    { id: "bot-times", name: "مواقيت حلب", owner: idOf("omar"), free: true, state: "running", want: "run" },
    { id: "bot-rate", name: "Dollar Rate", owner: idOf("rami"), free: true, state: "building", want: "run" },
    { id: "bot-friday", name: "سوق الجمعة", owner: idOf("layla"), free: false, state: "suspended", want: "stop" },
  );
}

function hostingOf({ desk: { state } }: Call): BotHostOverview {
  const { open, bots } = hosting(state);
  return {
    runnerOnline: true,
    open,
    prices: [200, 450, 900],
    max: 40,
    bots: bots.map((bot) => {
      const { name, username = "" } = accountOf(state, bot.owner);
      // The order matters: the name must come after the spread, or the id would stay in `owner`.
      return { ...bot, owner: name, ownerUsername: username };
    }),
  };
}

function botOf({ desk, text }: Call): Bot {
  return hosting(desk.state).bots.find(({ id }) => id === text("id")) ?? refuse(404, "هذا البوت غير موجود.", "no-bot");
}

export function forget({ state }: Call["desk"], account: string): void {
  // `hostingOf` looks up the account behind each bot it lists, so an account's bots go when the
  // account is forgotten.
  const all = hosting(state);
  all.bots = all.bots.filter(({ owner }) => owner !== account);
}

export const endpoints: Endpoints = behind("bots", {
  "GET /bot-host-admin": hostingOf,
  "POST /bot-host-admin set-open": (call) => {
    // Only a real `true` opens hosting; "true", 1 or a missing field closes it.
    hosting(call.desk.state).open = call.field("open") === true;
    return hostingOf(call);
  },
  "POST /bot-host-admin stop": (call) => {
    // The wish and the state change together, so a stopped bot never shows a phase in between.
    Object.assign(botOf(call), { want: "stop", state: "stopped" });
    return hostingOf(call);
  },
  "POST /bot-host-admin delete": (call) => {
    // Found before anything is changed: an unknown id ends in a 404 and the list stays as it was.
    const gone = botOf(call);
    const all = hosting(call.desk.state);
    all.bots = all.bots.filter((bot) => bot !== gone);
    return hostingOf(call);
  },
});

export const sentences: Sentence[] = [["هذا البوت غير موجود.", "This bot doesn't exist.", "Böyle bir bot yok."]];
