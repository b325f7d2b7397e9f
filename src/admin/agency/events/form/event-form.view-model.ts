/*
 * Feeds the stored agency and event into the two versions of the form, and turns the user's
 * actions into calls to the repositories. The form is filled only while view is subscribed to,
 * since that stream passes each stored state on to versions. Saving first gathers the losses to be
 * agreed to, then creates or updates. Both ways end in follow(), which notes the saved id; updates
 * also record the states before and after for followMove().
 */
import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import type { AgencyOrgId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/mutation';
import { PeriodCollection } from '@core/time/period.api';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import type { AgencyEventChanges } from '@repositories/agency-event/agency-event.api';
import { type AgencyEventModel, AgencyEventService } from '@repositories/agency-event/agency-event.service';
import { AgencyService, type AgencySource } from '@repositories/agency/agency.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { combineLatest, map, type Observable, of, scan, switchMap, takeLast, tap } from 'rxjs';
import { FormVersions } from '../../../card/form-versions';
import { lossOf } from '../../../card/loss-of';
import { refusedForm } from '../../../card/refused-change';
import { organisersLose, outsidersLose } from '../../../general/general.cards';
import { DayLossesService } from '../../../lectures/moved-event/day-losses.service';
import { MovedEventService } from '../../../lectures/moved-event/moved-event.service';
import { eventCreation, eventFields, type EventRecord, newEvent, withEventProposal, withoutOrganiser } from './event-fields';

export interface EventFormParams {
  readonly agencyId: string;
  /** Absent for a new event. */
  readonly agencyOrgId?: AgencyOrgId;
}

export type EventFormView =
  | { readonly absence: Absence }
  | {
      readonly absence?: undefined;
      readonly agency: AgencySource;
      /** As it is stored; absent for a new event. */
      readonly event?: AgencyEventModel;
    };

@Injectable()
export class EventFormViewModel {
  private readonly agencies = inject(AgencyService);
  private readonly events = inject(AgencyEventService);
  private readonly movedEvents = inject(MovedEventService);
  private readonly dayLosses = inject(DayLossesService);
  private readonly deletion = inject(DeletionService);
  private readonly ownId = inject(LoginService).accountId() ?? '';

  /**
   * The functions read params only when a save runs, which is why this field may stand above it.
   */
  private readonly event = new NewRecord({
    create: (fields: AgencyEventChanges, progressId) =>
      this.events.create({ agencyId: this.params.value.agencyId, ...eventCreation(fields) }, progressId),
    change: (made, changes) => this.events.update(made.getId(), changes),
  });

  readonly params = new WidgetParams<EventFormParams>();
  readonly versions = new FormVersions<EventRecord, AgencyEventChanges, typeof eventFields>(eventFields);
  /**
   * Fields are initialised in order: versions has to exist before this line, and this form before
   * refused.
   */
  readonly form = this.versions.official;
  private readonly refused = refusedForm(this.form);
  /** The id of the event, once something of it was saved. */
  saved?: string;
  /**
   * Set by each view that is not an absence, and undefined for a new event. Methods that use it
   * with an exclamation mark rely on a stored event being shown.
   */
  private stored?: AgencyEventModel;
  /** The event as it was before its first change in this form, and after the last one. */
  private changed?: { readonly before: AgencyEventModel; readonly after: AgencyEventModel };

  readonly view: Observable<EventFormView> = this.params.changes.pipe(
    switchMap(({ agencyId, agencyOrgId }) =>
      combineLatest([
        this.agencies.agencySource(agencyId, true),
        agencyOrgId ? this.events.agencyEventModel(agencyOrgId, true) : of(undefined),
      ]).pipe(
        map(([agency, event]): EventFormView => {
          // The agency is looked at first, so its absence is the one reported when both are
          // missing.
          if (!agency?.isNormal()) return { absence: absenceOf(agency) };
          // Without an agencyOrgId a missing event is normal, as it is still to be created.
          if (agencyOrgId && !event?.isNormal()) return { absence: absenceOf(event) };
          return { agency, event };
        }),
        // When the event is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      ),
    ),
    tap((view) => {
      // Runs after scan, so when the event is deleted later the previous view arrives here again
      // and the form keeps its content. An absence gets here only if nothing was shown before it
      // for these params.
      if (view.absence) return;
      const { agency, event: stored } = view;
      this.stored = stored;
      if (!stored) return this.versions.follow({ agency, event: newEvent(this.ownId) });
      const { needsApproval, editor, formMtime: time } = stored;
      const record = { agency, stored, event: withEventProposal(stored) }; // a save looks whether others have changed what is stored
      // A proposal takes both needsApproval and a formMtime; if either is missing, the form
      // follows the official event alone.
      this.versions.follow({ agency, event: stored }, needsApproval && time ? { record, editor, time } : undefined);
    }),
  );

  /** Makes the version that shows the official one. */
  save(): Observable<Outcome> {
    return this.versions.save((changes, isApproval) => {
      const { agencyOrgId } = this.params.value;
      // A new event sends all its fields and skips the question about losses, as nothing is stored
      // that could be lost.
      if (!agencyOrgId) return this.follow(this.event.save(this.form.all()));
      // An approval goes on even without changes, because it still has to send discardForm.
      if (!isApproval && !Object.keys(changes).length) return of(undefined);
      // The text joins both kinds of losses with a blank line and leaves out empty ones. An
      // approval sends the changes and discardForm in one update, so the submitted form goes
      // together with what was taken from it.
      return this.deletion.saveIfAgreed(
        async () => [await this.lossOfDays(changes), await this.describeLosses(changes)].filter(Boolean).join('\n\n'),
        () => this.update({ ...changes, ...(isApproval && { discardForm: true }) }),
        () => this.versions.isOvertaken,
      );
    });
  }

  private async describeLosses({ admins, isPublic }: AgencyEventChanges): Promise<string> {
    const approval = this.versions.lossByApproval();
    // Fields missing from the changes stay as stored, so without admins nobody is removed. With
    // olga and agnes stored and agnes saving, the list ['olga'] removes nobody to warn of, while
    // [] counts olga and also marks the event as abandoned.
    const removed = this.stored!.admins.filter((id) => id !== this.ownId && admins && !admins.includes(id));
    const isAbandoned = admins?.length === 0;
    const losses = [
      await lossOf(removed.length, organisersLose),
      isAbandoned ? withoutOrganiser : '',
      isPublic === false ? outsidersLose : '',
      approval,
    ];
    return losses.filter(Boolean).join('\n\n');
  }

  private async lossOfDays({ occurs }: AgencyEventChanges): Promise<string> {
    // Missing dates mean unchanged ones. An empty list is truthy and goes on, as it takes away all
    // days.
    if (!occurs) return '';
    const stored = this.stored!;
    const event = { ...stored, orgId: stored.getId().orgId };
    return this.dayLosses.of(event, PeriodCollection.fromJson(occurs).periods, stored.admins.includes(this.ownId));
  }

  reject(): Observable<Outcome> {
    // Sends no field of the form, so the official event stays as it is and only the submitted form
    // is dropped.
    return this.update({ discardForm: true });
  }

  remove(): Observable<Outcome> {
    return this.events.remove(this.params.value.agencyOrgId!);
  }

  sendForm(recipients: readonly string[]): Observable<Outcome> {
    return this.events.sendForm(this.params.value.agencyOrgId!, recipients);
  }

  /** Its sessions do not move with it: only its organisers can take them along. Called when the form is closed. */
  followMove(): void {
    // Does nothing when no update succeeded, when the event was created in this form, or when the
    // user is no longer among its organisers after the last change.
    if (!this.changed?.after.admins.includes(this.ownId)) return;
    const { before, after } = this.changed;
    const { orgId } = after.getId();
    this.movedEvents.follow({ orgId, timezone: after.timezone }, before.occurs.periods, after.occurs.periods);
  }

  retry(): void {
    const { agencyId, agencyOrgId } = this.params.value;
    this.agencies.reload([agencyId]);
    if (agencyOrgId) this.events.reload([agencyOrgId]);
  }

  private update(changes: AgencyEventChanges): Observable<Outcome> {
    // The first state is kept over several saves: a move from 9 to 10 and then to 11 o'clock is
    // later followed as one from 9 to 11. It is read before the request, since the store may
    // replace it afterwards.
    const before = this.changed?.before ?? this.stored!;
    return this.follow(this.events.update(this.params.value.agencyOrgId!, changes), (after) => (this.changed = { before, after }));
  }

  private follow<M extends { getId(): AgencyOrgId }>(change: Observable<Mutation<M>>, done?: (model: M) => unknown): Observable<Outcome> {
    // Only the last state of the mutation counts, so nothing is emitted until it completes. A
    // failure leaves saved and changed untouched and reaches the user through inWords.
    return change.pipe(
      takeLast(1),
      tap((end) => {
        if (end.status !== 'SUCCESS') return;
        this.saved = end.model.getId().orgId;
        done?.(end.model);
      }),
      map((end) => inWords(end, this.refused)),
    );
  }
}
