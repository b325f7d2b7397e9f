/*
 * Runs one link per row through the real `LinkLoginService` and checks which single login screen
 * opens, and with which arguments. Each row gives the situation: the addressee, the account that
 * the backend reports, the subscription of the organization and the whitelabel. Those values feed
 * stubs for the configuration, the HTTP calls and the organization text, while the screen services
 * are replaced by recorders that write their calls into `opened`.
 */
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { encodeHyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { of } from 'rxjs';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { LoginSubscriberLibRouteService } from '../signin/login-subscriber-lib-route.service';
import { LinkLoginService } from './link-login.service';

const { SUBSCRIPTION, TICKET } = LoginOrgSubscription;
/**
 * The address in the link differs from the one of the account below, so that a row shows which of
 * them is passed on: registration gets this one, the login of a known account gets the other.
 */
const to = 'ada@work.test';
const ada = { isRegistered: true, email: 'ada@sample.test' };
const program: HyperlinkAction = { actionType: 'ORG', orgId: 'expo', actionTarget: 'LECTURES' };
const settings: HyperlinkAction = { actionType: 'SETTINGS', actionTarget: 'SETTINGS_EMAIL' };
/**
 * Has no `loginOrgId`, so the provider is called with the organization of the link, which is why
 * that row expects "expo".
 */
const customLogin = { agencyId: 'fairs', loginVia: 'GOOGLE', isCustomLogin: true };

it.each<[string, string, HyperlinkAction, object]>([
  ['email', 'from nobody in particular', program, {}],
  ['register ada@work.test', 'sent to somebody without an account', program, { to }],
  ['fixed ada@sample.test', 'sent to somebody with a password', program, { to, account: { ...ada, isPasswordEnabled: true } }],
  ['email ada@sample.test', 'sent to somebody without a password', program, { to, account: ada, subscription: SUBSCRIPTION }],
  ['subscriber expo', 'into an event for subscribers', program, { subscription: SUBSCRIPTION }],
  ['email', 'into an event for ticket holders', program, { subscription: TICKET }],
  ['email', 'to what belongs to no event', settings, { subscription: SUBSCRIPTION }],
  ['provider LoginVia.GOOGLE expo', "in an edition with the customer's own login", program, { to, account: ada, whitelabel: customLogin }],
  ['email', 'in any other edition', program, { whitelabel: { ...customLogin, isCustomLogin: false } }],
])('the login "%s" opens for a link %s', async (expected, _, action, situation) => {
  // These three feed the stubs. What is left in `rest`, at most `to`, becomes part of the link
  // itself.
  const { account, subscription, whitelabel, ...rest } = situation as Record<'account' | 'subscription' | 'whitelabel', never>;
  const hyperlink = { action, token: encodeHyperlink(action, 'x'.repeat(43)), ...rest };
  const opened: unknown[][] = [];
  const record =
    (name: string) =>
    async (...args: unknown[]) =>
      void opened.push([name, ...args]);
  TestBed.configureTestingModule({
    providers: [
      { provide: APP_CONFIG, useValue: { whitelabel } },
      { provide: HttpApiCallService, useValue: { post: () => of({ success: true, isRegistered: false, ...(account as object) }) } },
      { provide: OrgTextService, useValue: { orgTextModel: () => of(undefined, { loginOrgSubscription: subscription }) } },
      {
        provide: LoginSigninLibRouteService,
        useValue: { gotoLoginEmail: record('email'), gotoLoginFixed: record('fixed'), gotoRegisterEmail: record('register') },
      },
      { provide: LoginSubscriberLibRouteService, useValue: { gotoSubscriberEmail: record('subscriber') } },
    ],
  });
  // Only this method of the real service is replaced, so that `canLoginVia` still decides with its
  // own code whether the provider can be used.
  TestBed.inject(OAuthLoginService).loginVia = record('provider');
  await TestBed.inject(LinkLoginService).login(hyperlink);
  // Drops missing arguments and the link before joining, so `gotoLoginEmail(undefined, hyperlink)`
  // reads just "email". Comparing with a list of one also proves that no second screen opened.
  expect(opened.map((it) => it.filter((part) => part && part !== hyperlink).join(' '))).toEqual([expected]);
  // The comparison above has filtered the link out, so a login that forgets to pass it on would
  // only be noticed here.
  expect(opened[0]).toContain(hyperlink);
});
