/*
 * Draws the open chat as a modal layer and, while the info flag is set in the sheets store, the
 * information about that chat. The chat arrives as a prop; people, groups and features are read
 * from the fresh store. Both halves take their rights from useRights, so they agree on whether the
 * person can be rung. Actions go back to the stores and the shell, and because some answers come
 * after another chat has opened, the information sheet compares its own chat with the shown one
 * before it closes anything.
 */
import { Suspense, useLayoutEffect, useMemo } from "react";
import { chatRef, privateChatId } from "../../core/chatRef";
import { canCall, canMessage, entryPeople, relationOf } from "../../core/people/social";
import type { ChatPrefsPatch } from "../../core/records";
import { useStore } from "../../core/store";
import { quickPrivacyLock } from "../../settings/lock/quickLock";
import { account, fresh, notify, place } from "../../state/app";
import type { OpenChat } from "../../state/place/place";
import { closeSheet, openSheet, sheets } from "../../state/place/sheets";
import { shownChat } from "../../state/place/shownChat";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
import { Layer } from "../../ui/layers";
import { LoadingIndicator } from "../../ui/states";
import { chatBack, chatRemoved } from "../app";
import { ContactInfo, ConversationScreen, GroupInfo } from "../screens";

/** The open chat over everything, with its information sheet. */
export function ChatLayer({ chat }: { chat: OpenChat }) {
  const info = useStore(sheets, ({ info }) => info);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the sheet goes with the chat that it tells of
  useLayoutEffect(() => () => closeSheet("info"), [chat.key]);
  return (
    <>
      <Layer level="chat" scope="chat-layer" modal onEscape={chatBack}>
        <div className="v2-chat-layer">
          <ErrorBoundary key={chat.key} scope="chat" variant="inline" onHome={chatBack}>
            <Suspense fallback={<OpeningChat />}>
              <Conversation chat={chat} />
            </Suspense>
          </ErrorBoundary>
        </div>
      </Layer>
      {info && (
        <Suspense>
          <Information key={chat.key} chat={chat} />
        </Suspense>
      )}
    </>
  );
}

function OpeningChat() {
  return (
    <div className="v2-card">
      <LoadingIndicator label="جارٍ فتح المحادثة…" />
    </div>
  );
}

/** What may be done with a person; until the server has told who is a friend, a kept chat stays open to all of it. */
function useRights(chat: OpenChat) {
  const { social, socialSince } = useStore(fresh, ({ social, socialSince }) => ({ social, socialSince }));
  // Both hooks stand before the return for groups, since React needs the same hooks in the same
  // order at each render.
  const contacts = useMemo(() => entryPeople(social), [social]);
  if (chat.kind === "group") return { relation: "friend" as const, canRing: true, canWrite: true, contacts: undefined };
  const { person } = chat;
  // While socialSince is 0 nothing is known yet, so the relation reads "friend", and canRing and
  // canWrite are both true. Once it is above 0, the social record decides.
  const relation = socialSince > 0 ? relationOf(social, person.id) : "friend";
  return {
    relation,
    canRing: socialSince > 0 ? canCall(social, person) : true,
    canWrite: relation === "friend" || canMessage(social, person.id),
    contacts,
  };
}

function Conversation({ chat }: { chat: OpenChat }) {
  const profile = useStore(account, ({ user }) => user);
  const features = useStore(fresh, ({ features }) => features);
  const { relation, canRing, canWrite, contacts } = useRights(chat);
  return (
    <ConversationScreen
      kind={chat.kind}
      person={chat.person}
      message={chat.message}
      profile={profile}
      features={features}
      reviewContacts={contacts}
      relation={relation}
      canRing={canRing}
      canWrite={canWrite}
      onBack={chatBack}
      onInfo={openInfo}
      onQuickPrivacy={quickPrivacyLock}
      onNavigateVoice={navigate}
      onAnswered={onAnswered}
    />
  );
}

const openInfo = () => openSheet({ info: true });

function navigate(target: string) {
  // An empty target leaves the chat open. Of the others, "settings" and "contacts" have their own
  // pages, and the rest lead to the chat list.
  if (!target) return;
  chatBack();
  // The step through the history comes later, and then finds another page in front.
  place.closeChat();
  if (target === "settings") place.openSettings();
  else if (target === "contacts") place.openPeople();
  else place.openChats();
}

async function onAnswered(answer: "accept" | "reject") {
  // The new relation is loaded before the user is told. A failed load is swallowed, so the notice
  // or the step back still happens.
  await fresh.loadSocial().catch(() => {});
  if (answer === "accept") notify("أصبحتما صديقين.");
  else chatBack();
}

function Information({ chat }: { chat: OpenChat }) {
  const { id: currentUserId } = useStore(account, ({ user }) => user);
  const { features, social } = useStore(fresh, ({ features, social }) => ({ features, social }));
  const { canRing } = useRights(chat);
  const scope = chat.kind;
  // A private chat is filed under an id made from both people's ids, a group under its own id,
  // which chat.person.id holds. The summary and the saved preferences must use the same one.
  const scopeId = scope === "dm" ? privateChatId(currentUserId, chat.person.id) : chat.person.id;
  const summary = useStore(fresh, ({ chats }) => chats[chatRef(scope, scopeId)]);
  /** An answer may come late, when another chat is open. */
  const isShown = () => shownChat.get()?.key === chat.key;
  const common = {
    currentUserId,
    chat: summary,
    onSavePrefs: (patch: ChatPrefsPatch) => fresh.saveChatPrefs(scope, scopeId, patch),
    onClose: () => isShown() && closeSheet("info"),
    onRemoved: () => {
      // Only the step out of the chat depends on what is shown. The lists are loaded again in
      // either case, because the removal has happened even if the user has moved on.
      if (isShown()) chatRemoved();
      // Removing a person changes the social record alone; leaving a group calls for the list of
      // groups as well.
      const loads = scope === "dm" ? [fresh.loadSocial()] : [fresh.loadSocial(), fresh.loadGroups()];
      // allSettled never rejects, so a failed load can't end as an unhandled rejection, nor does
      // it stop the other one.
      void Promise.allSettled(loads);
    },
  };
  if (chat.kind === "dm") return <ContactInfo {...common} person={chat.person} features={features} canRing={canRing} />;
  return (
    <GroupInfo
      {...common}
      person={chat.person}
      friends={social.friends}
      onChanged={() => reloadGroup(chat.person.id)}
    />
  );
}

async function reloadGroup(id: string) {
  try {
    await fresh.loadGroups();
  } catch {
    return; // The old list can't tell whether the group is gone.
  }
  // If the group is no longer in the loaded list, find gives undefined, and that is what the place
  // store is told. This is why a failed load must return before this step.
  place.groupChanged(
    id,
    fresh.get().groups.find((group) => group.id === id),
  );
}
