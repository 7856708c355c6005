import type { LocalNotificationsPlugin } from "@capacitor/local-notifications";
import type { Device } from "../../../core/device";
import { readLocalJson, tryLocalJson } from "../../../core/storage/localJson";
import { type AiTask, reminderId } from "./task";

const KEY = "zorva.task-reminders";

/** What the phone has been told to ring for, whose it is, and what it may still ring for though it shouldn't. */
interface Held {
  owner: string;
  ids: number[];
}

type RemindersPhone = Pick<Device, "clock" | "storage" | "identity"> & {
  /** nothing outside the phone's app */
  notifications: LocalNotificationsPlugin | undefined;
  /** a text of the app in the person's language */
  translate(text: string): Promise<string>;
};

/** Rings for each task once, at its time. The phone itself does it: the app may be closed then. */
export function createReminders({ clock, storage, identity, notifications, translate }: RemindersPhone) {
  let last: Promise<unknown> = Promise.resolve();
  /** What is set and what is taken away never cross. */
  const inTurn = (run: () => Promise<unknown>) => {
    last = last.then(run).catch(ignore);
    return last;
  };
  const read = () => (readLocalJson(KEY, storage) ?? { owner: "", ids: [] }) as Held;

  async function cancel(ids: readonly number[]): Promise<boolean> {
    if (ids.length === 0) return true;
    return Promise.resolve(notifications?.cancel({ notifications: ids.map((id) => ({ id })) })).then(
      () => true,
      () => false,
    );
  }

  async function isAllowed(): Promise<boolean> {
    const { display } = (await notifications?.checkPermissions()) ?? {};
    if (display !== "prompt" && display !== "prompt-with-rationale") return display === "granted";
    return (await notifications?.requestPermissions())?.display === "granted";
  }

  async function replace(tasks: readonly AiTask[], owner: string): Promise<void> {
    const { ids } = read();
    const isGone = await cancel([...new Set([...ids, ...tasks.map(({ id }) => reminderId(id))])]);
    const due = tasks.filter(({ done, dueAt }) => !done && dueAt > clock.now());
    const next = due.map(({ id }) => reminderId(id));
    const kept = { owner, ids: isGone ? next : [...new Set([...ids, ...next])] };
    // Before they are set: what isn't remembered could never be taken away.
    if (!tryLocalJson(KEY, kept, storage) || due.length === 0 || !(await isAllowed())) return;
    const title = await translate("تذكير من زورفا");
    if (identity.userId() !== owner) return;
    await notifications?.schedule({
      notifications: due.map((task) => ({
        id: reminderId(task.id),
        title,
        body: task.title,
        schedule: { at: new Date(task.dueAt), allowWhileIdle: true },
        smallIcon: "ic_stat_zorva",
      })),
    });
  }

  return {
    /** The phone is still to ring for something. */
    areSet: () => read().ids.length > 0,
    /** Sets those of this list in place of all that were set before. */
    async scheduleTaskReminders(tasks: readonly AiTask[]): Promise<void> {
      const owner = identity.userId();
      if (notifications && owner) await inTurn(() => replace(tasks, owner));
    },
    /** Takes them away with their account, also when it has left while the app was closed. */
    follow: () =>
      identity.onChange((account) =>
        inTurn(async () => {
          const { owner, ids } = read();
          if (owner !== (account ?? "") && (await cancel(ids))) storage.removeItem(KEY);
        }),
      ),
  };
}

/** Without notifications the tasks are there all the same. */
function ignore() {}
