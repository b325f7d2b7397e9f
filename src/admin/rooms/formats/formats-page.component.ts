/*
 * Shows the session formats of an event as a table and lets organisers recolour, add, edit and
 * delete them. The signals at the top hold the event, its rooms, sessions and formats as they
 * load, and the methods read them at the moment of a click. Adding and editing both go through the
 * private open, which builds the form and takes the function that saves: a new record for adding,
 * an update by id for editing. Recolouring skips the form and saves straight from a colour input.
 * Deleting first works out what would be lost and puts that into the question.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ConfigService } from '@core/config/config.service';
import { NewRecord } from '@core/forms/new-record';
import { numberText } from '@core/locale/number-text';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Outcome } from '@core/view-model/user-action';
import type { FormatFields, NewFormat } from '@repositories/format/format.api';
import { FormatService } from '@repositories/format/format.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { RoomService } from '@repositories/room/room.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { concatMap, type Observable, of } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFrameComponent } from '../../card/card-frame.component';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormDialogService } from '../../card/form-dialog.component';
import { PeriodCollectionComponent } from '../../card/period-collection.component';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { recordRows } from '../../table/record-rows';
import { formatCreation, formatFields, forParticipants, newFormat } from './format-fields';
import { type FormatSource, formatsTable } from './formats.table';
import { newFormatColor } from './new-format-color';

/** The kinds of sessions of an event, with the defaults for new sessions. */
@Component({
  selector: 'kiv-org-admin-room-lib-lecture-format-view',
  imports: [
    AdminTableComponent,
    CardFieldDirective,
    CardFrameComponent,
    DeleteButtonComponent,
    MatButton,
    MatIcon,
    OptionsMultiSelectComponent,
    PeriodCollectionComponent,
    ReactiveFormsModule,
    TableCellDirective,
  ],
  templateUrl: './formats-page.component.html',
  styleUrl: './formats-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormatsPageComponent {
  private readonly formats = inject(FormatService);
  private readonly forms = inject(FormDialogService);
  private readonly deletion = inject(DeletionService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly supportEmail = inject(ConfigService).supportEmail;
  private readonly orgId = adminOrgId();

  protected readonly event = adminEvent();
  private readonly rooms = toSignal(inject(RoomService).list(this.orgId, true));
  private readonly sessions = toSignal(inject(EventLectureService).list(this.orgId, true));
  /**
   * Read for the colours that are already in use, so that open can propose another one for a new
   * format.
   */
  private readonly all = toSignal(this.formats.list(this.orgId, true));
  private readonly templates = viewChildren(CardFieldDirective);
  protected readonly isForParticipants = forParticipants;
  protected readonly isBusy = toSignal(this.formats.isAnyInProgress(this.orgId), { initialValue: false });
  protected readonly table = formatsTable;
  /** Of a format without one. */
  protected readonly usualColor = '#333333';
  protected readonly rows = recordRows(this.formats, this.orgId, (ids) => this.formats.formatSourceArray(ids, true), formatsTable);

  /**
   * Empty while the event is not loaded. The spread turns the pairs of id and label into an array
   * that can be mapped.
   */
  protected readonly tags = computed(() => [...(this.event()?.tagLabels ?? [])].map(([id, label]) => ({ id, label })));
  /** Sessions are offered on the days of the event, from today on. */
  protected readonly firstDay = computed(() => {
    // Comparing with false also covers an event that is not loaded: the optional call then gives
    // undefined, which is not false. An event that starts next week gives its start; one that has
    // started already, or has no days, gives undefined.
    const occurs = this.event()?.occurs;
    return occurs?.isEmpty() === false && occurs.start > this.time.now ? occurs.start : undefined;
  });

  protected colorLabel({ name }: FormatSource): string {
    return $localize`:@@org_admin.formats.color_of:Colour of ${name}:name:`;
  }

  protected async recolor(format: FormatSource, picker: HTMLInputElement): Promise<void> {
    // The outcome has to be awaited, as the input already shows the picked colour before the
    // change is stored.
    const isSaved = await this.errors.follow(this.formats.update(format.getId(), { color: picker.value }), refusedChange);
    // The input keeps what was picked, so a change that was not saved has to be taken back by
    // hand, to the stored colour or the usual one.
    if (!isSaved) picker.value = format.color ?? this.usualColor;
  }

  /**
   * Saving takes one or two requests. The format is created without its description, and an update
   * follows only if that succeeded and the description has at least one key. With an empty
   * description the outcome of the first request is passed on as it is.
   */
  protected add(): void {
    // Made once for each opened form and outside of save, so that repeated attempts from the same
    // form share one record.
    const format = new NewRecord({
      create: (fields: Partial<NewFormat>, progressId) => this.formats.create({ orgId: this.orgId, ...formatCreation(fields) }, progressId),
      change: (made, changes) => this.formats.update(made.getId(), changes),
    });
    /** The description follows in an update. When that fails, the next attempt changes the same format. */
    const save = ({ description, ...fields }: Partial<FormatFields>): Observable<Outcome> =>
      format
        .save(fields)
        .pipe(
          concatMap((end) =>
            end.status === 'SUCCESS' && Object.keys(description ?? {}).length
              ? this.formats.update(end.model.getId(), { description })
              : of(end),
          ),
        );
    this.open($localize`:@@org_admin.formats.new:New format`, undefined, save);
  }

  protected edit(format: FormatSource): void {
    // The id is known here, so the description can go along with the other changes in a single
    // update.
    this.open($localize`:@@org_admin.formats.edit:Edit format`, format, (changes) => this.formats.update(format.getId(), changes));
  }

  protected remove(format: FormatSource): void {
    const sessions = this.sessions();
    // The check for a missing orgFormat matters for a format without an extId: undefined would
    // equal undefined, and sessions without a format would be counted as its own.
    const count = sessions?.array.filter(({ orgFormat }) => !!orgFormat && orgFormat === format.extId).length ?? 0;
    // A number is named only when the list of sessions is complete, as a count over a part of them
    // would be too low. Otherwise the sentence does without one.
    const loss =
      sessions?.status === 'COMPLETE'
        ? $localize`:@@org_admin.formats.delete.sessions:Sessions that will have none: ${numberText(count)}:count:.`
        : $localize`:@@org_admin.formats.delete.sessions_unknown:Its sessions will have none.`;
    // The sentence about the tab appears only if participants may create sessions of this format
    // and the event has that switched on as well.
    const isTab = forParticipants({ ...format }) && this.event()?.lectures.isUnconferenceEnabled;
    const tab = isTab ? $localize`:@@org_admin.formats.delete.tab:Its tab goes, too: participants can no longer create such sessions.` : '';
    void this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: `${$localize`:@@org_admin.formats.delete:Do you want to delete this format?`} ${loss} ${tab}`,
      // The request is made inside the callback, so calling remove by itself deletes nothing.
      run: () => this.formats.remove(format.getId()),
      refused: refusedChange,
    });
  }

  /**
   * Opens the form for both cases: without a format it starts from the defaults and counts as new.
   * Rooms and formats that are not loaded yet count as empty lists, and with no other colours
   * newFormatColor gives the colour of the event.
   */
  private open(title: string, format: FormatSource | undefined, save: (fields: Partial<FormatFields>) => Observable<Outcome>): void {
    const event = this.event();
    // Both the fields and the proposed colour are derived from the event, so no form opens before
    // it is there.
    if (!event) return;
    this.forms.open({
      title,
      fields: formatFields(event, this.rooms()?.array ?? [], this.supportEmail),
      templates: this.templates(),
      from: format ?? { ...newFormat, color: newFormatColor(event, this.all()?.array.map(({ color }) => color) ?? []) },
      isNew: !format,
      save,
    });
  }
}
