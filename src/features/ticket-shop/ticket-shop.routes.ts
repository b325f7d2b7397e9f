import { inject, provideEnvironmentInitializer } from '@angular/core';
import { Routes } from '@angular/router';
import { LoginService } from '@core/session/login.service';
import { ApplyOrgThemeService } from '@navigation/theme/apply-org-theme.service';
import { CheckoutViewComponent } from './page/checkout-view.component';

/** Without a session, nothing else shows the colours of events. */
const showColors = () => {
  const login = inject(LoginService);
  if (!login.jwt && !login.hasEmail()) inject(ApplyOrgThemeService).watchOrgId();
};

/** Below "ngx-shop". The query names tickets for the basket, as in "/ngx-shop/expo?threeDays=2". */
export const ticketShopRoutes: Routes = [
  { path: '', providers: [provideEnvironmentInitializer(showColors)], children: [{ path: ':orgId', component: CheckoutViewComponent }] },
];
