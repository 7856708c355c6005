/** What the phone hears, sees and plays, and its direct connections to other phones. */
export interface Media {
  /** Whether the web view knows it at all. Whether it may be used shows when it is asked for. */
  offers(what: "microphone" | "camera" | "screen" | "peer"): boolean;
  /** Each asks the person when it has to, and rejects when it is refused. Who opens a track stops it. */
  microphone(wishes: MediaTrackConstraints): Promise<MediaStream>;
  camera(wishes: MediaTrackConstraints): Promise<MediaStream>;
  screen(wishes: MediaTrackConstraints): Promise<MediaStream>;
  /** A still black picture, for the place of a camera that is off. */
  blackPicture(): MediaStreamTrack;
  stream(tracks: MediaStreamTrack[]): MediaStream;

  /** Whether recordings of this type can be made; without a type, whether any can. */
  records(type?: string): boolean;
  recorder(stream: MediaStream, options: MediaRecorderOptions): Recorder;

  /** Plays live sound without an element on the page. */
  sound(): Sound;
  peer(configuration: RTCConfiguration): Peer;
}

/** The platform's own audio element. `play` rejects with a "NotAllowedError" until the page has been touched. */
export type Sound = Pick<HTMLAudioElement, "srcObject" | "muted" | "paused" | "play" | "pause">;

/** As much of the platform's recorder as the app uses. It stops by itself when its tracks have ended. */
export interface Recorder {
  readonly state: RecordingState;
  /** as the platform chose it, with its parameters */
  readonly mimeType: string;
  ondataavailable: ((event: { data: Blob }) => void) | null;
  onstop: (() => void) | null;
  onerror: (() => void) | null;
  /** Hands out a piece each time so many milliseconds are recorded, and the rest at the end. */
  start(slice: number): void;
  pause(): void;
  resume(): void;
  stop(): void;
}

/**
 * As much of the platform's peer connection as the app uses. After `close` it says nothing more, and a description
 * that was being made or set then never is: its promise stays open.
 */
export interface Peer {
  readonly signalingState: RTCSignalingState;
  readonly connectionState: RTCPeerConnectionState;
  readonly iceConnectionState: RTCIceConnectionState;
  /** Still "complete" for a moment when an ICE restart begins to gather. */
  readonly iceGatheringState: RTCIceGatheringState;
  /** with every candidate that was found so far */
  readonly localDescription: Description | null;
  readonly remoteDescription: Description | null;

  onnegotiationneeded: (() => void) | null;
  onsignalingstatechange: (() => void) | null;
  /** The ICE state changes first, then the state of the connection. */
  oniceconnectionstatechange: (() => void) | null;
  onconnectionstatechange: (() => void) | null;
  ontrack: ((event: TrackArrival) => void) | null;
  ondatachannel: ((event: { channel: Channel }) => void) | null;
  addEventListener(type: "icecandidate" | "icegatheringstatechange", hear: () => void): void;
  removeEventListener(type: "icecandidate" | "icegatheringstatechange", hear: () => void): void;

  createOffer(options?: { iceRestart?: boolean }): Promise<Description>;
  createAnswer(): Promise<Description>;
  /** Without a description, the offer or answer that is due. */
  setLocalDescription(description?: Description): Promise<void>;
  /** An offer takes back an own one that waits for its answer. */
  setRemoteDescription(description: Description): Promise<void>;
  restartIce(): void;

  addTrack(track: MediaStreamTrack, ...streams: MediaStream[]): Sender;
  removeTrack(sender: Sender): void;
  addTransceiver(kind: "audio" | "video", init?: { direction?: RTCRtpTransceiverDirection }): Transceiver;
  getSenders(): Sender[];
  getTransceivers(): Transceiver[];
  /** A negotiated channel is made on both sides with the same id; the other side hears of any other. */
  createDataChannel(label: string, options?: { negotiated?: boolean; id?: number; ordered?: boolean }): Channel;

  getStats(): Promise<{ forEach(run: (report: PeerReport) => void): void }>;
  close(): void;
}

export interface Description {
  type: RTCSdpType;
  sdp: string;
}

interface TrackArrival {
  track: MediaStreamTrack;
  /** none when the track was sent without a stream */
  streams: readonly MediaStream[];
  transceiver: Transceiver;
}

export interface Transceiver {
  readonly mid: string | null;
  direction: RTCRtpTransceiverDirection;
  readonly sender: Sender;
  readonly receiver: { readonly track: MediaStreamTrack };
}

export interface Sender {
  readonly track: MediaStreamTrack | null;
  /** Needs no negotiation. */
  replaceTrack(track: MediaStreamTrack | null): Promise<void>;
  /** What was read is good for one `setParameters`. */
  getParameters(): RTCRtpSendParameters;
  setParameters(parameters: RTCRtpSendParameters): Promise<void>;
}

export interface Channel {
  readonly label: string;
  readonly readyState: RTCDataChannelState;
  onopen: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  onclose: (() => void) | null;
  /** Throws unless the channel is open. */
  send(text: string): void;
  close(): void;
}

/** A line of the statistics, with the fields of the types "candidate-pair" and "inbound-rtp" that the app reads. */
export interface PeerReport {
  type: string;
  state?: string;
  nominated?: boolean;
  /** seconds */
  currentRoundTripTime?: number;
  kind?: string;
  packetsLost?: number;
  packetsReceived?: number;
  framesDecoded?: number;
}
