/*
 * Declares the same two screens as UI-Router states below the abstract 'ngx-form', which
 * contributes the URL prefix and the required scopes. On the way to the list, `toOnlyExhibitor`
 * looks up what the account administers and may send the transition on to the editor.
 */
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { AuthScope } from '@core/session/claims.api';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import type { ParamsOf } from '@navigation/states/state-params';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import type { Transition } from '@uirouter/angular';
import { FormHomeComponent } from './home/form-home.component';
import { VendorEditorComponent } from './vendor-editor.component';

/** Whoever may edit only one exhibitor of the event need not choose. */
async function toOnlyExhibitor(transition: Transition) {
  const { orgId, accountId } = transition.params();
  const exhibitors = transition.injector().get<VendorQueryService>(VendorQueryService);
  const found = await completeOrLatest(exhibitors.administeredBy(orgId, accountId), (it) => !it.isStatusInitial);
  const [only, ...others] = found?.array ?? [];
  // UI-Router goes on to the list when `redirectTo` resolves to undefined. That happens for no
  // exhibitor, for a missing answer, and for two or more, where `others` holds at least one.
  if (!only || others.length) return undefined;
  // Typed by the target state, so renaming a parameter in its URL shows up here when compiling.
  const params: ParamsOf<'ngx-form.exhibitor'> = { orgId, vendorId: only.orgVendorId.vendorId };
  return { state: 'ngx-form.exhibitor', params };
}

/** `FormEditVendorLibRouteService` and `FormHomeLibRouteService` open them. */
export const editStates: readonly StateDeclaration[] = [
  {
    name: 'ngx-form',
    parent: 'ngx-plain-layout',
    abstract: true,
    url: '/ngx-form',
    data: { auth: [AuthScope.LOGIN, AuthScope.ORG_EDIT] },
  },
  namedState('ngx-form.exhibitor', {
    url: '/exhibitor/:orgId/:vendorId',
    views: { '$default@': async () => VendorEditorComponent },
  }),
  namedState('ngx-form.exhibitors', {
    url: '/exhibitors/:orgId/:accountId',
    views: { '$default@': async () => FormHomeComponent },
    redirectTo: toOnlyExhibitor,
  }),
];
