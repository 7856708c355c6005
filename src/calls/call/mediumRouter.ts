export interface MediumRouter {
  /** carries the sound into the call */
  track: MediaStreamTrack;
  setLocal(on: boolean): void;
  setSend(on: boolean): void;
  resume(): Promise<void>;
}

const routers = new WeakMap<HTMLMediaElement, MediumRouter>();
/** An element is bound for life to the context that it was once routed through, and browsers allow only a few of them. */
let context: AudioContext | undefined;

/** Splits the sound of an element into what is heard here and what is sent. Fails with "no-webaudio" where it can't. */
export function routeMediaElement(element: HTMLMediaElement): MediumRouter {
  const known = routers.get(element);
  if (known) return known;
  if (!("AudioContext" in globalThis)) throw new Error("no-webaudio");
  context ??= new AudioContext();
  const sound = context;
  const source = sound.createMediaElementSource(element);
  const output = sound.createMediaStreamDestination();
  const local = new GainNode(sound, { gain: 1 });
  const send = new GainNode(sound, { gain: 0 });
  source.connect(local).connect(sound.destination);
  source.connect(send).connect(output);
  const set = (node: GainNode) => (on: boolean) => void node.gain.setValueAtTime(on ? 1 : 0, sound.currentTime);
  const [track] = output.stream.getAudioTracks() as [MediaStreamTrack];
  const router = {
    track,
    setLocal: set(local),
    setSend: set(send),
    resume: () => sound.resume(),
  };
  routers.set(element, router);
  return router;
}

export const routerOf = (element: HTMLMediaElement): MediumRouter | undefined => routers.get(element);
