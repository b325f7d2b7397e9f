import { inject, Injectable } from '@angular/core';
import { redact } from '../log/redact';
import { DAY, HOUR } from '../time/time-units';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { chatAfterVisit } from './exhibitor-chat';
import { type AccountJwt, type EventJwt, type Jwt, OrgAnonJwt } from './jwt';
import { type Entries, VisitService } from './visit.service';

const KEY = 'Mivora-wanted-place';

/** The questions of an event that somebody is about to join. */
export interface OpenQuestions {
  readonly orgId: string;
  /** The token of the link that leads to them, until they have been shown. */
  readonly link?: string;
  /** Those of the address at which they are asked. */
  readonly params?: object;
  /** What has been answered so far, in the form of whoever asks. */
  readonly answers?: object;
  /** The user wants to see them only in the event. */
  readonly isLeft?: boolean;
}

interface Wanted {
  /** The place is forgotten then, unless the questions of its event are open. */
  readonly until?: number;
  readonly place?: string;
  /** The event that leads to the place. */
  readonly orgId?: string;
  /** The session in which the user has asked for the place. */
  readonly sessionId?: string;
  /** They come before the place. Those of the event that was opened last are the first ones. */
  readonly questions: readonly OpenQuestions[];
  /** The way to the login has begun at a screen on which visitors can enter something. */
  readonly isFromScreen?: true;
  /** The event that leads to the place has sent its visitor away. */
  readonly isClosed?: true;
  readonly sent?: Sent;
}

/** The links that were sent on the way. */
interface Sent {
  /** When the last of them was sent. Some people read their email days later. */
  readonly at: number;
  /** To which addresses, in small letters. */
  readonly emails: readonly string[];
  /** What the tab had then, for an hour. Only the device has it. */
  readonly entered?: Entries;
}

const nothing: Wanted = { questions: [] };

/**
 * Where somebody is on the way to: the place in the app that they asked for when they were logged out, and the questions of events. It opens
 * after the login and the questions of its event. A logout ends the way.
 *
 * The way to the login belongs to its tab, and ends when another address is opened there. In any other tab, it goes on only for an account with an
 * address to which a link was sent on the way. Whoever logs in there gets all that was entered without an account, but is asked about favourites and notes
 * that were changed where the event was opened anew: it may have been somebody else. For anybody else, all is deleted.
 */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);
  private readonly visits = inject(VisitService);

  constructor() {
    // Without a place for which nobody has logged in for an hour. The session of an edit link must not touch what the login has.
    if (this.session.isLoginWaiting) return;
    this.store(this.read());
    if (!this.isVisitor || this.entries.isPhoneApp) return;
    const onDevice = valid(this.entries.get(KEY));
    this.storeOnDevice(onDevice.sent ? onDevice : nothing);
  }

  /** To be called when the user opens an address by themselves: whoever has used the tab before may be gone. */
  leave(): void {
    if (!this.isVisitor || this.entries.isPhoneApp) return;
    this.entries.del(KEY, 'TAB');
    this.visits.doubt();
  }

  /** To be called for each screen on which a visitor can enter something, or ask for the login. */
  beginHere(): void {
    if (this.isVisitor && !this.read().isFromScreen) this.store({ ...this.read(), isFromScreen: true });
  }

  /** Whether the way to the login begins where a visitor can have entered something. */
  get isFromScreen(): boolean {
    return !!this.read().isFromScreen;
  }

  /**
   * To be called when a link is sent to an address that was typed. It may be opened in another tab, which gets what was entered in this one. If
   * it comes with an order, that tab gets nothing, as it would order the same again, and the buyer may take days to open it.
   */
  sendTo(email: string, isOrder = false): void {
    const wanted = this.read();
    if (!this.isVisitor || !(wanted.isFromScreen || wanted.place)) return;
    const sent = { at: Date.now(), emails: [...(wanted.sent?.emails ?? []), email.toLowerCase()] };
    this.store({ ...wanted, sent });
    const entered = isOrder || this.visits.isUnsure ? {} : this.visits.entered('TAB');
    this.storeOnDevice({ ...wanted, sent: { ...sent, entered } });
  }

  /** Whoever logs in by a link that was sent there has to say first which favourites are theirs: some were changed meanwhile. */
  isUnsureFor(...emails: readonly (string | undefined)[]): boolean {
    return !!this.sentTo(emails)?.isFromScreen && this.visits.hasChanges;
  }

  /** To be called right before a login is stored. `linkEmail` is where the link was sent that has led to it, if that is known. */
  arrive(next: AccountJwt | EventJwt, linkEmail = next.decoded.email): void {
    const { accountId, email } = next.decoded;
    if (!accountId || accountId === this.session.getAuth()?.decoded.accountId) return;
    const here = this.entries.get<Wanted>(KEY, 'TAB');
    const sent = this.sentTo([email, linkEmail]);
    const isFromHere = (!!here?.isFromScreen && !this.visits.isUnsure) || this.entries.isPhoneApp;
    this.visits.end(accountId, isFromHere || !!sent?.isFromScreen, isFromHere ? undefined : (sent?.sent?.entered ?? {}));
    const { until, place, orgId, sessionId, questions } = valid(here?.place ? here : (sent ?? here));
    this.entries.del(KEY, 'TAB');
    this.storeOnDevice({ until, place, orgId, sessionId, questions });
  }

  /** `place` is the part of the URL after "#", and `orgId` the event that leads there. */
  remember(place: string, orgId?: string, jwt = this.session.getAuth()): void {
    const until = Date.now() + HOUR;
    this.store({ ...this.read(), until, place, orgId: orgId ?? eventOf(place, jwt), sessionId: jwt?.sessionId, isClosed: undefined });
  }

  /** The event no longer lets in visitors without an account. `place` is what they saw with the session of `jwt`. */
  rememberClosed(place: string, jwt: Jwt | undefined): void {
    this.remember(place, undefined, jwt);
    this.store({ ...this.read(), isClosed: true });
  }

  get isClosed(): boolean {
    return !!this.read().isClosed;
  }

  /** The same for a screen. An address that contains a token is not stored. */
  rememberScreen(address: string): void {
    if (address.length > 1 && redact(address) === address) this.remember(address);
  }

  get place(): string | undefined {
    return this.read().place;
  }

  /** Whether that event leads to the place. */
  isIn(orgId: string | undefined): boolean {
    return !!orgId && this.read().orgId === orgId;
  }

  /** To be called after the login. */
  take(): string | undefined {
    const { place, sessionId, questions } = this.read();
    this.store({ questions: questions.filter(({ params }) => params) }); // a link that was not needed has led here
    const ownChat = new RegExp(`VENDOR_ANON-[^-/]+-[^-/]+-${sessionId}`);
    return place?.replace(ownChat, (chatId) => chatAfterVisit(chatId, this.session.getAuth()));
  }

  /** Those that the user has not come through yet: of this event, or the ones with which the app starts. */
  questions(orgId?: string): OpenQuestions | undefined {
    return this.read().questions.find((it) => (orgId ? it.orgId === orgId : !it.isLeft));
  }

  /** They stay open until they are closed, however long that takes. */
  keepQuestions(open: OpenQuestions): void {
    const { questions, ...wanted } = this.read();
    this.store({ ...wanted, questions: [open, ...questions.filter(({ orgId }) => orgId !== open.orgId)] });
  }

  closeQuestions(orgId: string): void {
    const { questions, ...wanted } = this.read();
    this.store({ ...wanted, questions: questions.filter((it) => it.orgId !== orgId) });
  }

  /** The way on which a link was sent to one of these addresses. */
  private sentTo(emails: readonly (string | undefined)[]): Wanted | undefined {
    const wanted = this.isVisitor ? valid(this.entries.get(KEY)) : nothing;
    return emails.some((it) => it && wanted.sent?.emails.includes(it.toLowerCase())) ? wanted : undefined;
  }

  private get isVisitor(): boolean {
    return !this.session.getAuth()?.decoded.accountId;
  }

  private store(wanted: Wanted): void {
    if (!this.isVisitor) this.storeOnDevice(wanted);
    else if (isAny(wanted)) this.entries.set(KEY, wanted, 'TAB');
    else this.entries.del(KEY, 'TAB');
  }

  private storeOnDevice(wanted: Wanted): void {
    if (isAny(wanted)) this.entries.set(KEY, wanted);
    else this.entries.del(KEY);
  }

  private read(): Wanted {
    if (this.isVisitor) return valid(this.entries.get(KEY, 'TAB'));
    return valid(this.entries.get(KEY) ?? this.entries.getOfVisitor(KEY));
  }
}

function isAny({ place, questions, isFromScreen }: Wanted): boolean {
  return !!place || questions.length > 0 || !!isFromScreen;
}

/** Without a place or links for which it is too late. */
function valid(wanted: Wanted = nothing): Wanted {
  const { until = 0, orgId, questions, isFromScreen } = wanted;
  const now = Date.now();
  const age = now - (wanted.sent?.at ?? 0);
  const sent = age < HOUR ? wanted.sent : age < 3 * DAY ? { ...wanted.sent!, entered: undefined } : undefined;
  return until > now || questions.some((it) => it.orgId === orgId) ? { ...wanted, sent } : { questions, isFromScreen, sent };
}

/** Visitors can also ask for what belongs to no event, such as the inbox. */
function eventOf(place: string, jwt: Jwt | undefined): string | undefined {
  const [, orgId] = /^(?:\/m)?\/org\/([^/?;]+)/.exec(place) ?? [];
  return orgId ?? (jwt instanceof OrgAnonJwt ? jwt.orgId : undefined);
}
