/*
 * Draws a table of people and runs what can be done with them: edit, import, export, and actions
 * on a selection. The rows come from the server for the state of the grid, narrowed by the
 * condition of the table. The same condition is added to a selection made by filter, so exports
 * and actions concern the people whom the table shows. Saved forms, finished actions, bulk runs,
 * imports and shrinking pages all lead to a reload through one merged trigger. The parent provides
 * the columns, exports and action, and learns of a selection through their callbacks.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, type Signal, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgProfileId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { OutageError } from '@core/requests/outage';
import type { GridPage } from '@repositories/grid/grid-page';
import { type GridSelection, isAnySelected, noSelection } from '@repositories/grid/grid-selection.api';
import type { GridCondition, GridFilter } from '@repositories/grid/grid-state.api';
import { OrgProfileGridService } from '@repositories/org-profile/org-profile-grid.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { SpeakerCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { MenuModule } from '@ui-kit/material/menu';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { debounceTime, firstValueFrom, merge, type MonoTypeOperatorFunction, Subject, tap } from 'rxjs';
import { adminOrgId } from '../../frame/admin-org-id';
import type { AdminTable } from '../../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { deletedAmong } from '../../table/row-records';
import { fromServer } from '../../table/table-rows';
import type { PersonFormKind } from '../form/person-form-kind';
import { PersonFormService } from '../form/person-form.service';
import { PeopleChangeService } from './people-change.service';
import { type PersonRow, personRows } from './person-rows';

/** An entry of the menu "Export". */
export interface PeopleExport {
  /**
   * Shown in the menu; which of the two functions below runs depends on the selection.
   */
  readonly label: string;
  readonly icon: string;
  /** Of everybody, without a selection. */
  readonly download: (orgId: string, selection?: GridSelection) => Promise<void>;
  /** In its place if nobody is selected, where the backend makes the file in the background. */
  readonly generate?: (orgId: string) => Promise<unknown>;
  /** The file is being made already. */
  readonly isGenerating?: Signal<boolean>;
}

/** Resolves to those for whom it has failed; undefined if the user has not wanted it. */
type Run = (people: readonly OrgProfileId[]) => Promise<readonly OrgProfileId[] | undefined>;

/** The button for what can be done with all selected people. */
export interface PeopleAction {
  readonly label: string;
  readonly icon: string;
  /**
   * Set for an action like the deletion, which cannot be taken back from the table.
   */
  readonly isDestructive?: boolean;
  /** If there are several, the button offers them in a menu. */
  readonly choices: readonly { readonly label?: string; readonly run: Run }[];
}

/** The tables of people and of speakers, with what they have in common. */
@Component({
  selector: 'mv-people-table',
  imports: [
    AdminTableComponent,
    ImportButtonComponent,
    MatButton,
    MatIcon,
    MenuModule,
    NgTemplateOutlet,
    RowNameComponent,
    TableCellDirective,
    TagComponent,
  ],
  templateUrl: './people-table.component.html',
  styleUrl: './people-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeopleTableComponent {
  private readonly grid = inject(OrgProfileGridService);
  private readonly people = inject(OrgProfileService);
  protected readonly changes = inject(PeopleChangeService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly forms = inject(PersonFormService);
  private readonly orgId = adminOrgId();
  /**
   * Exists once the view is drawn; needed to change the selection after an action.
   */
  private readonly shown = viewChild.required<AdminTableComponent<PersonRow>>('shown');

  readonly table = input.required<AdminTable<PersonRow>>();
  /** Whom the table is about, besides what the user filters by. */
  readonly condition = input<GridCondition>();
  readonly exports = input.required<readonly PeopleExport[]>();
  readonly action = input.required<PeopleAction>();
  /** Which form a person has. */
  readonly form = input.required<PersonFormKind>();

  protected readonly uploads = inject(SpeakerCsvUploadService);
  protected readonly isImporting = toSignal(this.uploads.isInProgress(this.orgId));
  /**
   * Follows the profiles being saved, so that edit() can refuse to open one in the meantime.
   */
  protected readonly edits = new RowEdits(this.people.inProgress(this.orgId));

  /**
   * Fires after a form has saved something or an action has ended, and makes the rows load again.
   */
  private readonly changed = new Subject<void>();
  /**
   * Fires when a page gets shorter while it is shown. Several people may go in quick succession,
   * so the reload waits until there has been none for a second.
   */
  private readonly left = new Subject<void>();
  private readonly toRows = personRows();
  protected readonly imported = this.uploads.ended(this.orgId);
  /**
   * The condition is put into the filter at each request, so a user's filter narrows the table but
   * cannot widen it.
   */
  protected readonly rows = fromServer(
    (state) =>
      this.grid.grid(this.orgId, { ...state, filter: this.filterAmong(state.filter) }).pipe(
        onFewer(() => this.left.next()),
        this.toRows,
      ),
    // Speakers who register leave the table: they get another profile, which is not on the page yet.
    merge(this.changed, this.changes.ended, this.imported, this.left.pipe(debounceTime(1000))),
  );

  /**
   * The grid knows its rows by profile id alone; the lookup needs the organisation as well.
   */
  protected readonly deleted = (profileIds: readonly string[]) =>
    deletedAmong(profileIds, (ids) =>
      this.people.orgProfileProjectionArray(
        ids.map((id) => OrgProfileId.make(this.orgId, id)),
        false,
      ),
    );
  /**
   * Either people picked one by one, or a filter that stands for all who match it; among() treats
   * the two differently.
   */
  protected readonly selection = signal<GridSelection>(noSelection);
  protected readonly hasSelection = computed(() => isAnySelected(this.selection()));
  protected readonly isBusy = signal(false);
  /**
   * The columns that can be filtered by yes or no.
   */
  protected readonly flags = computed(() => this.table().columns.filter((column) => column.filter?.kind === 'YES_NO'));

  /**
   * Without an id, the form is for a new person. A row that is still being saved does not open, as
   * the form would start from values about to change.
   */
  protected async edit(id?: OrgProfileId): Promise<void> {
    if (id && this.edits.isSaving(id)) {
      log.debug('ignoring cell click as edit is in progress');
      return;
    }
    if (!id) this.edits.forget();
    const dialog = this.forms.open({ orgId: this.orgId, orgProfileId: id, kind: this.form() });
    // Taken before the wait, since a dialog reference may no longer have its component once it is
    // closed.
    const { componentInstance } = dialog;
    // If the dialog ends without a result, firstValueFrom() would reject; the default makes that a
    // form that was not saved.
    const isSaved = await firstValueFrom(dialog.afterClosed(), { defaultValue: false });
    // The second check is for a form that has saved something, but was then closed without saying
    // so in its result.
    if (isSaved || componentInstance.hasSaved) this.changed.next();
  }

  /**
   * Three ways: with a selection, download gets it; without one, generate is preferred if the
   * export has it; otherwise download runs without a selection.
   */
  protected async download({ download, generate }: PeopleExport): Promise<void> {
    this.isBusy.set(true);
    if (generate && !this.hasSelection()) await generate(this.orgId);
    else await download(this.orgId, this.hasSelection() ? this.among(this.selection()) : undefined);
    this.isBusy.set(false);
  }

  /**
   * A selection by filter has no ids, so the server is asked for the people first. The table is
   * busy just for that, and not during the question and the run that follow.
   */
  protected async runAction(run: Run): Promise<void> {
    this.isBusy.set(true);
    const people = await firstValueFrom(this.grid.selected(this.orgId, this.among(this.selection())));
    this.isBusy.set(false);
    // No answer about who is selected: the action does not start, and the selection stays.
    if (!people) return this.errors.showErrorPopup(new OutageError());
    const left = await run(people);
    // The user has said no, so there is nothing to clear or to load again.
    if (!left) return;
    // Hands over the ids for whom it has failed: if one of three is refused, that one; if all
    // works, none.
    this.shown().clearSelection(left.map(({ profileId }) => profileId));
    this.changed.next();
  }

  /** The filter of the user, for those whom the table is about. */
  private filterAmong(wanted?: GridFilter): GridFilter | undefined {
    // With a condition C and a user's filter W, both have to hold; without W, C alone. Without C,
    // the user's filter is passed on as it is, even if undefined.
    const condition = this.condition();
    return condition ? { logic: 'and', filters: [condition, ...(wanted ? [wanted] : [])] } : wanted;
  }

  private among(selection: GridSelection): GridSelection {
    // Picked people are named by id and need no filter. Any other selection needs the condition,
    // or "all" in a table of speakers would reach everybody in the event.
    return selection.mode === 'PICKED' ? selection : { ...selection, filter: this.filterAmong(selection.filter) };
  }
}

/** Tells when rows leave their page. */
function onFewer<Page extends GridPage<unknown> | undefined>(tell: () => void): MonoTypeOperatorFunction<Page> {
  // Starts at 0 for each request to the grid, so the first page does not count as shorter. If a
  // live page then goes from 50 rows to 49, it tells; from 49 to 50 it does not. A missing page
  // counts as 0 rows.
  let held = 0;
  return tap((page) => {
    const count = page?.rows.length ?? 0;
    if (count < held) tell();
    // Updated after the comparison, so that each page is measured against the one just before it.
    held = count;
  });
}
