// What we use of Jitsi Meet's embedding interface: https://jitsi.github.io/handbook/docs/dev-guide/dev-guide-iframe

export interface JitsiMeetOptions {
  readonly roomName: string;
  /** The element that gets the frame. */
  readonly parentNode: HTMLElement;
  readonly width?: string | number;
  readonly height?: string | number;
  readonly jwt?: string;
  readonly userInfo?: { readonly displayName?: string };
  readonly configOverwrite?: {
    readonly startWithAudioMuted?: boolean;
    readonly startWithVideoMuted?: boolean;
    readonly hideConferenceTimer?: boolean;
    readonly toolbarButtons?: readonly string[];
  };
  readonly interfaceConfigOverwrite?: object;
  /** The frame has loaded. */
  readonly onload?: () => void;
}

/** The events with their data. */
export interface JitsiMeetEvents {
  readonly incomingMessage: { readonly from: string; readonly nick: string; readonly message: string };
  readonly outgoingMessage: { readonly message: string };
  readonly videoConferenceJoined: { readonly roomName: string; readonly id: string; readonly displayName: string };
  readonly videoConferenceLeft: { readonly roomName: string };
  readonly participantJoined: { readonly id: string; readonly displayName: string };
  readonly participantKickedOut: { readonly kicked: { readonly id: string; readonly local: boolean } };
  readonly participantLeft: { readonly id: string };
  readonly errorOccurred: { readonly name: string; readonly type: string; readonly message?: string; readonly isFatal: boolean };
  /** The user has left, or the command "hangup" is done. */
  readonly readyToClose: unknown;
}

/** The commands with their arguments. */
export interface JitsiMeetCommands {
  readonly subject: readonly [string];
  readonly localSubject: readonly [string];
  readonly displayName: readonly [string];
  readonly avatarUrl: readonly [string];
  readonly toggleAudio: readonly [];
  readonly toggleVideo: readonly [];
  readonly hangup: readonly [];
}

/** A meeting in a frame. */
export interface JitsiMeetExternalAPI {
  addListener<E extends keyof JitsiMeetEvents>(event: E, listener: (data: JitsiMeetEvents[E]) => void): void;
  removeListener<E extends keyof JitsiMeetEvents>(event: E, listener: (data: JitsiMeetEvents[E]) => void): void;
  executeCommand<C extends keyof JitsiMeetCommands>(command: C, ...values: JitsiMeetCommands[C]): void;
  executeCommands(commands: Partial<JitsiMeetCommands>): void;
  getIFrame(): HTMLIFrameElement;
  getNumberOfParticipants(): number;
  /** Removes the frame. */
  dispose(): void;
}

/** The global that the script defines. `domain` is the meeting server, without "https://". */
export type JitsiMeetExternalAPIConstructor = new (domain: string, options: JitsiMeetOptions) => JitsiMeetExternalAPI;
