import { inject, Injectable } from '@angular/core';
import { concatMap, EMPTY, filter, fromEvent, map, merge, Subject, switchMap, tap } from 'rxjs';
import { IncomingMessageService } from '../messages/incoming-message.service';
import type { ChannelMessageJson } from '../requests/call';
import { OnlineFacade } from '../requests/online.facade';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { LoginService } from '../session/login.service';
import { type PushNews, PushStream } from './push-stream';
import { ServiceWorkerService } from './service-worker.service';
import { SessionTabs } from './session-tabs';

/** After so much work on messages that arrive together, the page reacts to its user first. */
const WORK_MS = 20;

/** Delivers the backend's push messages, for logged-in users and for the visitors of an event. One tab receives them for all. */
@Injectable({ providedIn: 'root' })
export class LiveMessagesService {
  private readonly login = inject(LoginService);
  private readonly session = inject(AuthPersistenceService);
  private readonly stream = inject(PushStream);
  private readonly tabs = inject(SessionTabs);
  private readonly worker = inject(ServiceWorkerService);
  private readonly online = inject(OnlineFacade);
  private readonly messages = inject(IncomingMessageService);
  private readonly pushed = new Subject<readonly ChannelMessageJson[]>();

  /** To be called once, at the start. */
  listen(): void {
    if (!this.login.isAuthorized()) return;
    merge(this.pushed, this.tabs.heard('ANSWERED'), this.worker.messages('CHANNEL'))
      .pipe(concatMap(gently))
      .subscribe((message) => this.messages.handleReply([message]));

    // While there is no stream, the backend gives its messages to the tab that asks it next.
    this.messages.answered.subscribe((messages) => !this.online.isPushed && this.tabs.tell('ANSWERED', messages));

    // For a tab that has just come.
    const answers = this.tabs.heard('ASK').pipe(map(() => ({ isLive: this.online.isPushed })));
    const own = this.tabs.lead.pipe(
      switchMap((lead) => (lead ? merge(this.stream.news(lead.isGap), answers) : EMPTY)),
      tap((news) => this.tabs.tell('NEWS', news)),
    );
    // Until the next leader is connected, messages come with answers.
    const pauses = this.tabs.heard('BYE').pipe(map(() => ({ isLive: false })));
    merge(own, this.tabs.heard('NEWS'), pauses).subscribe((news) => this.take(news));

    // Back shows the page as it was left, without what the others have heard meanwhile.
    const returns = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(filter(({ persisted }) => persisted));
    returns.subscribe(() => this.online.backendIsBack(new Date()));
  }

  private take({ isLive, messages, missedUntil, refused }: PushNews): void {
    this.online.isPushed = isLive;
    this.stream.hasWorked ||= isLive;
    if (messages?.length) this.pushed.next(messages);
    if (missedUntil) this.online.backendIsBack(new Date(missedUntil));
    const jwt = this.session.getAuth();
    if (jwt && jwt.encoded === refused) this.session.refuse(jwt);
  }
}

let busySince = 0;

async function* gently(messages: readonly ChannelMessageJson[]): AsyncGenerator<ChannelMessageJson> {
  for (const message of messages) {
    yield message;
    // The timers of a hidden page are slow, and nobody waits for it.
    if (document.hidden || performance.now() - busySince < WORK_MS) continue;
    await new Promise((resolve) => setTimeout(resolve));
    busySince = performance.now();
  }
}
