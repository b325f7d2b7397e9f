import type { OutgoingBlurb } from './outgoing-blurbs';

/**
 * PREPARING: its files are being uploaded. WAITING: it comes next, or after others of its chat. RUNNING: the request is on its way.
 * UNANSWERED: the connection was lost, and the backend may have it; it is sent again, or its upload goes on, when the connection is back.
 * REFUSED: the user decides what becomes of it. LOST: the device no longer has its files, so the user can only remove it.
 */
export type SendState = 'PREPARING' | 'WAITING' | 'RUNNING' | 'UNANSWERED' | 'REFUSED' | 'LOST';

interface Queued {
  readonly blurb: Pick<OutgoingBlurb, 'firstSentAt'>;
  readonly state: SendState;
  /** An outage or a restart has held it up, before any of its files was on the way. */
  readonly wasHeld?: boolean;
}

/**
 * The message of a chat that is sent next, if any. They go one at a time, in the order of writing, in which `messages` has them. Files take long,
 * so what was written after them passes them, unless both were held up: people would read the answer before the question.
 * `awaited` has the times of the files that the device has yet to hand out after a restart.
 */
export function nextToSend<M extends Queued>(messages: readonly M[], awaited: readonly number[]): M | undefined {
  if (messages.some(({ state }) => state === 'RUNNING')) return undefined;
  const heldFiles = messages.filter(({ state, wasHeld }) => state === 'PREPARING' && wasHeld).map(timeOf);
  const firstFiles = Math.min(...heldFiles, ...awaited);
  return messages.find((it) => it.state === 'WAITING' && !(it.wasHeld && timeOf(it) > firstFiles));
}

export function timeOf({ blurb }: Queued): number {
  return blurb.firstSentAt.getTime();
}
