import type {
  AccountRole,
  CallPolicy,
  ChatFolder,
  ChatScope,
  MessagePayload,
  Reaction,
  Release,
  ReleaseNotice,
  RemoteAppConfig,
  Residence,
  Ticket,
} from "../../src/core/records";

/** Everything the server knows. */
export interface State {
  accounts: Map<string, Account>;
  /** pairs of account ids, as `pairOf` writes them */
  friends: Set<string>;
  requests: { from: string; to: string; at: number }[];
  blocks: { by: string; whom: string }[];
  /** by "<scope>:<id>" */
  chats: Map<string, Chat>;
  files: Map<string, StoredBytes>;
  uploads: Map<string, Upload>;
  tickets: (Ticket & { owner: string })[];
  settings: Settings;
}

export interface Account {
  id: string;
  /** the Google account it belongs to */
  email: string;
  name: string;
  /** missing until the person has set up a profile */
  username?: string;
  countryCode?: string;
  showCountry: boolean;
  bio: string;
  age: number | null;
  frame?: string;
  role: AccountRole;
  createdAt: number;
  /** the file shown as the person's picture, and a number that grows with each new one */
  picture?: { file: string; version: number };
  busy: boolean;
  callPolicy: CallPolicy;
  hidePresence: boolean;
  hideReadReceipts: boolean;
  suggestMe: boolean;
  residence: Residence;
  folders: ChatFolder[];
  /** the time of the last sign of life; Infinity for people who are always about */
  seenAt: number;
  /** the reason, when banned */
  banned?: string;
  /** sign-ins up to this time are over */
  revokedAt: number;
  /** sensitive requests pass until then */
  verifiedUntil: number;
  twoStep: boolean;
  /** each works once in place of the authenticator app */
  recoveryCodes: string[];
  devices: DeviceSession[];
  securityLog: { kind: string; at: number }[];
  strikes: { id: string; reason: string; created_at: number; appeal_status: string }[];
  pushTokens: Set<string>;
}

export interface DeviceSession {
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
  group?: GroupDetails;
  /** "<sender> <client id>" to the message it became */
  posted: Map<string, string>;
}

/** What one member did with the chat. */
export interface Member {
  role: "owner" | "admin" | "member";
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
  /** votes of a poll or an event: account to option */
  answers: Map<string, number>;
}

export interface StoredBytes {
  id: string;
  name: string;
  mime: string;
  bytes: Uint8Array;
  owner: string;
  /** "<scope>:<id>" of the chat, or the profile, that it was uploaded for */
  target: string;
}

/** A file that arrives in chunks. */
export interface Upload {
  id: string;
  owner: string;
  target: string;
  name: string;
  mime: string;
  size: number;
  sha256: string;
  chunks: (Uint8Array | undefined)[];
}

export interface Settings {
  features: Record<string, boolean>;
  app: Partial<RemoteAppConfig>;
  maintenance: { enabled: boolean; kind?: string; message?: string };
  /** the newest package of the app */
  release: Release | null;
  /** older builds must update */
  minBuild: number;
  /** a build that was taken back */
  releaseNotice: ReleaseNotice | null;
  /** counted up to make every app start afresh */
  restart: number;
  updateRequired: boolean;
  /** paths that ask for a second step first */
  stepUp: string[];
  chunkSize: number;
  /** phones without a network, by the name that stands before "localhost" in their address */
  cutOff: string[];
}

/** One name for two accounts, whoever asks. */
export const pairOf = (one: string, other: string) => (one < other ? `${one}~${other}` : `${other}~${one}`);

export const newMember = (role: Member["role"] = "member"): Member => ({
  role,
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
  busy: false,
  callPolicy: "friends",
  hidePresence: false,
  hideReadReceipts: false,
  suggestMe: true,
  residence: { country: "", governorate: "", city: "" },
  folders: [],
  seenAt: 0,
  revokedAt: 0,
  verifiedUntil: 0,
  twoStep: false,
  recoveryCodes: [],
  devices: [],
  securityLog: [],
  strikes: [],
  pushTokens: new Set(),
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
  answers: new Map(),
});
