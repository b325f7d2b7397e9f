/*
 * Describes the ticket categories as they travel to and from the backend, and the calls for them.
 * `TicketCategoryFields` is what organisers send, `TicketCategoryJson` what comes back. The shared
 * `entityApi` supplies the usual calls from a path and a few names, and the list call is defined
 * separately.
 */
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { entityApi } from '@core/store/entity.api';
import type { TimedPeriodJson } from '@core/time/period.api';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** How many tickets buyers can still get. */
export const QuantityLevel = stringEnum('QuantityLevel', ['MANY', 'FEW', 'SOLD_OUT'], 'MANY');
/**
 * Has the same name as the constant, so that one import serves as both value and type.
 */
export type QuantityLevel = EnumValue<typeof QuantityLevel>;

/** What can be set. */
export interface TicketCategoryFields {
  readonly name: TranslatedTextJson;
  readonly description: TranslatedTextJson;
  /** When it is on sale. */
  readonly availability: TimedPeriodJson;
  /** Of one ticket, in euros. */
  readonly price: number;
  /** The number of tickets, with those that are sold. */
  readonly quantity: number;
  /** The category that participants with such a ticket get. */
  readonly category: string | null;
  readonly isVip: boolean;
  readonly isPublished: boolean;
}

/**
 * `name` and `description` are plain text for display, while `nameSource` and `descriptionSource`
 * hold the translations for editing. The fields for organisers are optional, so code that reads
 * them has to cope without them.
 */
export interface TicketCategoryJson {
  readonly ticketCategoryId: string;
  readonly ctime: number;
  readonly mtime: number;
  readonly name?: string;
  readonly description?: string;
  readonly availability: TimedPeriodJson;
  readonly quantity: { readonly quantityLevel: ReturnType<typeof QuantityLevel.toJson> };
  readonly label?: string;
  readonly order: number;
  readonly price: number;
  /** Buyers see it. */
  readonly isPublished: boolean;
  readonly isDeleted?: boolean;
  /** For organisers. */
  readonly nameSource?: TranslatedTextJson;
  readonly descriptionSource?: TranslatedTextJson;
  readonly quantitySource?: { readonly total: number; readonly sold: number; readonly remaining: number };
  readonly category?: string | null;
  readonly isVip?: boolean;
}

/**
 * `list` has to stay after the spread, so that it takes precedence over a call of that name from
 * `entityApi`. Its request has `source`, but neither a limit nor a cursor.
 */
export const ticketCategoryApi = {
  ...entityApi<TicketCategoryJson, TicketCategoryFields>()({
    path: '/api/v1/org/ticket/category',
    reason: 'TicketCategory',
    id: 'ticketCategoryId',
    byId: 'ticketCategoryById',
    one: 'ticketCategory',
    many: 'ticketCategories',
  }),
  list: call<{ readonly orgId: string; readonly source: boolean }, { readonly ticketCategories: readonly TicketCategoryJson[] }>()({
    url: '/api/v1/org/ticket/category/list',
    log: 'List ticket categories',
    reasonEnum: reasonEnum('ListTicketCategoryReason'),
    payload: ['ticketCategories'],
  }),
};
