import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { segmentedFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import type { Observable } from 'rxjs';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import { ProductFormComponent, type ProductFormResult } from './product-form.component';

@Injectable({ providedIn: 'root' })
export class ProductFormDialogService {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  /** Emits how the form was closed. */
  open(mode: ProductFormMode): Observable<ProductFormResult | undefined> {
    return this.dialogs
      .open<ProductFormComponent, ProductFormMode, ProductFormResult>(ProductFormComponent, {
        ...segmentedFormDialog(this.device),
        data: mode,
      })
      .afterClosed();
  }
}
