import { inject, Injectable } from '@angular/core';
import type { OrgCatalogId, OrgSubMarkId } from '@core/ids/org-ids';
import { WidgetParams } from '@core/view-model/widget-params';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import type { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import type { SubMarksJson } from '@repositories/organization/tag-select/tag-select.api';
import { SubMarkConfigService } from '@repositories/sub-mark-config/sub-mark-config.service';
import { tagSelectViews } from '@ui-kit/tags/select/tag-select-view';
import { combineLatest, filter, map, type Observable, switchMap } from 'rxjs';
import type { ClassificationView } from './classification.component';
import { marksView } from './mark-views';
import { tagButtonsView } from './tag-buttons-view';

/** How a product is classified. */
export interface ProductMarks {
  /** Each with all marks above it. */
  readonly marks: readonly string[];
  readonly subMarks: SubMarkSelection;
}

type View = ClassificationView<OrgSubMarkId, SubMarksJson>;

@Injectable()
export class ProductMarkSelectViewModel {
  private readonly catalogs = inject(CatalogService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly subMarkConfigs = inject(SubMarkConfigService);

  readonly params = new WidgetParams<{
    readonly orgCatalogId: OrgCatalogId;
    /** The leaves that may be chosen; undefined: all. */
    readonly constrain: readonly string[] | undefined;
    readonly value: ProductMarks;
  }>();
  readonly view: Observable<View> = this.params.select('orgCatalogId').pipe(switchMap((orgCatalogId) => this.viewOf(orgCatalogId)));

  retry(): void {
    const { orgCatalogId } = this.params.value;
    this.catalogs.reload([orgCatalogId]);
    this.markConfigs.reload([orgCatalogId.orgId]);
    this.subMarkConfigs.retryList(orgCatalogId.orgId);
  }

  private viewOf(orgCatalogId: OrgCatalogId): Observable<View> {
    const catalog = this.catalogs.catalogModel(orgCatalogId, true).pipe(filter((it) => !!it));
    const markConfig = this.markConfigs.markConfigModel(orgCatalogId.orgId, true).pipe(filter((it) => !!it));
    // Made anew only when the catalogue changes, not at every choice.
    const offered = combineLatest([catalog, this.params.select('constrain')]).pipe(
      map(([{ markSelect }, constrain]) => (constrain ? markSelect.flatMap((tree) => tree.constrained(constrain) ?? []) : markSelect)),
    );
    const subMarkConfigs = this.subMarkConfigs.listCatalog(orgCatalogId, true);
    return combineLatest([catalog, markConfig, offered, subMarkConfigs, this.params.select('value')]).pipe(
      map(([catalog, markConfig, trees, configs, { marks, subMarks }]) => ({
        marks: marksView(tagSelectViews(trees, markConfig.labels, marks), marks, catalog.markSelect),
        buttons: tagButtonsView(configs.array, subMarks),
        hasFailed: !catalog.isNormal() || !markConfig.isNormal() || configs.status === 'ERROR',
      })),
    );
  }
}
