/*
 * Declares the store service that reads visitor configurations by event and configuration id. The
 * model holds the values with defaults for what a record lacks, and the source holds the ticket
 * link in all languages. Each read asks for source: true, so that one record can serve both.
 */
import { Injectable } from '@angular/core';
import { OrgAnonConfigId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { RegistrationOption } from '@core/session/claims.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { anonConfigApi, LoginOrgSubscription } from './anon-config.api';

/** The configurations that let visitors without an account into an event. */
@Injectable({ providedIn: 'root' })
export class AnonConfigService extends entityService({
  name: 'orgAnonConfig',
  id: OrgAnonConfigId,
  api: anonConfigApi,
  empty: {
    anonConfigId: '',
    mtime: 0,
    name: '',
    tickets: [],
    isMainMenuEnabled: true,
    isOrgMenuEnabled: true,
    url: '',
    ticketUrlSource: {},
  },
  // An empty or null ticketUrl becomes undefined, so that readers have one kind of absence to test
  // for.
  model: (json) => ({
    name: json.name,
    tickets: json.tickets,
    registrationOption: RegistrationOption.fromJson(json.registrationOption),
    loginOrgSubscription: LoginOrgSubscription.getValueOr(json.loginOrgSubscription, LoginOrgSubscription.TICKET),
    ticketUrl: json.ticketUrl || undefined,
    isMainMenuEnabled: json.isMainMenuEnabled,
    isOrgMenuEnabled: json.isOrgMenuEnabled,
    url: json.url,
  }),
  // No ticketUrlSource means no source. The {} of the empty record is truthy, so that one does
  // yield a source.
  source: ({ ticketUrlSource }) => ticketUrlSource && { ticketUrlSource: TranslatedText.fromJson(ticketUrlSource) },
  // Visitors get the ticket link in all languages too.
  request: () => () => ({ source: true }),
}) {}

export type OrgAnonConfigModel = ModelOf<AnonConfigService>;
