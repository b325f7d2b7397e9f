import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, startWith } from 'rxjs';
import { PHONE_SHELL } from '../phone-shell/phone-shell';
import { type StoragePlace, StorageService } from '../storage/storage.service';
import { type AccountEntry, deleteEntries, readEntry } from './account-entries';
import { AuthPersistenceService } from './auth-persistence.service';

const VISIT = 'Mivora-visit';
const WANTED_PLACE = 'Mivora-wanted-place';

/** By their keys, as they are stored. */
export type Entries = Readonly<Record<string, string>>;

/**
 * What is known of a visit. The device has one of these, and each tab: a tab is sure while both have the same number, as the `value`. Stored like an
 * entry, so that a logout deletes it, too.
 */
interface Visit extends AccountEntry<number | null> {
  /** On the device: the favourites or notes that an unsure visitor has changed, as they were before. Empty if there were none. */
  readonly before?: Entries;
  /** In a tab: the keys of what may have been entered there by somebody else. */
  readonly doubted?: readonly string[];
  /** After a login: what a link has brought from another tab. */
  readonly brought?: Entries;
}

const isFavorite = (key: string) => key.startsWith('Mivora-favorite');
const isShared = (key: string) => isFavorite(key) || key === 'Mivora-visitor-chats';

/**
 * Knows whose it is what people have entered without an account. All tabs share favourites, notes and chats; drafts and baskets are in one tab. Whoever
 * opens an address may be somebody else, so the tab is unsure from then on, until `EarlierVisitQuestionService` has asked them. With a login, all that
 * is here becomes the account's, or is deleted: `WantedPlaceService` decides that.
 */
@Injectable({ providedIn: 'root' })
export class VisitService {
  private readonly storage: StorageService<Record<StoragePlace, string>> = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly isPhoneApp = inject(PHONE_SHELL) !== undefined;
  /** The page still shows what was deleted, and must not store it again. */
  isDeleted = false;

  constructor() {
    const changes = fromEvent<StorageEvent>(window, 'storage').pipe(startWith(undefined), takeUntilDestroyed());
    changes.subscribe((change) => this.tidyTab(change?.key === VISIT && !change.newValue));
  }

  /** What the visitor finds here may be somebody else's. */
  get isUnsure(): boolean {
    return !this.accountId() && !this.isSure;
  }

  /** Nobody has ended the visit of this tab, or has logged in since. But the event may no longer let visitors in. */
  get isOpen(): boolean {
    const visit = this.visit();
    return !!visit && !visit.accountId && this.isSure;
  }

  /** Whether the user has entered what is there without an account, maybe before their login. */
  isOwn(place?: StoragePlace): boolean {
    return this.visit()?.accountId === this.accountId() && (place !== 'TAB' || this.isSure);
  }

  /** What visitors have entered, apart from the way to the login on which they are. */
  entered(place: StoragePlace, isMeant: (key: string) => boolean = () => true): Entries {
    const keys = this.storage.keys(place).filter((key) => key !== VISIT && !(place === 'TAB' && key === WANTED_PLACE) && isMeant(key));
    const entries = keys.map((key) => [key, this.storage.get(key, place) ?? ''] as const);
    return Object.fromEntries(entries.filter(([, text]) => readEntry(text) && !readEntry(text)?.accountId));
  }

  get isAnyShared(): boolean {
    return Object.keys(this.entered('DEVICE', isShared)).length > 0;
  }

  /** A visitor is about to enter this. The tab is sure if nothing else is here, and nobody waits for the link to their login. */
  prepare(key: string): void {
    if (!this.visit()) this.store({ value: Math.random() });
    const isEmpty = !this.isAnyShared && !this.storage.get(WANTED_PLACE) && !Object.keys(this.entered('TAB')).length;
    if (!this.visit('TAB')?.value && isEmpty) this.join();
    if (!isFavorite(key) || !this.isUnsure) return;
    const visit = this.visit();
    this.store({ ...visit, before: { [key]: this.storage.get(key) ?? '', ...visit?.before } });
  }

  /** From now on, somebody else may use the tab: an address was opened there, or nobody has touched it for a while. */
  doubt(): void {
    if (!this.isPhoneApp) this.store({ doubted: Object.keys(this.entered('TAB')) }, 'TAB');
  }

  /** This was in the tab before, and nobody has said since that it is theirs. */
  isDoubted(key: string): boolean {
    return !!this.visit('TAB')?.doubted?.includes(key);
  }

  /** The visitor sees this, and goes on with it. Storing it says less: a page that is left stores it, too. */
  trust(key: string): void {
    const { doubted, ...visit } = this.visit('TAB') ?? {};
    if (doubted) this.store({ ...visit, doubted: doubted.filter((it) => it !== key) }, 'TAB');
  }

  /** The visitor has said whether all that is here is theirs. If it is not, it is deleted: load the page anew. */
  settle(isOwn: boolean): void {
    this.settleChanges(true);
    for (const place of isOwn ? [] : (['DEVICE', 'TAB'] as const))
      for (const key of Object.keys(this.entered(place))) this.storage.del(key, place);
    this.join();
    this.isDeleted = !isOwn;
  }

  /** Favourites or notes were changed in an unsure tab. */
  get hasChanges(): boolean {
    return Object.entries(this.visit()?.before ?? {}).some(([key, text]) => text !== (this.storage.get(key) ?? ''));
  }

  /** The visitor who had them before has said whether the changes are theirs. */
  settleChanges(isOwn: boolean): void {
    const { before, ...visit } = this.visit() ?? {};
    if (!before) return;
    for (const [key, text] of Object.entries(isOwn ? {} : before)) {
      if (text) this.storage.set(key, text);
      else this.storage.del(key);
    }
    this.store(visit);
  }

  /** Somebody is about to log in, and gets what is here if it `isOwn`. `brought` takes the place of what this tab has, which may be somebody else's. */
  end(accountId: string, isOwn: boolean, brought?: Entries): void {
    this.settleChanges(false);
    const isForeign = (entry: AccountEntry) => entry.accountId !== accountId && !(isOwn && !entry.accountId);
    const value = (isOwn && this.visit()?.value) || Math.random();
    deleteEntries(this.storage, 'DEVICE', isForeign);
    deleteEntries(this.storage, 'TAB', (entry) => isForeign(entry) || (!!brought && !entry.accountId));
    for (const [key, text] of Object.entries(brought ?? {})) this.storage.set(key, text, 'TAB');
    this.store({ value, brought }, 'TAB');
    this.store({ accountId, value, brought });
  }

  /** Deletes what is over: others may have logged in or out in another tab, and what a link has brought there may have been sent. */
  private tidyTab(hasEnded: boolean): void {
    const [accountId, visit, tab] = [this.accountId(), this.visit(), this.visit('TAB')];
    const isOver = hasEnded || (accountId ? !this.isOwn('TAB') : !!tab?.value && !this.isSure);
    const isGone = (key: string) => isOver || (!tab?.brought && visit?.brought?.[key] === this.storage.get(key, 'TAB'));
    deleteEntries(this.storage, 'TAB', (entry, key) => (entry.accountId ? entry.accountId !== accountId : isGone(key)));
  }

  private get isSure(): boolean {
    return this.visit('TAB')?.value === this.visit()?.value;
  }

  private join(): void {
    this.store({ value: this.visit()?.value }, 'TAB');
  }

  private visit(place?: StoragePlace): Visit | undefined {
    return readEntry(this.storage.get(VISIT, this.isPhoneApp ? 'DEVICE' : place));
  }

  private store(visit: Partial<Visit>, place?: StoragePlace): void {
    this.storage.set(VISIT, JSON.stringify({ ...visit, value: visit.value ?? null }), this.isPhoneApp ? 'DEVICE' : place);
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
