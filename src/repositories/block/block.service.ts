/*
 * Keeps the list of people the user has blocked, tells whether given people are on it, and changes
 * it. readFrom joins all pages into one reply, OwnRecord holds it, and blocksOf turns it into the
 * two sets in which ids are looked up. Blocking by account or by profile goes through update,
 * which sends the change and then stores the answered page or, if that is not the whole list,
 * loads the list again.
 */
import { inject, Injectable } from '@angular/core';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import type { Mutation } from '@core/store/mutation';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { OwnRecord, type OwnRecordState } from '../account/own-record';
import { ContactService } from '../contact/contact.service';
import { blockApi, type BlockMutation, type BlockPageJson, type SpammerJson } from './block.api';

type BlocksJson = Pick<BlockPageJson, 'accounts' | 'profiles'>;

interface Blocks {
  readonly accountIds: ReadonlySet<string>;
  readonly profileIds: ReadonlySet<string>;
}

/** Whom the user has blocked. */
@Injectable({ providedIn: 'root' })
export class BlockService {
  private readonly http = inject(HttpApiCallService);
  private readonly contacts = inject(ContactService);
  private readonly own = new OwnRecord('blocks', () => this.readFrom(null), blocksOf);

  /** Everybody who is blocked, and whether the list is loaded. */
  readonly listFirst: Observable<OwnRecordState<Blocks>> = this.own.state;

  /** Reads the list again at once, after a failure. */
  retry(): void {
    this.own.reload();
  }

  isAnyBlocked(
    users: readonly ({ readonly accountId: string } | { readonly email: string })[],
  ): Observable<boolean | 'LOADING' | 'FAILED'> {
    // An account id is there at once, an address has to be looked up. An undefined or null contact
    // passes through as it is, because the two are told apart below.
    const accountIds = users.map((user) =>
      'accountId' in user ? of(user.accountId) : this.contacts.byEmail(user.email).pipe(map((contact) => contact && contact.accountId)),
    );
    // Emits nothing before the list and each look-up have given a first value.
    return combineLatest([this.listFirst, ...accountIds]).pipe(
      map(([{ model, status }, ...ids]) => {
        // A model that is there gives an answer whatever the status; only without one do loading
        // and failure show.
        if (!model) return status === 'ERROR' ? 'FAILED' : 'LOADING';
        // One hit decides. Otherwise an undefined id means that a look-up failed, while null
        // counts as not blocked. If only cay is blocked, [undefined, 'cay'] gives true,
        // [undefined, 'zoe'] gives FAILED and [null, 'zoe'] gives false.
        return ids.some((id) => id && model.accountIds.has(id)) || (ids.includes(undefined) ? 'FAILED' : false);
      }),
      distinctUntilChanged(),
    );
  }

  /** With `isSpam`, the person is first reported as a sender of spam. */
  blockByAccountId(accountId: string, isSpam = false): Observable<Mutation<void>> {
    return this.update({ blockAccounts: [accountId] }, isSpam ? { accountId } : undefined);
  }

  blockByProfileId(profileId: string, isSpam = false): Observable<Mutation<void>> {
    return this.update({ blockProfiles: [profileId] }, isSpam ? { profileId } : undefined);
  }

  /** Nobody is blocked if the report of the `spammer` fails, so that the user can try again. */
  update(change: Partial<BlockMutation>, spammer?: SpammerJson): Observable<Mutation<void>> {
    // The request needs all four lists, so those that the change leaves out go as empty ones.
    const mutation = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [], ...change };
    const block = (): Observable<Reply<BlockPageJson, string>> => this.http.post(blockApi.update, mutation, this.own.name);
    // The block starts only after a successful report. A failed report is passed on as the reply,
    // and the update is not sent.
    const send = () =>
      spammer ? this.http.post(blockApi.markSpam, spammer).pipe(switchMap((reply) => (reply.success ? block() : of(reply)))) : block();
    // Tells from a list whether the change has taken effect: everybody to block is on it, and
    // nobody to unblock. For unblocking cay, a list of ann and ben is enough. A change with four
    // empty lists is done with whatever list there is.
    const isDone = (now: BlocksJson) => {
      const { accountIds, profileIds } = blocksOf(now);
      const isBlocked = [
        ...mutation.blockAccounts.map((id) => accountIds.has(id)),
        ...mutation.blockProfiles.map((id) => profileIds.has(id)),
      ];
      const isLeft = mutation.unblockAccounts.some((id) => accountIds.has(id)) || mutation.unblockProfiles.some((id) => profileIds.has(id));
      return !isLeft && isBlocked.every(Boolean);
    };
    const settled = this.own.settled<BlockPageJson, string>(send, isDone);
    // With more, the reply is just the first page, and storing it would lose everybody on the
    // later ones. Otherwise it is the whole list and saves another request.
    return this.own.follow(settled, (reply) => ('more' in reply && reply.more ? this.own.reload() : void this.own.put(reply)));
  }

  /** The list from a cursor to its end. */
  private readFrom(cursor: string | null): Observable<Reply<BlocksJson, string>> {
    return this.http.post(blockApi.list, { cursor, limit: 100 }).pipe(
      switchMap((page): Observable<Reply<BlocksJson, string>> => {
        // Ends the recursion: at a failure, at the last page, or where there is no cursor to go on
        // with.
        if (!page.success || !page.more || !page.cursor) return of(page);
        // If a later page fails, its failure replaces what was read so far, so that a part of the
        // list does not pass for the whole.
        return this.readFrom(page.cursor).pipe(
          map((rest) =>
            rest.success
              ? { ...rest, accounts: [...page.accounts, ...rest.accounts], profiles: [...page.profiles, ...rest.profiles] }
              : rest,
          ),
        );
      }),
    );
  }
}

/**
 * Profiles count as they come, accounts only with isBlocked. The sets also absorb somebody who
 * appears on two pages.
 */
function blocksOf({ accounts, profiles }: BlocksJson): Blocks {
  return {
    accountIds: new Set(accounts.filter((it) => it.isBlocked).map((it) => it.accountId)),
    profileIds: new Set(profiles.map((it) => it.profileId)),
  };
}
