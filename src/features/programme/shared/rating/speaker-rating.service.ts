import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { ViewState } from '@core/view-model/view-state';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, filter, lastValueFrom, map, type Observable, of } from 'rxjs';
import { makeSpeakerRatingState, maxStars, type SpeakerRatingEvent, type SpeakerRatingState } from './speaker-rating-state';

/** Rates the speakers of events. */
@Injectable({ providedIn: 'root' })
export class SpeakerRatingService {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly errors = inject(ErrorNotificationService);

  /** The stars that the user has chosen, until the backend has responded. */
  private readonly state = new ViewState<{ readonly unsaved: ReadonlyMap<OrgProfileId, number> }>({ unsaved: new Map() });

  /** Emits a function that gives the rating of a speaker of this event, and again whenever a rating may have changed. */
  ratings(orgId: string): Observable<(speaker: OrgProfileModel) => SpeakerRatingState | undefined> {
    const organization = this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it));
    const visitor = of(orgId).pipe(this.access.orgAnonConfigOrFalse());
    return combineLatest([organization, visitor, this.state.select('unsaved')]).pipe(
      map(([organization, visitor, unsaved]) => (speaker) => {
        const saved = makeSpeakerRatingState(speaker, organization, visitor);
        return saved && { ...saved, own: unsaved.get(speaker.orgProfileId) ?? saved.own };
      }),
    );
  }

  handle(event: SpeakerRatingEvent): void {
    switch (event.type) {
      case 'RATE_SPEAKER': {
        const isSaving = this.state.value.unsaved.has(event.orgProfileId);
        this.state.update({ unsaved: new Map(this.state.value.unsaved).set(event.orgProfileId, event.stars) });
        if (!isSaving) void this.save(event.orgProfileId);
        return;
      }
      case 'REGISTER_ANON':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
    }
  }

  /** One call at a time per speaker, so that the last choice wins. */
  private async save(id: OrgProfileId): Promise<void> {
    const stars = this.state.value.unsaved.get(id)!;
    const { status } = await lastValueFrom(this.profiles.rateSpeaker(id, stars / maxStars));
    if (this.state.value.unsaved.get(id) !== stars) return this.save(id);

    this.state.update({ unsaved: new Map([...this.state.value.unsaved].filter(([other]) => other !== id)) });
    if (status === 'ERROR')
      await this.errors.showErrorPopup($localize`:@@rating_lib.error.not_saved:Your rating could not be saved. Please try again.`);
  }
}
