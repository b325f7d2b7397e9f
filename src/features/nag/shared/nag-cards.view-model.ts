/*
 * Works out which reminder cards apply to the user in an event and carries out what their buttons
 * ask for. For each requested kind, cards() picks a stream that yields a list, empty when there is
 * nothing to remind of. The view joins these lists in the order of the kinds, and each starts out
 * empty so that a slow one does not hold back the rest. Buttons carry plain event objects, which
 * handle() turns into navigation, registration or a link.
 */
import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import type { OrgAnonConfigId, OrgVendorId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { RegistrationOption } from '@core/session/claims.api';
import { AccountJwt, OrgEditJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { FormEditVendorLibRouteService } from '@navigation/screens/form-edit-vendor-lib-route.service';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { ContactService } from '@repositories/contact/contact.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { personPhoto } from '@repositories/org-profile/person';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';

/**
 * A new kind needs a case in cards(), which chooses the stream for it.
 */
export type NagKind = 'ADMIN_CONSOLE' | 'COMPANY_PROFILES' | 'PERSONAL_PROFILE' | 'MISSING_TICKET';

export interface NagCardView {
  /**
   * The type says whether the url is the picture of a person or a logo; the url may be missing.
   */
  readonly photo: { readonly type: 'PERSON' | 'LOGO'; readonly url?: string };
  readonly title: string;
  /** A card without a text is rendered as a single button. */
  readonly text?: string;
  /**
   * The main action, which each card has. The other two buttons are set only by the card for a
   * missing ticket.
   */
  readonly submitButton: NagButton;
  readonly cancelButton?: NagButton;
  readonly loginButton?: NagButton;
}

/**
 * The event is data rather than a callback, so a card holds no logic and handle() remains the one
 * place that acts.
 */
interface NagButton {
  readonly label: string;
  readonly event: NagEvent;
}

/**
 * Each event carries all that handle() needs for it, because the parameters may have moved on to
 * another event by the time a button is pressed.
 */
export type NagEvent =
  | { readonly type: 'OPEN_ADMIN_CONSOLE'; readonly orgId: string }
  | { readonly type: 'EDIT_COMPANY_PROFILE'; readonly orgVendorId: OrgVendorId; readonly role: VendorRole }
  | { readonly type: 'EDIT_PERSONAL_PROFILE'; readonly orgId: string }
  | { readonly type: 'ACTIVATE_TICKET'; readonly orgAnonConfigId: OrgAnonConfigId }
  | { readonly type: 'BUY_TICKET'; readonly ticketUrl: string }
  | { readonly type: 'LOG_IN' };

/**
 * A list for each kind, since a kind can have no card, one, or several, as with a user who
 * administers several companies.
 */
type Cards = Observable<readonly NagCardView[]>;

@Injectable()
export class NagCardsViewModel {
  private readonly features = inject(FeatureService);
  private readonly organizations = inject(OrganizationService);
  private readonly contacts = inject(ContactService);
  private readonly vendorSearch = inject(VendorQueryService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly adminRoutes = inject(OrgAdminMenuLibRouteService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly vendorForms = inject(FormEditVendorLibRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly links = inject(ExternalLinkService);
  /**
   * Read once, when the view model is created; the account id below and the choice of route in
   * handle() both rest on this value.
   */
  private readonly jwt = inject(LoginService).jwt;
  /**
   * Only these two kinds of session are asked for an account id. For others it is undefined, and
   * the company and personal cards are left out.
   */
  private readonly accountId = this.jwt instanceof AccountJwt || this.jwt instanceof OrgEditJwt ? this.jwt.accountId : undefined;

  readonly params = new WidgetParams<{ readonly orgId: string; readonly kinds: readonly NagKind[] }>();
  /** The cards of these kinds that apply to the user in the event. Each card loads independently of the others. */
  readonly view: Cards = this.params.changes.pipe(
    switchMap(({ orgId, kinds }) => combineLatest(kinds.map((kind) => this.cards(kind, orgId).pipe(startWith([]))))),
    map((cards) => cards.flat()),
  );

  /**
   * Takes the event of the pressed button. The promise ends with the navigation or registration
   * that was started, so a failure there reaches the caller.
   */
  async handle(event: NagEvent): Promise<void> {
    switch (event.type) {
      case 'OPEN_ADMIN_CONSOLE':
        return this.adminRoutes.gotoAdmin(event.orgId, 'MOBILE_ORG_ADMIN_MENU');
      case 'EDIT_COMPANY_PROFILE':
        // An edit link leads to nothing else of the event.
        return this.jwt instanceof OrgEditJwt
          ? this.vendorForms.gotoEdit(event.orgVendorId)
          : this.vendorRoutes.gotoDetail(event.orgVendorId, event.role);
      case 'EDIT_PERSONAL_PROFILE':
        return this.onboarding.gotoEditProfile(event.orgId);
      case 'ACTIVATE_TICKET':
        return this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'BUY_TICKET':
        return this.links.open(event.ticketUrl);
      case 'LOG_IN':
        return this.registration.askForLogin();
    }
  }

  /**
   * Chooses the source for a kind. Without an account id, the two kinds that look up data by
   * account give an empty list instead of starting a query.
   */
  private cards(kind: NagKind, orgId: string): Cards {
    switch (kind) {
      case 'ADMIN_CONSOLE':
        return this.adminConsole(orgId);
      case 'COMPANY_PROFILES':
        return this.accountId ? this.companyProfiles(orgId, this.accountId) : of([]);
      case 'PERSONAL_PROFILE':
        return this.accountId ? this.personalProfile(orgId, this.accountId) : of([]);
      case 'MISSING_TICKET':
        return this.missingTicket(orgId);
    }
  }

  /**
   * One card for administrators of the event, and only while its ticketing is enabled. It has no
   * text, so it appears as a single button.
   */
  private adminConsole(orgId: string): Cards {
    // Does not depend on the organization, so it is built once and reused each time the
    // organization changes.
    const submitButton: NagButton = {
      label: $localize`:@@nag_lib.open_event_admin_console_button.open_event_admin_console:Open event administration console`,
      event: { type: 'OPEN_ADMIN_CONSOLE', orgId },
    };
    return this.organizations
      .organizationModel(orgId, true)
      .pipe(
        map((org) =>
          org?.iAmAdmin && org.ticketingConfig.isEnabled ? [{ photo: { type: 'LOGO', url: org.logo }, title: org.name, submitButton }] : [],
        ),
      );
  }

  /**
   * One card for each company that the account administers in this event, so three companies give
   * three cards and none gives an empty list. The role goes along in the event because the detail
   * page is opened with it.
   */
  private companyProfiles(orgId: string, accountId: string): Cards {
    return this.vendorSearch.administeredBy(orgId, accountId).pipe(
      map(({ array }) =>
        array.map(({ orgVendorId, name, photo, primaryRole }) => ({
          photo: { type: 'LOGO', url: photo },
          title: name,
          submitButton: {
            label: $localize`:@@nag_lib.nag_card.action.edit_company_profile:Edit company profile`,
            event: { type: 'EDIT_COMPANY_PROFILE', orgVendorId, role: primaryRole },
          },
        })),
      ),
    );
  }

  /**
   * Greets the user and leads to the profile form. It looks again whenever the feature flags
   * change: if profile editing is switched off, switchMap drops the contact and the card
   * disappears.
   */
  private personalProfile(orgId: string, accountId: string): Cards {
    return this.features.flagChange.pipe(
      switchMap(() => (this.features.profileEdit.isEnabled ? this.contacts.contactModel(accountId, true) : of(undefined))),
      map((contact) => {
        // Also covers the undefined that stands for a disabled feature or a contact that is not
        // there.
        if (!contact?.isNormal()) return [];
        return [
          {
            photo: { type: 'PERSON', url: contact.photo },
            title: $localize`:@@nag_lib.complete_profile_button.title:Hey, ${contact.nameOrEmail}:NAME:`,
            submitButton: {
              label: $localize`:@@nag_lib.complete_profile_button.complete_personal_profile:Complete personal profile`,
              event: { type: 'EDIT_PERSONAL_PROFILE', orgId },
            },
          },
        ];
      }),
    );
  }

  /**
   * One card for users who still have a way to register, with up to three buttons. With external
   * registration and a ticket address, it offers to activate, to buy and to log in; with another
   * option and no address, only to activate. The access operator works on a stream of event ids,
   * hence the single id wrapped in one.
   */
  private missingTicket(orgId: string): Cards {
    return of(orgId).pipe(
      this.access.orgAnonConfigOrFalse(),
      map((wayIn) => {
        // No card if the organisers do not allow registration.
        if (!wayIn || wayIn.registrationOption === RegistrationOption.NONE) return [];
        // Held in a constant so that the check below also narrows its type to a string inside the
        // event.
        const { ticketUrl } = wayIn;
        const buy = $localize`:@@nag_lib.nag_card.action.buy_ticket:Buy ticket`;
        return [
          {
            photo: { type: 'PERSON', url: personPhoto({}, true) },
            title: $localize`:@@nag_lib.nag_card.no_activated_ticket.anonymous.title:No activated ticket`,
            text: $localize`:@@nag_lib.nag_card.no_activated_ticket:Please activate to unlock personalized functionalities like chat, session booking, etc.`,
            submitButton: {
              label: $localize`:@@nag_lib.nag_card.action.activate_ticket:Activate ticket`,
              event: { type: 'ACTIVATE_TICKET', orgAnonConfigId: wayIn.getId() },
            },
            cancelButton: ticketUrl ? { label: buy, event: { type: 'BUY_TICKET', ticketUrl } } : undefined,
            // Whoever registers in the app is asked for an email address, which also logs in. A shop only sells tickets.
            loginButton:
              wayIn.registrationOption === RegistrationOption.EXTERNAL
                ? { label: $localize`:@@start.login:Log in`, event: { type: 'LOG_IN' } }
                : undefined,
          },
        ];
      }),
    );
  }
}
