import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { StatusArray } from '@core/store/status-array';
import { PageService } from '@repositories/page/page.service';
import { CardFieldDirective } from '../card/card-field.directive';
import { LabelListComponent } from '../card/label-list.component';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { editedRecords } from '../table/record-rows';
import { RowEdits } from '../table/row-edits';
import { PageGridComponent } from './page-grid.component';
import { pageGroups, type PageSource } from './page-groups';
import { pageIcons } from './page-icons';
import { pageTabsCard } from './page-tabs.card';

/** The info pages of the event, and the tabs that list them. */
@Component({
  selector: 'kiv-org-admin-page-lib-pages-view',
  imports: [CardFieldDirective, LabelListComponent, PageGridComponent, ReactiveFormsModule, SettingsCardComponent],
  templateUrl: './pages-page.component.html',
  styleUrl: '../general/cards-page.scss',
  styles: 'p { margin: 0; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagesPageComponent {
  private readonly pages = inject(PageService);
  private readonly orgId = adminOrgId();
  protected readonly event = adminEvent();

  protected readonly tabsCard = pageTabsCard;
  protected readonly icons = pageIcons;
  protected readonly edits = new RowEdits(this.pages.inProgress(this.orgId));
  protected readonly sources = editedRecords(this.pages, this.orgId, (ids) => this.pages.pageSourceArray(ids, true));
  private readonly found = toSignal(this.sources.rows, { initialValue: StatusArray.makeInitial<PageSource>() });
  protected readonly groups = computed(() => pageGroups(this.event()?.pageMenuSource.menu ?? [], this.found()));
}
