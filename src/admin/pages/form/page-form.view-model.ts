import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { RecordForm } from '@core/forms/record-form';
import { OrgPageId } from '@core/ids/org-ids';
import type { Refusal } from '@core/requests/refusal';
import { type Absence, absenceOf } from '@core/store/absence';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { PageType } from '@repositories/organization/menu-config';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { PageFields } from '@repositories/page/page.api';
import { PageService } from '@repositories/page/page.service';
import { combineLatest, concatMap, lastValueFrom, map, type Observable, of, scan, switchMap, takeLast, tap } from 'rxjs';
import { refusedForm } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { withPage } from '../page-menu';
import { PageMenuService } from '../page-menu.service';
import { newPage, pageCreation, pageFields, type PageRecord } from './page-fields';

export interface PageFormParams {
  readonly orgId: string;
  /** Absent for a new page. */
  readonly pageId?: string;
  /** The tab that a new page is added to, unless the user chooses others. */
  readonly tabId?: string;
}

export type PageFormView =
  { readonly absence: Absence } | (PageRecord & { readonly absence?: undefined; readonly event: EventSource; readonly isNew: boolean });

const incomplete = $localize`:@@org_admin.page_lib.page_form.incomplete:The page exists now, but no tab shows it yet. Please save again.`;

@Injectable()
export class PageFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly pages = inject(PageService);
  private readonly menus = inject(PageMenuService);
  private readonly page = new NewRecord({
    create: (fields: Partial<PageFields>, progressId) =>
      this.pages.create({ orgId: this.params.value.orgId, ...pageCreation(fields) }, progressId),
    change: (made, changes) => this.pages.update(made.orgPageId, changes),
  });
  /** A new page that the backend has. */
  private readonly created = new ViewState<{ readonly id?: OrgPageId }>({});

  readonly params = new WidgetParams<PageFormParams>();
  readonly form = new RecordForm<PageRecord, Partial<PageFields>, typeof pageFields>(pageFields);
  private readonly refused = refusedForm(this.form);

  readonly view: Observable<PageFormView> = combineLatest([this.params.changes, this.created]).pipe(
    switchMap(([{ orgId, tabId = '' }]) => {
      const { id } = this;
      return combineLatest([this.organizations.organizationSource(orgId, true), id ? this.pages.pageSource(id, true) : of(undefined)]).pipe(
        map(([event, page]): PageFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (!id) return { event, page: newPage(orgId), tabIds: [tabId], isNew: true };
          if (!page?.isNormal()) return { absence: absenceOf(page) };
          const tabs = event.pageMenuSource.menu.filter(({ pages }) => pages.includes(id.pageId));
          return { event, page, tabIds: tabs.map((tab) => tab.id), isNew: false };
        }),
      );
    }),
    // When the page is deleted meanwhile, what was typed stays on the screen.
    scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
    tap((view) => view.absence || this.form.follow(view)),
  );

  private get id(): OrgPageId | undefined {
    const { orgId, pageId } = this.params.value;
    return pageId ? OrgPageId.make(orgId, pageId) : this.created.value.id;
  }

  /** Saves the page, and in which tabs it is. After a failure, the next attempt completes the same page. */
  async save(): Promise<Outcome> {
    const isNew = !this.id;
    if (isNew) {
      const sent = { ...this.form.values, tabs: undefined };
      const change = await lastValueFrom(this.page.save(this.form.all()));
      if (change.status !== 'SUCCESS') return inWords(change, this.refused);
      this.form.settle(sent);
      this.created.update({ id: change.model.orgPageId });
    }
    return lastValueFrom(this.form.save((changes) => this.update(this.id!, changes, isNew ? () => incomplete : this.refused)));
  }

  remove(): Observable<Outcome> {
    return this.pages.remove(this.id!);
  }

  retry(): void {
    this.organizations.reload([this.params.value.orgId]);
    if (this.id) this.pages.reload([this.id]);
  }

  private update(id: OrgPageId, changes: Partial<PageFields>, refused: (refusal: Refusal) => string): Observable<Outcome> {
    const { tabs, pageType } = this.form.values;
    const mapPage = pageType === PageType.MAP ? id.pageId : undefined;
    return this.menus
      .change(id.orgId, (menu) => withPage(menu, id.pageId, tabs), mapPage)
      .pipe(
        takeLast(1),
        concatMap((end) => (end.status === 'SUCCESS' && Object.keys(changes).length ? this.pages.update(id, changes) : of(end))),
        takeLast(1),
        map((end) => inWords(end, refused)),
      );
  }
}
