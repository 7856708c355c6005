import { errorText } from "../../core/errors/text";
import { askProfile, ownFields } from "../../core/identity/profile";
import { suggestUsername } from "../../core/identity/username";
import { USERNAME_PATTERN } from "../../core/people/links";
import type { ServerProfile } from "../../core/records";
import { statusOf } from "../../core/server/answer";
import { createStore, type Readable } from "../../core/store";

export const NAME_MAX = 40;
export const USERNAME_MAX = 20;

interface JoinView {
  step: "welcome" | "profile";
  /** one action at a time */
  busy: boolean;
  problem: Problem | undefined;
  name: string;
  username: string;
  /** of the account that was chosen */
  email: string;
}

export interface Problem {
  text: string;
  /** the field that it is about */
  field?: "name" | "username";
}

export interface JoinDeps {
  api<Answer>(path: string, body?: unknown): Promise<Answer>;
  identity: {
    user(): { uid: string; email: string | null; displayName: string | null } | null | undefined;
    signIn(): Promise<void>;
    /** Forgets the account on this device. */
    signOut(): Promise<void>;
    /** What to tell of a failed sign-in; nothing to who backed out. */
    explain(error: unknown): string;
  };
  /** The account has a profile: it is signed in. */
  onDone(profile: ServerProfile, signInId?: string): void;
  /** what the person is told on arrival */
  notice?: string;
  random?: () => number;
}

export interface Join extends Readable<JoinView> {
  /** Goes on where an earlier start ended. The undo drops whatever is still on its way. */
  start(): () => void;
  signIn(): Promise<void>;
  write(fields: { name?: string; username?: string }): void;
  submit(): Promise<void>;
  /** Back to the choice of an account. */
  switchAccount(): Promise<void>;
}

/** From a stranger to an account with a name. */
export function createJoin({ api, identity, onDone, notice, random }: JoinDeps): Join {
  const view = createStore<JoinView>({
    step: "welcome",
    busy: false,
    problem: notice ? { text: notice } : undefined,
    name: "",
    username: "",
    email: "",
  });
  let gone = false;
  let refusals = 0;
  const patch = (part: Partial<JoinView>) => {
    if (!gone) view.set((now) => ({ ...now, ...part }));
  };

  async function run(task: () => Promise<void>, explain: (error: unknown) => Problem): Promise<void> {
    if (view.get().busy) return;
    patch({ busy: true, problem: undefined });
    try {
      await task();
    } catch (error) {
      const problem = explain(error);
      patch({ problem: problem.text ? problem : undefined });
    } finally {
      patch({ busy: false });
    }
  }

  /** An account that the server knows is in; any other gets a name first. */
  async function continueAccount(): Promise<void> {
    const user = identity.user();
    if (!user) throw new Error("تعذر قراءة الحساب بعد تسجيل Google.");
    const profile = await askProfile(api);
    if (gone) return;
    if (profile) return onDone(profile, user.uid);
    const { name, username } = view.get();
    const email = user.email ?? "";
    const displayName = user.displayName ?? "";
    patch({
      step: "profile",
      email,
      name: name || displayName.trim().slice(0, NAME_MAX),
      username: username || suggestUsername(email || displayName),
    });
  }

  function explainSave(error: unknown): Problem {
    if (statusOf(error) !== 409) return { text: errorText(error, "تعذر حفظ الحساب.") };
    refusals++;
    patch({ username: suggestUsername(view.get().email, refusals, random) });
    return { text: "اسم المستخدم محجوز. اقترحنا لك اسماً بديلاً — عدّله إن شئت.", field: "username" };
  }

  return {
    ...view,
    start() {
      gone = false;
      if (identity.user()) void run(continueAccount, (error) => ({ text: errorText(error, "تعذر متابعة الحساب.") }));
      return () => {
        gone = true;
      };
    },
    signIn: () =>
      run(
        async () => {
          await identity.signIn();
          await continueAccount();
        },
        (error) => ({ text: identity.explain(error) }),
      ),
    write: ({ name, username }) =>
      patch({
        ...(name !== undefined && { name }),
        ...(username !== undefined && { username: username.toLowerCase() }),
      }),
    async submit() {
      if (view.get().busy) return;
      const name = view.get().name.trim();
      const username = view.get().username.trim().toLowerCase();
      const problem = faultOf(name, username);
      if (problem) return patch({ problem });
      await run(async () => {
        const { profile } = await api<{ profile: ServerProfile }>("/profile", ownFields({ name, username }));
        if (!gone) onDone(profile);
      }, explainSave);
    },
    switchAccount: () =>
      run(
        async () => {
          await identity.signOut().catch(() => {
            // Whoever chooses an account again replaces the one that stayed.
          });
          patch({ step: "welcome", name: "", username: "" });
        },
        () => ({ text: "" }),
      ),
  };
}

function faultOf(name: string, username: string): Problem | undefined {
  if (name.length < 2) return { text: "اكتب اسماً من حرفين على الأقل.", field: "name" };
  if (!USERNAME_PATTERN.test(username))
    return {
      text: "اسم المستخدم من 3 إلى 20 خانة: أحرف إنجليزية صغيرة وأرقام وشرطة سفلية.",
      field: "username",
    };
}
