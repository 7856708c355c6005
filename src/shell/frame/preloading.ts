import { useEffect } from "react";
import { ViewerScreen } from "../../chat/viewer/MediaViewer";
import { device } from "../../core/app";
import { untilPainted } from "../../core/painted";
import { useStore } from "../../core/store";
import { fresh } from "../../state/app";
import { FriendsPage, GroupsPage } from "../chatPages";
import {
  AddFriendDialog,
  CallsScreen,
  ChatLook,
  ContactInfo,
  ConversationScreen,
  FriendsList,
  GroupInfo,
  IdentityScreen,
  InvitesScreen,
  ListDialogs,
  MorePage,
  NotificationsSheet,
  SettingsPages,
  Updates,
  VoiceRoomsScreen,
} from "../screens";

/** What a person is likely to open next, the likeliest first. */
const LIKELY = [
  ConversationScreen,
  ListDialogs,
  GroupsPage,
  FriendsList,
  ViewerScreen,
  AddFriendDialog,
  MorePage,
  SettingsPages,
  NotificationsSheet,
  ContactInfo,
  GroupInfo,
  ChatLook,
  Updates,
  CallsScreen,
  VoiceRoomsScreen,
  InvitesScreen,
  IdentityScreen,
];

const AFTER_MS = 1_500;
const AT_LATEST_MS = 10_000;

/** Fetches further screens so that opening one never waits. What the first page waits for goes before them. */
export function usePreloading(): void {
  const answered = useStore(fresh, ({ socialSince }) => socialSince > 0);
  // Where most people go first.
  useEffect(() => void untilPainted().then(FriendsPage.preload), []);
  useEffect(() => device.clock.after(answered ? AFTER_MS : AT_LATEST_MS, () => void preload()), [answered]);
}

/** One by one: what is opened meanwhile needs the line too. */
async function preload(): Promise<void> {
  for (const screen of LIKELY) await screen.preload();
}
