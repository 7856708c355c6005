/*
 * Simulates a recorder by turning recording time into a number of bytes. collect() adds up the
 * time since the last look, and handOut() delivers that many zeros on each tick and once more
 * after stop().
 */
import type { Recorder } from "../../../src/core/device/media";
import type { Undo } from "../../../src/core/events";
import type { Place } from "../weather";
import { Emitter } from "./tracks";

/** Records nothing but zeros, as many as the bit rate asks for. */
export class SimulatedRecorder extends Emitter implements Recorder {
  ondataavailable = null;
  onstop = null;
  onerror = null;
  state: RecordingState = "inactive";
  readonly mimeType: string;
  private readonly bytesPerMs: number;
  private bytes = 0;
  private since = 0;
  private end: Undo = () => {};

  constructor(
    private readonly place: Place,
    private readonly stream: MediaStream,
    { mimeType = "audio/webm;codecs=opus", audioBitsPerSecond = 64_000 },
  ) {
    super();
    this.mimeType = mimeType;
    // Bits per second to bytes per millisecond: 64,000 gives 8, so a second makes 8,000 bytes.
    this.bytesPerMs = audioBitsPerSecond / 8_000;
  }

  start(slice: number): void {
    this.resume();
    // Ticks go on during a pause and then hand out empty data. When no track is live any more, the
    // recorder stops by itself.
    this.end = this.place.page.every(slice, () => {
      if (this.stream.getTracks().some(({ readyState }) => readyState === "live")) this.handOut();
      else this.stop();
    });
  }

  pause(): void {
    this.collect();
    this.state = "paused";
  }

  resume(): void {
    this.state = "recording";
    this.since = this.place.world.now();
  }

  stop(): void {
    if (this.state === "inactive") throw new DOMException("The recorder is not running.", "InvalidStateError");
    // Has to come before the state changes, because collect() counts time only while recording.
    this.collect();
    this.state = "inactive";
    this.end();
    // The last data comes before "stop", so a page that waits for "stop" has everything.
    this.place.page.after(5, () => {
      this.handOut();
      this.fire("stop");
    });
  }

  private collect(): void {
    // A clock that is turned changes no sound.
    const now = this.place.world.now();
    if (this.state === "recording") this.bytes += Math.round((now - this.since) * this.bytesPerMs);
    this.since = now;
  }

  private handOut(): void {
    this.collect();
    this.fire("dataavailable", { data: new Blob([new Uint8Array(this.bytes)], { type: this.mimeType }) });
    this.bytes = 0;
  }
}
