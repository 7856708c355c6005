// The platform takes the bytes away from whoever has them decoded: give it bytes of its own.

/** All channels of a recording, brought to the rate. */
export const decodeSound = (recording: ArrayBuffer, rate: number): Promise<AudioBuffer> =>
  new OfflineAudioContext(1, 1, rate).decodeAudioData(recording);

/** The same at the rate of the phone's loudspeaker. */
export async function decodeForSpeaker(recording: ArrayBuffer): Promise<AudioBuffer> {
  const context = new AudioContext();
  try {
    return await context.decodeAudioData(recording);
  } finally {
    context.close().catch(() => {
      // It plays nothing either way.
    });
  }
}
