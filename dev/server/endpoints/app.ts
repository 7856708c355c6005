import type { AccountFeatures, ServerConfig } from "../../../src/core/records";
import type { Dashboard } from "../../../src/state/fresh/fresh";
import type { Endpoints, OpenEndpoints } from "../call";
import { chatsOf, describe, isKnownCall, knownUpTo, memberOf, sees, unreadBy } from "../chats";
import { news } from "../news";
import { appSettings } from "../settings";
import { may } from "../staff";
import type { Chat } from "../state";
import { noticeFor } from "./admin/releases";
import { featuresFor } from "./admin/sections";
import { hasRelay } from "./admin/services";

export const openEndpoints: OpenEndpoints = {
  "GET /config": ({ desk, headers }): ServerConfig => {
    const { features, maintenance, release, minBuild, restart, releaseNotice } = desk.state.settings;
    const app = appSettings(desk.state.settings);
    const notice = releaseNotice ?? noticeFor(desk.state, Number(headers["x-zorv-version"]));
    return { features, app, maintenance, release, minBuild, releaseNotice: notice, restart, serverTime: desk.now() };
  },
};

export const endpoints: Endpoints = {
  "POST /presence": ({ desk, me }) => {
    me.seenAt = Math.max(me.seenAt, desk.now());
  },

  "GET /features": ({ desk, me }): AccountFeatures => ({
    ...featuresFor({ desk, me }),
    adminLab: may({ desk, me }, "lab"),
    role: me.role,
    relayConfigured: hasRelay(desk.state),
  }),

  "GET /dashboard": ({ desk, me }): Dashboard => {
    const waiting = (scope: "dm" | "group" | "channel") =>
      chatsOf(desk.state, me.id, scope).filter((chat) => unreadBy(desk.state, chat, me.id, desk.now()) > 0).length;
    return { unread: { dm: waiting("dm"), group: waiting("group"), channel: waiting("channel") } };
  },

  "GET /activity": ({ desk, me, number }) => {
    const after = number("after");
    const isWanted = (chat: Chat) => memberOf(chat, me.id).mutedUntil <= desk.now();
    const chats = chatsOf(desk.state, me.id, "dm", "group", "channel").filter(isWanted);
    const events = chats.flatMap((chat) =>
      chat.messages
        .filter(({ created_at }) => created_at > Math.max(after, knownUpTo(memberOf(chat, me.id))))
        .filter((message) => message.sender !== me.id && !isKnownCall(message))
        .filter(sees(desk.state, chat, me.id, desk.now()))
        .map((message) => ({ id: message.id, at: message.created_at, text: describe(desk.state, message).text })),
    );
    const others = news(me).filter(({ at }) => at > after);
    return { events: [...events, ...others].sort((one, other) => one.at - other.at).slice(-50) };
  },
};
