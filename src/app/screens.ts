import { Routes } from '@angular/router';
import { homeStates } from '@features/home/home.states';
import { StateDeclaration } from '@navigation/states/state-declaration';

/** Every screen of the state router. */
export const states: readonly StateDeclaration[] = [...homeStates];

/** The families of the URL router, each loaded when first entered. */
export const urlRoutes: Routes = [
  { path: 'ngx-signin', loadChildren: () => import('@features/signin/signin.routes').then((m) => m.signinRoutes) },
  { path: 'ngx-debug', loadChildren: () => import('@debug/debug.routes').then((m) => m.debugRoutes) },
];
