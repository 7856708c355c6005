/*
 * Shows either the open channel or the list of channels, with an invitation dialog over both when
 * the app was opened with one. The channels store holds what is open, listed, searched and failed;
 * this code watches it while mounted and passes clicks back to it. Just the fold of the forms and
 * whether the invitation was answered are kept locally.
 */
import { Search } from "lucide-react";
import { useEffect, useState } from "react";
import { ChatRow } from "../../chat/list/ChatRow";
import { nameInitial } from "../../core/identity/profile";
import type { AppUser } from "../../core/records";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note, Row, Section } from "../../ui/rows";
import { RowBones } from "../../ui/states";
import { useNetworkBack } from "../../ui/useLoading";
import { channels } from "../app";
import { ChannelForms } from "./ChannelForms";
import type { Channel } from "./createChannels";
import { OpenChannel } from "./OpenChannel";
import "./Channels.css";

interface ChannelsProps {
  profile: AppUser;
  /** the token of an invitation that the app was opened with */
  invitation?: string | undefined;
  /** the invitation has done its work */
  onFollowed?: (() => void) | undefined;
}

export function Channels({ profile, invitation, onFollowed }: ChannelsProps) {
  const isOpen = useStore(channels, ({ open }) => open !== undefined);
  // What watch returns becomes the effect's cleanup, so the watching ends when the page goes. The
  // empty list of dependencies starts it once per mount.
  useEffect(() => channels.watch(), []);
  // Kept here and not in ChannelList, which unmounts while a channel is open: coming back finds
  // the forms as they were left.
  const [isExploring, setExploring] = useState(false);
  return (
    <>
      {isOpen ? <OpenChannel profile={profile} /> : <ChannelList isExploring={isExploring} onExplore={setExploring} />}
      {invitation && <Invitation key={invitation} token={invitation} onDone={onFollowed} />}
    </>
  );
}

/** Any page in the world can lead its visitor here: nobody follows a channel by a link alone. */
function Invitation({ token, onDone }: { token: string; onDone: (() => void) | undefined }) {
  // The parent gives the token as key, so another invitation mounts afresh and asks again even if
  // the one before was answered.
  const busy = useStore(channels, ({ busy }) => busy);
  const [isAsked, setAsked] = useState(true);
  const follow = async () => {
    // The dialog goes before the request starts, so a second click cannot send it twice. Then
    // onDone runs if accept gives a truthy result. Closing or cancelling calls onDone as well,
    // without following.
    setAsked(false);
    if (await channels.accept(token)) onDone?.();
  };
  if (!isAsked) return null;
  return (
    <Dialog title="متابعة القناة؟" onClose={() => onDone?.()}>
      <Actions>
        <Pill kind="main" disabled={busy} onClick={follow}>
          متابعة
        </Pill>
        <Pill onClick={() => onDone?.()}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}

interface ChannelListProps {
  isExploring: boolean;
  onExplore(isExploring: boolean): void;
}

function ChannelList({ isExploring, onExplore }: ChannelListProps) {
  // isKnown tells an empty list from one that has not come yet. Unknown without an error draws
  // three placeholder rows; unknown with an error draws the note alone; known and empty draws the
  // hint to create or join. A known list with entries stays visible below an error.
  const { channels: listed, isKnown, query, error } = useStore(channels);
  // After a failure the return of the network repeats the search with the current query, so a
  // filtered list stays filtered.
  useNetworkBack(() => channels.search(query), error !== "");
  // Clears a search on folding, because the search field goes away with the forms.
  const fold = () => {
    // Nobody would know any more why so few are listed.
    if (query) channels.search("");
    onExplore(!isExploring);
  };
  return (
    <>
      <Section title="القنوات">
        {error && <Note tone="error">{error}</Note>}
        {isKnown && listed.length === 0 && <Note>لا توجد قنوات بعد. أنشئ قناة أو انضم برابط دعوة.</Note>}
        {(listed.length > 0 || !(isKnown || error)) && (
          <div className="zv-list zv-channels">
            {isKnown ? (
              listed.map((channel) => <ChannelRow key={channel.id} channel={channel} />)
            ) : (
              <RowBones rows={3} />
            )}
          </div>
        )}
      </Section>
      <Row icon={<Search />} title="استكشاف القنوات والانضمام وإنشاء قناة" expanded={isExploring} onClick={fold} />
      {isExploring && <ChannelForms />}
    </>
  );
}

// not translated: a letter where no name is
const NO_INITIAL = "ق";

/**
 * The subtitle joins count and visibility: 12 followers of a private channel give "12 متابع ·
 * خاصة". The tag at the end stands on channels where the viewer has no role, and a click opens the
 * channel in the store, which makes Channels swap the list for it.
 */
function ChannelRow({ channel }: { channel: Channel }) {
  const { name, followerCount, visibility, unread, role } = channel;
  return (
    <ChatRow
      avatar={
        <span className="v2-avatar zv-channel-face" {...noI18n(true)}>
          {nameInitial(name, NO_INITIAL)}
        </span>
      }
      title={name}
      subtitle={`${followerCount} متابع · ${visibility === "private" ? "خاصة" : "عامة"}`}
      label
      unread={unread}
      trailing={!role && <em className="zv-chat-tag">متابعة</em>}
      onClick={() => channels.open(channel)}
    />
  );
}
