import { inject, Injectable } from '@angular/core';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  endWith,
  filter,
  fromEvent,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  repeat,
  skip,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import type { Jwt } from '../session/jwt';
import { MINUTE, SECOND } from '../time/time-units';
import { channelApi, newHeartbeat } from './channel.api';
import { inTime, Silence } from './in-time';

/** From the beginning of one connection to that of the next. */
const INTERVAL_MS = 5 * SECOND;
/** What was read so shortly before the stream has connected is still true. */
const FRESH_MS = 2 * SECOND;
/** By how much the lives of connections differ that a proxy cuts after the same time. */
const TOLERANCE_MS = SECOND;
/** What holds a stream back can keep its own connection to the backend for so long after the page has hung up. What comes there is lost. */
const HOLD_MS = 55 * SECOND;

export interface PushNews {
  /** Whether the stream brings the messages. Otherwise they come only with answers. */
  readonly isLive: boolean;
  readonly messages?: readonly ChannelMessageJson[];
  /** Messages may be lost: what was read before this time, in milliseconds, is outdated. */
  readonly missedUntil?: number;
  /** The token, if the backend no longer takes it. */
  readonly refused?: string;
}

/** There is something else at the stream's address. */
class NoStream extends Error {}
class Refusal extends Error {}

/**
 * The backend's push messages, one line of JSON each. To use another push service, provide a replacement for this class.
 *
 * The backend sends an empty line at once, and another at least every 15 seconds, which shows that the stream is alive. While none is open, it
 * keeps the messages. What it writes into a dead one, before it notices, is lost.
 */
@Injectable({ providedIn: 'root' })
export class PushStream {
  private readonly path = inject(ConfigService).pushStream;
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly authPersistence = inject(AuthPersistenceService);
  private readonly api = inject(HttpApiCallService);
  private readonly online = inject(OnlineFacade);
  private readonly isAnswered = inject(NetworkConnectionStatusChangeService).isAnswered;
  /** After a sleep, the stream may be dead. */
  private readonly awakenings = merge(
    inject(BrowserTabVisibilityService).isVisibleObs.pipe(filter(Boolean)),
    fromEvent(document, 'resume'),
  );

  private isLive = false;
  /** Since the page was loaded, also in another tab. */
  hasWorked = false;
  /** Messages may have been lost since the stream was alive. */
  private isGap = false;
  /** Another tab was connected before, and nobody has read anything again since it has vanished. */
  private isInstead = false;
  /** How long the last connection has lasted that broke off. */
  private lastLife = 0;
  /** How often in a row something on the way has held the stream back. */
  private holdUps = 0;
  /** Until the next connection, where it is not the usual one. */
  private pause?: number;

  /** Stays connected for as long as somebody listens. With `isGap`, messages may have been lost before. */
  news(isGap: boolean): Observable<PushNews> {
    if (!this.path) return of({ isLive: false });
    return defer(() => {
      this.isGap = this.isInstead = isGap;
      return this.online.isOnline.pipe(switchMap((isOnline) => (isOnline ? this.connections() : this.rest())));
    });
  }

  private rest(): Observable<PushNews> {
    this.isGap = true;
    this.holdUps = 0;
    return of({ isLive: false });
  }

  private connections(): Observable<PushNews> {
    let start = 0;
    const connection = defer(() => {
      const jwt = this.authPersistence.getAuth();
      if (!jwt) return EMPTY;
      this.isLive = false;
      this.pause = undefined;
      // This one may be held back as well: what waits for the session must not go into it.
      const waiting: Observable<unknown> = this.holdUps ? this.api.post(channelApi.heartbeat, newHeartbeat()) : of(undefined);
      return waiting.pipe(
        switchMap(() => {
          start = Date.now();
          return this.connect(jwt);
        }),
        map((messages) => this.arrival(messages)),
        endWith({ isLive: false }),
        catchError((error) => (error instanceof Refusal ? this.refusal(jwt) : this.failure(error, Date.now() - start))),
      );
    });
    const next = () => merge(timer(this.pause ?? start + INTERVAL_MS - Date.now()), this.online.connectedAt.pipe(skip(1))).pipe(take(1));
    return connection.pipe(repeat({ delay: next }));
  }

  private connect({ encoded }: Jwt): Observable<readonly ChannelMessageJson[]> {
    // The token goes in a header, because URLs end up in logs.
    const headers = { Authorization: `Bearer ${encoded}` };
    return fromFetch(this.absoluteUrl.uriFor(this.path), { headers, selector: read }).pipe(inTime(this.awakenings));
  }

  private arrival(messages: readonly ChannelMessageJson[]): PushNews {
    const missedUntil = this.isGap ? Date.now() - (this.isInstead ? 0 : FRESH_MS) : undefined;
    this.isLive = this.hasWorked = true;
    this.isGap = this.isInstead = false;
    this.holdUps = 0;
    return { isLive: true, messages, missedUntil };
  }

  /** Waits until the user has logged in again. */
  private refusal(jwt: Jwt): Observable<PushNews> {
    return concat(of({ isLive: false, refused: jwt.encoded }), this.authPersistence.renewed(jwt).pipe(ignoreElements()));
  }

  private failure(error: unknown, life: number): Observable<PushNews> {
    log.debug('push stream broken off');
    if (error instanceof Silence && !this.isLive && this.isAnswered.value) {
      this.pause = Math.min(++this.holdUps, 5) * MINUTE - HOLD_MS;
      this.isGap = false;
      return timer(HOLD_MS).pipe(
        startWith(0),
        map(() => ({ isLive: false, missedUntil: Date.now() })),
      );
    }
    if (error instanceof NoStream && this.hasWorked) {
      this.isAnswered.next(false); // perhaps a Wi-Fi that wants a login: the next call will tell
    } else if (error instanceof NoStream && this.isAnswered.value) {
      this.pause = 5 * MINUTE;
      log.error('The backend has no push stream at', this.path);
    }
    // What cuts each connection after the same time has told the backend as well.
    const isLimit = this.isLive && !(error instanceof Silence) && life > INTERVAL_MS && Math.abs(life - this.lastLife) < TOLERANCE_MS;
    this.isGap ||= !isLimit;
    this.lastLife = life;
    return of({ isLive: false });
  }
}

function read({ ok, status, headers, body }: Response): AsyncGenerator<readonly ChannelMessageJson[]> {
  if (status === 401) throw new Refusal();
  if (status === 404 || (ok && headers.get('content-type')?.includes('html'))) throw new NoStream();
  if (!ok || !body) throw new Error(`push stream: status ${status}`);
  return readParts(body);
}

/** The messages of each part that arrives, often none. */
async function* readParts(body: ReadableStream<BufferSource>): AsyncGenerator<readonly ChannelMessageJson[]> {
  const reader = body.pipeThrough(new TextDecoderStream()).getReader();
  let rest = '';
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    const lines = (rest + part.value).split('\n');
    rest = lines.pop() ?? '';
    yield lines.filter((line) => line.trim()).map((line) => JSON.parse(line));
  }
}
