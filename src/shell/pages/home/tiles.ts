/*
 * Lists the home page's tiles as plain data, in the order in which they appear. Services reads the
 * list: it asks the staff's mode for a tile's section, passes the news to count and calls open on
 * a press. A new tile needs only an entry here.
 */
import type { ComponentType } from "react";
import { place } from "../../../state/app";
import type { News } from "../../../state/fresh/news";
import {
  AssistantGlyph,
  ChatsGlyph,
  FriendsGlyph,
  GroupsGlyph,
  MarketGlyph,
  RemoteAssistGlyph,
  UpdatesGlyph,
  VoiceRoomsGlyph,
} from "./glyphs";

/**
 * The id must be unique, since Services uses it as React key, in the class name and in the id of
 * the hint's element. The hue is passed to the styles as --hue.
 */
export interface HomeTile {
  id: string;
  title: string;
  hint: string;
  Glyph: ComponentType;
  hue: string;
  open(): void;
  /** the section that the staff may pause or hide; a tile without one always works */
  section?: string;
  /** what waits there */
  count?(news: News): number;
}

export const HOME_TILES: readonly HomeTile[] = [
  {
    id: "chats",
    title: "الدردشات",
    hint: "رسائلك ومكالماتك",
    Glyph: ChatsGlyph,
    hue: "#22c77a",
    open: () => place.openChats(),
    // Each count picks its own part of the news; a tile without a count is drawn with 0.
    count: ({ dm }) => dm,
  },
  {
    id: "friends",
    title: "أصدقائي",
    hint: "راسلهم واتصل بهم",
    Glyph: FriendsGlyph,
    hue: "#ff5d8f",
    open: () => place.openPeople(),
    count: ({ requests }) => requests,
  },
  {
    id: "voicerooms",
    title: "الغرف الصوتية",
    hint: "مقاعد ومايكات مع أصدقائك",
    Glyph: VoiceRoomsGlyph,
    hue: "#e5325a",
    // The page and the section have different names here: the staff's switch is "rooms", the page
    // is "voicerooms".
    open: () => place.go("voicerooms"),
    section: "rooms",
  },
  {
    id: "assist",
    title: "التحكم عن بُعد",
    hint: "مشاركة الشاشة بموافقتك",
    Glyph: RemoteAssistGlyph,
    hue: "#2bb8a6",
    open: () => place.go("assist"),
    section: "assist",
  },
  {
    id: "groups",
    title: "المجموعات",
    hint: "مجموعاتك ومجتمعاتك",
    Glyph: GroupsGlyph,
    hue: "#4c93ff",
    open: () => place.go("groups"),
    section: "groups",
    count: ({ group }) => group,
  },
  {
    id: "updates",
    title: "التحديثات",
    hint: "حالات وقنوات",
    Glyph: UpdatesGlyph,
    hue: "#ffac26",
    open: () => place.go("updates"),
    section: "statuses",
    // The number counts channels only, yet the tile's section is "statuses", so pausing the
    // statuses pauses the way to the channels from here too.
    count: ({ channel }) => channel,
  },
  {
    id: "assistant",
    title: "ذكاء زورفا",
    hint: "اسأل، اكتب، ترجم",
    Glyph: AssistantGlyph,
    hue: "#b07cff",
    // Opens a section of the settings, not a page of its own.
    open: () => place.openSettings("assistant"),
    section: "ai",
  },
  {
    id: "market",
    title: "متجر التطبيقات",
    hint: "تطبيقات وألعاب",
    Glyph: MarketGlyph,
    hue: "#ff8a3c",
    // Also hands over "home" as the page it is opened from; the market's back button goes to
    // returns.market.
    open: () => place.openFrom("market", "home"),
  },
];
