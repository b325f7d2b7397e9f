import { inject, Injectable } from '@angular/core';
import { deleteCache } from '../cache/cache-database';
import { distinctUntilChanged, first, fromEvent, map, merge, type Observable, ReplaySubject, startWith, Subject } from 'rxjs';
import { log } from '../log/logger';
import { PHONE_SHELL } from '../phone-shell/phone-shell';
import { StorageService } from '../storage/storage.service';
import { deleteEntries } from './account-entries';
import { SESSION_STORAGE_KEY } from './claims.api';
import { type Jwt, makeJwt, OrgEditJwt } from './jwt';
import { LastLoginPersistenceService } from './last-login-persistence.service';

/**
 * Storage key: the session of an edit link, which leaves the login as it is. It belongs to the tab that was opened for it, as another tab may use
 * another link. On the device, it is for tabs that this one opens, and for the next session by a link when this one has ended.
 */
const EDIT_STORAGE_KEY = 'Mivora-edit-session';

const TRIAL_KEY = 'Mivora-storage-trial';
/** About as many characters as a session has. */
const SESSION_LENGTH = 1_000;

interface Session {
  jwt?: Jwt;
  email?: string;
}

/** Owns the session token. Another tab may change it, so every getter reads the storage again. */
@Injectable({ providedIn: 'root' })
export class AuthPersistenceService {
  private readonly storage = inject(StorageService);
  private readonly lastLogin = inject(LastLoginPersistenceService);
  private readonly isPhoneApp = inject(PHONE_SHELL) !== undefined;
  private text?: string;
  private session: Session = {};
  /** What the tab's own storage holds, once the backend no longer takes it. */
  private refused?: string;
  /** The page is being left. */
  isFrozen = false;
  private isBlocked = false;
  private readonly writes = new Subject<void>();

  /** The session's token, at once and whenever it changes, here or in another tab. */
  readonly jwt: Observable<Jwt | undefined> = merge(this.writes, fromEvent(window, 'storage')).pipe(
    startWith(undefined),
    map(() => this.getAuth()),
    distinctUntilChanged(),
  );

  /** The user has logged out, here or in another tab: what this page has not saved holds nothing back. */
  isLoggedOut = false;

  /** Emits the session's token when the backend no longer takes it, as after a new password on another device. */
  readonly ended = new Subject<Jwt>();

  /**
   * Emits once the backend has confirmed the session, and the page goes on with it. After a login, the page can load anew for the language of
   * the account: what is to be sent only once waits for this.
   */
  readonly confirmed = new ReplaySubject<void>(1);

  /** Emits when the session did not suffice for a call: the account may be deleted or disabled, or only that call not be allowed. */
  readonly doubted = new Subject<void>();

  constructor() {
    // As for a link with the middle mouse button: the same person uses both tabs.
    const isTabOfApp = isLinked() && !this.storage.get('Mivora-led-on', 'TAB');
    const edit = isTabOfApp && !this.storage.get(SESSION_STORAGE_KEY) ? this.storage.get(EDIT_STORAGE_KEY) : undefined;
    if (edit && !this.storage.get(EDIT_STORAGE_KEY, 'TAB')) this.storage.set(EDIT_STORAGE_KEY, edit, 'TAB');
  }

  /** There is a login, which is in force again when the session of the edit link ends. */
  get isLoginWaiting(): boolean {
    return this.key === EDIT_STORAGE_KEY && !!this.storage.get(SESSION_STORAGE_KEY);
  }

  /** Whether somebody uses the device, also if this page is blocked. */
  get isAnyStored(): boolean {
    return !!this.storage.get(SESSION_STORAGE_KEY);
  }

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

  setAuth(jwt: Jwt): void {
    if (this.isFrozen) return;
    const { accountId, email } = jwt.decoded;
    const before = this.getAuth()?.decoded;
    // The next login would offer the former address, which may have been removed.
    if (accountId && accountId === before?.accountId && email && email !== before.email) this.lastLogin.changeEmail(email);
    const text = JSON.stringify({ jwt: jwt.encoded, email });
    if (jwt instanceof OrgEditJwt) this.storage.set(EDIT_STORAGE_KEY, text, 'TAB');
    else this.storage.del(EDIT_STORAGE_KEY, 'TAB');
    this.storage.set(jwt instanceof OrgEditJwt ? EDIT_STORAGE_KEY : SESSION_STORAGE_KEY, text);
    this.writes.next();
  }

  /** Whether the browser would store a session. */
  canStore(): boolean {
    const text = 'x'.repeat(SESSION_LENGTH);
    this.storage.set(TRIAL_KEY, text);
    const isStored = this.storage.get(TRIAL_KEY) === text;
    this.storage.del(TRIAL_KEY);
    return isStored;
  }

  /** To be called with a token that the backend has refused. Emits once there is another one to go on with. */
  refuse(token: Jwt): Observable<unknown> {
    if (this.getAuth()?.encoded === token.encoded) {
      this.refused = this.text;
      this.ended.next(token);
    }
    return this.renewed(token);
  }

  /** Emits once the user of this token has another one, by a login in this tab or in another. */
  renewed(token: Jwt): Observable<unknown> {
    return this.jwt.pipe(first((jwt) => !!jwt && jwt.encoded !== token.encoded && jwt.user === token.user));
  }

  /** Also removes what the device keeps of the account's data. The end of an edit link's session leads back to the login, if there is one. */
  clearAuth(): void {
    if (this.isFrozen) return;
    if (!this.isLoginWaiting) deleteCache();
    if (this.key === SESSION_STORAGE_KEY) {
      this.storage.del(SESSION_STORAGE_KEY);
      deleteEntries(this.storage, 'DEVICE');
      deleteEntries(this.storage, 'TAB');
    }
    this.storage.del(EDIT_STORAGE_KEY);
    this.storage.del(EDIT_STORAGE_KEY, 'TAB');
    this.writes.next();
  }

  /** The event no longer lets visitors in. What they have entered stays for their login. */
  endVisit(): void {
    this.storage.del(SESSION_STORAGE_KEY);
    this.writes.next();
  }

  /** Called when the page is being left: code that still runs can no longer change the session. */
  freeze(): void {
    this.isFrozen = true;
  }

  /** Called when somebody else has logged in: code that still runs must not act for them. */
  block(): void {
    this.isFrozen = this.isBlocked = this.isLoggedOut = true;
    this.writes.next();
  }

  /** A phone's app has no tabs. */
  private get key(): string {
    const isEditing = this.storage.get(EDIT_STORAGE_KEY, 'TAB') ?? (this.isPhoneApp && !this.storage.get(SESSION_STORAGE_KEY));
    return isEditing && this.storage.get(EDIT_STORAGE_KEY) ? EDIT_STORAGE_KEY : SESSION_STORAGE_KEY;
  }

  private read(): Session {
    if (this.isBlocked) return {};
    const { key } = this;
    const own = key === EDIT_STORAGE_KEY ? this.storage.get(key, 'TAB') : undefined;
    const text = own && own !== this.refused ? own : this.storage.get(key);
    if (text !== this.text) {
      this.text = text;
      this.session = text ? parse(text) : {};
    }
    return this.session;
  }
}

/** Whether a page of the app has led to this one, the first of the tab. It may also have been in its place, as after a link that logs in. */
function isLinked(): boolean {
  const pageOf = (address: string) => address.split(/[?#]/)[0];
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return history.length === 1 && load?.type !== 'reload' && pageOf(document.referrer) === pageOf(document.baseURI);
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
