/*
 * Finds the way to an account for whoever is in the app. The token of the session decides between
 * login and registration; for a registration, the access configuration then decides between the
 * app's own screen, a shop and a message. Before a visitor leaves the current place, up to two
 * questions are put, and a "no" to either ends the call without navigation or error. The place to
 * return to is handed to WantedPlaceService first, so it is known before anything is loaded or
 * asked.
 */
import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { RegistrationOption } from '@core/session/claims.api';
import { OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { LateLinkService } from '@ui-kit/dialogs/late-link.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom } from 'rxjs';
import { ScreenService } from '../screens/screen.service';
import { LoginAnonymousLibRouteService } from './login-anonymous-lib-route.service';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/**
 * Asks visitors without an account for one. Once they have it, and have answered the event's questions, they are where they were before, or at
 * the given place, which is the part of a URL after "#".
 */
@Injectable({ providedIn: 'root' })
export class OrgAnonRegistrationService {
  private readonly configs = inject(AnonConfigService);
  private readonly organizations = inject(OrganizationService);
  private readonly anonymous = inject(LoginAnonymousLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly links = inject(LateLinkService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService);
  private readonly login = inject(LoginService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly location = inject(Location);
  /**
   * Needed for the services that are imported on demand: after an await there is no injection
   * context, so inject() would throw there.
   */
  private readonly injector = inject(Injector);

  /** Where visitors cannot register, or nobody is one, asks for a login. */
  askForAccount(place?: string): Promise<void> {
    // A visitor with configuration "c" and the option EXTERNAL goes on to register; one without a
    // configId, or with NONE, gets the login. The token only selects the way:
    // handleRegistrationOption loads the configuration and goes by the option in that.
    const { jwt } = this.login;
    const canRegister = jwt instanceof OrgAnonJwt && jwt.configId && jwt.registrationOption !== RegistrationOption.NONE;
    return canRegister ? this.handleRegistrationOption(OrgAnonConfigId.make(jwt.orgId, jwt.configId), place) : this.askForLogin(place);
  }

  async askForLogin(place?: string): Promise<void> {
    // The chat question is passed on as a callback, so it is not asked here but when the sign-in
    // service calls isReady. The entrance link, in contrast, is awaited before the login is asked
    // for.
    await this.signin.askForLogin({ place, hyperlink: await this.entrance(), isReady: () => this.mayLeaveChat() });
  }

  /** `orgAnonConfigId` identifies the visitor's access configuration. Rejects if that allows no registration. */
  async handleRegistrationOption(orgAnonConfigId: OrgAnonConfigId, place = this.location.path()): Promise<void> {
    // The default for place is read when the call begins, so a navigation during the awaits below
    // does not change what is remembered.
    this.wanted.rememberScreen(place);
    // The stream may first emit nothing useful; the filter waits for a real model. If the stream
    // ended without one, firstValueFrom would reject.
    const config = await firstValueFrom(this.configs.orgAnonConfigModel(orgAnonConfigId, true).pipe(filter((it) => !!it)));
    const { orgId, anonConfigId } = orgAnonConfigId;
    const isHere = config.registrationOption === RegistrationOption.MIVORA;
    // The earlier-visit question gets the address the visitor is about to see: for orgId "expo"
    // and configuration "c" that is /ngx-signin/anon/register/expo/c. For the other options it
    // gets the place to return to, since no registration screen of the app follows.
    if (!(await this.mayGoOn(isHere ? `/ngx-signin/anon/register/${orgId}/${anonConfigId}` : place))) return;
    if (!(await this.mayLeaveChat())) return;
    switch (config.registrationOption) {
      case RegistrationOption.MIVORA: {
        const event = await firstValueFrom(this.organizations.organizationModel(orgAnonConfigId.orgId, true).pipe(filter((it) => !!it)));
        return this.anonymous.gotoRegisterAnonymous(orgAnonConfigId, event.isAnonymousAccessEnabled);
      }
      case RegistrationOption.EXTERNAL: {
        const event = await firstValueFrom(this.organizations.organizationSource(orgAnonConfigId.orgId, true).pipe(filter((it) => !!it)));
        // The order matters: tickets sold in the app win over any link, then comes the event's own
        // shop link for the reader's language, and last the ticketUrl of the configuration. With
        // only a ticketUrl, that one is opened; with none of the three, the popup appears.
        if (event.ticketingConfig.isEnabled) return this.screens.goTo('ngx-shop', { orgId: event.orgId });
        const shop = event.ticketSource.forReader(this.locale.locale, event.locales) || config.ticketUrl;
        if (shop) return this.links.open(shop);
        return this.errors.showErrorPopup(
          $localize`:@@org_anon_registration.no_shop:The organiser has not yet said where to register. Please try again later.`,
        );
      }
      // askForAccount sends tokens with NONE to the login, so this is met by callers that pass a
      // configuration themselves, or when the loaded option differs from the token's.
      case RegistrationOption.NONE:
        throw new Error('registration not allowed');
    }
  }

  /** Comes last: the chat may be that of a visitor before them. */
  private async mayLeaveChat(): Promise<boolean> {
    // Anyone but an anonymous visitor passes at once, without loading the code of the question.
    if (!(this.login.jwt instanceof OrgAnonJwt)) return true;
    const { VisitorChatQuestionService } = await import('./visitor-chat-question.service');
    return this.injector.get(VisitorChatQuestionService).mayGoOn();
  }

  private async mayGoOn(place: string): Promise<boolean> {
    if (!(this.login.jwt instanceof OrgAnonJwt)) return true;
    const { EarlierVisitQuestionService } = await import('./earlier-visit-question.service');
    return this.injector.get(EarlierVisitQuestionService).mayGoOn(place);
  }

  /**
   * The link that goes with the login, made from the visitor's access configuration. Unlike in
   * askForAccount, the registration option plays no part, so a visitor with NONE gets a link too.
   * Undefined when nobody is a visitor or the token names no configuration.
   */
  private async entrance(): Promise<Hyperlink | undefined> {
    const { jwt } = this.login;
    if (!(jwt instanceof OrgAnonJwt && jwt.configId)) return undefined;
    const { EntranceService } = await import('./entrance.service');
    return this.injector.get(EntranceService).linkToScreen(OrgAnonConfigId.make(jwt.orgId, jwt.configId));
  }
}
