/*
 * Runs channels, which are chats of the scope "channel" with a name, a description, a visibility
 * and a token kept beside them in `channels`. Rights come from the role of a member: most routes
 * first get their chat through `channelOf`, or through `channelOfStaff` where a role is required,
 * and both refuse instead of returning nothing. Private channels can be found only by those who
 * follow them, so an invitation with the token is the way in. Chats are stored under "channel:"
 * and their id, and lookups rely on that prefix.
 */
import { searchText } from "../../../src/core/searchText";
import { type Call, type Desk, type Endpoints, newToken, refuse, type Sentence, siteOf } from "../call";
import { enter, unreadBy } from "../chats";
import type { Town } from "../families";
import { accountOf, findPerson } from "../people";
import { idOf } from "../seed/people";
import type { Line } from "../seed/talks";
import { writeTalk } from "../seed/write";
import { type Chat, newChat, newMember, records, type State } from "../state";

/**
 * In minutes, the unit of the times in `start`, and not in milliseconds.
 */
const DAY = 24 * 60;
const MAX_FOUND = 30;
/**
 * The latest time that a Date can hold. It stands for muting without an end, while 0 means not
 * muted.
 */
const MUTED_FOREVER = 8.64e15;

/**
 * Stored by chat object and not by id, so it goes with the chat and has no list of its own to
 * clean up.
 */
interface Channel {
  name: string;
  description: string;
  visibility: "private" | "public";
  /** 48 hexadecimal digits */
  token: string;
}

/** What a channel has beside the chat that it is. Its owner and admins write, all others follow. */
const channels = records<Chat, Channel>(() => ({ name: "", description: "", visibility: "private", token: "" }));

/**
 * A new array on each call, which lets `forget` delete chats while it loops.
 */
const allChannels = (state: State) => [...state.chats.values()].filter(({ scope }) => scope === "channel");

interface Start extends Omit<Channel, "token"> {
  id: string;
  /** the owner first */
  staff: string[];
  followers: string[];
  /**
   * By username, how many of the posts that person hasn't read yet.
   */
  unread: Record<string, number>;
  posts: Line[];
}

const start: Start[] = [
  {
    id: "channel-city",
    name: "أخبار المدينة",
    description: "ما يهمّك من الكورنيش إلى الجبل، مرة في اليوم.",
    visibility: "public",
    staff: ["layla", "omar"],
    followers: ["sara", "ahmad", "heba", "yazan", "souad"],
    unread: { sara: 2, heba: 3 },
    posts: [
      ["layla", 6 * DAY, "أهلاً بكم في القناة 👋"],
      ["omar", 3 * DAY, "انقطاع المياه عن حي الزراعة غداً من التاسعة حتى الثالثة."],
      ["layla", DAY + 200, "مهرجان الياسمين يبدأ الجمعة. الدخول مجاني: https://news.example.com/jasmine"],
      ["layla", 260, "المدينة من الشرفة الليلة 🌙", { file: "view-city", reactions: { ahmad: "😍", heba: "❤️" } }],
      ["omar", 95, "الطريق الساحلي مفتوح من جديد."],
    ],
  },
  {
    id: "channel-zorva",
    name: "زورفا",
    description: "الجديد في التطبيق، من الفريق مباشرة.",
    visibility: "public",
    staff: ["zaid"],
    followers: ["omar", "maher", "tariq"],
    unread: {},
    posts: [
      ["zaid", 9 * DAY, "الغرف الصوتية وصلت. افتح غرفة وادعُ أصدقاءك."],
      ["zaid", 2 * DAY, "أصلحنا تأخر الإشعارات على بعض الهواتف. حدّث التطبيق."],
    ],
  },
  {
    id: "channel-sketches",
    name: "دفتر سارة",
    description: "رسومات صغيرة قبل النوم.",
    visibility: "private",
    staff: ["sara", "ahmad"],
    followers: ["layla", "heba"],
    unread: { layla: 1 },
    posts: [
      ["sara", 4 * DAY, "البحيرة من الذاكرة", { file: "view-lake" }],
      ["sara", DAY, "وهذه للورد 🌼", { file: "view-flowers", reactions: { layla: "🌼" } }],
    ],
  },
];

/**
 * Builds the sample channels. Usernames are turned into ids here, and the first of `staff` becomes
 * the owner, the rest of them admins.
 */
export function seed(town: Town): void {
  for (const { id, name, description, visibility, staff, followers, unread, posts } of start) {
    const role = (who: string) => (who === staff[0] ? "owner" : staff.includes(who) ? "admin" : "member");
    const members = [...staff, ...followers].map((who) => [idOf(who), newMember(role(who))] as const);
    const chat = newChat("channel", id, new Map(members));
    writeTalk(chat, { lines: posts, unread }, town);
    Object.assign(channels(chat), { name, description, visibility, token: newToken(town) });
    // The same key that `channelOf` builds from the id in a request.
    town.state.chats.set(`channel:${id}`, chat);
  }
}

/**
 * Deletes the channels that this account owns, for everybody who follows them, since no other role
 * could manage or delete them. Being a follower or an admin elsewhere is not dealt with here.
 */
export function forget({ state }: Desk, account: string): void {
  for (const chat of allChannels(state))
    if (chat.members.get(account)?.role === "owner") state.chats.delete(`channel:${chat.id}`);
}

/**
 * A channel as this person sees it. Who doesn't follow it gets an empty role, nothing unread and
 * notifications off.
 */
function listed({ desk, me }: Call, chat: Chat) {
  const { name, description, visibility } = channels(chat);
  const mine = chat.members.get(me.id);
  // The owner isn't counted as a follower but admins are: "channel-city" has 2 staff and 5
  // followers and shows 6.
  return {
    id: chat.id,
    name,
    description,
    visibility,
    followerCount: chat.members.size - 1,
    role: mine?.role ?? "",
    unread: mine ? unreadBy(desk.state, chat, me.id, desk.now()) : 0,
    notifications: mine?.mutedUntil === 0,
  };
}

/** A channel that the person follows, or could. */
function channelOf({ desk, me, text }: Call): Chat {
  const chat = desk.state.chats.get(`channel:${text("id")}`);
  const isKnown = chat && (chat.members.has(me.id) || channels(chat).visibility === "public");
  // A private channel gets the same answer as one that doesn't exist, so that strangers can't
  // learn of it.
  return isKnown ? chat : refuse(404, "هذه القناة غير موجودة.", "not-found");
}

/**
 * The channel of the request if the person has one of these roles in it. Who can't see the channel
 * gets 404 from `channelOf` before the role is looked at.
 */
function channelOfStaff(call: Call, ...roles: string[]): Chat {
  const chat = channelOf(call);
  const role = chat.members.get(call.me.id)?.role ?? "";
  return roles.includes(role) ? chat : refuse(403, "هذا متاح لفريق القناة فقط.", "forbidden");
}

export const endpoints: Endpoints = {
  "GET /channels": (call) => {
    const { desk, me, text } = call;
    // With an id the answer is one channel and its team; without one it is a list.
    if (text("id")) {
      const chat = channelOf(call);
      const staff = [...chat.members].filter(([, { role }]) => role !== "member");
      const admins = staff.map(([id, { role }]) => ({ id, name: accountOf(desk.state, id).name, role }));
      return { channel: listed(call, chat), admins };
    }
    const query = searchText(text("q"));
    const found = allChannels(desk.state).filter((chat) => {
      const { name, visibility } = channels(chat);
      const isFollowed = chat.members.has(me.id);
      // A search covers the channels that the person follows and all public ones. Without a query
      // only the followed ones are listed, so public channels have to be searched for. Name and
      // query both go through `searchText`, as they must to be comparable.
      return query ? (isFollowed || visibility === "public") && searchText(name).includes(query) : isFollowed;
    });
    const newest = (chat: Chat) => chat.messages.at(-1)?.created_at ?? 0;
    // Has to come before the cut to 30, so that the channels with the latest posts stay. One
    // without posts counts as 0 and goes last.
    found.sort((one, other) => newest(other) - newest(one));
    return { channels: found.slice(0, MAX_FOUND).map((chat) => listed(call, chat)) };
  },

  "POST /channels create": ({ desk, me, text }) => {
    const name = text("name").trim();
    // Measured after trimming, so spaces can't make up the length. A name that is too long is
    // refused, whereas a long description is cut to 500.
    if (name.length < 2 || name.length > 60) refuse(400, "اكتب اسماً للقناة من حرفين إلى ٦٠ حرفاً.", "bad-name");
    const chat = newChat("channel", desk.newId(), new Map([[me.id, newMember("owner")]]));
    // Anything but "public" gives a private channel, so a missing or misspelt value doesn't expose
    // it.
    const visibility = text("visibility") === "public" ? "public" : "private";
    const description = text("description").trim().slice(0, 500);
    Object.assign(channels(chat), { name, description, visibility, token: newToken(desk) });
    desk.state.chats.set(`channel:${chat.id}`, chat);
    return { id: chat.id };
  },

  /** With an invitation any channel, without one a public one. */
  "POST /channels follow": (call) => {
    const { desk, me, text } = call;
    const invited = allChannels(desk.state).find((chat) => channels(chat).token === text("token"));
    // A wrong token is an error of its own and doesn't fall back to the id.
    if (text("token") && !invited) refuse(404, "رابط القناة غير صالح أو انتهى.", "not-found");
    // The token opens private channels too. Without it, `channelOf` lets through public ones and
    // those already followed.
    const chat = invited ?? channelOf(call);
    // Following twice changes nothing, so an owner or admin who opens an invitation keeps their
    // role.
    if (!chat.members.has(me.id)) enter(chat, me.id);
    return { id: chat.id };
  },

  "POST /channels unfollow": (call) => {
    const chat = channelOf(call);
    // Inviting aside, the team's routes need an owner, and no route hands that role on.
    if (chat.members.get(call.me.id)?.role === "owner") refuse(409, "لا يغادر المالك قناته. احذفها.", "owner");
    chat.members.delete(call.me.id);
  },

  "POST /channels notifications": (call) => {
    const mine = channelOf(call).members.get(call.me.id) ?? refuse(409, "تابع القناة أولاً.", "not-following");
    // Kept with the membership, so it applies to this person alone and is gone once they unfollow.
    mine.mutedUntil = call.field("enabled") === true ? 0 : MUTED_FOREVER;
  },

  "POST /channels invite": (call) => {
    const chat = channelOfStaff(call, "owner", "admin");
    // The token is made once with the channel and no route changes it, so each invitation gives
    // the same link and earlier ones keep working.
    return { url: `${siteOf(call)}/?channel=${channels(chat).token}` };
  },

  "POST /channels admin": (call) => {
    const chat = channelOfStaff(call, "owner");
    const username = call.text("username").trim().replace(/^@/, "").toLowerCase();
    const member = chat.members.get(findPerson(call.desk.state, username)?.id ?? "");
    // Unknown people and people who don't follow get the same answer. An admin therefore has to
    // follow the channel first.
    if (!member) return refuse(404, "لا يتابع هذا الشخص القناة.", "not-following");
    // Without this, the owner could turn themselves into an admin or member and leave the channel
    // with no owner.
    if (member.role === "owner") refuse(409, "أنت مالك القناة.", "owner");
    member.role = call.field("enabled") === true ? "admin" : "member";
  },

  "POST /channels delete": (call) => {
    const chat = channelOfStaff(call, "owner");
    // Takes the posts and all memberships with it, as both are held in the chat.
    call.desk.state.chats.delete(`channel:${chat.id}`);
  },
};

export const sentences: Sentence[] = [
  [
    "اكتب اسماً للقناة من حرفين إلى ٦٠ حرفاً.",
    "Give the channel a name of 2 to 60 letters.",
    "Kanala 2 ile 60 harf arasında bir ad ver.",
  ],
  ["أنت مالك القناة.", "You own this channel.", "Bu kanalın sahibi sensin."],
  ["تابع القناة أولاً.", "Follow the channel first.", "Önce kanalı takip et."],
  [
    "رابط القناة غير صالح أو انتهى.",
    "This channel link isn't valid or has expired.",
    "Bu kanal bağlantısı geçersiz veya süresi dolmuş.",
  ],
  [
    "لا يغادر المالك قناته. احذفها.",
    "An owner can't leave the channel. Delete it instead.",
    "Sahip kanaldan ayrılamaz. Kanalı silebilirsin.",
  ],
  ["لا يتابع هذا الشخص القناة.", "This person doesn't follow the channel.", "Bu kişi kanalı takip etmiyor."],
  ["هذا متاح لفريق القناة فقط.", "Only the channel's team can do this.", "Bunu yalnızca kanal ekibi yapabilir."],
  ["هذه القناة غير موجودة.", "This channel doesn't exist.", "Böyle bir kanal yok."],
];
