import type { AssistCommand, AssistMark } from "./frames";
import { readFrame } from "./frames";
import type { HelperLink } from "./link";
import { type AssistSessionRecord, isAssistPauseReason, isHandover } from "./record";
import type { Stay } from "./stay";
import { typingResultText } from "./texts";

const BYE_PAUSE_MS = 1_000;

export type Helper = ReturnType<typeof createHelper>;

/** The side that sees the other's phone, and guides or controls it. */
export function createHelper(stay: Stay) {
  const { phone, life, signalling, view, show, session, look } = stay;
  const { id } = session();
  let link: HelperLink | undefined;
  let isOpening = false;
  /** the newest offer that this phone has seen to */
  let answeredGen = -1;
  /** so shortly after a goodbye the next one waits */
  let isResting = false;
  let isByeDue = false;

  async function startHelperLink({ offer }: AssistSessionRecord): Promise<void> {
    if (!offer) return;
    isOpening = true;
    const before = answeredGen;
    answeredGen = offer.gen;
    try {
      const iceServers = await life.until(stay.iceServers());
      const opening = phone.openHelperLink(
        {
          device: phone.device,
          iceServers,
          waitOffer: async () => offer,
          publishAnswer: (sdp) => signalling.insist(life, id, "answer", { sdp }),
          onRecovering: (recovering) => show({ recovering }),
          onStream: (stream) => show({ stream }),
          onMessage: hear,
          onClosed: close,
          onAudio: stay.voice.hear,
          onOpen: () => show({ linked: true }),
        },
        stay.unwanted,
      );
      link = await life.until(opening, (late) => late.close());
      stay.hold(link);
    } catch {
      // The offer still stands, and is tried again with the next news.
      answeredGen = before;
    }
    isOpening = false;
  }

  /** The next offer opens another one. */
  function close(): void {
    link = undefined;
    stay.voice.talkOver(undefined);
    show({ linked: false, recovering: false, stream: null });
    look();
  }

  function hear(text: string): void {
    const { k, paused, typing, marks, kind, reason } = readFrame(text) ?? {};
    if (k === "state")
      show({
        paused: isAssistPauseReason(paused) ? paused : "",
        helperTypes: typing === true,
        canDraw: marks !== false,
      });
    if (k === "result" && kind === "text") show({ typeNote: typingResultText(String(reason ?? "")), isTyping: false });
    if (k === "bye") hearBye();
  }

  /** Only the server knows the owner's reason. However often it is said, the server is asked once a second at most. */
  function hearBye(): void {
    isByeDue = isResting;
    if (isResting) return;
    look();
    isResting = true;
    life.own(
      phone.device.clock.after(BYE_PAUSE_MS, () => {
        isResting = false;
        if (isByeDue) hearBye();
      }),
    );
  }

  return {
    follow(record: AssistSessionRecord): void {
      const { status, offer, answer } = record;
      // After a new start of the app an answered offer may still stand there: it was made for the old one.
      if (status !== "active" || !offer || isOpening || offer.gen <= Math.max(answeredGen, answer?.gen ?? -1)) return;
      if (!link) return void startHelperLink(record);
      answeredGen = offer.gen;
      link.accept(offer).catch(() => {
        // The owner offers again.
      });
    },
    isImpatient: () => false,
    sendMark: (mark: AssistMark): boolean => (!isHandover(view().paused) && link?.send(mark)) || false,
    sendCommand(command: AssistCommand): boolean {
      const isSent = (session().controlLive && link?.send(command)) || false;
      if (isSent && command.k === "text") show({ typeNote: "", isTyping: true });
      return isSent;
    },
  };
}
