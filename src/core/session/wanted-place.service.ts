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
  /** Those of the address at which they are asked. */
  readonly params: object;
  /** What has been answered so far, in the form of whoever asks. */
  readonly answers?: object;
}

interface Wanted {
  readonly until: number;
  readonly place?: string;
  readonly entered?: Entered;
  /** The event that leads to the place. */
  readonly orgId?: string;
  /** They come before the place. */
  readonly questions?: OpenQuestions;
}

/**
 * Where somebody is on the way to: the place in the app that they asked for when they were logged out, and the questions of its event. It
 * opens after the login and these questions, also if that ends in another tab. A logout ends the way.
 */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);

  constructor() {
    if (!this.read().until) this.entries.del(KEY); // nobody has logged in for an hour
  }

  /** `place` is the part of the URL after "#", and `orgId` the event that leads there. */
  remember(place: string, entered?: Entered, orgId = this.eventOf(place)): void {
    this.store({ place, entered, orgId, questions: this.questionsOf(orgId) });
  }

  /** The same for a screen. An address that contains a token is not stored. */
  rememberScreen(address: string): void {
    if (address && redact(address) === address) this.remember(address);
  }

  get place(): string | undefined {
    return this.read().place;
  }

  /** Whether that event leads to the place. */
  isIn(orgId: string | undefined): boolean {
    const wanted = this.read();
    return !!orgId && !!wanted.place && wanted.orgId === orgId;
  }

  /** To be called after the login. */
  take(): string | undefined {
    const { place, entered, orgId, questions } = this.read();
    this.store({ orgId, questions });
    const isOwn = !entered?.email || entered.email.toLowerCase() === this.session.getEmail()?.toLowerCase();
    if (entered && isOwn && !this.entries.get(entered.key, 'TAB')) this.entries.set(entered.key, entered.value, 'TAB');
    return place;
  }

  /** Those that the user has not come through yet. */
  get questions(): OpenQuestions | undefined {
    return this.read().questions;
  }

  questionsOf(orgId: string | undefined): OpenQuestions | undefined {
    const wanted = this.read();
    return wanted.orgId === orgId ? wanted.questions : undefined;
  }

  /** They are open until this is called without `questions`, however long that takes. */
  setQuestions(orgId: string, questions?: OpenQuestions): void {
    const { place, entered } = this.isIn(orgId) ? this.read() : {};
    this.store({ place, entered, orgId, questions });
  }

  /** Visitors can also ask for what belongs to no event, such as the inbox. */
  private eventOf(place: string): string | undefined {
    const [, orgId] = /^(?:\/m)?\/org\/([^/?;]+)/.exec(place) ?? [];
    const jwt = this.session.getAuth();
    return orgId ?? (jwt instanceof OrgAnonJwt ? jwt.orgId : undefined);
  }

  private store(wanted: Omit<Wanted, 'until'>): void {
    if (wanted.place || wanted.questions) this.entries.set(KEY, { ...wanted, until: Date.now() + HOUR } satisfies Wanted);
    else this.entries.del(KEY);
  }

  private read(): Partial<Wanted> {
    const wanted = this.entries.get<Wanted>(KEY) ?? this.entries.getOfVisitor<Wanted>(KEY);
    return wanted && (wanted.questions || wanted.until > Date.now()) ? wanted : {};
  }
}
