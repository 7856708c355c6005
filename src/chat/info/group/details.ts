import { errorText } from "../../../core/errors/text";
import { wasCancelled } from "../../../core/people/share";
import type { GroupChat, GroupMember, StoredFile } from "../../../core/records";
import { createStore, type Readable } from "../../../core/store";
import { LINK_COPIED } from "../../../people/codes/invite";
import { type GroupPermission, type GroupRecord, isForAll, membersAddedText } from "./rules";

export interface GroupView {
  group: GroupRecord;
  memberCount: number;
  /** those loaded so far, in the server's order */
  members: GroupMember[];
  /** where the next page of members begins, while there is one */
  next: number | undefined;
  details: "coming" | "known" | "failed";
  /** an action runs; no other starts meanwhile */
  busy: boolean;
  error: string;
  done: string;
}

interface DetailsAnswer {
  group: GroupRecord;
  members: GroupMember[];
  hasMore?: boolean;
  nextOffset?: number;
  memberCount?: number;
}

export interface GroupDeps {
  api<Answer>(path: string, body?: unknown): Promise<Answer>;
  upload(scope: string, id: string, file: File): Promise<StoredFile>;
  /** gives the words that say what happened */
  share(url: string): Promise<string>;
  /** the group has changed on the server */
  onChanged(): Promise<unknown> | unknown;
}

export interface GroupTexts {
  name: string;
  description: string;
}

export interface GroupDetails extends Readable<GroupView> {
  load(): Promise<void>;
  // Each of these is one action. True when it succeeded.
  loadMore(): Promise<boolean>;
  invite(): Promise<boolean>;
  toggle(permission: GroupPermission): Promise<boolean>;
  /** `texts`: those that were changed; `picture`: a new one, or null for none. The group keeps its own without them. */
  edit(texts: Partial<GroupTexts>, picture?: File | null): Promise<boolean>;
  add(userIds: string[]): Promise<boolean>;
  setRole(userId: string, role: "admin" | "member"): Promise<boolean>;
  giveTo(userId: string): Promise<boolean>;
  remove(userId: string): Promise<boolean>;
  leave(): Promise<boolean>;
  deleteForAll(): Promise<boolean>;
  say(done: string): void;
}

/** One group as its information screen shows and changes it. */
export function createGroupDetails(listed: GroupChat, deps: GroupDeps): GroupDetails {
  const { id } = listed;
  const view = createStore<GroupView>({
    group: listed,
    memberCount: listed.memberCount ?? 0,
    members: [],
    next: undefined,
    details: "coming",
    busy: false,
    error: "",
    done: "",
  });
  const patch = (part: Partial<GroupView>) => view.set((now) => ({ ...now, ...part }));
  const post = <Answer>(action: string, fields = {}) => deps.api<Answer>("/groups", { action, id, ...fields });

  let latest = 0;
  async function read(offset: number): Promise<GroupRecord> {
    const number = ++latest;
    const answer = await deps.api<DetailsAnswer>(`/groups?id=${encodeURIComponent(id)}&offset=${offset}`);
    const { group, members, hasMore, nextOffset, memberCount = members.length } = answer;
    // An older answer would undo what was just done.
    if (number !== latest) return group;
    const known = offset > 0 ? view.get().members : [];
    // Whoever joined or left meanwhile has moved the pages.
    const more = members.filter((member) => !known.some((one) => one.id === member.id));
    const next = hasMore ? (nextOffset ?? offset + members.length) : undefined;
    patch({ group, members: [...known, ...more], next, memberCount, details: "known" });
    return group;
  }

  async function act(task: () => Promise<string | undefined>): Promise<boolean> {
    if (view.get().busy) return false;
    patch({ busy: true, error: "", done: "" });
    try {
      patch({ done: (await task()) ?? "", busy: false, error: "" });
      return true;
    } catch (error) {
      patch({ busy: false, error: wasCancelled(error) ? "" : errorText(error, "تعذرت العملية.") });
      return false;
    }
  }

  const change = (action: string, fields: () => object | Promise<object>, done = "تم حفظ التغيير.") =>
    act(async () => {
      await post(action, await fields());
      // What was done is done, also when it can't be read again.
      await read(0).catch(() => patch({ details: "failed" }));
      await deps.onChanged();
      return done;
    });

  const end = (action: string) =>
    act(async () => {
      await post(action);
      return undefined;
    });

  return {
    get: view.get,
    subscribe: view.subscribe,
    async load() {
      patch({ details: "coming", error: "" });
      try {
        await read(0);
      } catch (error) {
        if (view.get().details === "coming") patch({ details: "failed", error: errorText(error) });
      }
    },
    loadMore: () =>
      act(async () => {
        await read(view.get().next ?? 0);
        return undefined;
      }),
    invite: () =>
      act(async () => {
        const { url } = await post<{ url: string }>("invite");
        const said = await deps.share(url);
        // The share sheet was seen.
        return said === LINK_COPIED ? said : undefined;
      }),
    // All rights are sent at once, and so are both texts: another admin may have changed the rest, which is read anew.
    toggle(permission) {
      const wanted = !isForAll(view.get().group, permission);
      return change("permissions", async () => {
        const group = await read(0);
        const shown = (one: GroupPermission) =>
          (one === permission ? wanted : isForAll(group, one)) ? "all" : "admins";
        return { send: shown("send"), edit: shown("edit"), add: shown("add") };
      });
    },
    edit: (texts, picture) =>
      change("edit", async () => {
        const avatarId = picture ? (await deps.upload("group", id, picture)).id : picture;
        const { name, description = "" } = await read(0);
        return { name, description, ...texts, avatarId };
      }),
    add: (members) => change("add-members", () => ({ members }), membersAddedText(members.length)),
    setRole: (target, role) => change("member-role", () => ({ target, role })),
    giveTo: (target) => change("transfer-owner", () => ({ target })),
    remove: (target) => change("remove-member", () => ({ target })),
    leave: () => end("leave"),
    deleteForAll: () => end("delete"),
    say: (done) => patch({ done, error: "" }),
  };
}
