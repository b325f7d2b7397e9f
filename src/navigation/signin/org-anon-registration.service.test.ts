/*
 * Runs handleRegistrationOption once for each row and checks where the visitor ends up. The store
 * answers with a configuration and an event built from the row, while the router, the access
 * dialog, the error popup and the external links are fakes that report to one spy, went. A single
 * string therefore tells both which way out was taken and with what values.
 */
import { TestBed } from '@angular/core/testing';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { anonConfigApi } from '@repositories/anon-config/anon-config.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { type RawParams, UIRouter } from '@uirouter/angular';
import { ACCESS_DIALOG, type AccessWay } from './access-dialog';
import { OrgAnonRegistrationService } from './org-anon-registration.service';

/**
 * French, the reader's language in these tests, is left out on purpose of the row: without it the
 * German link is expected, as DE_DE comes first in the event's locales.
 */
const shops = { EN_US: 'https://shop.test/en', DE_DE: 'https://shop.test/de' };

const sold = { isEnabled: true };

// The columns are the title, the registration option, the event's shop links, the expected text,
// the configuration's ticketUrl and the event's ticketing configuration. "expo c" comes from the
// dialog, "ngx-shop expo" from the router, and a bare link from the external link service.
it.each<[string, string, object, string, string?, object?]>([
  ['in the app', 'MIVORA', {}, 'expo c'],
  ["at the organiser's shop", 'EXTERNAL', { ...shops, FR_FR: 'https://shop.test/fr' }, 'https://shop.test/fr'],
  ["at the organiser's shop in the event's main language", 'EXTERNAL', shops, 'https://shop.test/de', 'https://trade.test'],
  ['at the shop of their way in, when the event names none', 'EXTERNAL', {}, 'https://trade.test', 'https://trade.test'],
  ['in the app, where the event sells its tickets there', 'EXTERNAL', shops, 'ngx-shop expo', 'https://trade.test', sold],
  ['nowhere yet', 'EXTERNAL', {}, 'The organiser has not yet said where to register. Please try again later.'],
  ['nowhere', 'NONE', {}, 'Error: registration not allowed'],
])('registers visitors %s', async (_, registrationOption, ticketSource, place, ticketUrl?: string, ticketingConfig?: object) => {
  const config = { anonConfigId: 'c', mtime: 1, registrationOption, ticketUrl };
  const organization = { orgId: 'expo', mtime: 1, locales: ['DE_DE', 'FR_FR'], nameSource: {}, ticketSource, ticketingConfig };
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(({ url }) =>
        url === anonConfigApi.read.url
          ? { success: true, orgAnonConfigById: { c: { success: true, model: config } } }
          : { success: true, organizationById: { expo: { success: true, model: organization } } },
      ),
      { provide: UIRouter, useValue: { stateService: { go: async (state: string, { orgId }: RawParams) => went(`${state} ${orgId}`) } } },
      { provide: LocaleService, useValue: { locale: Locale.FR_FR } },
      { provide: ACCESS_DIALOG, useValue: { open: async ({ orgId, configId }: AccessWay) => went(`${orgId} ${configId}`) } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup: async (text: string) => went(text) } },
      { provide: ExternalLinkService, useValue: { openIndirect: async (link: string) => went(link) } },
    ],
  });
  // The fakes above use went only when they are called, which is after this line, so declaring it
  // late does no harm.
  const went = vi.fn();
  await TestBed.inject(OrgAnonRegistrationService)
    .handleRegistrationOption(OrgAnonConfigId.make('expo', 'c'))
    .catch((error) => went(`${error}`));
  // Exactly one call with one argument: a second way out, such as a popup after a link, would fail
  // the row.
  expect(went.mock.calls).toEqual([[place]]);
});
