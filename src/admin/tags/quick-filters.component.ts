/*
 * Shows the quick filters of an event in a table and lets organisers add, edit, delete and reorder
 * them. The buttons come from the event and get ids derived from their content; table, rows and
 * dialogs work on that one computed list. Whatever is changed, a complete new list is built from
 * the current buttons and goes through save, which sends it as a whole. If the button concerned
 * can no longer be found in the list, save answers with an error and sends nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { Mutation } from '@core/store/mutation';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { type Observable, of } from 'rxjs';
import { CardFieldDirective } from '../card/card-field.directive';
import { CardFrameComponent } from '../card/card-frame.component';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { FormDialogService } from '../card/form-dialog.component';
import { refusedChange } from '../card/refused-change';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import type { RowOrder } from '../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import {
  buttonFields,
  buttonJson,
  identified,
  newButton,
  type QuickFilter,
  quickFiltersTable,
  withButton,
  withoutButton,
} from './quick-filters';

/**
 * Shown when withButton or withoutButton returns undefined because the list no longer has a button
 * with that id.
 */
const outdated = $localize`:@@org_admin.quick_filters.outdated:This quick filter has been changed or deleted meanwhile. Please look at the list again.`;

/** The buttons above the programme. Each filters it by several tags. */
@Component({
  selector: 'kiv-org-admin-config-lib-quick-filter-buttons-editor-view',
  imports: [
    AdminTableComponent,
    CardFieldDirective,
    CardFrameComponent,
    DeleteButtonComponent,
    MatButton,
    MatIcon,
    OptionsMultiSelectComponent,
    ReactiveFormsModule,
    TableCellDirective,
  ],
  templateUrl: './quick-filters.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuickFiltersComponent {
  private readonly organizations = inject(OrganizationService);
  private readonly forms = inject(FormDialogService);
  private readonly deletion = inject(DeletionService);
  private readonly orgId = adminOrgId();
  /**
   * The templates of this page for fields that the form dialog does not draw by itself, such as
   * the choice of tags.
   */
  private readonly templates = viewChildren(CardFieldDirective);

  protected readonly event = adminEvent();
  /**
   * Computed anew with every change of the event, so edit and remove compare against the latest
   * state when they save. While there is no event, the list is empty.
   */
  private readonly buttons = computed(() => identified(this.event()?.filterConfig.lecture.quick.buttons ?? []));
  protected readonly isBusy = toSignal(this.organizations.isAnyInProgress(this.orgId), { initialValue: false });
  /**
   * The tags of the sessions as options, with the label in one language, since a quick filter
   * refers to them by id.
   */
  protected readonly tags = computed(() => [...(this.event()?.tagLabels ?? [])].map(([id, label]) => ({ id, label })));
  protected readonly table = computed(() => quickFiltersTable(this.buttons(), this.event()?.tagLabels ?? new Map<string, string>()));
  protected readonly rows = inMemory(toObservable(this.buttons), { columns: [] });

  /**
   * Works on a copy, as the computed list must not be changed. The changes have to name every
   * button that gets a new place: moving C to the front of A, B, C takes C at 0, A at 1 and B at
   * 2. With C at 0 alone, A would be lost and C would be there twice.
   */
  protected readonly reorder = (changes: readonly RowOrder<QuickFilter>[]) => {
    const buttons = [...this.buttons()];
    for (const { row, order } of changes) buttons[order] = row;
    return this.save(buttons);
  };

  /**
   * Without a button, the dialog starts from an empty one and withButton gets undefined, by which
   * it appends instead of replacing. The button that was opened is kept as it was, because its id
   * is what finds it again in the current list.
   */
  protected edit(button?: QuickFilter): void {
    this.forms.open({
      title: button
        ? $localize`:@@org_admin.quick_filters.edit:Edit quick filter`
        : $localize`:@@org_admin.quick_filters.new:New quick filter`,
      fields: buttonFields,
      templates: this.templates(),
      from: button ?? newButton(this.orgId),
      isNew: !button,
      // Others may have changed the list while the dialog was open.
      save: (fields) => this.save(withButton(this.buttons(), button, fields)),
    });
  }

  /**
   * The current buttons are read when run is called, after the answer, and not when the question
   * opens. A button that has changed by then is not deleted, and the refusal is shown through
   * refusedChange.
   */
  protected remove(button: QuickFilter): void {
    void this.deletion.ask({
      title: $localize`:@@org_admin.quick_filters.delete:Delete this quick filter?`,
      text: $localize`:@@org_admin.quick_filters.delete.loss:Participants will no longer have this button above the programme. This cannot be undone.`,
      // Others may have changed the list while the question was open.
      run: () => this.save(withoutButton(this.buttons(), button)),
      refused: refusedChange,
    });
  }

  /**
   * The missing list becomes a mutation with the status ERROR, so the callers handle it in the
   * same way as a refusal from the service.
   */
  private save(buttons: readonly QuickFilter[] | undefined): Observable<Mutation<unknown>> {
    if (!buttons) return of({ status: 'ERROR', message: outdated });
    // The whole list is sent, and a button is deleted by being left out of it. The ids made here
    // are dropped by buttonJson, as they are not part of what is stored.
    return this.organizations.update(this.orgId, { filterConfig: { lecture: { quick: { buttons: buttons.map(buttonJson) } } } });
  }
}
