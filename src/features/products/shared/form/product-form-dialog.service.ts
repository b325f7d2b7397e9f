import { inject, Injectable } from '@angular/core';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import type { Observable } from 'rxjs';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import { ProductFormComponent, type ProductFormResult } from './product-form.component';

@Injectable({ providedIn: 'root' })
export class ProductFormDialogService {
  private readonly dialogs = inject(DialogService);

  /** Emits how the form was closed. */
  open(mode: ProductFormMode): Observable<ProductFormResult | undefined> {
    return this.dialogs
      .open<ProductFormComponent, ProductFormResult>(ProductFormComponent, {
        ...longFormDialog,
        data: mode,
      })
      .afterClosed();
  }
}
