/*
 * Joins the event's settings, the visitor status and the stars not yet saved into one function
 * that rates any speaker of the event. Callers apply that function to each profile they show, and
 * should take the newest one emitted, because each holds the values of its moment. Events from the
 * stars come back through handle, which either records a choice or starts a registration. A
 * recorded choice reaches the callers again through the unsaved stars.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { StarChoices } from '@ui-kit/rating/star-choices';
import { combineLatest, filter, map, type Observable, of } from 'rxjs';
import { makeSpeakerRatingState, type SpeakerRatingEvent, type SpeakerRatingState } from './speaker-rating-state';

/** Rates the speakers of events. */
@Injectable({ providedIn: 'root' })
export class SpeakerRatingService {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly registration = inject(OrgAnonRegistrationService);
  /**
   * Shared by the whole app, as the service is, so a choice made in one place shows in all that
   * use ratings.
   */
  private readonly choices = new StarChoices((id: OrgProfileId, score) => this.profiles.rateSpeaker(id, score));

  /** Emits a function that gives the rating of a speaker of this event, and again whenever a rating may have changed. */
  ratings(orgId: string): Observable<(speaker: OrgProfileModel) => SpeakerRatingState | undefined> {
    // Skips empty values, since makeSpeakerRatingState destructures the organization and would
    // throw on undefined.
    const organization = this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it));
    const visitor = of(orgId).pipe(this.access.orgAnonConfigOrFalse());
    // Nothing is emitted until all three sources have given a value.
    return combineLatest([organization, visitor, this.choices.unsaved]).pipe(
      map(([organization, visitor, unsaved]) => (speaker) => {
        const saved = makeSpeakerRatingState(speaker, organization, visitor);
        // An unsaved choice wins over the saved stars, even if it is 0, because ?? only skips null
        // and undefined. A speaker without a rating stays undefined, whatever is unsaved.
        return saved && { ...saved, own: unsaved.get(speaker.orgProfileId) ?? saved.own };
      }),
    );
  }

  handle(event: SpeakerRatingEvent): void {
    switch (event.type) {
      case 'RATE_SPEAKER':
        return void this.choices.choose(event.orgProfileId, event.stars);
      case 'REGISTER_ANON':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
    }
  }
}
