/*
 * Turns typing, key presses, files, recordings and stickers at the bottom of a chat into calls on
 * the thread's actions. The draft, the caret, the purpose and the wish for focus live in the
 * thread's store; the open panel, the use of the tools and a running recording are local state.
 * Typed text goes to the store and comes back as the value of the text box, and layout effects
 * then fit its size, caret and focus. Once the writing tools are mounted, typed text is sent
 * through their handle, which may first ask for a confirmation, while stickers and recordings go
 * straight to sendFromComposer.
 */
import { Clock, Keyboard, Paperclip, PenLine, SendHorizontal, Smile } from "lucide-react";
import { type KeyboardEvent, useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { chatRef } from "../../core/chatRef";
import { type AppUser, LONGEST_MESSAGE, type Person } from "../../core/records";
import { useStore } from "../../core/store";
import { usePrefs } from "../../settings/prefs/prefs";
import { Late } from "../../ui/Late";
import { passFocus } from "../../ui/layerStack";
import { useStepBack } from "../../ui/layers";
import { lazyScreen } from "../../ui/lazy";
import { reviewIn } from "../attach/reviews";
import { activeMentionQuery, insertMention } from "../compose/mentions";
import type { Thread } from "../thread/types";
import { VoiceRecorderButton } from "../voice/VoiceRecorderButton";
import { CameraButton } from "./CameraButton";
import { ComposerBanner } from "./ComposerBanner";
import type { Tools } from "./ComposerTools";
import { autosizeComposer, forgetComposerSize } from "./composerSize";
import { openAttachments } from "./ThreadDialogs";
import "./Composer.css";

interface ComposerProps {
  thread: Thread;
  profile: AppUser;
  peerName: string;
  /**
   * Both review props are only handed on to the writing tools, which check the draft against them
   * for a wrong recipient.
   */
  reviewRecipient?: { id: string; username?: string } | undefined;
  reviewContacts?: Person[] | undefined;
  /** for spoken commands among the writing tools */
  onNavigateVoice?: ((target: string) => void) | undefined;
}

/**
 * These four are imported on demand. The emoji and tools buttons call preload on pointer down, so
 * loading starts before the click has ended.
 */
const ComposerTools = lazyScreen(async () => (await import("./ComposerTools")).ComposerTools);
const EmojiPanel = lazyScreen(async () => (await import("../emoji/EmojiPanel")).EmojiPanel);
const ScheduleSendDialog = lazyScreen(async () => (await import("../compose/ScheduleSendDialog")).ScheduleSendDialog);
const MentionPicker = lazyScreen(async () => (await import("../compose/MentionPicker")).MentionPicker);

/** The bottom of a conversation: what is being written, and everything that helps to write it. */
export function Composer(props: ComposerProps) {
  const { thread, profile, peerName, reviewRecipient, reviewContacts, onNavigateVoice } = props;
  const { actions, chat } = thread;
  const { scope, scopeId, me } = chat;
  const { draft, caret, focus, purpose } = useStore(thread, (view) => view.composer);
  const { composerTools } = usePrefs();
  // Null while a recording runs, because a plain label then takes the place of the text box.
  const box = useRef<HTMLTextAreaElement>(null);
  const tools = useRef<Tools>(null);
  // One value for both panels, so opening one closes the other.
  const [open, setOpen] = useState<"emoji" | "tools">();
  // Never goes back to false: the tools stay mounted when their row closes, so the handle and
  // whatever was switched on in them keep working for later sends.
  const [usesTools, setUsesTools] = useState(false);
  const [isRecording, setRecording] = useState(false);

  const isEditing = purpose.kind === "edit";
  const isSaving = purpose.kind === "edit" && purpose.saving;
  const isPersonal = scope === "dm" || scope === "group";
  // Spaces alone count as no text: a draft of three spaces still shows the recorder and the camera
  // instead of the send button.
  const hasText = draft.trim() !== "";
  // Hides only the button. Tools that are already mounted stay so during an edit, and its text
  // still passes through their send.
  const showsTools = !isEditing && composerTools;

  // Nobody can have switched a review on before the tools were there.
  const send = () => (tools.current ? tools.current.send() : actions.sendFromComposer());
  const mention = scope === "group" ? activeMentionQuery(draft, caret) : undefined;
  // With "emoji" open, toggle("tools") switches to the tools and toggle("emoji") closes the panel.
  const toggle = (what: typeof open) => setOpen(open === what ? undefined : what);
  useStepBack(open !== undefined, () => setOpen(undefined));

  // biome-ignore lint/correctness/useExhaustiveDependencies: fitted to each new text
  useLayoutEffect(() => {
    // The box is missing during a recording. When it ends a new one is mounted, which is why
    // isRecording is a dependency too: the same draft has to be fitted again.
    if (!box.current) return;
    if (draft) autosizeComposer(box.current);
    else forgetComposerSize(box.current);
    // Without the focus, nobody but us moves the caret to where an emoji was put.
    if (document.activeElement !== box.current) box.current.setSelectionRange(caret, caret);
  }, [draft, isRecording]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each wish for the focus grows the number
  useLayoutEffect(() => {
    // The effect also runs on mount, where zero means that nothing has asked for the focus yet.
    if (focus === 0 || !box.current) return;
    passFocus(box.current);
    box.current.setSelectionRange(caret, caret);
  }, [focus]);

  const onKeyDown = (event: KeyboardEvent) => {
    // Plain Enter is left to the text box as a new line; Ctrl or Cmd with it sends. While an input
    // method is composing, Enter confirms its suggestion and must not send.
    if (event.key !== "Enter" || !(event.ctrlKey || event.metaKey) || event.nativeEvent.isComposing) return;
    event.preventDefault();
    send();
  };
  const putEmoji = (emoji: string) => {
    // The store knows only the start of a selection, so the range is read from the box itself.
    // With "ell" selected in "hello", insertText gets 1 and 4.
    const { selectionStart, selectionEnd } = box.current ?? { selectionStart: caret, selectionEnd: caret };
    actions.insertText(emoji, selectionStart, selectionEnd);
  };
  /** Something was sent from above the box. Whatever had the focus before must not hear the next key: it may call. */
  const goOn = useCallback(() => {
    // Somebody writing in a field gets the text box back; otherwise the conversation's section
    // takes the focus. During a recording there is no box to start from, so the focus stays where
    // it is.
    const isWriting = document.activeElement?.matches("input, textarea");
    const next = isWriting ? box.current : box.current?.closest<HTMLElement>(".v2-conversation");
    if (next) passFocus(next);
  }, []);
  // The paperclip calls this without a file, the camera and the draft tools with one. The caption
  // rule is read at the time of the call and is undefined until the tools are mounted.
  const attach = useCallback(
    (file?: File) => {
      setOpen(undefined);
      openAttachments(thread, file, tools.current?.captionNeedsReview, goOn);
    },
    [thread, goOn],
  );
  // An effect event sees the current thread without being a dependency, so the check below runs on
  // mount and not again on later renders.
  const goOnReviewing = useEffectEvent(() => {
    if (reviewIn(chatRef(scope, scopeId))) attach();
  });
  useEffect(() => goOnReviewing(), []);
  const leaveBox = () => {
    box.current?.blur();
    setOpen(undefined);
  };
  const schedule = () => {
    leaveBox();
    const { closeDialog, messageScheduled } = actions;
    // The text is fixed at the press: the dialog's closure keeps this draft even if the stored one
    // changes while it is open.
    const message = { scope, scopeId, text: draft };
    // goOn looks at the focused element, so it runs before messageScheduled can change what is on
    // the screen.
    const scheduled = () => {
      goOn();
      messageScheduled();
    };
    actions.openDialog(() => (
      <Late scope="send later" onClose={closeDialog}>
        <ScheduleSendDialog {...message} onScheduled={scheduled} onCancelled={actions.takeBack} onClose={closeDialog} />
      </Late>
    ));
  };

  return (
    <div className={open ? `v2-composer-area is-${open}-open` : "v2-composer-area"}>
      {usesTools && (
        <Late scope="writing tools">
          <ComposerTools
            ref={tools}
            {...{ thread, profile, peerName, reviewRecipient, reviewContacts, isRecording, onNavigateVoice }}
            onFile={attach}
            // What the chip stands for opens first.
            onUsed={() => setTimeout(() => setOpen(undefined))}
          />
        </Late>
      )}
      <ComposerBanner purpose={purpose} onCancelEdit={actions.cancelEdit} onCancelReply={actions.cancelReply} />
      {mention && (
        <Late scope="mentions">
          <MentionPicker
            groupId={scopeId}
            query={mention.query}
            meId={me.id}
            onPick={(username) => {
              // The text and the caret change together, so that the caret does not stay at its
              // place in the old text.
              const picked = insertMention(draft, caret, username);
              actions.takeText(picked.text, picked.caret);
            }}
          />
        </Late>
      )}
      {open === "emoji" && (
        <Late scope="emoji" onClose={() => setOpen(undefined)}>
          <EmojiPanel
            onPick={putEmoji}
            onSticker={(sticker) => {
              // Runs while the panel is still there, since goOn decides by the element that has
              // the focus now.
              goOn();
              setOpen(undefined);
              actions.sendFromComposer({ sticker });
            }}
            onClose={() => {
              setOpen(undefined);
              box.current?.focus();
            }}
          />
        </Late>
      )}
      <form
        className={isRecording ? "v2-compose v2-chat-compose is-recording" : "v2-compose v2-chat-compose"}
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load a page.
          event.preventDefault();
          // The button that was pressed by key goes with the text.
          if (event.currentTarget.contains(document.activeElement)) box.current?.focus();
          send();
        }}
      >
        {isRecording ? (
          <span className="v2-compose-box">جارٍ التسجيل…</span>
        ) : (
          // biome-ignore lint/a11y/noStaticElementInteractions: the buttons in it are what is pressed
          <div
            className="v2-compose-box"
            // Without the focus the text has less room: the button would be gone before the press on it has ended.
            onMouseDown={(event) => event.target !== box.current && event.preventDefault()}
          >
            <button
              type="button"
              aria-label={open === "emoji" ? "إظهار لوحة المفاتيح" : "إيموجي"}
              onPointerDown={() => void EmojiPanel.preload()}
              onClick={() => {
                // Focusing the box already closes the panel through onFocus. The toggle after it
                // still compares with the value of this render, "emoji", and so sets undefined
                // again instead of reopening it.
                if (open === "emoji") box.current?.focus();
                else box.current?.blur();
                toggle("emoji");
              }}
            >
              {open === "emoji" ? <Keyboard /> : <Smile />}
            </button>
            <textarea
              ref={box}
              rows={1}
              dir="auto"
              maxLength={LONGEST_MESSAGE}
              aria-label="رسالتك"
              placeholder="رسالة"
              value={draft}
              onFocus={() => open === "emoji" && setOpen(undefined)}
              onSelect={({ currentTarget: { selectionStart } }) => {
                // The effects above set the caret from the store, which can fire this event too;
                // an unchanged position needs no further action.
                if (selectionStart !== caret) actions.moveCaret(selectionStart);
              }}
              onChange={({ target }) => actions.type(target.value, target.selectionStart ?? target.value.length)}
              onKeyDown={onKeyDown}
            />
            <button
              type="button"
              aria-label="إرفاق"
              disabled={isSaving}
              onClick={() => {
                leaveBox();
                attach();
              }}
            >
              <Paperclip />
            </button>
            {showsTools && (
              <button
                type="button"
                aria-label="أدوات الكتابة"
                aria-expanded={open === "tools"}
                onPointerDown={() => void ComposerTools.preload()}
                onClick={() => {
                  // The first press mounts the tools; later presses only change which panel is
                  // open.
                  setUsesTools(true);
                  toggle("tools");
                }}
              >
                <PenLine />
              </button>
            )}
            {isPersonal && (
              <button type="button" aria-label="إرسال لاحقاً" disabled={isSaving} onClick={schedule}>
                <Clock />
              </button>
            )}
            {!hasText && <CameraButton disabled={isSaving} onPhoto={attach} onError={actions.showError} />}
          </div>
        )}
        {!hasText || isRecording ? (
          <VoiceRecorderButton
            compact
            chat={chatRef(scope, scopeId)}
            disabled={isSaving}
            onRecorded={(file) => actions.sendFromComposer({ file })}
            onRecordingChange={(isActive) => {
              // While this is true the recorder keeps its place even if the draft gains text, so a
              // running recording is not unmounted by the send button.
              setRecording(isActive);
              if (isActive) setOpen(undefined);
            }}
            onDictated={scope === "dm" ? (text) => actions.addText(text, "quietly") : undefined}
          />
        ) : (
          <button
            type="submit"
            className="v2-chat-send"
            aria-label="إرسال"
            disabled={isSaving || !hasText}
            // The keyboard stays open for the next message.
            onMouseDown={(event) => event.preventDefault()}
          >
            <SendHorizontal />
          </button>
        )}
      </form>
    </div>
  );
}
