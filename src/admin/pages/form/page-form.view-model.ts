import { inject, Injectable } from '@angular/core';
import { OrgPageId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { type Outcome, refusalText } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PageService } from '@repositories/page/page.service';
import { combineLatest, lastValueFrom, map, type Observable, of, scan, switchMap } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import type { PageSource } from '../page-groups';
import { withPage } from '../page-menu';
import { PageMenuService } from '../page-menu.service';
import { changesOf, creationOf, type PageFormValue } from './page-form-model';

export interface PageFormParams {
  readonly orgId: string;
  /** Absent for a new page. */
  readonly pageId?: string;
  /** The tab that a new page is added to, unless the user chooses others. */
  readonly tabId?: string;
}

export type PageFormView =
  | { readonly absence: Absence }
  | {
      readonly absence?: undefined;
      readonly event: EventSource;
      /** As it is stored; absent for a new page. */
      readonly page?: PageSource;
    };

const incomplete = $localize`:@@org_admin.page_lib.page_form.incomplete:The page exists now, but no tab shows it yet. Please save again.`;

@Injectable()
export class PageFormViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly pages = inject(PageService);
  private readonly menus = inject(PageMenuService);
  /** A new page that the backend has, with what was sent of it. */
  private created?: { readonly id: OrgPageId; readonly value: PageFormValue };

  readonly params = new WidgetParams<PageFormParams>();

  readonly view: Observable<PageFormView> = this.params.changes.pipe(
    switchMap(({ orgId, pageId }) =>
      combineLatest([
        this.organizations.organizationSource(orgId, true),
        pageId ? this.pages.pageSource(OrgPageId.make(orgId, pageId), true) : of(undefined),
      ]).pipe(
        map(([event, page]): PageFormView => {
          if (!event?.isNormal()) return { absence: absenceOf(event) };
          if (pageId && !page?.isNormal()) return { absence: absenceOf(page) };
          return { event, page };
        }),
        // When the page is deleted meanwhile, what was typed stays on the screen.
        scan((shown, next) => (next.absence && !shown.absence ? shown : next)),
      ),
    ),
  );

  /** Saves what differs from `before`, and in which tabs the page is. After a failure, the next attempt completes the same page. */
  async save(before: PageFormValue, value: PageFormValue): Promise<Outcome> {
    const { orgId, pageId } = this.params.value;
    const isNew = !pageId && !this.created;
    if (isNew) {
      const change = await lastValueFrom(this.pages.create({ orgId, ...creationOf(value, orgId) }));
      if (change.status !== 'SUCCESS') return refusalText(change, refusedChange);
      this.created = { id: change.model.orgPageId, value };
    }
    const id = this.created?.id ?? OrgPageId.make(orgId, pageId!);
    const listing = this.menus.change(orgId, (menu) => withPage(menu, id.pageId, value.classification.tabs));
    const refusal = refusalText(await lastValueFrom(listing), refusedChange);
    if (refusal) return isNew ? incomplete : refusal;

    // Last, since the same files cannot be added twice.
    const changes = changesOf(this.created?.value ?? before, value);
    return Object.keys(changes).length
      ? lastValueFrom(this.pages.update(id, changes)).then((it) => refusalText(it, refusedChange))
      : undefined;
  }

  remove(): Observable<Outcome> {
    const { orgId, pageId } = this.params.value;
    return this.pages.remove(OrgPageId.make(orgId, pageId!));
  }

  retry(): void {
    const { orgId, pageId } = this.params.value;
    this.organizations.reload([orgId]);
    if (pageId) this.pages.reload([OrgPageId.make(orgId, pageId)]);
  }
}
