import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { segmentedFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import { ProductFormComponent } from './product-form.component';

@Injectable({ providedIn: 'root' })
export class ProductFormDialogService {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  open(mode: ProductFormMode): void {
    this.dialogs.open(ProductFormComponent, { ...segmentedFormDialog(this.device), data: mode });
  }
}
