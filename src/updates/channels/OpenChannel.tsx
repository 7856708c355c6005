/*
 * Draws the channel held in the channels store and hands its buttons to that store's methods. A
 * pressed row changes nothing here: the store does the work, and its new open, busy and error come
 * back through useStore. The role decides between posting and reading, both in the header and in
 * the conversation. Going back closes the channel in the store, after which this renders nothing.
 */
import { Bell, BellOff, Info, Link } from "lucide-react";
import { useState } from "react";
import { Conversation } from "../../chat/conversation/Conversation";
import type { AppUser } from "../../core/records";
import { useStore } from "../../core/store";
import { useBackAction } from "../../ui/back";
import { PageHeader } from "../../ui/bars";
import { IconButton } from "../../ui/buttons";
import { useStepBack } from "../../ui/layers";
import { Group, Note, Panel, Row } from "../../ui/rows";
import { channels } from "../app";
import { ChannelInfo } from "./ChannelInfo";
import { mayPost } from "./createChannels";

/** One channel: its posts, and over them what its reader or its team can do. */
export function OpenChannel({ profile }: { profile: AppUser }) {
  const { open, busy, error } = useStore(channels, ({ open, busy, error }) => ({ open, busy, error }));
  const [isInfoOpen, setInfoOpen] = useState(false);
  useBackAction(channels.close);
  useStepBack(true, channels.close);
  // The hooks above have to run on every render, so this way out comes after them.
  if (!open) return null;
  // Just after a followed channel is opened, admins is still empty; the store fills it when the
  // server has answered.
  const { channel, admins } = open;
  const { name, followerCount, notifications } = channel;
  // True for "owner" and "admin"; with any other role the invitation row is absent and the
  // conversation closed.
  const posts = mayPost(channel);
  return (
    <>
      <PageHeader
        raw
        title={<bdi dir="auto">{name}</bdi>}
        subtitle={`${followerCount} متابع · ${posts ? "يمكنك النشر" : "للقراءة؛ النشر للمشرفين"}`}
        end={<IconButton icon={<Info />} label="معلومات القناة" onClick={() => setInfoOpen(true)} />}
      />
      {error && <Note tone="error">{error}</Note>}
      <Group>
        <Row
          icon={notifications ? <Bell /> : <BellOff />}
          title="تنبيهات المنشورات"
          checked={notifications}
          disabled={busy}
          onClick={channels.toggleNotifications}
        />
        {posts && <Row icon={<Link />} title="دعوة جديدة" chevron={false} disabled={busy} onClick={channels.invite} />}
      </Group>
      <Panel className="zv-feed">
        <Conversation
          // Whoever may suddenly post, or no longer, begins anew.
          key={`${channel.id} ${channel.role}`}
          scope="channel"
          scopeId={channel.id}
          profile={profile}
          canModerate={posts}
          closed={!posts}
          closedMessage="أنت تتابع هذه القناة. النشر متاح للمالك والمشرفين فقط."
        />
      </Panel>
      {isInfoOpen && <ChannelInfo channel={channel} admins={admins} onClose={() => setInfoOpen(false)} />}
    </>
  );
}
