/*
 * Loads the event, the person and their assignments as one view, keeps the form in step with it,
 * and saves in stages: creation if there is no record, update, sessions and exhibitors, then the
 * e-mail. `start` has to come first, as it supplies the form and the parameters. The state holds
 * the id and the exhibitors; setting the id after a creation turns the view from a new person to
 * the stored one. What a stage has saved is settled in the form, so another attempt sends only the
 * rest.
 */
import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { RecordForm } from '@core/forms/record-form';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { countryChoices } from '@core/values/country-choices';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { newSpeaker } from '@repositories/org-profile/new-speaker';
import type { SpeakerChanges } from '@repositories/org-profile/org-profile.api';
import { OrgProfileService, type OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, lastValueFrom, map, type Observable, of, scan, switchMap, tap } from 'rxjs';
import { refusedChange, unsureEmail } from '../../card/refused-change';
import { accountWithEmail } from '../table/person-rows';
import { AssignmentService } from './assignment.service';
import type { PersonFormKind } from './person-form-kind';
import { newPerson, noAssignments, personFields, type PersonForm, type PersonRecord } from './person-fields';

export interface PersonFormParams {
  readonly orgId: string;
  /** Absent for a new person. */
  readonly orgProfileId?: OrgProfileId;
  readonly kind: PersonFormKind;
}

/**
 * The optional `absence` in the second variant lets callers read it on either one, and narrows the
 * type when it is undefined.
 */
export type PersonFormView =
  | { readonly absence: Absence }
  /** `stored` is absent until there is a record. */
  | (PersonRecord & { readonly absence?: undefined; readonly stored?: OrgProfileSource });

interface State {
  /** Absent until the person exists. */
  readonly id?: OrgProfileId;
  /** The exhibitors that the person works for; FAILED if they could not be read, absent while that is not known. */
  readonly vendors?: ReadonlySet<OrgVendorId> | 'FAILED';
}

/**
 * For an update that is refused right after the creation: the person exists by then, so a plain
 * refusal would mislead.
 */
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
  /**
   * `create` makes the person from a full set of fields, `change` writes to the one already made,
   * under the id it was given.
   */
  private readonly person = new NewRecord({
    create: (fields: SpeakerChanges, progressId) => this.profiles.create(newSpeaker(this.params.value.orgId, fields), progressId),
    change: (made, changes) => this.profiles.update(made.getId(), changes),
  });
  private readonly countries = countryChoices(inject(LocaleService).acceptLanguage());

  readonly params = new WidgetParams<PersonFormParams>();
  /** Something was saved, even if the rest has failed. */
  hasSaved = false;
  /**
   * Set by `start`. Until then neither `view` nor `save` has a form to work on.
   */
  private form!: PersonForm;

  /**
   * Once a person has been shown, `scan` holds back later absences: LOADING, person, LOADING comes
   * out as LOADING, person, person. This also bridges the moment after a creation, when the id is
   * new and the stored record is still being read.
   */
  readonly view: Observable<PersonFormView> = this.params.changes.pipe(
    switchMap(({ orgId, kind }) =>
      combineLatest([this.organizations.organizationSource(orgId, true), this.stored]).pipe(
        map(([event, stored]): PersonFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          // A string is the reason why there is no person to show. Undefined means a new one and
          // is handled last.
          if (typeof stored === 'string') return { absence: stored };
          const { countries } = this;
          if (stored) return { event, countries, ...stored, stored: stored.person };
          const person = newPerson(kind.isForSpeakers, event.primaryLocale);
          return { event, countries, person, email: '', assignments: noAssignments };
        }),
      ),
    ),
    // When the person is deleted meanwhile, what was typed stays on the screen.
    scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
    tap((view) => view.absence || this.form.follow(view)),
  );

  /** The person with their assignments, or why they cannot be shown; undefined for a new one. */
  private get stored() {
    // Emits again when a creation sets the id, and so goes from undefined to the stored person.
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
        // Nothing comes out before each of the four sources has emitted once.
        return combineLatest(sources).pipe(
          map(([person, email, lectures, vendors]) => {
            // The order matters: a missing person comes before everything else, and a failure
            // before loading. If the exhibitors have failed while the sessions are still loading,
            // the result is FAILED.
            if (!person?.isNormal()) return absenceOf(person);
            if (lectures.status === 'ERROR' || vendors === 'FAILED') return 'FAILED';
            // An empty set is truthy, so a person without exhibitors counts as loaded. Only
            // undefined means that the answer is still to come.
            if (lectures.isLoading || !vendors) return 'LOADING';
            return { person, email, assignments: { lectures: new Set(lectures.array.map(({ orgEventId }) => orgEventId)), vendors } };
          }),
        );
      }),
    );
  }

  /**
   * For somebody with an account the address of the contact is shown, not the one in the profile,
   * and an empty text as long as there is no contact.
   */
  private emailOf(person: OrgProfileSource | undefined): Observable<string> {
    const account = person?.isNormal() ? accountWithEmail(person) : undefined;
    if (!account) return of(person?.email ?? '');
    return this.contacts.orgContactModel(account, true).pipe(map((contact) => contact?.email ?? ''));
  }

  /** Undefined until the person exists. */
  get id(): OrgProfileId | undefined {
    return this.state.value.id;
  }

  /** Returns the form of the person. */
  start(params: PersonFormParams): PersonForm {
    // The form and the id are set before the parameters, because these make the view emit, and it
    // then needs both. The exhibitors come last, as they are read for the id in the state.
    this.form = new RecordForm(personFields(params.kind));
    this.state.update({ id: params.orgProfileId });
    this.params.set(params);
    this.readVendors();
    return this.form;
  }

  /**
   * Asks again for the event and its sessions, and for the person if the form was opened with one.
   * The exhibitors are read again only if no set of them is there.
   */
  retry(): void {
    const { orgId, orgProfileId } = this.params.value;
    this.organizations.reload([orgId]);
    this.lectures.retryList(orgId);
    if (orgProfileId) this.profiles.reload([orgProfileId]);
    this.readVendors();
  }

  /**
   * Saves one thing after the other, and then sends the e-mail, if there is one. After a failure, the next attempt completes the rest, for the
   * same person.
   */
  async save(customEmailId?: string): Promise<Outcome> {
    // Noted before `create`, which sets the id. It decides how a refused update is worded; on the
    // next attempt the person is no longer new.
    const isNew = !this.id;
    const refusal = isNew ? await this.create() : undefined;
    if (refusal) return refusal;
    return lastValueFrom(
      this.form.save(async (changes) => {
        const id = this.id!;
        // `update` gives undefined when it succeeded or had nothing to send, and only then do the
        // assignments and the e-mail follow.
        return (await this.update(id, changes, isNew ? () => incomplete : refusedChange)) ?? this.complete(id, customEmailId);
      }),
    );
  }

  private async complete(id: OrgProfileId, customEmailId?: string): Promise<Outcome> {
    this.hasSaved = true;
    // Compares what is stored with what is entered. This works because `create` and `update` have
    // left the sessions and the exhibitors out of what they settled.
    const { failed, vendors } = await this.assignments.assign(id, this.form.stored, this.form.values);
    // Done even if something failed, so that the view passes the returned exhibitors on to the
    // form.
    this.state.update({ vendors });
    if (failed.length) return notAssigned(failed);
    return customEmailId ? this.email(id, customEmailId) : undefined;
  }

  private async create(): Promise<Outcome> {
    // Taken before the request: what is typed while it runs has not been sent and must not count
    // as stored.
    const sent = this.form.values;
    const change = await lastValueFrom(this.person.save(this.form.all()));
    if (change.status !== 'SUCCESS') return inWords(change, refusedChange);
    this.hasSaved = true;
    // The backend enters new people as speakers. Those who have no session are only what the organiser says.
    const isSpeaker = change.model.isPhony && change.model.isSpeaker && !sent.lectures.size;
    // Whatever is left out here remains a difference for the next stages. If the backend made a
    // speaker of somebody without sessions and the organiser says no, true counts as stored and
    // the update sends false. With one session, false counts as stored and the flag is not sent.
    this.form.settle({ ...sent, ...noAssignments, isSpeaker });
    // An empty set and not undefined, which would mean that the exhibitors are still loading. It
    // comes after `settle`, since the new id makes the view load the record for the form to
    // follow.
    this.state.update({ id: change.model.getId(), vendors: noAssignments.vendors });
    return undefined;
  }

  private async update(id: OrgProfileId, changes: SpeakerChanges, refused: typeof refusedChange): Promise<Outcome> {
    // For instance when an earlier attempt has saved the fields and only an assignment is missing.
    if (!Object.keys(changes).length) return undefined;
    const sent = this.form.values;
    const change = await lastValueFrom(this.profiles.update(id, changes));
    // The sessions and the exhibitors are still to come.
    const { lectures, vendors } = this.form.stored;
    // Keeps the sessions and the exhibitors as they were stored. If the entered ones were settled,
    // `assign` would find no difference and change nothing.
    if (change.status === 'SUCCESS') this.form.settle({ ...sent, lectures, vendors });
    return inWords(change, refused);
  }

  private async email(id: OrgProfileId, customEmailId: string): Promise<Outcome> {
    const end = await lastValueFrom(this.speakers.email(id, customEmailId));
    const notSent = $localize`:@@org_admin.person_form.not_sent:Everything is saved, but the email could not be sent.`;
    // If it is uncertain whether the request got through, the message must not claim that no email
    // was sent.
    if (end.status === 'ERROR') return inWords(end, () => (end.isUncertain ? unsureEmail : notSent));
    void this.toasts.simple($localize`:@@org_admin.person_form.sent:The email has been sent.`);
  }

  private readVendors(): void {
    const { id, vendors } = this.state.value;
    // A new person has nothing to read, and a set is not read twice. FAILED is a string and so
    // passes, which makes `retry` work.
    if (!id || vendors instanceof Set) return;
    // Turns an earlier FAILED back into "not known yet", so that `stored` reports loading until
    // the answer is there.
    this.state.update({ vendors: undefined });
    // No result is kept as FAILED, because undefined would look like loading without end.
    this.assignments.associatedVendors(id).subscribe((found) => this.state.update({ vendors: found ?? 'FAILED' }));
  }
}

/**
 * The names “opening” and “quay” become one quoted list, separated by a comma. `:names:` labels
 * the placeholder for the translators.
 */
function notAssigned(names: readonly string[]): string {
  const list = names.map((name) => `“${name}”`).join(', ');
  return $localize`:@@org_admin.person_form.not_assigned:Everything else is saved, but this could not be changed: ${list}:names:. Please save again.`;
}
