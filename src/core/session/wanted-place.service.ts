import { inject, Injectable } from '@angular/core';
import { StorageService } from '../storage/storage.service';
import { HOUR } from '../time/time-units';
import { AccountStorageService } from './account-storage.service';
import { AuthPersistenceService } from './auth-persistence.service';

const KEY = 'Mivora-wanted-place';

/** What was entered at the place, as the `AccountStorageService` of a tab has it. */
export interface Entered {
  readonly key: string;
  readonly value: object;
  /** Of whoever has entered it, if it is known: nobody else finds it there. */
  readonly email?: string;
}

type Wanted = readonly [until: number, place?: string, entered?: Entered];

/** The place in the app that somebody asked for who was logged out. It opens after the login, also if that ends in another tab. */
@Injectable({ providedIn: 'root' })
export class WantedPlaceService {
  private readonly storage = inject(StorageService);
  private readonly session = inject(AuthPersistenceService);
  private readonly entries = inject(AccountStorageService);

  constructor() {
    if (!this.place) this.storage.del(KEY); // nobody has logged in for an hour
  }

  /** `place` is the part of the URL after "#". */
  remember(place: string, entered?: Entered): void {
    this.storage.set(KEY, JSON.stringify([Date.now() + HOUR, place, entered] satisfies Wanted));
  }

  get place(): string | undefined {
    return this.read()[1];
  }

  /** To be called after the login. */
  take(): string | undefined {
    const [, place, entered] = this.read();
    this.storage.del(KEY);
    const isOwn = !entered?.email || entered.email.toLowerCase() === this.session.getEmail()?.toLowerCase();
    if (entered && isOwn && !this.entries.get(entered.key, 'TAB')) this.entries.set(entered.key, entered.value, 'TAB');
    return place;
  }

  private read(): Wanted {
    const wanted = JSON.parse(this.storage.get(KEY) ?? '[0]') as Wanted;
    return wanted[0] > Date.now() ? wanted : [0];
  }
}
