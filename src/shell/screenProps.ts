import type { ReactNode } from "react";
import type {
  AccountFeatures,
  AppUser,
  ChatPrefsPatch,
  ChatSummary,
  GroupChat,
  Person,
  Relation,
  SharedContent,
  SocialGraph,
  Ticket,
} from "../core/records";
import type { Theme } from "../settings/themes/theme";
import type { ProfileDraft } from "./account/profileFields";

// What the shell hands to the screens and layers of the other rooms.

type Run = () => void;
type Notify = (text: string) => void;
type Perform = (task: () => Promise<unknown>, success?: string) => Promise<void>;

export interface ConversationScreenProps {
  kind: "dm" | "group";
  person: Person | GroupChat;
  profile: AppUser;
  features: AccountFeatures;
  onBack: Run;
  onInfo: Run;
  onQuickPrivacy: Run;
  onNavigateVoice(target: string): void;
  relation?: Relation;
  canRing?: boolean;
  canWrite?: boolean;
  onAnswered(action: "accept" | "reject"): void;
  reviewContacts?: Person[];
}

export interface CallOverlayProps {
  friends: Person[];
  onOpenDropChat(personId: string): boolean;
}
export interface GroupCallPickerProps {
  friends: Person[];
}
export interface RoomPresenceBarProps {
  onOpen: Run;
  onRoomsPage: boolean;
}
export interface VoiceRoomsScreenProps {
  friends: Person[];
  onBack: Run;
}
export interface CallsScreenProps {
  accountId: string;
  onBack: Run;
  notify: Notify;
}

export interface ContactInfoProps {
  person: Person;
  currentUserId: string;
  features: AccountFeatures;
  canRing?: boolean;
  chat?: ChatSummary;
  onSavePrefs(patch: ChatPrefsPatch): Promise<void>;
  onClose: Run;
  onRemoved: Run;
}
export interface GroupInfoProps {
  person: GroupChat;
  currentUserId: string;
  friends: Person[];
  chat?: ChatSummary;
  onSavePrefs(patch: ChatPrefsPatch): Promise<void>;
  onClose: Run;
  onRemoved: Run;
  onChanged: Run;
}
export interface ProfileEditorProps {
  avatar: ReactNode;
  draft: ProfileDraft;
  onDraft<Field extends keyof ProfileDraft>(field: Field, value: ProfileDraft[Field]): void;
  busy: boolean;
  notify: Notify;
  onSave: Run;
  onPhoto(file: File): void;
  onRefresh: Run;
}
export interface IdentityScreenProps {
  onBack: Run;
  notify: Notify;
  onOpenPerson(username: string): void;
}
export interface InvitesScreenProps {
  onBack: Run;
  notify: Notify;
  incomingCode?: string;
  onClaimed: Run;
}
export interface UpdatesProps {
  profile: AppUser;
  incoming?: string;
  statusesOnly?: boolean;
}
export interface FriendSuggestionsProps {
  onAdd(person: Person): void;
  busy: boolean;
  notify: Notify;
}
export interface FriendCodeButtonsProps {
  onShow: Run;
  onScan: Run;
  scanning: boolean;
}
export interface MyFriendCodeProps {
  link: string;
  username: string;
  id: string;
  notify: Notify;
}
export interface FriendCodeScannerProps {
  onResult(text: string): void;
  onClose: Run;
}

export interface WatchProps {
  profile: AppUser;
  linked: boolean;
  active?: boolean;
  onAccount: Run;
  invitation?: string;
  shared?: SharedContent;
  onSharedHandled: Run;
  playLink?: { url: string; at: number };
  onPlayLinkHandled: Run;
  friends: Person[];
  onExpand: Run;
  onIdle: Run;
  onBack: Run;
}
export interface ZorvaStudioProps {
  lang: string;
  onBack: Run;
}

export interface BackProps {
  onBack: Run;
}

export interface MarketScreenProps {
  onBack: Run;
  notify: Notify;
  owner: boolean;
}
export interface SupportProps {
  profile: AppUser;
  openTicket?: Ticket;
  onOpenTicket(ticket: Ticket | undefined): void;
  notify: Notify;
  workflowEnabled: boolean;
}
export interface AdminPanelProps {
  profile: AppUser;
  admin: unknown;
  setAdmin(admin: unknown): void;
  section: string;
  onSection(section: string): void;
  features: AccountFeatures;
  onOpenSupport: Run;
  onOpenLab: Run;
  perform: Perform;
  notify: Notify;
}
export interface AdminLabProps {
  features: AccountFeatures;
  friends: Person[];
  onRefresh: Run;
}

export interface ThemeProps {
  theme: Theme;
  onTheme(theme: Theme): void;
}
export interface ChatLookProps extends ThemeProps {
  profileId: string;
  chatKey: string;
  chatName?: string;
  onClose: Run;
  onNotify: Notify;
}

export interface FriendsListProps {
  social: SocialGraph;
  features: AccountFeatures;
  onMessage(person: Person): void;
  onAdd: Run;
  onRequests: Run;
  onChanged(): Promise<void>;
  notify: Notify;
}
