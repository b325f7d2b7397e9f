/*
 * Turns the exhibitors that an account administers into a view for the list, and handles what the
 * user does there. The event and the account come from the screen's parameters. `view` loads when
 * it is subscribed to, and again after each 'RETRY'.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { FormEditVendorLibRouteService } from '@navigation/screens/form-edit-vendor-lib-route.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { map, type Observable, startWith, Subject, switchMap } from 'rxjs';
import { EditingEndService } from '../editing-end.service';
import { type LinkedVendorView, linkedVendorView } from '../../shared/small-card/vendor-small-card-view';

export interface FormHomeView {
  readonly vendors: readonly LinkedVendorView[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

export type FormHomeEvent = { readonly type: 'EDIT'; readonly orgVendorId: OrgVendorId } | { readonly type: 'RETRY' | 'GO_HOME' };

/** Lets somebody who may edit several exhibitors of an event choose one. */
@Injectable()
export class FormHomeViewModel {
  private readonly exhibitors = inject(VendorQueryService);
  private readonly forms = inject(FormEditVendorLibRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly login = inject(LoginService);
  private readonly editing = inject(EditingEndService);
  private readonly retries = new Subject<void>();
  private readonly params = injectScreen().params;

  /**
   * `startWith` causes the first load; without it nothing would be fetched before a retry.
   * `switchMap` drops the earlier request, so a late answer from it cannot overwrite the newer
   * one.
   */
  readonly view: Observable<FormHomeView> = this.retries.pipe(
    startWith(undefined),
    switchMap(() => this.exhibitors.administeredBy(this.params.orgId!, this.params.accountId!)),
    map(({ array, status }) => ({
      vendors: array.map((vendor) => linkedVendorView(vendor, undefined)),
      isLoading: status === 'INITIAL',
      hasFailed: status === 'ERROR',
    })),
  );

  /**
   * The navigation results are discarded with `void`, so callers cannot wait for them.
   */
  handle(event: FormHomeEvent): void {
    switch (event.type) {
      case 'EDIT':
        return void this.forms.gotoEdit(event.orgVendorId);
      case 'RETRY':
        return this.retries.next();
      case 'GO_HOME':
        // Without a login there is no home to go to, so the user is asked whether to finish.
        // `finish` gets no argument here, so its text does not mention an approval.
        return void (this.login.isLoggedIn() ? this.home.gotoRoot() : this.editing.finish());
    }
  }
}
