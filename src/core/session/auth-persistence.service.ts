import { inject, Injectable } from '@angular/core';
import { deleteCache } from '../cache/cache-database';
import { first, fromEvent, map, merge, Observable, startWith, Subject } from 'rxjs';
import { log } from '../log/logger';
import { StorageService } from '../storage/storage.service';
import { SESSION_STORAGE_KEY } from './claims.api';
import { Jwt, makeJwt } from './jwt';

/** Storage key: what the user has written in chats, and the backend does not have yet. */
export const UNSENT_STORAGE_KEY = 'Mivora-unsent';

interface Session {
  jwt?: Jwt;
  email?: string;
}

/** Owns the session token. Another tab may change it, so every getter reads the storage again. */
@Injectable({ providedIn: 'root' })
export class AuthPersistenceService {
  private readonly storage = inject(StorageService);
  private text?: string;
  private session: Session = {};
  private isFrozen = false;
  private isBlocked = false;
  private readonly writes = new Subject<void>();

  /** Emits the session's token when the backend no longer takes it, as after a new password on another device. */
  readonly ended = new Subject<Jwt>();

  getAuth(): Jwt | undefined {
    return this.read().jwt;
  }

  /** Works even when the stored token cannot be read. */
  getEmail(): string | undefined {
    return this.read().email;
  }

  /** Throws, and keeps the session, when the text is no valid token. */
  setAuthStr(encoded: string): void {
    this.setAuth(makeJwt(encoded));
  }

  setAuth({ encoded, decoded }: Jwt): void {
    if (this.isFrozen) return;
    this.storage.set(SESSION_STORAGE_KEY, JSON.stringify({ jwt: encoded, email: decoded.email }));
    this.writes.next();
  }

  /** To be called with a token that the backend has refused. Emits once there is another one to go on with. */
  refuse(token: Jwt): Observable<unknown> {
    if (this.getAuth()?.encoded === token.encoded) this.ended.next(token);
    return this.renewed(token);
  }

  /** Emits once the user of this token has another one, by a login in this tab or in another. */
  renewed(token: Jwt): Observable<unknown> {
    return merge(this.writes, fromEvent(window, 'storage')).pipe(
      startWith(undefined),
      map(() => this.getAuth()),
      first((jwt) => !!jwt && jwt.encoded !== token.encoded && jwt.user === token.user),
    );
  }

  /** Also removes what the device keeps of the account's data. */
  clearAuth(): void {
    if (this.isFrozen) return;
    this.storage.del(SESSION_STORAGE_KEY);
    this.storage.del(UNSENT_STORAGE_KEY);
    deleteCache();
  }

  /** Called when the page is being left: code that still runs can no longer change the session. */
  freeze(): void {
    this.isFrozen = true;
  }

  /** Called when somebody else has logged in: code that still runs must not act for them. */
  block(): void {
    this.isFrozen = this.isBlocked = true;
  }

  private read(): Session {
    if (this.isBlocked) return {};
    const text = this.storage.get(SESSION_STORAGE_KEY);
    if (text !== this.text) {
      this.text = text;
      this.session = text ? parse(text) : {};
    }
    return this.session;
  }
}

function parse(text: string): Session {
  const session: Session = {};
  try {
    const { jwt, email } = JSON.parse(text);
    session.email = email;
    session.jwt = makeJwt(jwt);
  } catch {
    log.error('the stored session cannot be read'); // without the error, which would quote the session
  }
  return session;
}
