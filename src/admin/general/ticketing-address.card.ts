import { inject } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { frameAddress } from '@core/links/safe-address';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { ModelOf } from '@core/store/entity-service';
import type { Mutation } from '@core/store/entity-store';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import type { OrgTextFields } from '@repositories/org-text/org-text.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, forkJoin, map, type Observable } from 'rxjs';
import { choice, settingsCard, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { loginOptions } from './login-options';

interface Source {
  readonly event: EventSource;
  readonly texts: ModelOf<OrgTextService, 'source'>;
}

/** The address belongs to the event, the rest to its texts for those who register. */
interface Changes {
  readonly event?: OrganizationFields;
  readonly texts?: OrgTextFields;
}

/** Some browsers take blanks in the name of a server. */
export const areAddresses = (text: TranslatedText) =>
  Object.values(text.toJson()).every((it) => !/\s/.test(it.trim()) && !!frameAddress(it));

/** Where people get their tickets, if the event does not sell them itself. */
export const ticketingAddressCard = settingsCard<Source, Changes>({
  title: $localize`:@@org_admin.config_lib.ticketing_address:Ticketing address`,
  fields: {
    ticket: translatedField<Source, Changes>({
      label: $localize`:@@org_admin.config_lib.ticketing_address.url:Address of the ticket shop`,
      hint: ({ ticket }) =>
        areAddresses(ticket as TranslatedText)
          ? $localize`:@@org_admin.config_lib.ticketing_address.hint:Visitors without a ticket are sent there.`
          : $localize`:@@org_admin.config_lib.ticketing_address.invalid:This is not the address of a web page.`,
      maxlength: 1024,
      validators: [({ value }: AbstractControl<TranslatedText | null>) => (!value || areAddresses(value) ? null : { address: true })],
      read: ({ event }) => event.ticketSource,
      send: (ticket) => ({ event: { ticket } }),
    }),
    loginOrgSubscription: choice<LoginOrgSubscription, Source, Changes>({
      label: $localize`:@@org_admin.config_lib.login_org_subscription:Participants enter with`,
      choices: loginOptions,
      read: ({ texts }) => texts.loginOrgSubscription,
      send: (value) => ({ texts: { loginOrgSubscription: LoginOrgSubscription.toJson(value) } }),
    }),
    registerHelp: translatedField<Source, Changes>({
      label: $localize`:@@org_admin.config_lib.register_help:Help for those who register`,
      isLong: true,
      maxlength: 1024,
      read: ({ texts }) => texts.registerHelpSource,
      send: (registerHelp) => ({ texts: { registerHelp } }),
    }),
  },
  source: () => {
    const [events, texts] = [inject(OrganizationService), inject(OrgTextService)];
    return (orgId) => ({
      stored: combineLatest([events.organizationSource(orgId, true), texts.orgTextSource(orgId, true)]).pipe(
        map(([event, texts]) => (!event?.isNormal() ? event : !texts?.isNormal() ? texts : { event, texts })),
      ),
      retry: () => {
        events.reload([orgId]);
        texts.reload([orgId]);
      },
    });
  },
  save: () => {
    const [events, texts] = [inject(OrganizationService), inject(OrgTextService)];
    return (orgId, changes) => {
      const updates: Observable<Mutation>[] = [];
      if (changes.event) updates.push(events.update(orgId, changes.event));
      if (changes.texts) updates.push(texts.update(orgId, changes.texts));
      return forkJoin(updates).pipe(map((ends) => ends.find(({ status }) => status === 'ERROR') ?? ends[0]!));
    };
  },
});
