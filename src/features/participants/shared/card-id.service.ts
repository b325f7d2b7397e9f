import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';

/** A person in an event, or the profile id of a person outside of events. */
export type CardId = OrgProfileId | string;

/** Finds out as whom the user sees somebody: as a participant of the event that the user is in, or else outside of events. */
@Injectable({ providedIn: 'root' })
export class CardIdService {
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly names = inject(ChatNameService);

  /** Undefined until it is known; false for somebody without a profile. */
  ofAccount(accountId: string): Observable<CardId | false | undefined> {
    return this.profileIds.hasProfile(accountId).pipe(
      switchMap((hasProfile) => {
        if (hasProfile === false) return of(false as const);
        return this.profileIds.profileId(accountId, true).pipe(switchMap((id) => (id ? this.ofProfile(id) : of(undefined))));
      }),
    );
  }

  /** Undefined until it is known. */
  ofProfile(profileId: string): Observable<CardId | undefined> {
    return this.names.participant(profileId).pipe(
      // Somebody who could not be read is a participant for now: their profile says that it has failed.
      map((participant) => (participant === false ? profileId : participant?.orgProfileId)),
      distinctUntilChanged(),
    );
  }
}
