/*
 * Describes the configurations for visitors as the backend sends them, and declares their calls
 * through entityApi. The record extends AnonConfigFields, so a field added there becomes part of
 * both types that entityApi gets.
 */
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import type { RegistrationOption } from '@core/session/claims.api';
import { entityApi } from '@core/store/entity.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** How a visitor proves the right to enter. */
export const LoginOrgSubscription = stringEnum('LoginOrgSubscription', ['SUBSCRIPTION', 'TICKET']);
export type LoginOrgSubscription = EnumValue<typeof LoginOrgSubscription>;

export interface AnonConfigFields {
  readonly name: string;
  /** The kinds of tickets that visitors get. */
  readonly tickets: readonly string[];
  readonly registrationOption?: ReturnType<typeof RegistrationOption.toJson>;
  /**
   * May be missing; the service then takes TICKET.
   */
  readonly loginOrgSubscription?: ReturnType<typeof LoginOrgSubscription.toJson>;
  readonly isOrgMenuEnabled: boolean;
}

export interface AnonConfigJson extends AnonConfigFields {
  readonly anonConfigId: string;
  readonly mtime: number;
  readonly isMainMenuEnabled: boolean;
  /** The link through which visitors enter. */
  readonly url: string;
  readonly ticketUrl?: string | null;
  /**
   * The ticket link by language. The service makes a source only from records that have it.
   */
  readonly ticketUrlSource?: TranslatedTextJson;
}

/**
 * The id has two names, configId in requests and anonConfigId in records, and they are not
 * interchangeable.
 */
export const anonConfigApi = entityApi<AnonConfigJson, AnonConfigFields>()({
  path: '/api/v1/org/anon-config',
  reason: 'OrgAnonConfig',
  id: 'configId',
  recordId: 'anonConfigId',
  byId: 'orgAnonConfigById',
  one: 'orgAnonConfig',
  many: 'orgAnonConfigs',
});
