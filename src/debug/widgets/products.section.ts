/*
 * Opens the product forms for a sample event in three ways: to edit, to create as an organiser and
 * to create as an exhibitor. The first two go straight from the template to the route service with
 * fixed ids. The third first has to load the exhibitor and find a perk in its quota, since the
 * form is opened with that perk.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { OrgCatalogId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { FormEditProductLibRouteService } from '@features/products/shared/form/form-edit-product-lib-route.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { filter, firstValueFrom } from 'rxjs';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent],
  template: `
    <mv-sample caption="The form for a product of the sample event. Log in as the organiser or as the exhibitor">
      <div class="abreast">
        <button matButton="outlined" (click)="forms.showEditProductForm(product)">Edit a product</button>
        <button matButton="outlined" (click)="forms.showAdminCreateProductForm(catalog)">New product of an organiser</button>
        <button matButton="outlined" (click)="createAsExhibitor()">New product of an exhibitor</button>
      </div>
    </mv-sample>
  `,
})
export class ProductsSection {
  private readonly vendors = inject(VendorService);
  private readonly toasts = inject(ToastService);
  protected readonly forms = inject(FormEditProductLibRouteService);
  /**
   * Used twice: as the target of the organiser's new product and as the catalogue that an
   * exhibitor's perk must match.
   */
  protected readonly catalog = OrgCatalogId.make('expo', 'innovations');
  protected readonly product = OrgProductId.make('expo', 'innovations', 'product0');

  protected async createAsExhibitor(): Promise<void> {
    const vendor = OrgVendorId.make('expo', 'exhibitor0');
    // Empty values are skipped, so this waits for the first real vendor and then unsubscribes.
    // Until one arrives the press has no visible effect; if the stream ends without one,
    // firstValueFrom rejects.
    const { quota } = await firstValueFrom(this.vendors.vendorModel(vendor, true).pipe(filter((it) => !!it)));
    // A quota without products and one whose products are all for other catalogues both give
    // undefined, and so end in the toast below.
    const perk = quota.products?.find(({ orgCatalogId }) => orgCatalogId === this.catalog);
    if (perk) await this.forms.showVendorCreateProductForm(perk, vendor);
    else void this.toasts.simple('Only the exhibitor and the organisers can do that');
  }
}
