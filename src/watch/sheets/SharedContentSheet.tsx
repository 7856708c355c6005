/*
 * Offers what can be done with content that another app handed over. The payload is first reduced
 * to one link, or null, and a list of playable files; that pair decides between a note that
 * nothing fits, the rows of actions, and the choice of a friend. The work itself is left to the
 * callbacks, while the sheet tells how saving and sending ended. Both close it after their promise
 * resolves, so a failure leaves it open for another try.
 */
import { Heart, ListPlus, Play, Send, UsersRound } from "lucide-react";
import { useMemo, useState } from "react";
import { errorText } from "../../core/errors/text";
import type { Person, SharedContent } from "../../core/records";
import type { Notify } from "../../state/actions";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { itemTitle, type WatchMediaItem } from "../items/item";
import { sharedFiles, sharedLink } from "./shared";
import "./SharedContentSheet.css";

interface SharedContentSheetProps {
  payload: SharedContent;
  friends: readonly Person[];
  /** signed in to an account of the server */
  linked: boolean;
  onClose(): void;
  /**
   * The address is null when just files came. Link and files can also arrive together, and then
   * the receiver has to choose.
   */
  onWatch(what: { address: string | null; files: readonly WatchMediaItem[] }): void;
  /**
   * No row closes the sheet after this call or after onWatch, so whoever handles them takes it
   * away.
   */
  onWatchWithFriends(link: string): void;
  /**
   * A rejected promise is how a failure gets here: its text is shown and the rows can be tapped
   * again.
   */
  onSend(friendId: string, link: string): Promise<void>;
  onFavorite(link: string): Promise<void>;
  onAddToList(link: string): void;
  notify: Notify;
}

/** What to do with a link or files that came from another app. */
export function SharedContentSheet(props: SharedContentSheetProps) {
  const { payload, linked, onClose, onWatch, notify } = props;
  const [isSending, setSending] = useState(false);
  const { link, files } = useMemo(() => ({ link: sharedLink(payload), files: sharedFiles(payload) }), [payload]);

  // The hooks stand above this return because React needs the same ones on each render.
  if (!link && files.length === 0)
    return (
      <Dialog title="وصلك محتوى من تطبيق آخر" onClose={onClose}>
        <Note>لم نجد رابطاً أو ملفاً مدعوماً فيما شاركته. نستقبل روابط HTTPS والصور والفيديوهات والملفات الصوتية.</Note>
      </Dialog>
    );
  // A payload without a link falls through to the actions even while isSending is set, as
  // FriendChoice needs a string.
  if (link && isSending) return <FriendChoice {...props} link={link} />;

  // Catches its own failure, which is why the row can drop the promise with void.
  async function save(link: string) {
    try {
      await props.onFavorite(link);
      notify("حُفظ في المفضلة.");
      onClose();
    } catch (error) {
      notify(errorText(error, "تعذر الحفظ."), "bad");
    }
  }
  return (
    <Dialog title="وصلك محتوى من تطبيق آخر" onClose={onClose}>
      <p className="wp-shared" {...noI18n(true)}>
        {link ?? files.map(itemTitle).join(", ")}
      </p>
      <FlatGroup>
        <Row icon={<Play />} title="مشاهدة الآن" chevron={false} onClick={() => onWatch({ address: link, files })} />
        {link && (
          <>
            <Row
              icon={<UsersRound />}
              title={linked ? "المشاهدة مع الأصدقاء" : "المشاهدة مع الأصدقاء (يتطلب حساباً)"}
              chevron={false}
              onClick={() => props.onWatchWithFriends(link)}
            />
            {linked && (
              <Row icon={<Send />} title="إرسال إلى محادثة" chevron={false} onClick={() => setSending(true)} />
            )}
            <Row
              icon={<ListPlus />}
              title="إضافة إلى قائمة المشاهدة"
              chevron={false}
              onClick={() => {
                // Nothing is awaited here: the sheet closes at once, and telling the outcome is up
                // to the receiver.
                props.onAddToList(link);
                onClose();
              }}
            />
            <Row icon={<Heart />} title="حفظ في المفضلة" chevron={false} onClick={() => void save(link)} />
          </>
        )}
      </FlatGroup>
      {!link && (
        <Note>الملفات المُشارَكة تُشغَّل من هاتفك فقط ولا تُرفع إلى الخادم، لذلك لا تتوفر المشاركة مع الأصدقاء لها.</Note>
      )}
    </Dialog>
  );
}

function FriendChoice({ link, friends, onSend, onClose, notify }: SharedContentSheetProps & { link: string }) {
  const [busy, setBusy] = useState(false);

  // The busy flag disables the whole list, so a second friend can't be tapped while the first
  // sending runs.
  async function send({ id, name }: Person) {
    setBusy(true);
    try {
      await onSend(id, link);
      notify(`أُرسل الرابط إلى ${name}.`);
      onClose();
    } catch (error) {
      notify(errorText(error, "تعذر الإرسال."), "bad");
      // Freed on failure alone; after a success the sheet is on its way out.
      setBusy(false);
    }
  }
  return (
    <Dialog title="إرسال إلى محادثة" onClose={onClose}>
      {friends.length === 0 && <Note>لا أصدقاء لإرسال الرابط إليهم بعد.</Note>}
      <FlatGroup>
        {friends.map((friend) => (
          <Row
            key={friend.id}
            icon={<Send />}
            title={friend.name}
            titleDir="auto"
            noI18n="title"
            chevron={false}
            disabled={busy}
            onClick={() => void send(friend)}
          />
        ))}
      </FlatGroup>
    </Dialog>
  );
}
