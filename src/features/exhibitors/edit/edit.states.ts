import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { ROOT_STATE } from '@navigation/screens/home-lib-route.service';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import type { ParamsOf } from '@navigation/states/state-params';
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
  if (!only || others.length) return undefined;
  const params: ParamsOf<'ngx-form.exhibitor'> = { orgId, vendorId: only.orgVendorId.vendorId };
  return { state: 'ngx-form.exhibitor', params };
}

/** `FormEditVendorLibRouteService` and `FormHomeLibRouteService` open them. */
export const editStates: readonly StateDeclaration[] = [
  { name: 'ngx-form', parent: 'ngx-plain-layout', abstract: true, url: '/ngx-form' },
  namedState('ngx-form.exhibitor', {
    url: '/exhibitor/:orgId/:vendorId',
    views: { '$default@': async () => VendorEditorComponent },
    redirectTo: (transition) => (hasSession(transition) ? undefined : ROOT_STATE),
  }),
  namedState('ngx-form.exhibitors', {
    url: '/exhibitors/:orgId/:accountId',
    views: { '$default@': async () => FormHomeComponent },
    redirectTo: async (transition) => (hasSession(transition) ? toOnlyExhibitor(transition) : ROOT_STATE),
  }),
];
