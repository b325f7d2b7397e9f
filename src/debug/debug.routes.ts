import { Routes } from '@angular/router';

export const debugRoutes: Routes = [
  { path: 'widgets', loadComponent: () => import('./widgets/widgets.component').then((m) => m.WidgetsComponent) },
];
