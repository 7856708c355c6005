import { useEffect } from "react";
import { ViewerScreen } from "../../chat/viewer/MediaViewer";
import { device } from "../../core/app";
import { pause } from "../../core/pause";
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
  MarketScreen,
  MorePage,
  NotificationsSheet,
  SettingsPages,
  Support,
  Updates,
  VoiceRoomsScreen,
  Watch,
  ZorvaStudio,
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
  Watch,
  InvitesScreen,
  IdentityScreen,
  Support,
  MarketScreen,
  ZorvaStudio,
];

const AFTER_MS = 1_500;
/** Between a person's last touch and the next screen that is fetched: reading its code would hold up what they do. */
const UNTOUCHED_MS = 500;
const AT_LATEST_MS = 10_000;

/** Fetches further screens so that opening one never waits. What the first page waits for goes before them. */
export function usePreloading(): void {
  const answered = useStore(fresh, ({ socialSince }) => socialSince > 0);
  // Where most people go first.
  useEffect(() => void FriendsPage.preload(), []);
  useEffect(() => device.clock.after(answered ? AFTER_MS : AT_LATEST_MS, () => void preloadScreens()), [answered]);
}

const TOUCHES = ["pointerdown", "keydown", "scroll"];

/** One by one, while nobody does anything: what is opened meanwhile needs the line, and the phone. */
async function preloadScreens(): Promise<void> {
  let touchedAt = Number.NEGATIVE_INFINITY;
  const touch = () => {
    touchedAt = performance.now();
  };
  const toWait = () => touchedAt + UNTOUCHED_MS - performance.now();
  for (const kind of TOUCHES) addEventListener(kind, touch, { capture: true, passive: true });
  for (const screen of LIKELY) {
    while (toWait() > 0) await pause(device.clock, toWait());
    await screen.preload();
  }
  for (const kind of TOUCHES) removeEventListener(kind, touch, { capture: true });
}
