import type { KeyValue } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { askProfile, ownFields } from "../../core/identity/profile";
import type { AccountRole, AppUser, OwnFields, ServerProfile } from "../../core/records";
import { statusOf } from "../../core/server/answer";
import { readLocalJson } from "../../core/storage/localJson";
import { createStore, type Readable } from "../../core/store";
import type { Actions } from "../actions";
import { isGuest } from "./guest";

export interface AccountView {
  /** never empty: a guest stands in while no account is signed in */
  user: AppUser;
  signedIn: boolean;
  /** whether anything is known of the sign-in yet */
  known: boolean;
  /** the account is on its way out, which a slow network may hold up */
  leaving: boolean;
  /** non-empty shows the ban screen */
  ban: string;
}

/** Empty while nobody is signed in. */
export const signedInId = ({ user, signedIn }: AccountView): string => (signedIn ? user.id : "");

interface AccountDeps {
  actions: Actions;
  api<Answer>(path: string, body?: unknown): Promise<Answer>;
  /** the identity service; absent without its configuration */
  identity?: {
    onChange(run: (id: string | undefined) => void): Undo;
    userId(): string | undefined;
    signOut(): Promise<void>;
  };
  /** a web page served by the server itself also knows accounts of the web site */
  servedByServer: boolean;
  storage: Pick<KeyValue, "getItem" | "setItem" | "keys">;
  loadLocalProfile(): AppUser | null;
  saveLocalProfile(user: AppUser): void;
  /** the server's profile with the game counters of the same account on this device */
  toAppUser(profile: ServerProfile, local: AppUser): AppUser;
  guestProfile(): AppUser;
  setSessionIdentity(id: string, signInId?: string): void;
  /** Ends what runs for the account while the server can still be told. */
  sayGoodbye(): Promise<unknown>;
  signOutNativeGoogle(): Promise<void>;
  wipeLocalSession(): Promise<void>;
}

export interface Account extends Readable<AccountView> {
  start(): Undo;
  /** Makes the account of the server's answer current, with this device's game counters. `signInId`: whose answer it is. */
  commitAnswer(profile: ServerProfile, signInId?: string): void;
  /** `edit` gives the whole profile anew, with what the person has changed in it. */
  saveProfile(edit: (now: AppUser) => OwnFields): Promise<void>;
  /** Reads the profile again, which may have changed elsewhere. */
  readProfile(): Promise<void>;
  signOut(): Promise<void>;
  setRole(role: AccountRole): void;
  setBan(message: string): void;
  /** Ends the session that the server revoked; further calls meanwhile do nothing. */
  endRevoked(message: string): Promise<void>;
}

/** The server itself says that the account is not to be let in; any other failure says nothing about it. */
const endsSignIn = (error: unknown) => [401, 403, 404].includes(statusOf(error) ?? 0);

export function createAccount(deps: AccountDeps): Account {
  const { actions, api, identity, toAppUser } = deps;
  const kept = deps.loadLocalProfile();
  const view = createStore<AccountView>({
    user: kept ?? deps.guestProfile(),
    signedIn: false,
    known: false,
    leaving: false,
    ban: "",
  });
  const patch = (part: Partial<AccountView>) => view.set((now) => ({ ...now, ...part }));
  const user = () => view.get().user;
  const ended = () => {
    deps.setSessionIdentity("");
    patch({ signedIn: false, known: true });
  };

  /** The one way in. */
  const commitProfile = (next: AppUser) => {
    // A late answer would let the account in again that is just leaving.
    if (view.get().leaving) return;
    const committed = withCounters(next, readProgress(deps.storage, next.id));
    const switched = committed.id !== user().id;
    deps.setSessionIdentity(committed.id, signInOf(committed));
    patch({ user: committed, signedIn: true, known: true, ...(switched && { ban: "" }) });
    try {
      deps.storage.setItem(progressKey(committed.id), JSON.stringify(progressOf(committed)));
      deps.saveLocalProfile(committed);
    } catch {
      // A full phone must not keep anybody out; the server has the profile.
    }
    actions.setError("");
  };
  const commitAnswer = (profile: ServerProfile, signInId = profile.id === user().id ? user().signInId : undefined) =>
    commitProfile({ ...toAppUser(profile, user()), ...(signInId !== profile.id && { signInId }) });

  /** The account that asked may have left before the answer came. */
  const takeProfile = async (answer: Promise<{ profile?: ServerProfile }>) => {
    const { id } = user();
    const { profile } = await answer;
    if (profile && user().id === id) commitAnswer(profile);
  };

  const readProfile = () => takeProfile(api("/profile"));

  /** Nobody is signed in at the identity service. The web site's own accounts are known to the server by cookie. */
  const findSiteAccount = async () => {
    if (!(deps.servedByServer && user().site && view.get().signedIn)) ended();
    if (!deps.servedByServer) return;
    try {
      const profile = await askProfile(api);
      if (identity?.userId()) return;
      if (profile) commitAnswer(profile);
      else ended();
    } catch (error) {
      if (!identity?.userId() && endsSignIn(error)) ended();
    }
  };

  const becomeGuest = () => {
    const guest = deps.guestProfile();
    deps.setSessionIdentity(guest.id);
    patch({ user: guest, signedIn: false });
    deps.saveLocalProfile(guest);
  };

  const confirm = async (id: string) => {
    const isCurrent = () => identity?.userId() === id;
    const isIn = () => view.get().signedIn && signInOf(user()) === id;
    if (!isGuest(user().id) && signInOf(user()) !== id) {
      try {
        becomeGuest();
      } catch {
        // The phone is full; the next start finds out again whose account it is.
      }
    }
    const fromDevice = keptAccount(deps.loadLocalProfile(), id);
    if (fromDevice && !isIn()) commitProfile(fromDevice);
    try {
      const profile = await askProfile(api);
      if (!isCurrent()) return;
      if (profile) return commitAnswer(profile, id);
      if (user().id === id && user().username && (await moveProfile(isCurrent))) return;
      if (isCurrent()) ended();
    } catch (error) {
      if (!isCurrent()) return;
      if (isIn() && !endsSignIn(error)) return;
      ended();
      actions.setError(errorText(error));
    }
  };

  /** The server lost the profile that this phone still has. */
  const moveProfile = async (isCurrent: () => boolean) => {
    try {
      const { profile } = await api<{ profile: ServerProfile }>("/profile", ownFields(user()));
      if (isCurrent()) commitAnswer(profile);
      return true;
    } catch (error) {
      if (isCurrent()) actions.notify(errorText(error, "تعذر نقل الملف."), "bad");
      return false;
    }
  };

  const signOut = async () => {
    patch({ leaving: true });
    try {
      await deps.sayGoodbye();
      await identity?.signOut();
      await deps.signOutNativeGoogle();
      await deps.wipeLocalSession();
      becomeGuest();
    } finally {
      patch({ leaving: false });
    }
  };

  let revoking = false;
  return {
    ...view,
    commitAnswer,
    async saveProfile(edit) {
      const { id } = user();
      // It is saved as a whole: what was changed on another phone meanwhile would be undone.
      await readProfile();
      if (user().id === id) await takeProfile(api("/profile", ownFields(edit(user()))));
    },
    readProfile,
    signOut,
    start() {
      shortenProgress(deps.storage);
      // A known person never waits for the identity service, whose own server may be slow: it confirms later.
      if (kept && keptAccount(kept, signInOf(kept))) commitProfile(kept);
      const follow = (id: string | undefined) => {
        if (id) void confirm(id);
        // Whoever signs in next must not meet the rest of the sign-out.
        else if (!view.get().leaving) void findSiteAccount();
      };
      return identity?.onChange(follow) ?? (() => {});
    },
    setRole: (role) => {
      if (user().role !== role) patch({ user: { ...user(), role } });
    },
    setBan: (ban) => patch({ ban }),
    async endRevoked(message) {
      if (revoking) return;
      revoking = true;
      await signOut().catch(() => {});
      revoking = false;
      actions.notify(message, "bad");
    },
  };
}

/** What this device alone knows of an account, and keeps when it leaves: nothing that says who it was. */
type Progress = ReturnType<typeof progressOf>;

const progressOf = ({ id, points, wins, matches, gamesPlayed, coins, badges }: AppUser) => ({
  id,
  points,
  wins,
  matches,
  gamesPlayed,
  coins,
  badges,
});

const withCounters = (user: AppUser, kept: Progress | undefined): AppUser => ({ ...user, ...kept });

const PROGRESS_KEY = "zorva2.progress.";
const progressKey = (id: string) => `${PROGRESS_KEY}${id}`;

function readProgress(storage: AccountDeps["storage"], id: string): Progress | undefined {
  const progress = readLocalJson(progressKey(id), storage) as AppUser | null;
  return progress?.id === id ? progressOf(progress) : undefined;
}

/** Earlier versions kept each account's whole profile there, for whoever has the phone next. */
function shortenProgress(storage: AccountDeps["storage"]): void {
  try {
    for (const key of storage.keys().filter((key) => key.startsWith(PROGRESS_KEY))) {
      const kept = readLocalJson(key, storage) as AppUser | null;
      if (kept && "name" in kept) storage.setItem(key, JSON.stringify(progressOf(kept)));
    }
  } catch {
    // The phone refuses its storage: there is nothing to read either.
  }
}

const signInOf = ({ id, signInId = id }: AppUser): string => signInId;

/** The profile on the device, when it is of who has signed in and has a user name: guests have none. */
const keptAccount = (profile: AppUser | null, signInId: string) =>
  profile && signInOf(profile) === signInId && profile.username && !isGuest(profile.id) ? profile : undefined;
