import { inject, Injectable } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { combineLatest, filter, lastValueFrom, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { makeSpeakerRatingState, maxStars, type SpeakerRatingEvent, type SpeakerRatingState } from './speaker-rating-state';

export interface SpeakerRatingItemView {
  readonly orgProfileId: OrgProfileId;
  readonly person: PersonView;
  readonly speakerRating?: SpeakerRatingState;
}

export interface SpeakerRatingDialogView {
  /** Absent while loading. */
  readonly speakers?: readonly SpeakerRatingItemView[];
  /** The speakers who failed to load, and can be retried. */
  readonly failed: readonly OrgProfileId[];
}

export type SpeakerRatingDialogEvent = SpeakerRatingEvent | { readonly type: 'RETRY'; readonly failed: readonly OrgProfileId[] };

const loading: SpeakerRatingDialogView = { failed: [] };

@Injectable()
export class SpeakerRatingDialogViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly dialog = inject(MatDialogRef);
  private readonly lectures = inject(EventLectureService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessPermissionsService);

  /** The stars that the user has chosen, until the backend has responded. */
  private readonly state = new ViewState<{ readonly unsaved: ReadonlyMap<OrgProfileId, number> }>({ unsaved: new Map() });

  readonly params = new WidgetParams<{ readonly orgEventId: OrgEventId }>();
  readonly view: Observable<SpeakerRatingDialogView> = this.params.changes.pipe(
    switchMap(({ orgEventId }) =>
      combineLatest([
        this.organizations.organizationModel(orgEventId.orgId, true),
        of(orgEventId.orgId).pipe(this.access.orgAnonConfigOrFalse()),
        this.speakers(orgEventId),
        this.state.select('unsaved'),
      ]),
    ),
    map(([organization, visitor, profiles, unsaved]) => {
      if (!organization || !profiles.every((it) => !!it)) return loading;
      const speakers = profiles
        .filter((it) => it.isNormal())
        .map((person) => {
          const { orgProfileId } = person;
          const saved = makeSpeakerRatingState(person, organization, visitor);
          return { orgProfileId, person, speakerRating: saved && { ...saved, own: unsaved.get(orgProfileId) ?? saved.own } };
        });
      return { speakers, failed: profiles.filter((it) => it.isSpecialNetwork()).map((it) => it.orgProfileId) };
    }),
    startWith(loading),
  );

  handle(event: SpeakerRatingDialogEvent): void {
    switch (event.type) {
      case 'RATE_SPEAKER': {
        const isSaving = this.state.value.unsaved.has(event.orgProfileId);
        this.state.update({ unsaved: new Map(this.state.value.unsaved).set(event.orgProfileId, event.stars) });
        if (!isSaving) void this.save(event.orgProfileId);
        return;
      }
      case 'REGISTER_ANON':
        this.dialog.close();
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'RETRY':
        return this.profiles.reload(event.failed);
    }
  }

  private speakers(orgEventId: OrgEventId) {
    return this.lectures.lectureModel(orgEventId, true).pipe(
      filter((lecture) => !!lecture && !lecture.isSpecialNetwork()),
      map((lecture) => lecture!.speakers.map((profileId) => OrgProfileId.make(orgEventId.orgId, profileId))),
      switchMap((ids) => this.profiles.orgProfileModelArray(ids, true)),
    );
  }

  /** One call at a time per speaker, so that the last choice wins. Saving continues after the dialog has closed. */
  private async save(id: OrgProfileId): Promise<void> {
    const stars = this.state.value.unsaved.get(id)!;
    const { status } = await lastValueFrom(this.profiles.rateSpeaker(id, stars / maxStars));
    if (this.state.value.unsaved.get(id) !== stars) return this.save(id);

    this.state.update({ unsaved: new Map([...this.state.value.unsaved].filter(([other]) => other !== id)) });
    if (status === 'ERROR')
      await this.errors.showErrorPopup($localize`:@@rating_lib.error.not_saved:Your rating could not be saved. Please try again.`);
  }
}
