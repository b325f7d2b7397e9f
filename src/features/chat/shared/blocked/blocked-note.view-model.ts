/*
 * Works out whether a person is on the user's block list, and under which ids, and takes them off
 * it on request. The person from `params` is completed to a pair of account id and profile id,
 * which is compared with the two sets of the list. The result is merged with the progress of the
 * unblocking into one view. The ids in that view come back with the `UNBLOCK` event, so `handle`
 * needs no lookup of its own.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { BlockService } from '@repositories/block/block.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

/** Either id will do. */
export interface Somebody {
  readonly accountId?: string;
  readonly profileId?: string;
}

/** By which of their ids somebody is blocked. */
interface Blocked {
  readonly accountIds: readonly string[];
  readonly profileIds: readonly string[];
}

export interface BlockedNoteView extends ActionState {
  /** Undefined as long as it is not known that the user has blocked the person. */
  readonly blocked?: Blocked;
}

export interface BlockedNoteEvent {
  readonly type: 'UNBLOCK';
  readonly blocked: Blocked;
}

@Injectable()
export class BlockedNoteViewModel {
  private readonly blocks = inject(BlockService);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly toasts = inject(ToastService);
  private readonly unblocking = new UserAction();

  readonly params = new WidgetParams<Somebody>();
  /**
   * Emits only once both the lookup and the action have emitted. Another person replaces the
   * lookup that is still running, so a late answer for the previous one cannot show up.
   */
  readonly view: Observable<BlockedNoteView> = combineLatest([
    this.params.changes.pipe(switchMap((person) => this.blocked(person))),
    this.unblocking.state,
  ]).pipe(map(([blocked, state]) => ({ blocked, ...state })));

  handle({ blocked }: BlockedNoteEvent): void {
    // Does not touch the view: the note goes when the block list emits without these ids.
    this.unblocking.run(() => this.blocks.update({ unblockAccounts: blocked.accountIds, unblockProfiles: blocked.profileIds }), {
      done: () => void this.toasts.simple($localize`:@@settings_lib.settings.security_prefs.contact_unblock_msg:Contact unblocked`),
    });
  }

  private blocked(person: Somebody): Observable<Blocked | undefined> {
    return this.blocks.listFirst.pipe(
      switchMap(({ model }) => {
        // With nothing blocked at all, the answer is clear without resolving any ids.
        if (!model?.accountIds.size && !model?.profileIds.size) return of(undefined);
        return this.idsOf(person).pipe(
          map(([accountId = '', profileId = '']) => {
            // For example, account a1 resolves to profile p1 and the list holds only a1: the
            // result has accountIds [a1] and profileIds []. If neither set has a match, the result
            // is undefined, not two empty lists, because the template tests `blocked` for
            // truthiness.
            const accountIds = model.accountIds.has(accountId) ? [accountId] : [];
            const profileIds = model.profileIds.has(profileId) ? [profileId] : [];
            return accountIds.length || profileIds.length ? { accountIds, profileIds } : undefined;
          }),
        );
      }),
    );
  }

  /**
   * The account id comes first in the pair, whichever was given. If both are given, the account id
   * decides and the profile id is looked up from it.
   */
  private idsOf({ accountId, profileId }: Somebody): Observable<readonly [accountId?: string, profileId?: string]> {
    if (accountId) return this.profileIds.profileId(accountId, true).pipe(map((found) => [accountId, found]));
    if (profileId) return this.profileIds.accountId(profileId, true).pipe(map((found) => [found, profileId]));
    return of([]);
  }
}
