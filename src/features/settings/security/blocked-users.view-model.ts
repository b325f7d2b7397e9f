/*
 * Turns the ids a user has blocked into a sorted list of people and carries out unblocking. Each
 * new block list goes through people(), which loads contacts, profiles and the links between them,
 * and is then merged with the ids now being unblocked. An unblocking does not edit the list
 * itself: a person disappears when listFirst emits a list without them.
 */
import { inject, Injectable } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { ViewState } from '@core/view-model/view-state';
import { BlockService } from '@repositories/block/block.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { byPersonSortKey, personSortKey } from '@repositories/org-profile/person';
import { type ProfileModel, ProfileService } from '@repositories/org-profile/profile.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

interface BlockedPerson {
  /**
   * An account id or a profile id, depending on the event. It also marks the row in inProgress.
   */
  readonly id: string;
  /** Undefined while it loads. */
  readonly person?: PersonView;
  readonly event: BlockedUsersEvent;
}

export interface BlockedUsersView {
  /** Undefined until it is known who is blocked. */
  readonly people?: readonly BlockedPerson[];
  readonly hasFailed: boolean;
  /** The ids of those who are being unblocked. */
  readonly inProgress: readonly string[];
}

export type BlockedUsersEvent =
  | { readonly type: 'UNBLOCK_ACCOUNT'; readonly accountId: string }
  | { readonly type: 'UNBLOCK_PROFILE'; readonly profileId: string }
  | { readonly type: 'RETRY' };

/** Whom the user has blocked: accounts first, then profiles, each by name. */
@Injectable()
export class BlockedUsersViewModel {
  private readonly blocks = inject(BlockService);
  private readonly contacts = inject(ContactService);
  private readonly profiles = inject(ProfileService);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);

  /**
   * A list, because a second unblocking can start before the first has ended.
   */
  private readonly unblocking = new ViewState<{ readonly inProgress: readonly string[] }>({ inProgress: [] });

  readonly view: Observable<BlockedUsersView> = combineLatest([
    this.blocks.listFirst.pipe(
      switchMap(({ status, model }) => {
        // Kept apart from the model, as an error can come together with a list loaded earlier;
        // both then reach the view.
        const hasFailed = status === 'ERROR';
        // Leaves people unset, which the view reads as not known yet, unlike an empty list.
        if (!model) return of({ hasFailed });
        return this.people([...model.accountIds], [...model.profileIds]).pipe(map((people) => ({ people, hasFailed })));
      }),
    ),
    this.unblocking,
  ]).pipe(map(([found, unblocking]) => ({ ...found, ...unblocking })));

  handle(event: BlockedUsersEvent): void {
    switch (event.type) {
      case 'UNBLOCK_ACCOUNT':
        return void this.unblock(event.accountId, this.blocks.update({ unblockAccounts: [event.accountId] }));
      case 'UNBLOCK_PROFILE':
        return void this.unblock(event.profileId, this.blocks.update({ unblockProfiles: [event.profileId] }));
      case 'RETRY':
        return this.blocks.retry();
    }
  }

  private async unblock(id: string, change: Observable<Mutation<void>>): Promise<void> {
    // Builds a new array instead of pushing, so the value already given to subscribers stays as it
    // was.
    this.unblocking.next({ inProgress: [...this.unblocking.value.inProgress, id] });
    // Truthy only if the change succeeded, so the toast does not claim too much. The service
    // reports a failure itself.
    if (await this.errors.follow(change))
      void this.toasts.simple($localize`:@@settings_lib.settings.security_prefs.contact_unblock_msg:Contact unblocked`);
    // Reads the current value again after the wait. If 'ann' was added while 'ben' was running,
    // the end of 'ben' leaves ['ann'].
    this.unblocking.next({ inProgress: this.unblocking.value.inProgress.filter((it) => it !== id) });
  }

  private people(accountIds: readonly string[], profileIds: readonly string[]): Observable<readonly BlockedPerson[]> {
    return combineLatest([
      this.contacts.contactModelArray(accountIds, true),
      this.profiles.profileModelArray(profileIds, true),
      this.profileIds.profileIdMap(accountIds, true),
    ]).pipe(
      map(([contacts, profiles, profileIdOf]) => {
        // Profiles that belong to a blocked account. Someone blocked both ways would otherwise
        // appear twice; the account's row is the one that stays.
        const shown = new Set(profileIdOf.values());
        // Models are matched to ids by position, so both have to keep the order of accountIds
        // until the rows are built. Sorting comes afterwards.
        const accounts = accountIds.map((accountId, i) =>
          blockedPerson(accountId, contacts[i], contacts[i]?.nameOrEmail, { type: 'UNBLOCK_ACCOUNT', accountId }),
        );
        const others = profileIds.map((profileId, i) =>
          blockedPerson(profileId, profiles[i], profiles[i]?.fullName, { type: 'UNBLOCK_PROFILE', profileId }),
        );
        return [...accounts.sort(byPersonSortKey), ...others.filter(({ id }) => !shown.has(id)).sort(byPersonSortKey)];
      }),
    );
  }
}

/**
 * Without a model the person stays undefined and the row shows as loading, but it still gets a
 * sort key from its id. With a model, an empty name counts as missing too: '' becomes "Unknown
 * person", which ?? would let through.
 */
function blockedPerson(id: string, model: ContactModel | ProfileModel | undefined, name: string | undefined, event: BlockedUsersEvent) {
  // An account or a profile that has been deleted has no name.
  const fullName = name || $localize`:@@settings_lib.settings.security_prefs.unknown_person:Unknown person`;
  return {
    id,
    event,
    person: model && { photo: model.photo, fullName, secondLine: 'secondLine' in model ? model.secondLine : undefined },
    sortProperty: personSortKey(model?.firstName ?? '', model?.lastName ?? '', id),
  };
}
