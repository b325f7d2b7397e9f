import type { Routes } from '@angular/router';

/** Below "ngx-form". `FormEditVendorLibRouteService` opens them. */
export const editRoutes: Routes = [];
