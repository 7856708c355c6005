/*
 * Collects words on a coloured ground, or a picture or film with a caption, into one draft and
 * posts it as a status. What is typed or chosen goes through change into the draft, which an
 * effect copies to statusDraft, so it is still there when the composer opens again. A chosen file
 * or a camera photo passes through accept, which prepares it and turns to the media tab. Posting
 * uploads the file first, since the status names it by id, then creates the status, clears the
 * kept draft and calls onDone and then onClose.
 */
import { Check } from "lucide-react";
import { type ChangeEvent, useEffect, useRef, useState } from "react";
import { api } from "../../core/app";
import { announceMedium, joinOthers } from "../../core/media";
import type { AppUser } from "../../core/records";
import { upload } from "../../core/uploads";
import { takeCameraPhoto } from "../../media/capture/cameraPhoto";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { statusDraft, statusFeed } from "../app";
import { newStatusDraft, type StatusDraft } from "./draft";
import { prepareStatusFile } from "./prepare";
import { STATUS_BGS, STATUS_TEXT_MAX, type StatusFeed, type StatusItem } from "./status";
import "./grounds.css";
import "./StatusComposer.css";

/**
 * "camera" is an action and no mode of the draft: it takes a photo, which then lands under
 * "media".
 */
const TABS = [
  ["text", "نص"],
  ["media", "صورة أو فيديو"],
  ["camera", "كاميرا"],
] as const;

interface StatusComposerProps {
  profile: AppUser;
  onClose(): void;
  /** it is posted */
  onDone(): void;
}

/** Shows a new status as it will be. */
export function StatusComposer({ profile, onClose, onDone }: StatusComposerProps) {
  // A kept draft wins over a new one. The function form reads the stores once, on the first
  // render.
  const [draft, setDraft] = useState(() => statusDraft.get() ?? newStatusDraft(statusFeed.get().mine));
  const { mode, text, bg, caption, file } = draft;
  // Merges into the newest draft and not the one of this render: preparing a file takes time, and
  // words typed meanwhile must stay.
  const change = (part: Partial<StatusDraft>) => setDraft((now) => ({ ...now, ...part }));
  useEffect(() => statusDraft.set(draft), [draft]);
  const chooser = useRef<HTMLInputElement>(null);
  // Choosing and posting fail in different words, so each has its own task. Starting one clears
  // the other's error, or an old message would stay beside the new attempt.
  const choosing = useTask();
  const posting = useTask();
  // One controller for as long as the composer is mounted. Leaving aborts an upload under way; the
  // request that creates the status doesn't get this signal.
  const [left] = useState(() => new AbortController());
  useEffect(() => () => left.abort(), [left]);

  const choose = () => chooser.current?.click();
  const accept = async (chosen: File) => {
    posting.setError("");
    // The tab turns when the file is ready. If preparing fails, the draft keeps its former file
    // and mode.
    change({ file: await prepareStatusFile(chosen), mode: "media" });
  };
  const onChosen = (event: ChangeEvent<HTMLInputElement>) => {
    const chosen = event.target.files?.[0];
    // Without this, choosing the same file again would fire no change event. The file has to be
    // taken out first, as clearing the value empties the list.
    event.target.value = "";
    if (chosen) void choosing.run(() => accept(chosen), "تعذر فتح الملف.");
  };
  const photograph = async () => {
    // Backing out of the camera leaves photo undefined and shows no error; other failures go on to
    // the choosing task.
    const photo = await takeCameraPhoto().catch((reason) => {
      if (!isCancelled(reason)) throw reason;
    });
    if (photo) await accept(photo);
  };
  const onTab = (tab: StatusDraft["mode"] | "camera") => {
    // With no file yet, "media" opens the chooser and leaves the mode alone, so cancelling there
    // keeps the person on the tab they had. With one, it just goes back to it.
    if (tab === "camera") void choosing.run(photograph, "تعذر فتح الكاميرا.");
    else if (tab === "media" && !file) choose();
    else change({ mode: tab });
  };

  // Hands draft.once the request and a way to look up what it made, for when the answer got lost.
  // Ids in draft.before are passed over, so an older status with the same words isn't taken for
  // this one.
  const postOnce = (status: object, isIt: (item: StatusItem) => boolean) =>
    draft.once(
      () => api("/statuses", { action: "create", ...status }),
      async () => (await api<StatusFeed>("/statuses")).mine.find((item) => !draft.before.has(item.id) && isIt(item)),
    );
  // Remembers the id of the last upload. If creating the status fails, another press sends no
  // second copy, and the same id lets the lookup recognise a status that was made after all. Files
  // are compared by identity, so a newly chosen one is uploaded.
  const uploaded = useRef<{ file: File; id: string }>(undefined);
  const uploadOnce = async (file: File) => {
    if (uploaded.current?.file !== file) {
      const { id } = await upload("status", profile.id, file, undefined, undefined, left.signal);
      uploaded.current = { file, id };
    }
    return uploaded.current.id;
  };
  const post = async () => {
    if (mode === "media" && file) {
      // "video/mp4" gives "video"; whatever doesn't start with "video/" goes as an image.
      const kind = file.type.startsWith("video/") ? "video" : "image";
      const fileId = await uploadOnce(file);
      await postOnce({ kind, fileId, text: caption.trim() }, ({ file_id }) => file_id === fileId);
    } else await postOnce({ text, bg }, (item) => item.kind === "text" && item.text === text);
    // Otherwise the next composer would open with what was just posted. The effect above doesn't
    // put it back, since the draft itself hasn't changed.
    statusDraft.set(undefined);
    onDone();
  };
  const onPost = async () => {
    choosing.setError("");
    // After a failure the composer stays open with the draft, ready for another press.
    if (await posting.run(post, "تعذر نشر الحالة.")) onClose();
  };
  const error = choosing.error || posting.error;
  // A file is enough without a caption, while a text of nothing but spaces can't be posted.
  const isReady = mode === "media" ? file !== undefined : text.trim() !== "";

  return (
    <Dialog title="حالة جديدة" className="zv-compose" onClose={onClose}>
      <TabBar tabs={TABS} value={mode} onChange={onTab} label="نوع الحالة" />
      <input
        ref={chooser}
        type="file"
        accept="image/*,video/*"
        aria-label="اختيار صورة أو فيديو"
        hidden
        onChange={onChosen}
      />
      {mode === "text" ? (
        <>
          <textarea
            autoFocus
            className="zv-compose-text"
            data-ground={bg}
            dir="auto"
            maxLength={STATUS_TEXT_MAX}
            aria-label="نص الحالة"
            placeholder="اكتب حالتك"
            value={text}
            onChange={(event) => change({ text: event.target.value })}
          />
          <Grounds value={bg} onChange={(next) => change({ bg: next })} />
        </>
      ) : (
        <>
          {file && <Preview file={file} onChange={choose} />}
          <input
            className="zv-field"
            dir="auto"
            maxLength={STATUS_TEXT_MAX}
            placeholder="أضف تعليقاً (اختياري)"
            value={caption}
            onChange={(event) => change({ caption: event.target.value })}
          />
        </>
      )}
      <Note>تظهر لأصدقائك فقط وتختفي بعد ٢٤ ساعة. ترى من شاهدها.</Note>
      <DialogFoot>
        {error && <Note tone="error">{error}</Note>}
        <Pill kind="main" disabled={!isReady || posting.busy || choosing.busy} onClick={onPost}>
          {posting.busy ? "جارٍ النشر…" : "نشر الحالة"}
        </Pill>
      </DialogFoot>
    </Dialog>
  );
}

/**
 * Goes by the message alone, in either case: "User cancelled" matches, "Permission denied"
 * doesn't. A reason that is no Error counts as a real failure.
 */
const isCancelled = (reason: unknown) => reason instanceof Error && /cancel|dismiss/i.test(reason.message);

/**
 * Keeps no choice of its own: the ground equal to value gets the tick, and a press reports the new
 * one to the draft. Labels count from 1 because a screen reader reads them out.
 */
function Grounds({ value, onChange }: { value: string; onChange(bg: string): void }) {
  return (
    <div className="zv-grounds" role="radiogroup" aria-label="لون الخلفية">
      {STATUS_BGS.map((bg, index) => (
        // biome-ignore lint/a11y/useSemanticElements: an input can't hold the tick
        <button
          key={bg}
          type="button"
          role="radio"
          aria-checked={bg === value}
          aria-label={`خلفية ${index + 1}`}
          data-ground={bg}
          onClick={() => onChange(bg)}
        >
          {bg === value && <Check />}
        </button>
      ))}
    </div>
  );
}

function Preview({ file, onChange }: { file: File; onChange(): void }) {
  // While there is no address for the file, just the button to change it shows.
  const url = useObjectUrl(file);
  return (
    <div className="zv-preview">
      {url &&
        (file.type.startsWith("video/") ? (
          // biome-ignore lint/a11y/useMediaCaption: people's films have none
          <video
            ref={joinOthers}
            src={url}
            controls
            playsInline
            aria-label="فيديو"
            onPlay={(event) => announceMedium(event.currentTarget)}
          />
        ) : (
          <img src={url} alt="" aria-label="صورة" />
        ))}
      <Pill mini onClick={onChange}>
        تغيير
      </Pill>
    </div>
  );
}
