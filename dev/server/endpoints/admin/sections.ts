/*
 * Lets staff switch parts of the app on, off or to testers, and works out what one account gets
 * from that. The switches are kept per state; the endpoints change them, and featuresFor reads
 * them for the account that asks. Reading the page and setting the rollout of calls need the "lab"
 * right, while changing sections and testers needs "sections".
 */
import type { AdminSections } from "../../../../src/admin/lab/sections";
import type { AccountFeatures, SectionMode } from "../../../../src/core/records";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { behind, log, may } from "../../staff";
import { type Account, records, type State } from "../../state";

const SECTIONS: Record<string, string> = {
  statuses: "الحالات",
  rooms: "الغرف الصوتية",
  assist: "التحكم عن بُعد",
  ai: "ذكاء زورفا",
  groups: "المجموعات",
};
/**
 * Typed as unknown so that includes accepts an unchecked value from a request, while satisfies
 * still holds the entries to the known modes.
 */
const MODES: readonly unknown[] = ["on", "off", "hidden", "testers"] satisfies SectionMode[];

const GROUPS: Record<string, { label: string; has(account: Account): boolean }> = {
  staff: { label: "الفريق", has: ({ role, staffIdentity }) => role !== "member" || Boolean(staffIdentity) },
  badges: { label: "أصحاب الشارات", has: ({ badges = [] }) => badges.length > 0 },
};

type Rollout = NonNullable<AccountFeatures["rollout"]>;
const REACHES: readonly unknown[] = ["off", "admins", "all"] satisfies Rollout["audio"][];

interface Switches {
  modes: Record<string, SectionMode>;
  testerGroups: string[];
  testers: string[];
  rollout: Rollout;
}

/**
 * With nothing switched yet, sections count as on, calls are open to everybody and the team are
 * the testers.
 */
const switches = records<State, Switches>(() => ({
  modes: {},
  testerGroups: ["staff"],
  testers: [],
  rollout: { audio: "all", video: "all" },
}));

/** What this account may use of what the staff switch from here. */
export function featuresFor({ desk, me }: Pick<Call, "desk" | "me">) {
  const { modes, testerGroups, testers, rollout } = switches(desk.state);
  // Being named or belonging to one chosen group is enough. A group name that GROUPS doesn't have
  // matches nobody.
  const isTester = testers.includes(me.id) || testerGroups.some((group) => GROUPS[group]?.has(me));
  const mayCall = (kind: keyof Rollout) =>
    rollout[kind] === "all" || (rollout[kind] === "admins" && may({ desk, me }, "lab"));
  // "testers" becomes "hidden" for everybody else, so their app doesn't learn of a trial. A tester
  // gets "testers" itself, and "off" stays "off" for testers too.
  const modeOf = (section: string): SectionMode => {
    const mode = modes[section] ?? "on";
    return mode === "testers" && !isTester ? "hidden" : mode;
  };
  return {
    audio: mayCall("audio"),
    video: mayCall("video"),
    rollout,
    sections: Object.fromEntries(Object.keys(SECTIONS).map((section) => [section, modeOf(section)])),
  } satisfies Partial<AccountFeatures>;
}

const refuseChoice = () => refuse(400, "خيار غير معروف.", "bad-choice");

/** A list of texts, or nothing when the request doesn't name it. */
function listOf({ field }: Call, name: string): string[] | undefined {
  // A missing field means "leave as it is" and an empty list means "nobody", so the two must stay
  // apart. The texts aren't compared with known groups or accounts.
  const list = field(name);
  if (list === undefined) return undefined;
  return Array.isArray(list) && list.every((one) => typeof one === "string") ? list : refuseChoice();
}

export const endpoints: Endpoints = {
  ...behind("lab", {
    "GET /admin-sections": (call): AdminSections => {
      // The rollout isn't part of this page's answer; featuresFor hands it out.
      const { rollout: _, ...kept } = switches(call.desk.state);
      return {
        ...kept,
        sections: SECTIONS,
        canChange: may(call, "sections"),
        groups: Object.fromEntries(Object.entries(GROUPS).map(([id, { label }]) => [id, label])),
      };
    },
    "POST /admin rollout": (call) => {
      // Both kinds must be sent, because the rollout is replaced as a whole. A request without
      // features fails the check below, as undefined is no known reach.
      const { audio, video } = (call.field("features") ?? {}) as Rollout;
      if (!REACHES.includes(audio) || !REACHES.includes(video)) refuseChoice();
      switches(call.desk.state).rollout = { audio, video };
      log(call, "feature-rollout", `audio: ${audio}, video: ${video}`);
    },
  }),
  ...behind("sections", {
    "POST /admin-sections": (call) => {
      const kept = switches(call.desk.state);
      const modes = (call.field("modes") ?? {}) as Switches["modes"];
      // Checks the entries before any is stored, so one unknown section or mode leaves the kept
      // modes as they were.
      for (const [section, mode] of Object.entries(modes))
        if (!Object.hasOwn(SECTIONS, section) || !MODES.includes(mode)) refuseChoice();
      // Merges: a section that the request doesn't name keeps its mode.
      Object.assign(kept.modes, modes);
      kept.testerGroups = listOf(call, "testerGroups") ?? kept.testerGroups;
      kept.testers = listOf(call, "testers") ?? kept.testers;
      // Turning ai off and giving rooms to testers logs "ai: off, rooms: testers". When no mode
      // was sent, the entry reads "testers".
      const changed = Object.entries(modes).map(([section, mode]) => `${section}: ${mode}`);
      log(call, "sections", changed.join(", ") || "testers");
    },
  }),
};

export const sentences: Sentence[] = [["أصحاب الشارات", "People with badges", "Rozeti olanlar"]];
