import { inject, Injectable } from '@angular/core';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { type Outcome, refusalText } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService, type OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, first, firstValueFrom, lastValueFrom, map, type Observable, of, scan, switchMap } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { accountWithEmail } from '../table/person-rows';
import { AssignmentService } from './assignment.service';
import type { PersonFormKind } from './person-form-kind';
import { type Assignments, changesOf, creationOf, initialValue, noAssignments, type PersonFormValue } from './person-form-model';

export interface PersonFormParams {
  readonly orgId: string;
  /** Absent for a new person. */
  readonly orgProfileId?: OrgProfileId;
  readonly kind: PersonFormKind;
}

export type PersonFormView =
  | { readonly absence: Absence }
  | {
      readonly absence?: undefined;
      readonly event: EventSource;
      /** As it is stored; absent until there is a record. */
      readonly stored?: { readonly person: OrgProfileSource; readonly email: string; readonly assignments: Assignments };
    };

interface State {
  /** Absent until the person exists. */
  readonly id?: OrgProfileId;
  /** The exhibitors that the person works for; FAILED if they could not be read, absent while that is not known. */
  readonly vendors?: ReadonlySet<OrgVendorId> | 'FAILED';
}

const incomplete = $localize`:@@org_admin.person_form.incomplete:The person is in the event now, but not everything was saved. Please save again.`;

@Injectable()
export class PersonFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly speakers = inject(SpeakerService);
  private readonly lectures = inject(EventLectureService);
  private readonly assignments = inject(AssignmentService);
  private readonly contacts = inject(OrgContactService);
  private readonly toasts = inject(ToastService);
  private readonly state = new ViewState<State>({});
  /** The temporary file of a picture that is stored already: it cannot be sent twice. */
  private storedPhoto?: string;

  readonly params = new WidgetParams<PersonFormParams>();
  /** Something was saved, even if the rest has failed. */
  hasSaved = false;

  readonly view: Observable<PersonFormView> = this.params.select('orgId').pipe(
    switchMap((orgId) => combineLatest([this.organizations.organizationSource(orgId, true), this.stored])),
    map(([event, stored]): PersonFormView => {
      if (!event?.isNormal()) return { absence: absenceOf(event) };
      return typeof stored === 'string' ? { absence: stored } : { event, stored };
    }),
    // When the person is deleted meanwhile, what was typed stays on the screen.
    scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
  );

  /** The person with their assignments, or why they cannot be shown; undefined for a new one. */
  private get stored() {
    return this.state.select('id').pipe(
      switchMap((id) => {
        if (!id) return of(undefined);
        const profile = this.profiles.orgProfileSource(id, true);
        const sources = [
          profile,
          profile.pipe(switchMap((person) => this.emailOf(person))),
          this.lectures.listSpeaker(id, true),
          this.state.select('vendors'),
        ] as const;
        return combineLatest(sources).pipe(
          map(([person, email, lectures, vendors]) => {
            if (!person?.isNormal()) return absenceOf(person);
            if (lectures.status === 'ERROR' || vendors === 'FAILED') return 'FAILED';
            if (lectures.isLoading || !vendors) return 'LOADING';
            return { person, email, assignments: { lectures: new Set(lectures.array.map(({ orgEventId }) => orgEventId)), vendors } };
          }),
        );
      }),
    );
  }

  private emailOf(person: OrgProfileSource | undefined): Observable<string> {
    const account = person?.isNormal() ? accountWithEmail(person) : undefined;
    if (!account) return of(person?.email ?? '');
    return this.contacts.orgContactModel(account, true).pipe(map((contact) => contact?.email ?? ''));
  }

  start(params: PersonFormParams): void {
    this.params.set(params);
    this.state.update({ id: params.orgProfileId });
    this.readVendors();
  }

  retry(): void {
    const { orgId, orgProfileId } = this.params.value;
    this.organizations.reload([orgId]);
    this.lectures.retryList(orgId);
    if (orgProfileId) this.profiles.reload([orgProfileId]);
    this.readVendors();
  }

  /**
   * Saves what differs from `before`, one thing after the other, and then sends the e-mail, if there is one. After a failure, the next
   * attempt completes the rest, for the same person.
   */
  async save(before: PersonFormValue, value: PersonFormValue, customEmailId?: string): Promise<Outcome> {
    const isNew = !this.state.value.id;
    if (isNew) {
      const change = await lastValueFrom(this.profiles.create({ orgId: this.params.value.orgId, ...creationOf(value) }));
      if (change.status !== 'SUCCESS') return refusalText(change, refusedChange);
      this.took(value);
      this.state.update({ id: change.model.getId(), vendors: noAssignments.vendors });
    }
    const id = this.state.value.id!;
    const update = await this.update(id, isNew ? await this.created(id) : before, value);
    if (update) return isNew ? incomplete : update;
    this.hasSaved = true;

    const { failed, vendors } = await this.assignments.assign(id, isNew ? noAssignments : assignmentsOf(before), assignmentsOf(value));
    this.state.update({ vendors });
    if (failed.length) return notAssigned(failed);
    return customEmailId ? this.email(id, customEmailId) : undefined;
  }

  private async update(id: OrgProfileId, before: PersonFormValue, value: PersonFormValue): Promise<string | undefined> {
    const { photo } = value.basic;
    const isStored = !!photo.id && photo.id === this.storedPhoto;
    const changes = changesOf(before, isStored ? { ...value, basic: { ...value.basic, photo: { url: photo.url } } } : value);
    if (!Object.keys(changes).length) return undefined;
    const change = await lastValueFrom(this.profiles.update(id, changes));
    if (change.status === 'SUCCESS') this.took(value);
    return refusalText(change, refusedChange);
  }

  private took({ basic: { photo } }: PersonFormValue): void {
    this.storedPhoto = photo.id;
    this.hasSaved = true;
  }

  /** What the backend has made of a new person. */
  private async created(id: OrgProfileId): Promise<PersonFormValue> {
    const person = await firstValueFrom(this.profiles.orgProfileSource(id, true).pipe(first((it) => !!it)));
    return initialValue(person!, noAssignments);
  }

  private async email(id: OrgProfileId, customEmailId: string): Promise<Outcome> {
    const { status } = await lastValueFrom(this.speakers.email(id, customEmailId));
    if (status !== 'SUCCESS') return $localize`:@@org_admin.person_form.not_sent:Everything is saved, but the email could not be sent.`;
    void this.toasts.simple($localize`:@@org_admin.person_form.sent:The email has been sent.`);
  }

  private readVendors(): void {
    const { id, vendors } = this.state.value;
    if (!id || vendors instanceof Set) return;
    this.state.update({ vendors: undefined });
    this.assignments.associatedVendors(id).subscribe((found) => this.state.update({ vendors: found ?? 'FAILED' }));
  }
}

function assignmentsOf({ sessions: { lectures }, company: { vendors } }: PersonFormValue): Assignments {
  return { lectures, vendors };
}

function notAssigned(names: readonly string[]): string {
  const list = names.map((name) => `“${name}”`).join(', ');
  return $localize`:@@org_admin.person_form.not_assigned:Everything else is saved, but this could not be changed: ${list}:names:. Please save again.`;
}
