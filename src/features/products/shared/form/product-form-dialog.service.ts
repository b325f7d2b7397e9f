import { Injectable } from '@angular/core';
import type { ProductFormMode } from './form-edit-product-lib-route.service';

@Injectable({ providedIn: 'root' })
export class ProductFormDialogService {
  open(_mode: ProductFormMode): void {}
}
