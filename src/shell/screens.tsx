import { Hammer } from "lucide-react";
import type { ComponentType } from "react";
import { type LazyScreen, lazyScreen } from "../ui/lazy";
import { EmptyState } from "../ui/states";
import type * as props from "./screenProps";

// Every screen and layer that is a chunk of its own, named once. What has no module yet says so in one calm line,
// or draws nothing where it is a layer.

function NotYet() {
  return <EmptyState icon={<Hammer size={28} />} title="هذا القسم قيد التجهيز." />;
}
const Nothing = () => null;

const standIn = <Props extends object>(component: ComponentType<object>) =>
  lazyScreen<Props>(async () => component as ComponentType<Props>);
const notYet = <Props extends object>(): LazyScreen<Props> => standIn<Props>(NotYet);
const noLayer = <Props extends object>(): LazyScreen<Props> => standIn<Props>(Nothing);

// Chats
export const ConversationScreen = lazyScreen(
  async () => (await import("../chat/screen/ConversationScreen")).ConversationScreen,
);
export const ChatLook = lazyScreen(async () => (await import("../settings/lookeditor/ChatLook")).ChatLook);

// Calls and rooms
export const CallOverlay = noLayer<props.CallOverlayProps>();
export const GroupCallPicker = noLayer<props.GroupCallPickerProps>();
export const RoomPresenceBar = noLayer<props.RoomPresenceBarProps>();
export const CallScreenPermissionPrompt = noLayer<object>();
export const VoiceRoomsScreen = notYet<props.VoiceRoomsScreenProps>();
export const CallsScreen = notYet<props.CallsScreenProps>();

// People
export const ContactInfo = lazyScreen<props.ContactInfoProps>(
  async () => (await import("../chat/info/ChatInfo")).ContactInfo,
);
export const GroupInfo = lazyScreen<props.GroupInfoProps>(
  async () => (await import("../chat/info/ChatInfo")).GroupInfo,
);
export const ProfileEditor = lazyScreen(async () => (await import("../people/profile/ProfileEditor")).ProfileEditor);
export const ResidencePrompt = lazyScreen(
  async () => (await import("../people/profile/ResidencePrompt")).ResidencePrompt,
);
export const IdentityScreen = notYet<props.IdentityScreenProps>();
export const InvitesScreen = notYet<props.InvitesScreenProps>();
export const Updates = notYet<props.UpdatesProps>();

// Watching
export const Watch = notYet<props.WatchProps>();
export const ZorvaStudio = notYet<props.ZorvaStudioProps>();

// Assistance
export const AssistLayer = noLayer<object>();
export const RemoteAssistPage = notYet<props.BackProps>();
export const Assistant = notYet<props.BackProps>();

// Support and staff
export const MarketScreen = notYet<props.MarketScreenProps>();
export const Support = notYet<props.SupportProps>();
export const AdminPanel = notYet<props.AdminPanelProps>();
export const AdminLab = notYet<props.AdminLabProps>();
