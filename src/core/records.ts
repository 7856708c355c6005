// The records exchanged with the server or kept on the device. Field names are those of the wire and of storage.

export type ChatScope = "dm" | "group" | "channel" | "ticket";
export type AccountRole =
  "owner" | "director" | "deputy" | "admin" | "moderator" | "support_lead" | "support" | "member";
export type StaffRoleId =
  | "owner"
  | "deputy"
  | "senior_management"
  | "admin"
  | "general_supervisor"
  | "security_investigator"
  | "safety_supervisor"
  | "report_reviewer"
  | "appeal_reviewer"
  | "support_lead"
  | "support";

// People

export interface StaffRole {
  /** a `StaffRoleId`, or one that only the server knows */
  id: string;
  label?: string;
  color?: string;
  icon?: string;
}

export interface StaffIdentity {
  displayName?: string;
  staffCode: string;
  roles: StaffRole[];
  verified?: boolean;
}

export type CallPolicy = "friends" | "everyone" | "nobody";

/** Another account as lists carry it. */
export interface Person {
  id: string;
  name: string;
  username?: string;
  avatarUrl?: string;
  frame?: string;
  countryCode?: string;
  online?: boolean;
  busy?: boolean;
  callPolicy?: CallPolicy;
  badges?: string[];
  staffIdentity?: StaffIdentity;
  role?: AccountRole;
  bio?: string;
}

export type Relation = "friend" | "request" | "added" | "none";

export interface SocialGraph {
  friends: Person[];
  requests: Person[];
  /** ids of people whose answer is awaited */
  pending: string[];
  /** present only where people one added may be messaged before they accept */
  added?: Person[];
  suggestMe?: boolean;
  offline?: boolean;
}

/** What a person says of oneself in the profile. `ownFields` picks them. */
export interface OwnFields {
  name: string;
  username?: string;
  countryCode?: string;
  showCountry?: boolean;
  bio?: string;
  age?: number | null;
}

/** The account profile as `/profile` answers it. */
export interface ServerProfile extends OwnFields {
  id: string;
  frame?: string;
  avatarUrl?: string;
  email?: string;
  createdAt?: number;
  joinedAt?: number;
  site?: boolean;
  role?: AccountRole;
  staffIdentity?: StaffIdentity;
  adminPanel?: boolean;
  ticketPowers?: TicketPowers;
  busy?: boolean;
}

interface TicketPowers {
  read: boolean;
  reply: boolean;
  assign: boolean;
}

export interface GameCounters {
  points: number;
  wins: number;
  matches: number;
  gamesPlayed: number;
  coins: number;
  badges: string[];
}

export interface AvatarCrop {
  x: number;
  y: number;
  zoom: number;
}

/** The signed-in user in memory; before sign-in a guest whose id begins with "local-". */
export interface AppUser extends OwnFields, GameCounters {
  id: string;
  avatar: string;
  color: string;
  joinedAt: number;
  email?: string;
  avatarUrl?: string;
  avatarPath?: string;
  avatarCrop?: AvatarCrop;
  frame?: string;
  role?: AccountRole;
  staffIdentity?: StaffIdentity;
  site?: boolean;
  adminPanel?: boolean;
  ticketPowers?: TicketPowers;
  /** the id at the identity service, where the account was given another Google address */
  signInId?: string;
}

/** The last user record kept on the device. */
export type LocalProfile = AppUser;

// Chats

/** One row of `/chats`, keyed by "<scope>:<id>". */
export interface ChatSummary {
  scope: ChatScope;
  id: string;
  at: number;
  text: string;
  kind?: string;
  mine?: boolean;
  unread: number;
  pinnedAt?: number;
  mutedUntil?: number;
  archivedAt?: number;
  folderId?: string;
}

export interface ChatPrefsPatch {
  pinned?: boolean;
  archived?: boolean;
  mutedUntil?: number;
  folderId?: string;
}

export interface ChatFolder {
  id: string;
  name: string;
}

export type GroupRole = "owner" | "admin" | "member";

export interface GroupMember extends Person {
  groupRole?: GroupRole;
}

export interface GroupChat {
  id: string;
  name: string;
  memberCount: number;
  role?: GroupRole;
  description?: string;
  owner?: string;
  avatarId?: string;
  permissions?: { send?: string; edit?: string; add?: string };
  members?: GroupMember[];
}

export interface Reaction {
  /** the emoji */
  e: string;
  /** the user id */
  u: string;
}

/** letters; the server takes no more */
export const LONGEST_MESSAGE = 4_000;

export interface Message {
  id: string;
  sender?: string;
  name?: string;
  created_at: number;
  text?: string;
  payload?: MessagePayload | null;
  file_id?: string | null;
  file_name?: string | null;
  file_mime?: string | null;
  file_size?: number | null;
  reply_to?: string | null;
  reply_name?: string | null;
  reply_text?: string | null;
  reply_deleted?: number | boolean | null;
  forwarded?: number | boolean;
  reactions?: Reaction[];
  edited_at?: number | null;
  deleted_at?: number | null;
  pinned_at?: number | null;
  expires_at?: number | null;
  hidden?: boolean;
  staffIdentity?: StaffIdentity;
  sender_role?: AccountRole;
}

export interface LocationPayload {
  type: "location";
  latitude: number;
  longitude: number;
  label: string;
  live?: boolean;
  until?: number;
  accuracy?: number;
  updatedAt?: number;
  stopped?: boolean;
}
export interface ContactPayload {
  type: "contact";
  name: string;
  phone: string;
}
export interface PollPayload {
  type: "poll";
  question: string;
  options: string[];
  closed?: boolean;
}
export interface EventPayload {
  type: "event";
  title: string;
  startsAt: number;
  place: string;
  description: string;
}
export interface CallLogPayload {
  type: "call";
  mode: "audio" | "video";
  outcome?: "completed" | "missed" | "declined" | "busy";
  duration?: number;
}
export type MessagePayload = LocationPayload | ContactPayload | PollPayload | EventPayload | CallLogPayload;

/** One recipient's marks for a whole chat. */
export interface Receipt {
  user_id: string;
  delivered_at: number;
  read_at: number;
}

export interface MessageChange {
  id: string;
  kind: "hide" | "delete";
}

/** The answer of GET `/messages` for a page or a delta. */
export interface MessagesAnswer {
  messages: Message[];
  hasMore?: boolean;
  serverTime?: number;
  sync?: boolean;
  changes?: MessageChange[];
  changesOverflow?: boolean;
  cleared?: number;
  blocked?: string[];
  receipts?: Receipt[];
  recipientCount?: number;
  pinned?: Message[];
  disappear?: number;
  offline?: boolean;
}

/** A stored file as an upload answers it. */
export interface StoredFile {
  id: string;
  name?: string;
  mime?: string;
  size?: number;
}

export interface UploadSession {
  uploadId?: string;
  chunkSize: number;
  total: number;
  received: number[];
}

// The server's configuration

/** Each flag counts only when exactly true. */
export type ServerFeatures = Record<string, unknown>;

export interface Announcement {
  enabled: boolean;
  kind: string;
  title: string;
  text: string;
  link: string;
}

export interface StaffTheme {
  enabled: boolean;
  accent: string;
  accent2: string;
  bg: string;
  panel: string;
  edge: string;
  glow: string;
}

export interface RemoteAppConfig {
  announcement: Announcement;
  disabledGames: string[];
  uploads: boolean;
  arena: boolean;
  watch: boolean;
  newAccounts: boolean;
  supportNote: string;
  theme: StaffTheme;
  hiddenSections: string[];
  badgesShown: number;
  [more: string]: unknown;
}

/** The app build offered to the phone. */
export interface Release {
  id: string;
  version: string;
  version_code: number;
  url: string;
  sha256: string;
  size: number;
  notes?: string;
  required?: boolean;
  mandatory_at?: number;
  rollback?: boolean;
}

export interface ReleaseNotice {
  id: string;
  build: number;
  version: string;
  reason: string;
}

export interface ServerConfig {
  features?: ServerFeatures;
  serverTime?: number;
  app?: Partial<RemoteAppConfig>;
  restart?: unknown;
  release?: Release | null;
  minBuild?: number;
  maintenance?: { enabled: boolean; kind?: string; message?: string };
  releaseNotice?: ReleaseNotice | null;
}

export type SectionMode = "on" | "off" | "hidden" | "testers";

export interface AccountFeatures {
  audio: boolean;
  video: boolean;
  adminLab: boolean;
  role?: AccountRole;
  sections?: Record<string, SectionMode>;
  rollout?: { audio: "off" | "admins" | "all"; video: "off" | "admins" | "all" };
  relayConfigured?: boolean;
}

// The account's safety

export interface KnownDevice {
  id: string;
  label: string;
  /** the device that asks */
  current: boolean;
  seenAt: number;
}

// The live socket

export type LiveEvent =
  | { t: "call" }
  | { t: "social" }
  | { t: "assist" }
  | { t: "rooms" }
  /** `room` is the title of a voice room; a group call has none */
  | { t: "groupcall"; id: string; name: string; room?: string | undefined }
  | { t: "message" | "read" | "typing"; scope: "dm" | "group"; scopeId: string; from?: string };

// Calls

export type CallMode = "audio" | "video";

// Support

export interface Ticket {
  id: string;
  number: string;
  subject: string;
  status: "open" | "closing" | "closed";
  assigned?: string;
  assigned_name?: string;
  owner?: string;
  owner_name?: string;
  category?: string;
  priority?: "low" | "normal" | "high" | "urgent";
  escalated?: boolean;
  rating?: number;
  rating_note?: string;
  created_at: number;
}

// The phone's native side

/** What the app was opened for: a notification that was tapped. */
export interface LaunchTarget {
  /** a call's id */
  call?: string;
  /** "answer" was tapped */
  answer?: boolean;
  /** the chat to open */
  scope?: string;
  id?: string;
  [field: string]: unknown;
}

/** Content shared into the app from another app. */
export interface SharedContent {
  text?: string;
  subject?: string;
  files: { name: string; mime: string; size: number; src: string }[];
}
