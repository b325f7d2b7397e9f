import { inject, Injectable } from '@angular/core';
import { catchError, defer, EMPTY, ignoreElements, type Observable, repeat, share, switchMap, timer } from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import type { Jwt } from '../session/jwt';
import { MINUTE, SECOND } from '../time/time-units';

const PAUSE_MS = 5 * SECOND;
/** Where there is no stream, the setting is wrong. */
const LONG_PAUSE_MS = 5 * MINUTE;
/** After so much work on messages that arrive together, the page reacts to its user first. */
const WORK_MS = 20;

/**
 * The backend's push messages, one line of JSON each. Reconnects for as long as there are subscribers. To use another push service,
 * provide a replacement for this class.
 */
@Injectable({ providedIn: 'root' })
export class PushStream {
  private readonly path = inject(ConfigService).pushStream;
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly authPersistence = inject(AuthPersistenceService);
  private readonly online = inject(OnlineFacade);
  /** When the connection last broke or was refused; cleared once it is connected again. */
  private failedAt?: Date;
  private pause = PAUSE_MS;

  readonly messages: Observable<ChannelMessageJson> = this.online.isOnline.pipe(
    switchMap((online) => (online && this.path ? this.connect().pipe(repeat({ delay: () => timer(this.pause) })) : EMPTY)),
    share(),
  );

  private connect(): Observable<ChannelMessageJson> {
    return defer(() => {
      const jwt = this.authPersistence.getAuth();
      if (!jwt) return EMPTY;
      // The token goes in a header, because URLs end up in logs.
      const headers = { Authorization: `Bearer ${jwt.encoded}` };
      return fromFetch(this.absoluteUrl.uriFor(this.path), {
        headers,
        selector: (response) => (response.status === 401 ? this.sessionEnd(jwt) : this.read(response)),
      });
    }).pipe(
      catchError(() => {
        log.debug('push stream broken off');
        this.failedAt = new Date();
        return EMPTY;
      }),
    );
  }

  /** Ends, so that the stream connects again, when the user has logged in again. */
  private sessionEnd(jwt: Jwt): Observable<never> {
    return this.authPersistence.refuse(jwt).pipe(ignoreElements());
  }

  private read({ ok, status, headers, body }: Response): AsyncGenerator<ChannelMessageJson> {
    // During an outage, a proxy can answer with a page too.
    const isMissing = status === 404 || (ok && !!headers.get('content-type')?.includes('html'));
    this.pause = isMissing ? LONG_PAUSE_MS : PAUSE_MS;
    if (isMissing) log.error('The backend has no push stream at', this.path);
    if (!ok || !body || isMissing) throw new Error(`push stream: status ${status}`);
    if (this.failedAt) this.online.backendIsBack(this.failedAt);
    this.failedAt = undefined;
    return readMessages(body);
  }
}

async function* readMessages(body: ReadableStream<BufferSource>): AsyncGenerator<ChannelMessageJson> {
  const reader = body.pipeThrough(new TextDecoderStream()).getReader();
  let rest = '';
  let start = performance.now();
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    const lines = (rest + part.value).split('\n');
    rest = lines.pop() ?? '';
    // An empty line only keeps the connection open.
    for (const line of lines) {
      if (line.trim()) yield JSON.parse(line);
      // The timers of a hidden page are slow, and nobody waits for it.
      if (document.hidden || performance.now() - start < WORK_MS) continue;
      await new Promise((resolve) => setTimeout(resolve));
      start = performance.now();
    }
  }
}
