import { inject, Injectable } from '@angular/core';
import type { OrgCatalogId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import type { ProductPerk } from '@repositories/vendor/vendor-quota';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { type Observable, Subject } from 'rxjs';
import type { ProductFormResult } from './product-form.component';

/** What the product form is opened for. */
export type ProductFormMode =
  /** `orgVendorId` is the exhibitor from whose page it is opened; its package limits what can be chosen. */
  | { readonly type: 'EDIT'; readonly orgProductId: OrgProductId; readonly orgVendorId?: OrgVendorId }
  | { readonly type: 'ADMIN_CREATE'; readonly orgCatalogId: OrgCatalogId }
  | { readonly type: 'VENDOR_CREATE'; readonly productPerk: ProductPerk; readonly orgVendorId: OrgVendorId };

/** Opens the form in which organisers and exhibitors create and edit products. */
@Injectable({ providedIn: 'root' })
export class FormEditProductLibRouteService {
  private readonly dialogs = inject(DialogService);
  private readonly deletions = new Subject<OrgProductId>();
  /** Each product that the user deletes in its form. */
  readonly deleted: Observable<OrgProductId> = this.deletions;
  private opening?: Promise<void>;

  showEditProductForm(orgProductId: OrgProductId, orgVendorId?: OrgVendorId): Promise<void> {
    return this.open({ type: 'EDIT', orgProductId, orgVendorId });
  }

  showAdminCreateProductForm(orgCatalogId: OrgCatalogId): Promise<void> {
    return this.open({ type: 'ADMIN_CREATE', orgCatalogId });
  }

  showVendorCreateProductForm(productPerk: ProductPerk, orgVendorId: OrgVendorId): Promise<void> {
    return this.open({ type: 'VENDOR_CREATE', productPerk, orgVendorId });
  }

  /** Once for a double click, as each new form creates a product. */
  private open(mode: ProductFormMode): Promise<void> {
    return (this.opening ??= this.load(mode).finally(() => (this.opening = undefined)));
  }

  private async load(mode: ProductFormMode): Promise<void> {
    const [{ ProductFormComponent }, { longFormDialog }] = await Promise.all([
      import('./product-form.component'),
      import('@ui-kit/segmented-form/segmented-form.component'),
    ]);
    const dialog = this.dialogs.open<unknown, ProductFormResult>(ProductFormComponent, { ...longFormDialog, data: mode });
    dialog.afterClosed().subscribe((result) => result === 'DELETED' && mode.type === 'EDIT' && this.deletions.next(mode.orgProductId));
  }
}
