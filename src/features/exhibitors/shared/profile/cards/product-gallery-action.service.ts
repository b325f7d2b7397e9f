import { inject, Injectable } from '@angular/core';
import type { OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { ProductLibRouteService } from '@navigation/screens/product-lib-route.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type ProductModel, ProductService } from '@repositories/product/product.service';
import { FormEditProductLibRouteService } from '@features/products/shared/form/form-edit-product-lib-route.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom, of, switchMap, take } from 'rxjs';
import type { ProductGalleryEvent } from '../vendor-display-view';

/** What can be done with the products on the page of an exhibitor. */
@Injectable({ providedIn: 'root' })
export class ProductGalleryActionService {
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly deletions = inject(DeletionService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly forms = inject(FormEditProductLibRouteService);
  private readonly products = inject(ProductService);
  private readonly routes = inject(ProductLibRouteService);

  async handleVendorDetail(event: ProductGalleryEvent): Promise<void> {
    switch (event.type) {
      case 'VIEW':
        return this.routes.gotoDetail(event.orgProductId);
      case 'EDIT':
        if (await this.isOpen(event.orgProductId)) await this.routes.gotoDetail(event.orgProductId);
        return this.forms.showEditProductForm(event.orgProductId, event.orgVendorId);
      case 'CREATE':
        return this.forms.showVendorCreateProductForm(event.productPerk, event.orgVendorId);
      case 'PUBLISH':
        await this.errors.follow(this.products.update(event.orgProductId, { isPublished: event.isPublished }));
        return;
      case 'DELETE':
        await this.confirmRemoval(event.orgProductId, event.orgVendorId);
    }
  }

  /** Where the exhibitor is edited, a click on a product opens its form. */
  async handleFormEdit(event: ProductGalleryEvent, orgVendorId: OrgVendorId): Promise<void> {
    const isOpened = event.type === 'VIEW' || event.type === 'EDIT';
    return isOpened ? this.forms.showEditProductForm(event.orgProductId, orgVendorId) : this.handleVendorDetail(event);
  }

  /** Exhibitors also edit their products while the event, and with it the page of each product, is closed to them. */
  private async isOpen({ orgId }: OrgProductId): Promise<boolean> {
    return !(await firstValueFrom(of(orgId).pipe(this.access.permissions())))?.reason;
  }

  private confirmRemoval(orgProductId: OrgProductId, orgVendorId: OrgVendorId): Promise<boolean> {
    return this.deletions.ask({
      title: $localize`:@@vendor_display_lib.product_gallery.remove.title:Remove the product?`,
      text: $localize`:@@vendor_display_lib.product_gallery.remove.text:It will no longer be among the products of this exhibitor.`,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@vendor_display_lib.product_gallery.remove.button:Remove product`],
      run: () => this.removeVendor(orgProductId, orgVendorId),
    });
  }

  /** The product itself stays, for its other exhibitors and the organisers. */
  private removeVendor(orgProductId: OrgProductId, orgVendorId: OrgVendorId) {
    return this.products.productModel(orgProductId, true).pipe(
      filter((product): product is ProductModel => !!product?.isNormal()),
      take(1),
      switchMap(({ vendors }) => {
        const others = vendors.filter((it) => it !== orgVendorId);
        return this.products.update(orgProductId, { vendors: others.map(({ vendorId }) => vendorId) });
      }),
    );
  }
}
