import type {
  AccountRole,
  CallPolicy,
  ChatScope,
  MessagePayload,
  OwnFields,
  Reaction,
  StaffIdentity,
} from "../../src/core/records";
import { defaultSettings, type Settings } from "./settings";

/** What every family of endpoints may look at. What only one of them knows it keeps itself, with `records`. */
export interface State {
  accounts: Map<string, Account>;
  /** pairs of account ids, as `pairOf` writes them */
  friends: Set<string>;
  requests: { from: string; to: string; at: number }[];
  blocks: { by: string; whom: string }[];
  /** by "<scope>:<id>" */
  chats: Map<string, Chat>;
  files: Map<string, StoredBytes>;
  settings: Settings;
}

/** The user name is missing until the person has set up a profile. */
export interface Account extends OwnFields {
  id: string;
  /** the Google account it belongs to */
  email: string;
  frame?: string;
  role: AccountRole;
  /** the ids of those that the person shows */
  badges?: string[];
  staffIdentity?: StaffIdentity;
  createdAt: number;
  /** the file shown as the person's picture, and a number that grows with each new one */
  picture?: { file: string; version: number };
  busyUntil: number;
  callPolicy: CallPolicy;
  hidePresence: boolean;
  hideReadReceipts: boolean;
  suggestMe: boolean;
  /** the time of the last sign of life; Infinity for people who are always about */
  seenAt: number;
  /** the reason, when banned */
  banned?: string;
  /** sign-ins up to this time are over */
  revokedAt: number;
  /** sensitive requests pass until then */
  verifiedUntil: number;
  devices: DeviceSession[];
  securityLog: { kind: string; at: number }[];
}

interface DeviceSession {
  id: string;
  label: string;
  seenAt: number;
  revokedAt: number;
}

export interface Chat {
  scope: ChatScope;
  id: string;
  members: Map<string, Member>;
  /** oldest first; the times are all different */
  messages: StoredMessage[];
  /** seconds until a new message disappears; 0: never */
  disappear: number;
  /** nobody writes here any more */
  isClosed?: true;
  group?: GroupDetails;
  /** "<sender> <client id>" to the message it became */
  posted: Map<string, string>;
}

/** What one member did with the chat. */
export interface Member {
  role: "owner" | "admin" | "member";
  /** messages up to this time were there before this member, and are no news to them */
  joinedAt: number;
  /** which message time was reached when, oldest first */
  delivered: Mark[];
  read: Mark[];
  /** messages up to this time are gone for this member */
  clearedAt: number;
  pinnedAt: number;
  archivedAt: number;
  mutedUntil: number;
  folderId: string;
}

export interface Mark {
  upTo: number;
  at: number;
}

export interface GroupDetails {
  name: string;
  description: string;
  owner: string;
  avatarId: string | null;
  createdAt: number;
  /** each "all" or "admins" */
  send: string;
  edit: string;
  add: string;
  invitation: string;
}

export interface StoredMessage {
  id: string;
  sender: string;
  created_at: number;
  /** the last change that others must hear of */
  changed_at: number;
  text: string;
  payload: MessagePayload | null;
  file_id: string | null;
  reply_to: string | null;
  forwarded: boolean;
  reactions: Reaction[];
  edited_at: number;
  deleted_at: number;
  pinned_at: number;
  expires_at: number;
  /** who hid it, and when */
  hidden: Map<string, number>;
  /** the sender's, from which it came; empty where nobody knows */
  phone: string;
}

export interface StoredBytes {
  id: string;
  name: string;
  mime: string;
  bytes: Uint8Array;
  owner: string;
  /** "<scope>:<id>" of the chat, or the profile, that it was uploaded for */
  target: string;
  /** who may read it besides its owner and the members of the chats that it was sent to */
  isOpenTo?(account: string, now: number): boolean;
}

export const emptyState = (): State => ({
  accounts: new Map(),
  friends: new Set(),
  requests: [],
  blocks: [],
  chats: new Map(),
  files: new Map(),
  settings: defaultSettings(),
});

/**
 * What one family remembers about the state, an account, a chat or a message: made when it is first asked for, and gone
 * with what it is about. `const badges = records<Account, string[]>(() => [])` is read as `badges(me)`.
 */
export function records<About extends object, Kept extends object>(make: (about: About) => Kept) {
  const all = new WeakMap<About, Kept>();
  return (about: About): Kept => {
    const known = all.get(about) ?? make(about);
    all.set(about, known);
    return known;
  };
}

/** One name for two accounts, whoever asks. */
export const pairOf = (one: string, other: string) => (one < other ? `${one}~${other}` : `${other}~${one}`);

export const newMember = (role: Member["role"] = "member"): Member => ({
  role,
  joinedAt: 0,
  delivered: [],
  read: [],
  clearedAt: 0,
  pinnedAt: 0,
  archivedAt: 0,
  mutedUntil: 0,
  folderId: "",
});

export const newChat = (scope: ChatScope, id: string, members: Map<string, Member>): Chat => ({
  scope,
  id,
  members,
  messages: [],
  disappear: 0,
  posted: new Map(),
});

export const newAccount = (id: string, email: string, name: string, now: number): Account => ({
  id,
  email,
  name,
  showCountry: true,
  bio: "",
  age: null,
  role: "member",
  createdAt: now,
  busyUntil: 0,
  callPolicy: "friends",
  hidePresence: false,
  hideReadReceipts: false,
  suggestMe: true,
  seenAt: 0,
  revokedAt: 0,
  verifiedUntil: 0,
  devices: [],
  securityLog: [],
});

export const newMessage = (id: string, sender: string, at: number): StoredMessage => ({
  id,
  sender,
  created_at: at,
  changed_at: at,
  text: "",
  payload: null,
  file_id: null,
  reply_to: null,
  forwarded: false,
  reactions: [],
  edited_at: 0,
  deleted_at: 0,
  pinned_at: 0,
  expires_at: 0,
  hidden: new Map(),
  phone: "",
});
