import { inject, Injectable } from '@angular/core';
import { redact } from '../log/redact';
import type { AccountKeys } from '../storage/storage-keys';
import { HOUR } from '../time/time-units';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { OrgAnonJwt } from './jwt';

const KEY = 'Mivora-wanted-place';

/** What was entered at the place, as the `AccountStorageService` of a tab has it. */
export interface Entered {
  readonly key: AccountKeys['TAB'];
  readonly value: object;
  /** Of whoever has entered it, if it is known: nobody else finds it there. */
  readonly email?: string;
}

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
  readonly entered?: Entered;
  /** The event that leads to the place. */
  readonly orgId?: string;
  /** They come before the place. Those of the event that was opened last are the first ones. */
  readonly questions: readonly OpenQuestions[];
}

/**
 * Where somebody is on the way to: the place in the app that they asked for when they were logged out, and the questions of events. It opens
 * after the login and the questions of its event, also if that ends in another tab. A logout ends the way.
 */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);

  constructor() {
    // Without a place for which nobody has logged in for an hour. The session of an edit link must not touch what the login has.
    if (!this.session.isLoginWaiting) this.store(this.read());
  }

  /** `place` is the part of the URL after "#", and `orgId` the event that leads there. */
  remember(place: string, entered?: Entered, orgId = this.eventOf(place)): void {
    this.store({ until: Date.now() + HOUR, place, entered, orgId, questions: this.read().questions });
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
    const { place, entered, questions } = this.read();
    this.store({ questions: questions.filter(({ params }) => params) }); // a link that was not needed has led here
    const isOwn = !entered?.email || entered.email.toLowerCase() === this.session.getEmail()?.toLowerCase();
    if (entered && isOwn && !this.entries.get(entered.key, 'TAB')) this.entries.set(entered.key, entered.value, 'TAB');
    return place;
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

  /** Visitors can also ask for what belongs to no event, such as the inbox. */
  private eventOf(place: string): string | undefined {
    const [, orgId] = /^(?:\/m)?\/org\/([^/?;]+)/.exec(place) ?? [];
    const jwt = this.session.getAuth();
    return orgId ?? (jwt instanceof OrgAnonJwt ? jwt.orgId : undefined);
  }

  private store(wanted: Wanted): void {
    if (wanted.place || wanted.questions.length) this.entries.set(KEY, wanted);
    else this.entries.del(KEY);
  }

  private read(): Wanted {
    const wanted = this.entries.get<Wanted>(KEY) ?? this.entries.getOfVisitor<Wanted>(KEY);
    const { until = 0, questions = [] } = wanted ?? {};
    return until > Date.now() || questions.some(({ orgId }) => orgId === wanted?.orgId) ? wanted! : { questions };
  }
}
