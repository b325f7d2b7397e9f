import { inject, Injectable } from '@angular/core';
import { redact } from '../log/redact';
import type { AccountKeys } from '../storage/storage-keys';
import { StorageService } from '../storage/storage.service';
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

type Wanted = readonly [until: number, place?: string, entered?: Entered, orgId?: string];

/**
 * The place in the app that somebody asked for who was logged out. It opens after the login and the questions of its event, also if that ends
 * in another tab.
 */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly storage = inject(StorageService);
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);

  constructor() {
    if (!this.place) this.storage.del(KEY); // nobody has logged in for an hour
  }

  /** `place` is the part of the URL after "#", and `orgId` the event that leads there. */
  remember(place: string, entered?: Entered, orgId = this.eventOf(place)): void {
    this.storage.set(KEY, JSON.stringify([Date.now() + HOUR, place, entered, orgId] satisfies Wanted));
  }

  /** The same for a screen. An address that contains a token is not stored. */
  rememberScreen(address: string): void {
    if (address && redact(address) === address) this.remember(address);
  }

  get place(): string | undefined {
    return this.read()[1];
  }

  isIn(orgId: string | undefined): boolean {
    return !!orgId && this.read()[3] === orgId;
  }

  /** To be called after the login. */
  take(): string | undefined {
    const [, place, entered] = this.read();
    this.storage.del(KEY);
    const isOwn = !entered?.email || entered.email.toLowerCase() === this.session.getEmail()?.toLowerCase();
    if (entered && isOwn && !this.entries.get(entered.key, 'TAB')) this.entries.set(entered.key, entered.value, 'TAB');
    return place;
  }

  /** Visitors can also ask for what belongs to no event, such as the inbox. */
  private eventOf(place: string): string | undefined {
    const [, orgId] = /^(?:\/m)?\/org\/([^/?;]+)/.exec(place) ?? [];
    const jwt = this.session.getAuth();
    return orgId ?? (jwt instanceof OrgAnonJwt ? jwt.orgId : undefined);
  }

  private read(): Wanted {
    const wanted = JSON.parse(this.storage.get(KEY) ?? '[0]') as Wanted;
    return wanted[0] > Date.now() ? wanted : [0];
  }
}
