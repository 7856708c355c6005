/*
 * Runs groups from creation to deletion: who gets in, what members may do, and who owns the group.
 * Apart from create and join, the POST calls fetch their group through groupOf(), allowedGroupOf()
 * or ownGroupOf(), which refuse before anything changes. Ownership is written down twice, in
 * group.owner and as the member's role "owner", and the two must change together. Members hear of
 * changes through tellMembers(), which reaches whoever is in the member map at that moment, so its
 * place among the steps matters.
 */
import type { GroupChat } from "../../../src/core/records";
import { type Call, type Desk, type Endpoints, newToken, refuse, type Sentence, siteOf } from "../call";
import { chatsOf, enter, memberOf } from "../chats";
import { accountOf, areFriends, personCard } from "../people";
import { type Chat, type GroupDetails, type Member, newChat, newMember } from "../state";

const PAGE = 50;
/**
 * Counts everyone, the owner included.
 */
const MAX_MEMBERS = 256;

interface Group extends Chat {
  group: GroupDetails;
}

/**
 * Lets TypeScript treat the chat as a Group afterwards, so `group` needs no further checks.
 */
const isGroup = (chat: Chat): chat is Group => chat.group !== undefined;

/** A group outlives its owner: an admin takes over, or else whoever joined first. */
export function forget({ state }: Desk, account: string): void {
  // Passes on ownership only: the account's own entry among the members isn't removed here.
  for (const chat of chatsOf(state, account, "group").filter(isGroup)) {
    if (chat.group.owner !== account) continue;
    const others = [...chat.members].filter(([id]) => id !== account);
    // A Map keeps the order of insertion, so others[0] is whoever joined first. With owner A, then
    // member B, then admin C, C inherits; if C were a plain member, B would. With nobody left, the
    // empty array leaves both names undefined and the group is deleted.
    const [heir, member] = others.find(([, { role }]) => role === "admin") ?? others[0] ?? [];
    if (!heir || !member) state.chats.delete(`group:${chat.id}`);
    else {
      member.role = "owner";
      chat.group.owner = heir;
    }
  }
}

function groupOf({ desk, me, text }: Call): Group {
  const chat = desk.state.chats.get(`group:${text("id")}`);
  // Outsiders get the same answer as for a group that doesn't exist.
  if (!chat || !isGroup(chat) || !chat.members.has(me.id)) return refuse(404, "هذه المجموعة غير موجودة.", "not-found");
  return chat;
}

/** The group, if its member may do what "all" or only "admins" may. */
function allowedGroupOf(call: Call, right?: "edit" | "add"): Group {
  const chat = groupOf(call);
  // Without a right, as for invitations, permissions and removals, isOpen is undefined and plain
  // members are refused.
  const isOpen = right && chat.group[right] === "all";
  if (!isOpen && memberOf(chat, call.me.id).role === "member") refuse(403, "هذا متاح للمشرفين فقط.", "forbidden");
  return chat;
}

function ownGroupOf(call: Call): Group {
  const chat = groupOf(call);
  return chat.group.owner === call.me.id ? chat : refuse(403, "هذا متاح لمالك المجموعة فقط.", "forbidden");
}

function listed({ me }: Call, { id, members, group }: Group): GroupChat {
  const { name, description, owner, avatarId } = group;
  const role = members.get(me.id)?.role;
  return { id, name, description, owner, role, memberCount: members.size, avatarId: avatarId ?? undefined };
}

function details({ desk, me }: Call, chat: Group, offset: number) {
  // Whatever isn't picked out by name travels on in `rest` to the client, so a new secret field in
  // the group's details must be taken out too.
  const { send, edit, add, avatarId, createdAt, ...rest } = chat.group;
  const ids = [...chat.members.keys()];
  // Pages follow the order of joining. With 120 members, offset 100 gives the last 20: hasMore is
  // false, since 150 isn't below 120, and nextOffset is 120.
  const members = ids.slice(offset, offset + PAGE).map((id) => {
    return { ...personCard(desk, accountOf(desk.state, id)), groupRole: memberOf(chat, id).role };
  });
  const rights = { perm_send: send, perm_edit: edit, perm_add: add };
  // Whoever has the invitation can join, so it's dropped from the answer; admins get it from the
  // invite call.
  const { invitation: _, ...shown } = rest;
  const role = memberOf(chat, me.id).role;
  return {
    group: { id: chat.id, ...shown, ...rights, role, avatar_id: avatarId, avatarId, created_at: createdAt },
    members,
    hasMore: offset + PAGE < ids.length,
    nextOffset: offset + members.length,
    memberCount: ids.length,
  };
}

/** Somebody else in the group, who isn't its owner. */
function otherMemberOf({ me, text }: Call, chat: Group): Member {
  const target = memberOf(chat, text("target"));
  // Changing the owner's role here would leave group.owner pointing at somebody without the role.
  // Ownership moves through transfer-owner instead.
  return target.role === "owner" || text("target") === me.id
    ? refuse(403, "لا يمكنك تغيير دور هذا العضو.", "forbidden")
    : target;
}

/**
 * A long name is cut to 60 characters; only a blank one is refused.
 */
const nameOf = ({ text }: Call) => text("name").trim().slice(0, 60) || refuse(400, "اكتب اسم المجموعة.", "bad-name");

/** Groups have no frame of their own on the live socket; after this one, members read chat and lists again. */
const tellMembers = ({ desk, me }: Call, { members, id }: Chat) =>
  desk.tell(members.keys(), { t: "message", scope: "group", scopeId: id, from: me.id });

export const endpoints: Endpoints = {
  "GET /groups": (call) => {
    if (call.text("id")) return details(call, groupOf(call), call.number("offset"));
    const groups = chatsOf(call.desk.state, call.me.id, "group").filter(isGroup);
    return { groups: groups.map((chat) => listed(call, chat)) };
  },

  "POST /groups create": (call) => {
    const { desk, me } = call;
    const name = nameOf(call);
    // The creator is entered as owner in both places from the start: in the member map and in
    // group.owner.
    const chat: Group = {
      ...newChat("group", desk.newId(), new Map([[me.id, newMember("owner")]])),
      group: {
        name,
        description: "",
        owner: me.id,
        avatarId: null,
        createdAt: desk.now(),
        send: "all",
        edit: "admins",
        add: "admins",
        invitation: newToken(call.desk),
      },
    };
    desk.state.chats.set(`group:${chat.id}`, chat);
    return { group: listed(call, chat) };
  },

  "POST /groups join": (call) => {
    const groups = [...call.desk.state.chats.values()].filter(isGroup);
    const chat = groups.find(({ group }) => group.invitation === call.text("token"));
    if (!chat) return refuse(404, "رابط الدعوة غير صالح أو انتهى.", "not-found");
    if (chat.members.size >= MAX_MEMBERS) refuse(409, "المجموعة ممتلئة.", "full");
    // Whoever is already in isn't entered again, so following the link twice leaves their role as
    // it was.
    if (!chat.members.has(call.me.id)) enter(chat, call.me.id);
    tellMembers(call, chat);
    return { group: listed(call, chat) };
  },

  "POST /groups invite": (call) => {
    const { invitation } = allowedGroupOf(call).group;
    // The link stays the same until someone is removed, which makes a new token.
    return { url: `${siteOf(call)}/?group=${invitation}` };
  },

  "POST /groups permissions": (call) => {
    const chat = allowedGroupOf(call);
    // All three rights are written each time: one that isn't sent as "all" becomes "admins", so
    // clients must send the full set.
    for (const right of ["send", "edit", "add"] as const)
      chat.group[right] = call.text(right) === "all" ? "all" : "admins";
    tellMembers(call, chat);
  },

  "POST /groups edit": (call) => {
    const chat = allowedGroupOf(call, "edit");
    const { state } = call.desk;
    const avatarId = call.field("avatarId");
    // The picture must have been uploaded for this very group: its target has the form that the
    // upload call gives to files for a group.
    const isPicture = typeof avatarId === "string" && state.files.get(avatarId)?.target === `group:${chat.id}`;
    if (avatarId && !isPicture) refuse(400, "الصورة غير موجودة. ارفعها من جديد.", "bad-file");
    // nameOf() refuses a blank name before the assignment happens, so the group isn't left half
    // changed.
    Object.assign(chat.group, { name: nameOf(call), description: call.text("description").slice(0, 500) });
    // Null takes the picture away, while a request without the field leaves it as it is.
    if (avatarId === null || isPicture) chat.group.avatarId = avatarId;
    tellMembers(call, chat);
  },

  "POST /groups add-members": (call) => {
    const chat = allowedGroupOf(call, "add");
    // Accepts one id or a list: "a" becomes ["a"], and ["a", 5] loses the 5.
    const ids = [call.field("members")].flat().filter((id) => typeof id === "string");
    const isStranger = (id: string) => !areFriends(call.desk.state, call.me.id, id);
    // The set drops repeated ids and the filter drops present members, so the size check below
    // counts real newcomers.
    const added = new Set(ids.filter((id) => !chat.members.has(id)));
    // All or nothing: a single stranger refuses the whole request, and nobody is entered before
    // both checks pass.
    if ([...added].some(isStranger)) refuse(403, "تستطيع إضافة أصدقائك فقط.", "not-friends");
    // With 250 members, six more still fit and seven don't.
    if (chat.members.size + added.size > MAX_MEMBERS) refuse(409, "المجموعة ممتلئة.", "full");
    for (const id of added) enter(chat, id);
    tellMembers(call, chat);
  },

  "POST /groups member-role": (call) => {
    const chat = ownGroupOf(call);
    // This writes to the member record inside the group. Any role other than "admin" makes a plain
    // member.
    otherMemberOf(call, chat).role = call.text("role") === "admin" ? "admin" : "member";
    tellMembers(call, chat);
  },

  "POST /groups transfer-owner": (call) => {
    const chat = ownGroupOf(call);
    // otherMemberOf() refuses before the first write. The three writes then belong together: new
    // owner, old owner as admin, and group.owner.
    otherMemberOf(call, chat).role = "owner";
    memberOf(chat, call.me.id).role = "admin";
    chat.group.owner = call.text("target");
    tellMembers(call, chat);
  },

  "POST /groups remove-member": (call) => {
    const chat = allowedGroupOf(call);
    const target = chat.members.get(call.text("target"));
    // Another admin was faster.
    if (!target) return;
    // Admins can remove plain members, and the owner can remove admins too. An admin can't remove
    // themselves here; they use leave.
    const isAbove = target.role === "owner" || (target.role === "admin" && chat.group.owner !== call.me.id);
    if (isAbove) refuse(403, "لا يمكنك إخراج هذا العضو.", "forbidden");
    // Told before the removal, so that the removed person gets the frame as well.
    tellMembers(call, chat);
    chat.members.delete(call.text("target"));
    // The link that they came by would let them in again.
    chat.group.invitation = newToken(call.desk);
  },

  "POST /groups leave": (call) => {
    const chat = groupOf(call);
    // Otherwise group.owner would name somebody who is no longer a member.
    if (chat.group.owner === call.me.id) refuse(409, "انقل ملكية المجموعة قبل مغادرتها.", "owner");
    // Sent first, so it also reaches the one who leaves.
    tellMembers(call, chat);
    chat.members.delete(call.me.id);
  },

  "POST /groups delete": (call) => {
    const chat = ownGroupOf(call);
    tellMembers(call, chat);
    call.desk.state.chats.delete(`group:${chat.id}`);
  },
};

export const sentences: Sentence[] = [
  [
    "الصورة غير موجودة. ارفعها من جديد.",
    "The photo is missing. Upload it again.",
    "Fotoğraf bulunamadı. Yeniden yükle.",
  ],
  ["تستطيع إضافة أصدقائك فقط.", "You can only add your friends.", "Yalnızca arkadaşlarını ekleyebilirsin."],
  ["لا يمكنك تغيير دور هذا العضو.", "You can't change this member's role.", "Bu üyenin rolünü değiştiremezsin."],
  ["اكتب اسم المجموعة.", "Enter the group's name.", "Grubun adını yaz."],
  ["المجموعة ممتلئة.", "The group is full.", "Grup dolu."],
  [
    "انقل ملكية المجموعة قبل مغادرتها.",
    "Give the group to someone else before you leave.",
    "Ayrılmadan önce grubu başka birine devret.",
  ],
  [
    "رابط الدعوة غير صالح أو انتهى.",
    "This invite link isn't valid or has expired.",
    "Bu davet bağlantısı geçersiz veya süresi dolmuş.",
  ],
  ["لا يمكنك إخراج هذا العضو.", "You can't remove this member.", "Bu üyeyi çıkaramazsın."],
  ["هذا متاح لمالك المجموعة فقط.", "Only the group's owner can do this.", "Bunu yalnızca grubun sahibi yapabilir."],
  ["هذه المجموعة غير موجودة.", "This group doesn't exist.", "Böyle bir grup yok."],
];
