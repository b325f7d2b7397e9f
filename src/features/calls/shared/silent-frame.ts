import { SECOND } from '@core/time/time-units';
import { concat, endWith, filter, fromEvent, map, NEVER, type Observable, takeUntil, timer } from 'rxjs';

/** How long a meeting may take to answer, as on a slow line, before the user is told. */
const PATIENCE = 20 * SECOND;

/**
 * The address of a meeting's frame from which no message comes. Nothing else tells that the browser or the network refuses it. Undefined once
 * there is a message after all. Subscribe at once: the frame may not speak again until somebody else comes.
 */
export function silentAddress(frame: HTMLIFrameElement): Observable<string | undefined> {
  const message = fromEvent<MessageEvent>(window, 'message').pipe(filter(({ source }) => !!source && source === frame.contentWindow));
  const silence = concat(timer(PATIENCE).pipe(map(() => frame.src)), NEVER);
  return silence.pipe(takeUntil(message), endWith(undefined));
}
