import { useEffect } from "react";
import { ViewerScreen } from "../../chat/viewer/MediaViewer";
import { device } from "../../core/app";
import { untilCalm } from "../../core/painted";
import { pause } from "../../core/pause";
import { isStaff } from "../../core/people/roles";
import { useStore, watch } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import type { PageId } from "../../state/place/place";
import type { LazyScreen } from "../../ui/lazy";
import { FriendsPage, GroupsPage } from "../chatPages";
import {
  AddFriendDialog,
  AdminPanel,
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

/** Where the door to the staff's panel stands. */
const BEFORE_PANEL: readonly PageId[] = ["more", "profile"];

const AFTER_MS = 1_500;
/** Between a person's last touch and the next screen that is fetched: reading its code would hold up what they do. */
const UNTOUCHED_MS = 500;
const AT_LATEST_MS = 10_000;

/** Fetches further screens so that opening one never waits. What the first page waits for goes before them. */
export function usePreloading(): void {
  const answered = useStore(fresh, ({ socialSince }) => socialSince > 0);
  // Where most people go first.
  useEffect(() => void FriendsPage.preload(), []);
  useEffect(
    () => device.clock.after(answered ? AFTER_MS : AT_LATEST_MS, () => void preloadScreens(LIKELY)),
    [answered],
  );
  useEffect(() => watch(place, ({ page }) => BEFORE_PANEL.includes(page), preloadPanel), []);
}

/** It is the largest of all, and few may open it. */
function preloadPanel(isNear: boolean): void {
  if (isNear && isStaff(account.get().user)) void untilCalm().then(AdminPanel.preload);
}

/** Dictation and many phones' keyboards write without pressing a key. */
const TOUCHES = ["pointerdown", "keydown", "input", "scroll"];

/** One by one, while nobody does anything: what is opened meanwhile needs the line, and the phone. */
export async function preloadScreens(screens: readonly Pick<LazyScreen<never>, "preload">[]): Promise<void> {
  let touchedAt = Number.NEGATIVE_INFINITY;
  const touch = () => {
    touchedAt = performance.now();
  };
  const toWait = () => touchedAt + UNTOUCHED_MS - performance.now();
  for (const kind of TOUCHES) addEventListener(kind, touch, { capture: true, passive: true });
  for (const screen of screens) {
    while (toWait() > 0) await pause(device.clock, toWait());
    await screen.preload();
  }
  for (const kind of TOUCHES) removeEventListener(kind, touch, { capture: true });
}
