/*
 * Declares the Angular Router routes for editing exhibitors and the guards in front of them.
 * `hasSession` asks for a token, and `mustChoose` replaces a list of one exhibitor by that
 * exhibitor's editor.
 */
import { inject } from '@angular/core';
import { type CanActivateFn, Router, type Routes } from '@angular/router';
import { soon } from '@core/requests/soon';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { FormHomeComponent } from './home/form-home.component';
import { VendorEditorComponent } from './vendor-editor.component';

const hasSession: CanActivateFn = () => {
  if (inject(LoginService).jwt) return true;
  void inject(HomeLibRouteService).gotoRoot();
  return false;
};

/** Whoever may edit only one exhibitor of the event need not choose. */
const mustChoose: CanActivateFn = async ({ params: { orgId, accountId } }) => {
  // Both `inject` calls have to run before the first await, since the injection context is gone
  // afterwards.
  const router = inject(Router);
  const found = await soon(inject(VendorQueryService).administeredBy(orgId, accountId), (it) => !it.isStatusInitial);
  const [only, ...others] = found?.array ?? [];
  // No exhibitor, or no answer, opens the list, and so do two or more. Exactly one gives a
  // `UrlTree`, which makes the router redirect to the first route below.
  return !only || others.length > 0 || router.createUrlTree(['/ngx-form/exhibitor', orgId, only.orgVendorId.vendorId]);
};

/** Below "ngx-form". `FormEditVendorLibRouteService` and `FormHomeLibRouteService` open them. */
export const editRoutes: Routes = [
  { path: 'exhibitor/:orgId/:vendorId', component: VendorEditorComponent, canActivate: [hasSession] },
  { path: 'exhibitors/:orgId/:accountId', component: FormHomeComponent, canActivate: [hasSession, mustChoose] },
];
