/*
 * Runs matches against the robot on the shared table and draws the campaign panel. A timer looks
 * at the table ten times a second; when the robot has to draw, guess or have a round reviewed, its
 * move goes through `table.act` like a person's. `plan` holds what the robot will do next and
 * when, and `note` its last guess, so both must be cleared when a match starts. The table calls
 * back through `table.hooks` to start a match, to report its end and to show the panel.
 */
import { byId, goTo, write } from "../dom";
import { type Achievement, levelOf, type Title } from "./campaign";
import { offer } from "./offer";
import { type RobotSettings, robotDrawing, robotFor, robotGuess, robotVerdict, STAGES } from "./robot";
import { type Difficulty, REVIEWER, type Stroke } from "./round";
import type {} from "./table";

/** Play against the robot: the studio campaign and free matches. The robot moves by the same rules as a person. */

const PACE_MS = 700;
/**
 * The two player ids within a round; the names shown for them are set in `table.names` below.
 */
const YOU = "you";
const ROBOT = "bot";

const STAGE_NAMES = [
  "الخطوة الأولى",
  "أشكال مألوفة",
  "يد ثابتة",
  "عين الفنان",
  "بدائل متقاربة",
  "سباق الوقت",
  "المحترف",
  "معرض زورفا",
];
const TITLE_NAMES: Record<Title, string> = {
  novice: "رسّام مبتدئ",
  sketcher: "رسّام",
  artist: "فنان",
  master: "أستاذ الرسم",
  legend: "أسطورة الاستوديو",
};
const ACHIEVEMENT_NAMES: Record<Achievement, string> = {
  "first-win": "أول انتصار",
  "stage-3": "اجتياز المرحلة 3",
  "hard-win": "انتصار خبير",
  perfect: "مباراة كاملة",
  "ten-matches": "عشر مباريات",
  campaign: "الحملة كاملة",
  "all-stars": "كل النجوم",
};
const DIFFICULTY_NAMES: Record<Difficulty, string> = { easy: "سهل", medium: "متوسط", hard: "خبير" };

const { t, onChange } = window.ZorvaText;
/**
 * Read once as the module loads, and the import of "./table" brings only types, so the table must
 * already be on `window` by then.
 */
const table = window.ZorvaDraw;

/** What the robot does in one phase of one round. */
interface Plan {
  /**
   * Round index and phase, such as "2:drawing".
   */
  key: string;
  strokes: Stroke[];
  /**
   * The earliest time to act, in milliseconds of `table.clock()`.
   */
  at: number;
}

let plan: Plan | null = null;
/** The robot's last guess, to stay on the screen over the review. */
let note = "";
/** The stage that the panel has moved into sight. */
let shownStage = 1;

/**
 * Takes 0 to 3: 2 gives "★★☆". With more, the second `repeat` would get a negative count and
 * throw.
 */
const stars = (count: number) => "★".repeat(count) + "☆".repeat(3 - count);

function renderPanel(): void {
  const progress = table.record.campaign();
  const { level, into, span, title } = levelOf(progress.xp);
  write(byId("level"), `${t("المستوى {0}", level)} · ${t(TITLE_NAMES[title])}`);
  write(byId("xp"), `${into} / ${span} XP`);
  byId("xpFill").style.inlineSize = `${Math.round((100 * into) / span)}%`;

  const stages = byId("stages");
  const items = STAGES.map(({ stage, difficulty, rounds, skill, minStrokes }): [string, ...string[]] => [
    String(stage),
    `${t("المرحلة {0}", stage)} · ${t(STAGE_NAMES[stage - 1] ?? "")}`,
    stage <= progress.unlocked ? stars(progress.stars[stage] ?? 0) : `🔒 ${t("مقفلة")}`,
    `${t(DIFFICULTY_NAMES[difficulty])} · ${t("{0} جولات", rounds)}`,
    t("مهارة الروبوت {0}% · أقل عدد خطوط {1}", Math.round(skill * 100), minStrokes),
  ]);
  offer(stages, items, (stage) => {
    startRobot(Number(stage));
    goTo(byId("play"));
  });
  // Set on every render, apart from the offer, because going online changes none of the texts in
  // `items`.
  for (const button of stages.querySelectorAll("button")) {
    const stage = Number(button.value);
    button.disabled = window.ZorvaLink.online || stage > progress.unlocked;
    button.classList.toggle("newest", stage === progress.unlocked && !progress.stars[stage]);
  }

  // Stages count from 1 and children from 0, so stage 4 is child 3.
  const newest = stages.children[progress.unlocked - 1];
  // Only a newly opened stage moves the panel; otherwise each render would undo the player's own
  // scrolling.
  if (shownStage !== progress.unlocked && newest) {
    shownStage = progress.unlocked;
    const middle = (element: Element) => element.getBoundingClientRect().left + element.clientWidth / 2;
    // Scrolls by the distance between the two middles: with the button at 500 and the box at 200,
    // by 300.
    stages.scrollLeft += middle(newest) - middle(stages);
  }

  const earned = progress.achievements.map((id) => `🏅 ${t(ACHIEVEMENT_NAMES[id])}`);
  write(byId("achievements"), earned.join(" · ") || t("لا إنجازات بعد."));
}

function startRobot(stage: number | null): void {
  if (window.ZorvaLink.online) return;
  const difficulty = byId<HTMLSelectElement>("difficulty");
  const rounds = byId<HTMLSelectElement>("roundCount");
  const settings: RobotSettings = robotFor(stage, difficulty.value as Difficulty);
  // A fixed number of rounds is also shown in the selects. Without one, the player's choice
  // counts, or 4 if it is no number or 0.
  if (settings.rounds) {
    difficulty.value = settings.difficulty;
    rounds.value = String(settings.rounds);
  }
  byId<HTMLSelectElement>("opponent").value = "robot";
  // Plan keys hold no match id, so a plan left from the last match could fit the new one and go on
  // with its old strokes.
  plan = null;
  note = "";
  const count = settings.rounds ?? (Number(rounds.value) || 4);
  table.begin([YOU, ROBOT], settings.difficulty, count, { ...settings, you: YOU, robot: ROBOT });
  table.say(settings.stage ? t("بدأت المرحلة {0} ضد الروبوت.", settings.stage) : t("مباراة حرة ضد الروبوت."));
}

/** The plan for this phase; made anew when the phase has changed, so that a stale one never acts. */
function planned(key: string, make: () => Omit<Plan, "key">, text: string): Plan | null {
  // A known key gives the plan once it is due and null before that. A new key stores a plan and
  // gives null, so the robot never acts in the same call that made the plan.
  if (plan?.key === key) return plan.at <= table.clock() ? plan : null;
  plan = { key, ...make() };
  table.say(text);
  return null;
}

function robotDraws(key: string, answer: string, detail: number): void {
  const drawing = t("الروبوت يرسم…");
  const now = table.clock();
  const due = planned(key, () => ({ strokes: robotDrawing(answer, detail), at: now + PACE_MS }), drawing);
  if (!due) return;
  // One stroke for each due plan, and the rest wait another 700 ms; an empty list means submit.
  // Three strokes planned at 0 come at 700, 1400 and 2100 at the earliest, and the submit at 2800.
  const [stroke, ...rest] = due.strokes;
  plan = { key, strokes: rest, at: now + PACE_MS };
  table.act(stroke ? { type: "stroke", actor: ROBOT, ...stroke } : { type: "submit", actor: ROBOT });
  // The match is read again because the act may have moved it on to another phase.
  if (stroke && table.match?.round.phase === "drawing") table.say(drawing);
}

function robotGuesses(key: string, options: string[], answer: string, skill: number): void {
  // Worked out on every call but used only when the plan is first made, so the wait of 1400 ms
  // does not slide.
  const at = table.clock() + 2 * PACE_MS;
  if (!planned(key, () => ({ strokes: [], at }), t("الروبوت يفكّر…"))) return;
  plan = null;
  const choice = robotGuess(options, answer, skill, Math.random());
  table.act({ type: "guess", actor: ROBOT, choice });
  note = t("الروبوت خمّن: {0}", table.label(choice));
  table.say(note);
}

function robotTurn(): void {
  const { match, solo } = table;
  if (!match || !solo || window.ZorvaLink.online) return;
  const { round, index } = match;
  // With the index in it, the same phase of the next round gets a plan of its own.
  const key = `${index}:${round.phase}`;
  if (round.phase === "drawing" && round.drawer === ROBOT) robotDraws(key, round.answer, solo.detail);
  if (round.phase === "guessing" && round.guesser === ROBOT) robotGuesses(key, round.options, round.answer, solo.skill);
  if (round.phase === "review") {
    // Needs no plan or wait: the round sets no deadline for a review, so the verdict is given as
    // soon as the timer sees one.
    table.act({ type: "review", actor: REVIEWER, verdict: robotVerdict(round, ROBOT, solo.minStrokes) });
    // Says the guess again over the verdict, except after the last round.
    if (note && index < match.total) table.say(note);
    note = "";
  }
}

table.hooks = {
  startRobot,
  matchEnded(reward) {
    renderPanel();
    const result = reward.won
      ? `${t("ربحت! +{0} XP", reward.xp)} ${"★".repeat(reward.stars)}`
      : t("لم تربح هذه المرة. +{0} XP", reward.xp);
    // What does not apply is null or false here, and the filter below drops it before joining.
    const news = [
      result,
      reward.opened && t("فُتحت المرحلة {0}", reward.opened),
      reward.levelUp && t("مستوى جديد!"),
      ...reward.achievements.map((id) => t("إنجاز جديد: {0}", t(ACHIEVEMENT_NAMES[id]))),
    ];
    table.say(news.filter(Boolean).join(" · "));
    note = "";
    const stage = table.solo?.stage ?? null;
    // The stage to offer next: one further after a win, the same after a loss or a win on the last
    // stage, and null after a free match.
    return { stars: reward.stars, stage: stage && reward.won && stage < STAGES.length ? stage + 1 : stage };
  },
  showCampaign: renderPanel,
};

table.names.set(YOU, "أنت").set(ROBOT, "الروبوت");
byId("campaign").hidden = false;
renderPanel();
// The panel's texts are translated when drawn, so it is drawn again when the language changes.
onChange(renderPanel);
setInterval(robotTurn, 100);
