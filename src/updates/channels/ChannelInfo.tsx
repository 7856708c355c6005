/*
 * Shows a channel's details and publishing team in a dialog and offers the way out of it. The
 * viewer's role steers everything: an owner also gets the form for admins, and the last button
 * deletes the channel instead of unfollowing it. That button just opens a second dialog, where the
 * confirmed click calls channels.leave. The forms report their errors in place through useForm and
 * share the busy state.
 */
import { LogOut, Trash2 } from "lucide-react";
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions, Field } from "../../ui/fields";
import { FlatGroup, Note, Row, SubHeading } from "../../ui/rows";
import { channels } from "../app";
import type { Channel, ChannelAdmin } from "./createChannels";
import { useBusy, useForm } from "./useForm";
import "../../ui/profile.css";

interface ChannelInfoProps {
  channel: Channel;
  admins: ChannelAdmin[];
  onClose(): void;
}

/** What a channel is about and who posts in it. Who follows it is nobody's business. */
export function ChannelInfo({ channel, admins, onClose }: ChannelInfoProps) {
  // An empty description is replaced by a fixed sentence, which may be translated. That is why
  // noI18n covers both texts when a description exists, but the title alone when the fallback
  // stands there.
  const { name, description, followerCount, role } = channel;
  const [isLeaving, setLeaving] = useState(false);
  // One flag picks the admin form, the icon and the words. Both cases end in the same
  // channels.leave call, so the wording here has to agree with what that does for the role.
  const isOwner = role === "owner";
  return (
    <Dialog title="معلومات القناة" onClose={onClose}>
      <FlatGroup>
        <Row
          title={name}
          titleDir="auto"
          hint={description || "لا يوجد وصف."}
          hintDir="auto"
          noI18n={description ? "text" : "title"}
        />
        <Row title="المتابعون" hint="هويات المتابعين محمية." value={followerCount} />
      </FlatGroup>
      <SubHeading>فريق النشر</SubHeading>
      <FlatGroup>
        {admins.map((admin) => (
          <Row
            key={admin.id}
            title={admin.name}
            titleDir="auto"
            noI18n="title"
            trailing={
              admin.role === "owner" ? (
                <span className="zv-role zv-lean">المالك</span>
              ) : (
                <span className="zv-role zv-lean is-second">مشرف</span>
              )
            }
          />
        ))}
      </FlatGroup>
      {isOwner && <AdminForm />}
      <Pill
        kind="danger"
        className="zv-channel-leave"
        icon={isOwner ? <Trash2 /> : <LogOut />}
        onClick={() => setLeaving(true)}
      >
        {isOwner ? "حذف القناة" : "إلغاء المتابعة"}
      </Pill>
      {isLeaving && <LeaveDialog isOwner={isOwner} onClose={() => setLeaving(false)} />}
    </Dialog>
  );
}

/**
 * One form both appoints and withdraws: a run without an argument means true and appoints, while
 * run(false) withdraws. The second button starts from its own click, which the field's required
 * rule does not hold back, so it checks for itself that the name is more than spaces.
 */
function AdminForm() {
  const [username, setUsername] = useState("");
  const busy = useBusy();
  const { error, run, submit } = useForm<boolean>(async (isAdmin = true) => {
    const error = await channels.setAdmin(username, isAdmin);
    // A falsy result means success and empties the field for the next name. After an error the
    // name stays, so it can be corrected.
    if (!error) setUsername("");
    return error;
  });
  return (
    <form className="zv-channel-form" onSubmit={submit}>
      <Field
        label="تعيين مشرف من متابعي القناة"
        dir="ltr"
        placeholder="username"
        autoCapitalize="none"
        autoComplete="off"
        spellCheck={false}
        required
        value={username}
        onChange={(event) => setUsername(event.target.value)}
      />
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="main" type="submit" disabled={busy}>
          تعيين مشرف
        </Pill>
        <Pill kind="danger" disabled={busy || !username.trim()} onClick={() => run(false)}>
          سحب الإشراف
        </Pill>
      </Actions>
    </form>
  );
}

/**
 * Asks once more before the channel is left or deleted; the title tells an owner that the posts go
 * for everyone.
 */
function LeaveDialog({ isOwner, onClose }: { isOwner: boolean; onClose(): void }) {
  const busy = useBusy();
  // The method is handed over by itself, so it must work without its object as this. The button
  // calls run inside an arrow function, which keeps the click event from becoming its argument.
  const { error, run } = useForm(channels.leave);
  return (
    <Dialog title={isOwner ? "حذف القناة ومنشوراتها للجميع؟" : "إلغاء متابعة القناة؟"} onClose={onClose}>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={() => run()}>
          {isOwner ? "حذف القناة" : "إلغاء المتابعة"}
        </Pill>
        <Pill onClick={onClose}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}
