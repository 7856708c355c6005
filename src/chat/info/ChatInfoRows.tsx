/*
 * Lists what a chat holds and its settings, as rows that both kinds of chat share. Counts and the
 * timer come from a hook, stars from the device's storage, and muting from the chat's summary. A
 * press opens one of the sheets, emits an event that carries the chat's key, or saves the muting
 * through the caller.
 */
import { Bell, BellOff, Gauge, Images, Pin, Star, Timer, Wallpaper } from "lucide-react";
import { useState } from "react";
import { device } from "../../core/app";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import { isMuted, MUTE_FOREVER } from "../../core/muted";
import type { ChatPrefsPatch, ChatSummary, GroupChat, Person } from "../../core/records";
import { formatDateTime } from "../../settings/language/format";
import { UPLOAD_QUALITY_TEXT } from "../../settings/media/uploadTexts";
import { usePrefs } from "../../settings/prefs/prefs";
import { serverNow } from "../../state/app";
import { Group, Row } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { DisappearingMessagesSheet } from "../conversation/DisappearingMessagesSheet";
import { disappearingLabel } from "../conversation/timer";
import { readStars } from "../thread/stars";
import { type InfoScope, useChatInfoFacts } from "./facts";
import { SharedMedia } from "./media/SharedMedia";
import { Outcome } from "./Outcome";
import { UploadQualitySheet } from "./UploadQualitySheet";

interface ChatInfoRowsProps {
  scope: InfoScope;
  scopeId: string;
  person: Person | GroupChat;
  currentUserId: string;
  chat: ChatSummary | undefined;
  onSavePrefs(patch: ChatPrefsPatch): Promise<void>;
  /** closes the information screen */
  onLeave(): void;
}

/**
 * One value for all the sheets, so no two can be open together; undefined means that none is.
 */
type Overlay = "media" | "timer" | "quality";

/** What a chat holds and how it behaves, the same for a private chat and a group. */
export function ChatInfoRows(props: ChatInfoRowsProps) {
  const { scope, scopeId, person, currentUserId, chat, onSavePrefs, onLeave } = props;
  // The media row adds a plus when there are more: 12 reads 12+. With 0 it gets false instead of a
  // value, whereas the pin row then gets a text.
  const { shared, more, pins, disappear } = useChatInfoFacts(scope, scopeId);
  const { uploadQuality } = usePrefs();
  // Saving the muting goes through run: busy disables the mute row and error is shown by Outcome.
  // A press while muted saves 0, otherwise MUTE_FOREVER, so this row itself sets no limited time.
  const { busy, error, run } = useTask();
  const [overlay, setOverlay] = useState<Overlay>();
  const key = chatRef(scope, scopeId);
  // Read anew on each render and not kept in state, so a changed star shows here only once
  // something else renders the rows again.
  const stars = readStars(device.storage, { scope, scopeId, me: { id: currentUserId } }).length;
  // Measured by serverNow, so whether a limited muting is over doesn't hang on the phone's clock
  // alone.
  const muted = isMuted(chat, serverNow());
  // 0 when the chat or its end isn't known. The row names the end only while the chat is muted and
  // the end lies before MUTE_FOREVER; a chat muted for good gets no date.
  const mutedUntil = chat?.mutedUntil ?? 0;
  const close = () => setOverlay(undefined);
  return (
    <>
      <Group>
        <Row
          icon={<Images />}
          title="الوسائط والملفات"
          value={shared > 0 && (more ? `${shared}+` : shared)}
          onClick={() => setOverlay("media")}
        />
        <Row
          icon={<Pin />}
          title="الرسائل المثبتة"
          value={pins || "لا شيء"}
          onClick={
            pins > 0
              ? () => {
                  // The information screen closes first, and only then is the pin action sent.
                  // Without pins the row gets no handler at all.
                  onLeave();
                  emit("chat-action", { key, action: "pin" });
                }
              : undefined
          }
        />
        <Row
          icon={<Timer />}
          title="الرسائل المؤقتة"
          value={disappearingLabel(disappear)}
          onClick={() => setOverlay("timer")}
        />
        <Row icon={<Star />} title="الرسائل المميّزة بنجمة" value={stars || "لا شيء"} />
      </Group>
      <Group>
        <Row
          icon={muted ? <BellOff /> : <Bell />}
          title="كتم الإشعارات"
          hint={
            muted &&
            mutedUntil < MUTE_FOREVER &&
            `مكتوم حتى ${formatDateTime(mutedUntil, { dateStyle: "medium", timeStyle: "short" })}`
          }
          checked={muted}
          disabled={busy}
          onClick={() => void run(() => onSavePrefs({ mutedUntil: muted ? 0 : MUTE_FOREVER }), "تعذر حفظ التغيير.")}
        />
        <Row
          icon={<Gauge />}
          title="جودة إرسال الوسائط"
          value={UPLOAD_QUALITY_TEXT[uploadQuality].title}
          onClick={() => setOverlay("quality")}
        />
        <Row icon={<Wallpaper />} title="الخلفية" onClick={() => emit("wallpaper", key)} />
      </Group>
      <Outcome error={error} />
      {overlay === "media" && (
        <SharedMedia scope={scope} scopeId={scopeId} person={person} currentUserId={currentUserId} onClose={close} />
      )}
      {overlay === "timer" && (
        <DisappearingMessagesSheet scope={scope} scopeId={scopeId} value={disappear} onClose={close} />
      )}
      {overlay === "quality" && <UploadQualitySheet onClose={close} />}
    </>
  );
}
