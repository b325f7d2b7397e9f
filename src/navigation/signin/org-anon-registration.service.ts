import { inject, Injectable } from '@angular/core';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { LocaleService } from '@core/locale/locale.service';
import { RegistrationOption } from '@core/session/claims.api';
import { AnonConfigService } from '@repositories/anon-config/anon-config.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom } from 'rxjs';
import { ScreenService } from '../screens/screen.service';
import { LoginAnonymousLibRouteService } from './login-anonymous-lib-route.service';

/** Opens the event's registration for visitors without an account. */
@Injectable({ providedIn: 'root' })
export class OrgAnonRegistrationService {
  private readonly configs = inject(AnonConfigService);
  private readonly organizations = inject(OrganizationService);
  private readonly anonymous = inject(LoginAnonymousLibRouteService);
  private readonly screens = inject(ScreenService);
  private readonly links = inject(ExternalLinkService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly locale = inject(LocaleService);

  /** `orgAnonConfigId` identifies the visitor's access configuration. Rejects if that allows no registration. */
  async handleRegistrationOption(orgAnonConfigId: OrgAnonConfigId): Promise<void> {
    const config = await firstValueFrom(this.configs.orgAnonConfigModel(orgAnonConfigId, true).pipe(filter((it) => !!it)));
    switch (config.registrationOption) {
      case RegistrationOption.MIVORA: {
        const event = await firstValueFrom(this.organizations.organizationModel(orgAnonConfigId.orgId, true).pipe(filter((it) => !!it)));
        return this.anonymous.gotoRegisterAnonymous(orgAnonConfigId, event.isAnonymousAccessEnabled);
      }
      case RegistrationOption.EXTERNAL: {
        const event = await firstValueFrom(this.organizations.organizationSource(orgAnonConfigId.orgId, true).pipe(filter((it) => !!it)));
        if (event.ticketingConfig.isEnabled) return this.screens.goTo('ngx-shop', { orgId: event.orgId });
        const shop = event.ticketSource.getTranslation(this.locale.locale, event.primaryLocale) || config.ticketUrl;
        if (shop) return this.links.open(shop);
        return this.errors.showErrorPopup(
          $localize`:@@org_anon_registration.no_shop:The organiser has not yet said where to register. Please try again later.`,
        );
      }
      case RegistrationOption.NONE:
        throw new Error('registration not allowed');
    }
  }
}
