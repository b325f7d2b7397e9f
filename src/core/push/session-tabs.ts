import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  defer,
  distinctUntilChanged,
  endWith,
  filter,
  finalize,
  first,
  firstValueFrom,
  fromEvent,
  map,
  merge,
  type Observable,
  of,
  race,
  repeat,
  shareReplay,
  startWith,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { ConfigService } from '../config/config.service';
import { Unfinished } from '../leaving/unfinished';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import type { Jwt } from '../session/jwt';
import { SECOND } from '../time/time-units';
import type { PlacesJson } from './channel.api';
import { heldLock } from './held-lock';
import type { PushNews } from './push-stream';

/** What the tabs tell each other. */
interface TabMessages {
  /** Is the leader there? */
  readonly ASK: null;
  /** The answer. A new leader says it, too. */
  readonly HERE: null;
  /** The leader gives up its place in order. */
  readonly BYE: null;
  readonly NEWS: PushNews;
  /** What has come with an answer of the backend. */
  readonly ANSWERED: readonly ChannelMessageJson[];
  /** The user is about to log out. Would that cut something short? */
  readonly LEAVING: null;
  /** It would. */
  readonly BUSY: null;
  /** It would not. */
  readonly IDLE: null;
  readonly PLACES: { readonly tab: string; readonly places: PlacesJson; readonly isNew: boolean };
  /** The backend sends the messages of these places now. */
  readonly SUBSCRIBED: PlacesJson;
}

interface TabMessage {
  readonly type: keyof TabMessages;
  readonly data: unknown;
  readonly isByLeader: boolean;
}

/** What the leader has to know when it begins. */
export interface Lead {
  /** The one before has vanished, and may have missed messages. */
  readonly isGap: boolean;
}

/** After so long without a word of the leader, the others ask for it. The push stream gives it something to tell every 15 seconds. */
const SILENCE_MS = 40 * SECOND;
const ANSWER_MS = 2 * SECOND;
/** They do not ask at the same time, so that only one takes the place. */
const SPREAD_MS = 5 * SECOND;
/** A leader's last word can come after its lock. */
const LAST_WORD_MS = SECOND / 2;

/**
 * Joins the tabs with the same session. One of them is the leader, which does for all what is needed only once. Where the browser does not let them
 * hear of each other, each one is its own leader.
 */
@Injectable({ providedIn: 'root' })
export class SessionTabs {
  private readonly isNativeShell = inject(ConfigService).isNativeShell;
  private readonly visibility = inject(BrowserTabVisibilityService);
  private readonly unfinished = inject(Unfinished);
  private readonly messages = new Subject<TabMessage>();
  private channel?: BroadcastChannel;
  private isLeader = false;
  /** Another tab leads, or has vanished. */
  private isLed = false;
  /** Its connections stay open until it wakes up: what the backend writes into the stream meanwhile is lost. */
  private isFrozen = false;

  /** Emits when this tab becomes the leader, and undefined when it no longer is. */
  readonly lead: Observable<Lead | undefined> = inject(AuthPersistenceService).jwt.pipe(
    map((jwt) => jwt && nameOf(jwt)),
    distinctUntilChanged(),
    switchMap((session, index) => (session ? this.join(session, index > 0) : of(undefined))),
    takeUntilDestroyed(),
    shareReplay(1),
  );

  heard<T extends keyof TabMessages>(type: T): Observable<TabMessages[T]> {
    return this.messages.pipe(
      filter((message) => message.type === type),
      map(({ data }) => data as TabMessages[T]),
    );
  }

  tell<T extends keyof TabMessages>(type: T, data: TabMessages[T]): void {
    const message: TabMessage = { type, data, isByLeader: this.isLeader };
    this.channel?.postMessage(message);
  }

  /** Whether a logout would cut something short in another tab. One that sleeps without notice does not answer. */
  async isAnyBusy(): Promise<boolean> {
    const others = await this.countOthers();
    if (!others) return false;
    const answers = merge(this.heard('BUSY').pipe(map(() => true)), this.heard('IDLE').pipe(map(() => false)));
    const isBusy = firstValueFrom(answers.pipe(take(others), takeUntil(timer(ANSWER_MS)), first(Boolean, false)));
    this.tell('LEAVING', null);
    return isBusy;
  }

  /** Each tab of a session has its lock, or waits for it. */
  private async countOthers(): Promise<number> {
    const session = this.channel?.name;
    if (!session) return 0;
    const { held = [], pending = [] } = await navigator.locks.query();
    return [...held, ...pending].filter(({ name }) => name === session).length - 1;
  }

  /** What came between two sessions is lost to the second. */
  private join(session: string, isLater: boolean): Observable<Lead | undefined> {
    const alone = of({ isGap: isLater });
    if (this.isNativeShell || !navigator.locks) return alone;
    return defer(() => {
      this.isLed = isLater;
      this.channel = new BroadcastChannel(session);
      this.channel.onmessage = ({ data }) => this.hear(data);
      return pageState().pipe(
        tap((state) => (this.isFrozen = state === 'FROZEN')),
        switchMap((state) => (state === 'AWAKE' ? this.queue(session) : of(undefined))),
      );
    }).pipe(
      finalize(() => this.close()),
      catchError((error) => {
        log.debug('the tabs cannot share', error);
        return alone;
      }),
    );
  }

  private close(): void {
    this.channel?.close();
    this.channel = undefined;
  }

  private hear(message: TabMessage): void {
    if (message.isByLeader) this.isLed = message.type !== 'BYE';
    if (message.type === 'ASK' && this.isLeader) this.tell('HERE', null);
    if (message.type === 'LEAVING') this.tell(this.unfinished.isAny() ? 'BUSY' : 'IDLE', null);
    this.messages.next(message);
  }

  private queue(session: string): Observable<Lead | undefined> {
    const next = heldLock(session).pipe(switchMap(() => this.lastWord()));
    const instead = this.silence().pipe(
      take(1),
      switchMap(() => heldLock(session, { steal: true })),
      map(() => true),
    );
    return race(next, instead).pipe(
      map((isGap) => ({ isGap })),
      tap({
        next: () => {
          this.isLeader = true;
          this.isLed = false;
          this.tell('HERE', null);
        },
        complete: () => (this.isLeader = false),
        unsubscribe: () => {
          if (this.isLeader && !this.isFrozen) this.tell('BYE', null);
          this.isLed ||= this.isLeader;
          this.isLeader = false;
        },
      }),
      endWith(undefined),
      repeat(),
    );
  }

  /** Whether the leader before has left without one. */
  private lastWord(): Observable<boolean> {
    if (!this.isLed) return of(false);
    return merge(this.heard('BYE').pipe(map(() => false)), timer(LAST_WORD_MS).pipe(map(() => true))).pipe(take(1));
  }

  /** Emits when the leader does not answer. */
  private silence(): Observable<unknown> {
    const signs = this.messages.pipe(filter(({ isByLeader }) => isByLeader));
    return merge(this.visibility.isVisibleObs.pipe(map(() => 0)), signs.pipe(map(() => SILENCE_MS + Math.random() * SPREAD_MS))).pipe(
      switchMap((pause) => timer(pause).pipe(switchMap(() => this.noAnswer()))),
    );
  }

  private noAnswer(): Observable<unknown> {
    const askedAt = Date.now();
    this.tell('ASK', null);
    // If this tab has slept as well, the answer may still be on its way.
    return timer(ANSWER_MS).pipe(switchMap(() => (Date.now() - askedAt > 2 * ANSWER_MS ? this.noAnswer() : of(true))));
  }
}

function nameOf({ decoded: { sub, orgId, accountId, sessionId } }: Jwt): string {
  return ['Mivora', sub, orgId, accountId, sessionId].join('/');
}

/** The browser freezes pages that it keeps for a return by Back, too. */
function pageState(): Observable<'AWAKE' | 'FROZEN' | 'GONE'> {
  const leave = fromEvent<PageTransitionEvent>(window, 'pagehide').pipe(map(({ persisted }) => (persisted ? 'FROZEN' : 'GONE')));
  const sleep = fromEvent(document, 'freeze').pipe(map(() => 'FROZEN' as const));
  const wake = merge(fromEvent(document, 'resume'), fromEvent(window, 'pageshow')).pipe(map(() => 'AWAKE' as const));
  return merge(sleep, leave, wake).pipe(startWith('AWAKE' as const), distinctUntilChanged());
}
