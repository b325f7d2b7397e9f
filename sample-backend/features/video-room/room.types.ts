import type { JitsiMeetCommands, JitsiMeetEvents, JitsiMeetOptions } from '../../../src/core/lazy-load/jitsi-api';

/** What everybody in a room sends about themselves, as the query of a URL. In the room of a call, the name and the picture are those of the token. */
export interface GuestFields {
  readonly name: string;
  /** The address of a picture; empty without one. */
  readonly avatar: string;
  readonly isMuted: boolean;
}

export interface Guest extends GuestFields {
  readonly id: string;
}

/** Sent to everybody in a room after each change, or "REFUSED" to whom it is closed. */
export interface RoomState {
  readonly selfId: string;
  readonly guests: readonly Guest[];
}

/** Behind the "#" of the room's address, as JSON. */
export type RoomSettings = Pick<JitsiMeetOptions, 'jwt' | 'userInfo' | 'configOverwrite'>;

/** From the frame to the page that embeds it. READY comes first: from then on the frame listens. */
export type FrameMessage = { readonly event: 'READY' } | EventMessage;
export type EventMessage = {
  [E in keyof JitsiMeetEvents]: { readonly event: E; readonly data: JitsiMeetEvents[E] };
}[keyof JitsiMeetEvents];

/** From the page to the frame. */
export type CommandMessage = {
  [C in keyof JitsiMeetCommands]: { readonly command: C; readonly values: JitsiMeetCommands[C] };
}[keyof JitsiMeetCommands];
