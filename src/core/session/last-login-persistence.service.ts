/*
 * Keeps one record of the latest login in memory and in storage. The record is read once, at
 * construction, and from then on the getter answers from memory, while `setLogin` replaces both
 * copies. `forgetEmail` and `changeEmail` go through `setLogin` too, so they also renew the date.
 * Whatever is read or written passes through `fromJson`, which checks the types.
 */
import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import { StorageService } from '../storage/storage.service';
import { LoginVia } from './login-via.api';

export interface LastLogin {
  /** In milliseconds since 1970. */
  readonly date: number;
  readonly loginVia: LoginVia;
  /**
   * Empty after `forgetEmail`, which keeps the way of logging in and the agency.
   */
  readonly email: string;
  /** The agency of the whitelabel edition that was logged in through. */
  readonly agencyId?: string;
}

const KEY = 'Mivora-last-login';
const OLD_VIA_KEY = 'last-login-via';
const OLD_EMAIL_KEY = 'last-login-email';

/** Remembers how this device logged in last, also after a logout. */
@Injectable({ providedIn: 'root' })
export class LastLoginPersistenceService {
  private readonly storage = inject(StorageService);
  /**
   * Has to stay below `storage`: fields are initialised in order, and `read` uses it.
   */
  private current = this.read();

  get lastLogin(): LastLogin | undefined {
    return this.current;
  }

  setLogin(email: string, loginVia: LoginVia, agencyId?: string): void {
    const json = { date: Date.now(), loginVia: LoginVia.toJson(loginVia), email, agencyId: agencyId ?? null };
    // Comes before the writes, so a value that `fromJson` rejects never reaches storage.
    this.current = fromJson(json);
    this.storage.set(KEY, JSON.stringify(json));
    this.storage.del(OLD_VIA_KEY);
    this.storage.del(OLD_EMAIL_KEY);
  }

  /** Somebody else uses the device now. */
  forgetEmail(): void {
    this.changeEmail('');
  }

  /** The account has another address now. */
  changeEmail(email: string): void {
    const { loginVia, agencyId } = this.current ?? {};
    // Without a known login there is nothing to change, and no record is made up for the address.
    if (loginVia) this.setLogin(email, loginVia, agencyId);
  }

  private read(): LastLogin | undefined {
    try {
      const text = this.storage.get(KEY);
      // A record under the new key wins over the older keys. If it is damaged, the error leads to
      // `undefined`, not to a fallback on them.
      if (text) return fromJson(JSON.parse(text));
      const loginVia = this.storage.get(OLD_VIA_KEY);
      const email = this.storage.get(OLD_EMAIL_KEY);
      return loginVia && email ? fromJson({ date: Date.now(), loginVia, email }) : undefined;
    } catch (error) {
      log.error('failed to decode last login', error instanceof SyntaxError ? error.name : error); // a SyntaxError quotes the stored text
      return undefined;
    }
  }
}

function fromJson({ date, loginVia, email, ...json }: Record<string, unknown>): LastLogin {
  // `setLogin` writes `null` for a missing agency; this turns it, like an empty string, back into
  // `undefined`.
  const agencyId = json['agencyId'] || undefined;
  if (typeof date !== 'number') throw new Error('date: number expected');
  if (typeof email !== 'string') throw new Error('email: string expected');
  if (agencyId !== undefined && typeof agencyId !== 'string') throw new Error('agencyId: optional string expected');
  return { date, loginVia: LoginVia.fromJson(loginVia), email, agencyId };
}
