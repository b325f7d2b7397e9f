import { TestBed } from '@angular/core/testing';
import { encodeHyperlink, HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { AccountService } from '@repositories/account/account.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { of } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { HyperlinkService } from './hyperlink.service';

interface Situation {
  readonly isLoggedIn?: boolean;
  readonly isParticipant?: boolean;
  readonly refusal?: string;
  readonly event?: { readonly isDisabled?: boolean; readonly iAmAdmin?: boolean; readonly isSpecialExists?: () => boolean };
}

const email = 'ada@sample.test';
const start: HyperlinkAction = { actionType: 'ORG', orgId: 'expo', actionTarget: 'START' };
const onboard: HyperlinkAction = { ...start, actionTarget: 'ONBOARD' };
const invite = { actionType: 'ORG_INVITE', orgId: 'expo', interactive: false } as const;
const alias: HyperlinkAction = { actionType: 'EMAIL_ALIAS', accountId: 'ada', email: 'ada@work.test', isPrimary: false };
const me: Situation = { isLoggedIn: true };

/** Opens the link, and answers which operations of the services around it were called, and with what. */
async function open(action: HyperlinkAction, { isLoggedIn, isParticipant = false, event, refusal }: Situation) {
  const calls: unknown[] = [];
  const recorder = (): object =>
    new Proxy(
      {},
      { get: (_, name) => (name === 'ngOnDestroy' ? undefined : async (...args: unknown[]) => void calls.push(name, ...args)) },
    );
  const aliasAdded = refusal ? { status: 'ERROR', reason: refusal } : { status: 'SUCCESS', model: {} };
  const screens = [
    ClosedDownLibRouteService,
    InitialOrgMenuRouteService,
    LoginActionRedirectService,
    LoginActionService,
    LoginSigninLibRouteService,
    OnboardLibRouteService,
  ];
  const model = { isNormal: () => true, isSpecialExists: () => false, ...event };
  const account = { success: true, alias: ['ada@work.test'] };
  TestBed.configureTestingModule({
    providers: [
      ...screens.map((provide) => ({ provide, useFactory: recorder })),
      { provide: HttpApiCallService, useValue: { post: () => of(account) } },
      { provide: AccountService, useValue: { addEmailAlias: () => of({ status: 'LOADING' }, aliasAdded) } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(undefined, model) } },
      { provide: OrgProfileService, useValue: { ownProfileModelIf: () => of(undefined, isParticipant) } },
    ],
  });
  localStorage.clear();
  const claims = { accountId: 'ada', profileId: 'ada', email, scope: ['LOGIN', 'LOGIN_LINK'] };
  if (isLoggedIn) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  const hyperlink = { token: encodeHyperlink(action, 'x'.repeat(43)), action };
  await TestBed.inject(HyperlinkService).openLink(hyperlink);
  return calls.map((it) => (it === hyperlink ? 'LINK' : it));
}

describe('HyperlinkService', () => {
  it.each<[string, HyperlinkAction, Situation, readonly unknown[]]>([
    ['a login link', { actionType: 'LOGIN', email }, {}, ['magicLink', 'LINK']],
    ['a new password', { actionType: 'PASSWORD_RESET', email }, {}, ['gotoPasswordReset', 'LINK']],
    ['the proof of an address', { actionType: 'EMAIL_VALIDATION', email }, {}, ['gotoEmailValidation', 'LINK']],
    ['the tickets of an address', { actionType: 'TICKET_SEARCH', email }, {}, ['gotoSearchTicketResults', email, 'LINK']],
    ['a further address', alias, me, ['redirectAfterLogin', undefined]],
    ['a further address before the login', alias, {}, ['gotoLoginEmail', undefined, 'LINK']],
    ['an event', start, me, ['goto', 'expo']],
    ['an event before the login', start, {}, ['gotoLoginEmail', undefined, 'LINK']],
    ['the way into an event', onboard, me, ['gotoStartOrganization', 'expo']],
    ['an invitation before the login', invite, {}, ['gotoTicketStartNow', 'expo', 'LINK']],
    ['an invitation to a participant', invite, { ...me, isParticipant: true }, ['goto', 'expo']],
    ['an invitation that asks first', { ...invite, interactive: true }, me, ['gotoTicketStartNow', 'expo', 'LINK']],
    ['an invitation to a closed event', invite, { event: { isDisabled: true } }, ['gotoOrgDisabled', 'expo']],
    [
      'an invitation to a closed event of mine',
      invite,
      { ...me, isParticipant: true, event: { isDisabled: true, iAmAdmin: true } },
      ['goto', 'expo'],
    ],
  ])('opens %s', async (_, action, situation, expected) => {
    expect(await open(action, situation)).toEqual(expected);
  });

  it.each([undefined, email, 'ada@work.test'])('joins with an invitation for %s', async (ownerEmail) => {
    const action = { ...invite, ownerEmail };
    const auth = { orgId: 'expo', hyperlink: encodeHyperlink(action, 'x'.repeat(43)) };
    expect(await open(action, me)).toEqual(['gotoStartJoinOrgAuth', 'expo', auth]);
  });

  it('says why an invitation does not work', async () => {
    await expect(open({ ...invite, ownerEmail: 'bea@sample.test' }, me)).rejects.toThrow(
      'for bea@sample.test, and you are logged in as ada',
    );
    TestBed.resetTestingModule();
    await expect(open(invite, { event: { isSpecialExists: () => true } })).rejects.toThrow('This event does not exist.');
  });
});
