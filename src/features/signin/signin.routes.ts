import { Routes } from '@angular/router';

export const signinRoutes: Routes = [
  {
    path: 'login/password',
    loadComponent: () => import('./login-password/login-password.component').then((m) => m.LoginPasswordViewComponent),
  },
];
