/*
 * Defines a card whose fields live in two places: the ticket address in the event, the login
 * method and the help text in the event's texts. Loading joins both into one `Source`, from which
 * the fields read. Each field's `send` puts its value under `event` or `texts`, and saving passes
 * each part to its own service and joins the answers into one.
 */
import { inject } from '@angular/core';
import { isWebAddress } from '@core/links/web-address';
import type { ModelOf } from '@core/store/entity-service';
import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';
import type { OrgTextFields } from '@repositories/org-text/org-text.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map } from 'rxjs';
import { jointChange } from '../card/joint-change';
import { choice, settingsCard, translatedField } from '../card/settings-card';
import type { EventSource } from '../frame/console-page';
import { loginOptions } from './login-options';

/**
 * Exists only when both halves are loaded, so `read` need not check for a missing one.
 */
interface Source {
  readonly event: EventSource;
  readonly texts: ModelOf<OrgTextService, 'source'>;
}

/** The address belongs to the event, the rest to its texts for those who register. */
interface Changes {
  /**
   * Absent if the address was not edited; `save` then leaves the event's service alone.
   */
  readonly event?: OrganizationFields;
  readonly texts?: OrgTextFields;
}

/** Where people get their tickets, if the event does not sell them itself. */
export const ticketingAddressCard = settingsCard<Source, Changes>({
  title: $localize`:@@org_admin.config_lib.ticketing_address:Ticketing address`,
  fields: {
    ticket: translatedField<Source, Changes>({
      label: $localize`:@@org_admin.config_lib.ticketing_address.url:Ticket shop address`,
      hint: $localize`:@@org_admin.config_lib.ticketing_address.hint:Visitors without a ticket are sent there.`,
      maxlength: 1024,
      validators: [isWebAddress],
      read: ({ event }) => event.ticketSource,
      // The nesting decides where the value is stored: under `event` it goes to the event, under
      // `texts` to the texts.
      send: (ticket) => ({ event: { ticket } }),
    }),
    loginOrgSubscription: choice<LoginOrgSubscription, Source, Changes>({
      label: $localize`:@@org_admin.config_lib.login_org_subscription:Participants log in with`,
      choices: loginOptions,
      read: ({ texts }) => texts.loginOrgSubscription,
      // The form works with the enumeration's value, the update with its JSON form.
      send: (value) => ({ texts: { loginOrgSubscription: LoginOrgSubscription.toJson(value) } }),
    }),
    registerHelp: translatedField<Source, Changes>({
      label: $localize`:@@org_admin.config_lib.register_help:Help with registration`,
      isLong: true,
      maxlength: 1024,
      read: ({ texts }) => texts.registerHelpSource,
      send: (registerHelp) => ({ texts: { registerHelp } }),
    }),
  },
  source: () => {
    const [events, texts] = [inject(OrganizationService), inject(OrgTextService)];
    // Nothing comes out until both have emitted. If the event is not in its normal state, that
    // state is passed on in place of the pair, and otherwise the same goes for the texts. With the
    // event loaded and the texts failed, the card thus gets the failure of the texts.
    return (orgId) => ({
      stored: combineLatest([events.organizationSource(orgId, true), texts.orgTextSource(orgId, true)]).pipe(
        map(([event, texts]) => (!event?.isNormal() ? event : !texts?.isNormal() ? texts : { event, texts })),
      ),
      // Reloads both, since `stored` passes on one abnormal state at a time and the other half may
      // have failed too.
      retry: () => {
        events.reload([orgId]);
        texts.reload([orgId]);
      },
      readAnew: () => texts.readAnew(orgId),
    });
  },
  save: () => {
    const [events, texts] = [inject(OrganizationService), inject(OrgTextService)];
    // A part without changes becomes undefined in the list, and its service is not called. With
    // only `registerHelp` edited, the event's entry is undefined and the texts are updated.
    return (orgId, changes) =>
      jointChange([changes.event && events.update(orgId, changes.event), changes.texts && texts.update(orgId, changes.texts)]);
  },
});
