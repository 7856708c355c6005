/*
 * Draws the attachment of one chat message as a photo, a video, an audio player or a document
 * line, chosen by facts derived from the message. The card creates one attachment store, follows
 * its view and hands both to the chosen part; the part calls the store, and the changed view
 * redraws it. Loading starts by itself where the download settings allow it, and otherwise with a
 * tap. Errors are drawn by the card below whichever part is shown, so the parts don't handle them.
 */
import { Check, Download, Play, Share2 } from "lucide-react";
import { type ReactNode, type SyntheticEvent, useEffect, useLayoutEffect, useRef, useState } from "react";
import { serverOrigin } from "../../core/app";
import { announceMedium, joinOthers } from "../../core/media";
import { useStore } from "../../core/store";
import {
  type AttachmentFile,
  type AttachmentView,
  createAttachmentFile,
  createDocumentFile,
} from "../../media/files/attachmentFile";
import { FileTile, kindColor } from "../../media/files/FileTile";
import { type AttachmentFacts, attachmentFacts, type FileMessage } from "../../media/files/facts";
import { baseType, FILE_KIND_LOOKS } from "../../media/files/kinds";
import { AudioMessage } from "../../media/voice/AudioMessage";
import { formatBytes } from "../../settings/language/format";
import { autoDownloadAllowed } from "../../settings/prefs/downloads";
import { IconButton } from "../../ui/buttons";
import { whenNearScreen } from "../../ui/nearScreen";
import { noI18n } from "../../ui/noI18n";
import { useNetworkBack } from "../../ui/useLoading";
import { AudioToLoad } from "../voice/AudioToLoad";
import { VoiceTranscriptPanel } from "../voice/VoiceTranscriptPanel";
import { GoOn } from "./GoOn";
import { MediaViewer } from "./MediaViewer";
import "./MediaCard.css";

interface MediaCardProps {
  message: FileMessage;
  own?: boolean;
  /** for the player of a voice message; empty in private chats */
  senderName?: string;
  /** a path on the server */
  senderPhoto?: string;
  permitLocalTranscript?: boolean;
}

/** The file of one message. It shows one file for all its life: another one needs another key. */
export function MediaCard(props: MediaCardProps) {
  const { message } = props;
  const facts = attachmentFacts(message);
  const { shownAs, downloadKind, size } = facts;
  // Made once by the state initialiser, so the store and its file survive every redraw. A
  // different message passed in later would change the facts but not this store.
  const [attachment] = useState(() => (shownAs === "document" ? createDocumentFile : createAttachmentFile)(message));
  const view = useStore(attachment);
  const host = useRef<HTMLDivElement>(null);

  // close itself is the cleanup and runs when the card leaves. Like load and open below, it is
  // handed over without its object, so it must not depend on this.
  useEffect(() => attachment.close, [attachment]);
  // Before the first paint: what was just sent takes the place of its preview.
  useLayoutEffect(() => {
    if (!host.current || !autoDownloadAllowed(downloadKind, size)) return;
    // A file at hand is loaded at once. For others the load waits until the card comes near the
    // screen, and the returned function is the effect's cleanup, which ends the watch when the
    // card leaves or its facts change.
    if (attachment.isAtHand()) void attachment.load();
    else return whenNearScreen(host.current, () => void attachment.load());
  }, [attachment, downloadKind, size]);
  // Only a failed load is repeated when the network returns. An error with a file present comes
  // from something later, such as an export, and isn't repeated unasked.
  useNetworkBack(() => autoDownloadAllowed(downloadKind, size) && attachment.load(), view.error !== "" && !view.file);

  // The time stands on a still picture; a player needs its lower edge for itself.
  const isStill = (shownAs === "photo" || (shownAs === "video" && !view.file)) && !view.error;
  // A video is still until its file arrives and then loses the class to the player; an error takes
  // it away from both kinds. The false entries fall out in filter(Boolean).
  const looks = [isStill && "is-still", facts.isVoice && "is-voice"];
  const classes = ["media", `is-${shownAs}`, `kind-${facts.kind}`, ...looks];
  // The four parts are defined outside the card, so the same one is found at every redraw and
  // React keeps its state.
  const Shown = { photo: PhotoCard, video: VideoCard, audio: AudioCard, document: DocumentCard }[shownAs];
  return (
    <div ref={host} className={classes.filter(Boolean).join(" ")} style={kindColor(facts.kind)}>
      <Shown {...props} attachment={attachment} view={view} facts={facts} />
      <GoOn view={view} />
      {view.error && (
        <p className="media-error" role="alert" data-ui="">
          {view.error}
        </p>
      )}
    </div>
  );
}

/**
 * What each part gets on top of the card's own props: the store to act on, its present view to
 * draw from, and the facts worked out once by the card.
 */
interface PartProps extends MediaCardProps {
  attachment: AttachmentFile;
  view: AttachmentView;
  facts: AttachmentFacts;
}

function PhotoCard({ message, attachment, view, facts: { name, size } }: PartProps) {
  // The viewer needs this and a loaded file. It is given the card's file under the message's
  // file_id, the id by which it looks files up, so it shows the photo without a second download.
  const [isViewed, setViewed] = useState(false);
  const { file } = view;
  // A tap waits for the load, whether it starts now, is under way or is done. If nothing comes of
  // it the viewer stays closed, and the card shows the error.
  const show = async () => {
    if (await attachment.load()) setViewed(true);
  };
  return (
    <>
      <button type="button" className="media-photo" aria-label={`عرض الصورة ${name}`} data-ui="" onClick={show}>
        {file ? (
          <img className="media-box" src={file.url} alt={name} decoding="async" loading="lazy" />
        ) : (
          <span className="media-box media-empty">
            <Waiting busy={view.loading} icon={<Download />} />
            {formatBytes(size)}
          </span>
        )}
      </button>
      {isViewed && file && (
        <MediaViewer
          items={[message]}
          preloaded={{ ...file, id: message.file_id ?? "" }}
          onClose={() => setViewed(false)}
        />
      )}
    </>
  );
}

/**
 * Goes from a button to a player once the file is there, and to a document line if the player
 * can't show it. The document line gets the same store, so it works with the file already loaded.
 */
function VideoCard(props: PartProps) {
  const { attachment, view, facts } = props;
  const { name, size } = facts;
  // It only ever turns false; a new card has to be made before the film is tried again.
  const [isPlayable, setPlayable] = useState(true);
  // Another app may play it.
  if (!isPlayable) return <DocumentCard {...props} />;
  if (view.file) return <InlineVideo src={view.file.url} name={name} onLost={() => setPlayable(false)} />;
  // When this text is empty, the dot between size and kind is left out as well.
  const bytes = formatBytes(size);
  return (
    <button
      type="button"
      className="media-box media-empty"
      aria-label={`تشغيل الفيديو ${name}`}
      data-ui=""
      onClick={attachment.load}
    >
      <Waiting busy={view.loading} icon={<Play />} />
      <span>
        <bdi>{bytes}</bdi>
        {bytes && " · "}
        <span data-ui="">فيديو</span>
      </span>
    </button>
  );
}

const announce = (event: SyntheticEvent<HTMLMediaElement>) => announceMedium(event.currentTarget);

interface InlineVideoProps {
  src: string;
  name: string;
  /** this device can't show it */
  onLost(): void;
}

/**
 * A film is lost in two ways: the element reports an error, or its metadata arrive with a
 * videoWidth of 0. With a width of 640 the || stops before onLost; with 0 it goes on to call it.
 */
function InlineVideo({ src, name, onLost }: InlineVideoProps) {
  return (
    // biome-ignore lint/a11y/useMediaCaption: people's videos have none
    <video
      ref={joinOthers}
      className="media-box"
      src={src}
      controls
      playsInline
      preload="metadata"
      aria-label={name}
      onPlay={announce}
      onError={onLost}
      // Where only its sound can be played, the browser calls that no error.
      onLoadedMetadata={({ currentTarget }) => currentTarget.videoWidth || onLost()}
    />
  );
}

function AudioCard(props: PartProps) {
  const { message, attachment, view, facts, own = false, senderName, senderPhoto, permitLocalTranscript } = props;
  const { name, isVoice, isNamed, size } = facts;
  const { file } = view;
  if (!file)
    return (
      <AudioToLoad voice={isVoice} mine={own} size={formatBytes(size)} busy={view.loading} onLoad={attachment.load}>
        {isVoice ? (
          <b data-ui="">رسالة صوتية</b>
        ) : (
          <b dir="auto" data-ui={isNamed ? undefined : ""} {...noI18n(isNamed)}>
            {name}
          </b>
        )}
      </AudioToLoad>
    );
  // The path belongs to the server, and an image would otherwise look for it at the address of the
  // page.
  const photo = senderPhoto ? new URL(senderPhoto, serverOrigin).href : undefined;
  // Only a voice message with a sender's name gets a face; the empty name of a private chat gives
  // undefined. Without a picture the photo key is left out altogether.
  const sender = isVoice && senderName ? { name: senderName, ...(photo && { photo }) } : undefined;
  return (
    <>
      <AudioMessage
        url={file.url}
        blob={file.blob}
        name={name}
        voice={isVoice}
        id={message.id}
        mine={own}
        sender={sender}
      />
      {permitLocalTranscript && (
        <VoiceTranscriptPanel blob={file.blob} mime={baseType(file.blob.type).trim().toLowerCase()} />
      )}
    </>
  );
}

function DocumentCard({ attachment, view, facts: { name, isNamed, kind, size } }: PartProps) {
  // Loading and exporting both block all three buttons, so a second tap can't start another deed
  // while one is running.
  const busy = view.loading || view.exporting;
  const bytes = formatBytes(size);
  return (
    <div className="media-line">
      <button
        type="button"
        className="media-open"
        aria-label={`فتح ${name}`}
        data-ui=""
        disabled={busy}
        onClick={attachment.open}
      >
        <FileTile kind={kind} name={name} busy={busy} />
        <span className="media-text">
          <b dir="auto" data-ui={isNamed ? undefined : ""} {...noI18n(isNamed)}>
            {name}
          </b>
          <small>
            <bdi data-ui="">{FILE_KIND_LOOKS[kind].label}</bdi>
            {bytes && " · "}
            <bdi>{bytes}</bdi>
          </small>
        </span>
      </button>
      <IconButton
        label="حفظ"
        icon={view.done.length > 0 ? <Check /> : <Download />}
        data-ui=""
        disabled={busy}
        onClick={() => attachment.exportFile("save")}
      />
      <IconButton
        label="مشاركة"
        icon={<Share2 />}
        data-ui=""
        disabled={busy}
        onClick={() => attachment.exportFile("share")}
      />
    </div>
  );
}

function Waiting({ busy, icon }: { busy: boolean; icon: ReactNode }) {
  return <span className="media-round">{busy ? <span className="id-loader" /> : icon}</span>;
}
