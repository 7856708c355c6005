/*
 * Draws the three tabs that are rows rather than tiles: documents, sounds and links. Each list
 * gets its items ready sorted and filtered, returns nothing when there are none, and leaves the
 * empty message to its parent. Documents are the only rows with actions here: a press opens the
 * file, and a small menu saves or shares it through the file actions passed in. Sounds are handed
 * to the media card, and links are plain anchors.
 */
import { Download, EllipsisVertical, Link, Share2 } from "lucide-react";
import { useState } from "react";
import { FileTile } from "../../../media/files/FileTile";
import { attachmentFacts } from "../../../media/files/facts";
import { formatBytes, formatDate } from "../../../settings/language/format";
import { IconButton, Pill } from "../../../ui/buttons";
import { LongList } from "../../../ui/LongList";
import { useStepBack } from "../../../ui/layers";
import { noI18n } from "../../../ui/noI18n";
import { MediaCard } from "../../viewer/MediaCard";
import type { FileActions } from "./fileActions";
import type { SharedFile, SharedLink } from "./rules";

const dateOf = (at: number) => formatDate(at, { day: "numeric", month: "short", year: "numeric" });

export function FileList({ files, actions }: { files: SharedFile[]; actions: FileActions }) {
  // Holds the id of the message whose menu is open. One value for the whole list means that
  // opening a second menu closes the first.
  const [menu, setMenu] = useState<string>();
  const close = () => setMenu(undefined);
  // The step back is claimed only while a menu is open, so otherwise it isn't spent on this list.
  useStepBack(menu !== undefined, close);
  if (files.length === 0) return null;
  return (
    <div className="zv-list zv-docs">
      <LongList items={files}>
        {({ message, kind }) => {
          // In the row's small print an empty size or date is dropped before joining, so no lone
          // dot is left beside the other.
          const { id, created_at } = message;
          const { name, isNamed, size } = attachmentFacts(message);
          const isOpen = menu === id;
          // Returns the handler for a button instead of acting at once. The menu is closed first,
          // and progress then shows on the row itself through `actions.busy`.
          const exportAs = (action: "save" | "share") => () => {
            close();
            actions.exportSharedFile(message, action);
          };
          return (
            <div key={id} className="zv-doc">
              <button type="button" className="zv-row" onClick={() => actions.open(message)}>
                <FileTile kind={kind} name={name} busy={actions.busy === id} />
                <span className="zv-txt">
                  <b dir="auto" {...noI18n(isNamed)}>
                    {name}
                  </b>
                  <small>{[formatBytes(size), dateOf(created_at)].filter(Boolean).join(" · ")}</small>
                </span>
              </button>
              <IconButton
                label="خيارات الملف"
                icon={<EllipsisVertical />}
                aria-expanded={isOpen}
                onClick={() => setMenu(isOpen ? undefined : id)}
              />
              {isOpen && (
                <div className="zv-doc-menu">
                  <Pill mini icon={<Download />} onClick={exportAs("save")}>
                    حفظ
                  </Pill>
                  <Pill mini icon={<Share2 />} onClick={exportAs("share")}>
                    مشاركة
                  </Pill>
                </div>
              )}
            </div>
          );
        }}
      </LongList>
    </div>
  );
}

export function AudioList({ files, currentUserId }: { files: SharedFile[]; currentUserId: string }) {
  if (files.length === 0) return null;
  return (
    <div className="zv-list zv-sounds">
      <LongList items={files}>
        {({ message }) => {
          // Decides the label and the card's side alike, by comparing the sender with the current
          // user's id.
          const isOwn = message.sender === currentUserId;
          // Without a sender's name the row shows just the date, with no separator before it. The
          // user's own label is interface text while a name is not, which is why `noI18n` gets the
          // opposite of `isOwn`.
          const who = isOwn ? "أنت" : message.name;
          return (
            <div key={message.id} className="zv-sound">
              <p>
                {who && <b {...noI18n(!isOwn)}>{who}</b>}
                {who && " · "}
                <time>{dateOf(message.created_at)}</time>
              </p>
              <MediaCard message={message} own={isOwn} senderName={message.name ?? ""} />
            </div>
          );
        }}
      </LongList>
    </div>
  );
}

/**
 * The key joins message id and address, so the same address sent in two messages makes two rows.
 * Host and address are isolated left to right, or their punctuation would be reordered within
 * right-to-left text. Links open in a new tab that gets neither an opener nor a referrer.
 */
export function LinkList({ links }: { links: SharedLink[] }) {
  if (links.length === 0) return null;
  return (
    <div className="zv-list zv-outs">
      <LongList items={links}>
        {({ key, url, host, at }) => (
          <a key={key} className="zv-row zv-out" href={url} target="_blank" rel="noopener noreferrer">
            <span className="zv-ico" aria-hidden="true">
              <Link />
            </span>
            <span className="zv-txt" {...noI18n(true)}>
              <b>
                <bdi dir="ltr">{host}</bdi>
              </b>
              <small>
                <bdi dir="ltr">{url}</bdi>
              </small>
            </span>
            <time>{formatDate(at, { day: "numeric", month: "short" })}</time>
          </a>
        )}
      </LongList>
    </div>
  );
}
