import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { ROOT_STATE } from '@navigation/screens/home-lib-route.service';
import type { StateDeclaration } from '@navigation/states/state-declaration';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import type { Transition } from '@uirouter/angular';
import { FormHomeComponent } from './home/form-home.component';
import { VendorEditorComponent } from './vendor-editor.component';

const hasSession = (transition: Transition) => !!transition.injector().get<LoginService>(LoginService).jwt;

/** Whoever may edit only one exhibitor of the event need not choose. */
async function toOnlyExhibitor(transition: Transition) {
  const { orgId, accountId } = transition.params();
  const exhibitors = transition.injector().get<VendorQueryService>(VendorQueryService);
  const found = await completeOrLatest(exhibitors.administeredBy(orgId, accountId), (it) => !it.isStatusInitial);
  const [only, ...others] = found?.array ?? [];
  return only && !others.length ? { state: 'ngx-form.exhibitor', params: { orgId, vendorId: only.orgVendorId.vendorId } } : undefined;
}

/** `FormEditVendorLibRouteService` and `FormHomeLibRouteService` open them. */
export const editStates: readonly StateDeclaration[] = [
  { name: 'ngx-form', parent: 'ngx-plain-layout', abstract: true, url: '/ngx-form' },
  {
    name: 'ngx-form.exhibitor',
    url: '/exhibitor/:orgId/:vendorId',
    views: { '$default@': async () => VendorEditorComponent },
    redirectTo: (transition) => (hasSession(transition) ? undefined : ROOT_STATE),
  },
  {
    name: 'ngx-form.exhibitors',
    url: '/exhibitors/:orgId/:accountId',
    views: { '$default@': async () => FormHomeComponent },
    redirectTo: async (transition) => (hasSession(transition) ? toOnlyExhibitor(transition) : ROOT_STATE),
  },
];
