/*
 * Creates or edits one meeting spot in a dialog; whether the dialog data has an `orgSpotId`
 * decides which. For a stored spot, `load` asks for it anew while `stored` watches it and hands it
 * to the form, and `absence` tells why the form cannot be shown yet. `save` sends a new spot
 * straight away, but puts the text of `lossOfChange` before an update, so that organisers learn
 * which meetings would no longer fit. `remove` does the same with `lossOfDeletion`, and closes the
 * dialog only after a deletion.
 */
import { ChangeDetectionStrategy, Component, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { NewRecord } from '@core/forms/new-record';
import { RecordForm } from '@core/forms/record-form';
import { type OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Outcome } from '@core/view-model/user-action';
import { MeetingsAheadService } from '@repositories/spot/meetings-ahead.service';
import type { SpotFields } from '@repositories/spot/spot.api';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { map, type Observable, of, scan } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { DialogFormComponent } from '../../card/dialog-form.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { lossOf, mailText } from '../../card/loss-of';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { displaced, type SpotRules } from './displaced';
import { newSpot, spotCreation, spotFields } from './spot-fields';
import { SpotOwnersComponent } from './spot-owners.component';

/**
 * `orgId` is given even if there is an `orgSpotId`: a new spot has no id yet from which its
 * creation could take the organisation.
 */
export interface SpotDialog {
  readonly orgId: string;
  /** Absent for a new spot. */
  readonly orgSpotId?: OrgSpotId;
}

@Component({
  selector: 'mv-spot-dialog',
  imports: [
    CardFieldDirective,
    DialogFormComponent,
    DownloadButtonComponent,
    FormAbsenceComponent,
    MatButton,
    ReactiveFormsModule,
    SpotOwnersComponent,
  ],
  templateUrl: './spot-dialog.component.html',
  styleUrl: './spot-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotDialogComponent {
  private readonly spots = inject(SpotService);
  private readonly deletion = inject(DeletionService);
  private readonly meetings = inject(MeetingsAheadService);
  private readonly vendors = inject(VendorService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  private readonly data = inject<SpotDialog>(MAT_DIALOG_DATA);

  protected readonly event = adminEvent();
  protected readonly templates = viewChildren(CardFieldDirective);
  protected readonly orgSpotId = this.data.orgSpotId;
  protected readonly title = this.orgSpotId
    ? $localize`:@@org_admin.spots.edit:Edit meeting spot`
    : $localize`:@@org_admin.spots.new:Add meeting spot`;

  /**
   * `create` sends a whole spot, since `spotCreation` fills in what `fields` lacks. `change` sends
   * just the changes, to the id of the record that was made.
   */
  private readonly spot = new NewRecord({
    create: (fields: Partial<SpotFields>, progressId) => this.spots.create({ orgId: this.data.orgId, ...spotCreation(fields) }, progressId),
    change: (made, changes) => this.spots.update(made.getId(), changes),
  });
  /**
   * A new spot starts from `newSpot`. A stored one starts without values and gets them in
   * `stored`.
   */
  protected readonly form = new RecordForm(spotFields, this.orgSpotId ? undefined : newSpot);
  /**
   * `toSignal` subscribes right here, and a spot that is already at hand would reach `form.follow`
   * at once. So `spots`, `orgSpotId` and `form` have to be initialised further up.
   */
  protected readonly absence = toSignal(this.stored(), { initialValue: 'LOADING' });

  constructor() {
    this.load();
  }

  /** Also reads a spot anew that was opened before: somebody else may have changed it. */
  protected load(): void {
    if (this.orgSpotId) this.spots.reload([this.orgSpotId]);
  }

  protected readonly save = (fields: Partial<SpotFields>): Observable<Outcome> => {
    // A local constant, because the check in the next line then also holds inside the callbacks.
    // TypeScript forgets such a check for a property.
    const { orgSpotId } = this;
    if (!orgSpotId) return this.spot.save(fields);
    return this.deletion.saveIfAgreed(
      () => this.lossOfChange(orgSpotId, fields),
      () => this.spots.update(orgSpotId, fields),
      () => this.form.isOvertaken,
    );
  };

  /**
   * For a stored spot only: without an `orgSpotId`, reading `spotId` throws.
   */
  protected readonly download = () =>
    this.downloads.downloadOrgSpotCsv(this.data.orgId, { mode: 'PICKED', ids: [this.orgSpotId!.spotId] }, SpreadsheetFormat.CSV);

  protected async remove(orgSpotId: OrgSpotId): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: this.lossOfDeletion(orgSpotId),
      run: () => this.spots.remove(orgSpotId),
      refused: refusedChange,
    });
    if (isDeleted) this.dialog.close();
  }

  private async lossOfDeletion(orgSpotId: OrgSpotId): Promise<string> {
    // `undefined` (the number is unknown) must stay apart from 0. With 3 meetings the text is the
    // question, the number and the words about mails; if the number is unknown, a general warning
    // takes its place; with 0 there is just the question.
    const meetings = (await this.meetings.atSpot(orgSpotId))?.length;
    const loss =
      meetings === undefined
        ? $localize`:@@org_admin.spots.delete.meetings_unknown:Meetings that are booked there stay in the calendars, but without a place.`
        : $localize`:@@org_admin.spots.delete.meetings:Meetings ahead there: ${numberText(meetings)}:count:. They stay in the calendars, but without a place.`;
    return `${$localize`:@@org_admin.spots.delete:Do you want to delete this meeting spot?`} ${meetings === 0 ? '' : `${loss} ${mailText(true)}`}`;
  }

  private async lossOfChange(orgSpotId: OrgSpotId, { capacity, owners }: Partial<SpotFields>): Promise<string> {
    // `displaced` looks at nothing but these two fields, so a change of name, priority or limit
    // needs no request and no warning. A `capacity` of null goes on, as it means that the number
    // was removed and one meeting is the most. An empty list of owners goes on too.
    if (capacity === undefined && !owners) return '';
    // Both are read before the first `await`, so they show the form as it was when the check
    // began.
    const [before, after] = [this.form.stored, this.form.values] as unknown as readonly [SpotRules, SpotRules];
    // The exhibitors of both sides are needed. If the change takes an exhibitor off the spot, its
    // staff must still be known to see that their meetings had a place before; otherwise these
    // would not count as lost.
    const holders = OrgVendorId.addCommonOrgId(
      orgSpotId.orgId,
      [before, after].flatMap((it) => it.owners.flatMap(({ vendors }) => vendors)),
    );
    const [meetings, vendors] = await Promise.all([
      this.meetings.atSpot(orgSpotId),
      completeOrLatest(this.vendors.vendorMap(holders, true), (found) => holders.every((id) => found.has(id))),
    ]);
    // An exhibitor that was not found counts as one without staff. For an owner that is not VIP,
    // then only the `profiles` named there can match a meeting.
    const staffOf = (id: string) => vendors?.get(OrgVendorId.make(orgSpotId.orgId, id))?.staff ?? [];
    // Without meetings to look at, the missing value itself is passed on and not 0, so that
    // "unknown" does not turn into "none".
    const loss = await lossOf(
      meetings && displaced(meetings, before, after, staffOf).length,
      (count) =>
        $localize`:@@org_admin.spots.misfits:Meetings ahead that no longer fit there: ${count}:count:. They stay at this place. If they should move, please tell the people.`,
    );
    // An empty loss stays empty. Otherwise the words about mails would stand alone and look like a
    // warning.
    return loss && `${loss} ${mailText(false)}`;
  }

  /** Fills the form. Once it is filled, it stays, whatever becomes of the spot. */
  private stored(): Observable<Absence | undefined> {
    // Nothing has to arrive for a new spot, so its form can be shown at once.
    if (!this.orgSpotId) return of(undefined);
    // `scan` has no start value, so the first state passes as it is. From the first `undefined`
    // on, `before && now` stays `undefined`: loading, filled, gone becomes loading, `undefined`,
    // `undefined`.
    return this.spots.spotSource(this.orgSpotId, true).pipe(
      map((spot) => {
        // Also true if there is no spot at all. `follow` is then left out, so a form that was
        // filled keeps what it has.
        if (!spot?.isNormal()) return absenceOf(spot);
        this.form.follow(spot);
        return undefined;
      }),
      scan((before, now) => before && now),
    );
  }
}
