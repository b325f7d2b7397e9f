import { inject, Injectable } from '@angular/core';
import type { OrgCraftId } from '@core/ids/org-ids';
import type { FlagSet } from '@core/values/flag-set';
import { StatusArray } from '@core/store/status-array';
import { WidgetParams } from '@core/view-model/widget-params';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { type CraftConfigModel, CraftConfigService } from '@repositories/craft-config/craft-config.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import { roleOfCraft } from '@repositories/organization/vendor-role';
import type { VendorCraftsJson } from '@repositories/vendor/vendor-model';
import { combineLatest, filter, map, type Observable, of, switchMap } from 'rxjs';
import type { ClassificationView } from './classification.component';
import { limitNote, type MarkLimits, vendorMarks } from './mark-views';
import { tagButtonsView } from './tag-buttons-view';

type View = ClassificationView<OrgCraftId, VendorCraftsJson>;

@Injectable()
export class VendorMarkSelectViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly catalogs = inject(CatalogService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly craftConfigs = inject(CraftConfigService);

  readonly params = new WidgetParams<{
    readonly orgId: string;
    readonly marks: readonly string[];
    readonly limit: MarkLimits | undefined;
    /** The exhibitor's roles, whose crafts are offered. */
    readonly roles: FlagSet;
    readonly crafts: CraftSelection;
  }>();
  readonly view: Observable<View> = this.params.select('orgId').pipe(switchMap((orgId) => this.viewOf(orgId)));

  retry(): void {
    const { orgId } = this.params.value;
    this.organizations.reload([orgId]);
    this.catalogs.retryList(orgId);
    this.markConfigs.reload([orgId]);
    this.craftConfigs.retryList(orgId);
  }

  private craftConfigsOf(orgId: string, roles: FlagSet): Observable<StatusArray<CraftConfigModel>> {
    if (roles.isEmpty()) return of(new StatusArray<CraftConfigModel>([], 'COMPLETE'));
    const configs = this.craftConfigs.list(orgId, true);
    return configs.pipe(map((it) => it.filter(({ orgCraftConfigId }) => roles.contains(roleOfCraft(orgCraftConfigId) ?? ''))));
  }

  private viewOf(orgId: string): Observable<View> {
    return combineLatest([
      this.organizations.organizationModel(orgId, true).pipe(filter((it) => !!it)),
      this.catalogs.list(orgId, true).pipe(filter((it) => !it.isLoading)),
      this.markConfigs.markConfigModel(orgId, true).pipe(filter((it) => !!it)),
      this.params.select('roles').pipe(switchMap((roles) => this.craftConfigsOf(orgId, roles))),
      this.params.changes,
    ]).pipe(
      map(([organization, catalogs, markConfig, craftConfigs, { marks: chosen, limit, crafts }]) => {
        const marks = vendorMarks(organization, catalogs.array, markConfig.labels, chosen, limit);
        return {
          marks,
          buttons: tagButtonsView(craftConfigs.array, crafts),
          hasFailed:
            !organization.isNormal() || !markConfig.isNormal() || [catalogs, craftConfigs].some(({ status }) => status === 'ERROR'),
          note: limit && limitNote(organization, marks, limit),
        };
      }),
    );
  }
}
