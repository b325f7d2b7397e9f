/*
 * Keeps the ticket categories of an event in the shared entity store. Admins ask for the source
 * part when they list them, others get only what buyers see in the model. The source part exists
 * only for records with `nameSource`.
 */
import { inject, Injectable } from '@angular/core';
import { OrgTicketCategoryId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { LoginService } from '@core/session/login.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { TimedPeriod } from '@core/time/period.api';
import { QuantityLevel, ticketCategoryApi } from './ticket-category.api';

/** The kinds of tickets that an event sells. */
@Injectable({ providedIn: 'root' })
export class TicketCategoryService extends entityService({
  name: 'ticketCategory',
  id: OrgTicketCategoryId,
  api: ticketCategoryApi,
  // The outer function needs an injection context for `inject`. The inner one reads `isAdmin()`
  // anew at each call, so a login in between is taken into account.
  listRequest: () => {
    const login = inject(LoginService);
    return () => ({ source: login.isAdmin() });
  },
  empty: {
    ticketCategoryId: '',
    ctime: 0,
    mtime: 0,
    availability: { start: 0, end: 0 },
    quantity: { quantityLevel: 'SOLD_OUT' },
    order: -1,
    price: 0,
    isPublished: false,
    nameSource: {},
  },
  // Missing texts become empty strings, so `sort` can compare names without a check.
  model: (json, orgTicketCategoryId) => ({
    orgTicketCategoryId,
    ctime: new Date(json.ctime),
    name: json.name ?? '',
    description: json.description ?? '',
    availability: TimedPeriod.fromJson(json.availability),
    quantityLevel: QuantityLevel.fromJson(json.quantity.quantityLevel),
    label: json.label ?? '',
    order: json.order,
    price: json.price,
    // A list can still name what was deleted.
    isPublished: json.isPublished && !json.isDeleted,
  }),
  // A `category` of null or "" becomes undefined, and missing quantities count as 0.
  source: (json) =>
    json.nameSource && {
      nameSource: TranslatedText.fromJson(json.nameSource),
      descriptionSource: TranslatedText.fromJson(json.descriptionSource ?? {}),
      quantitySource: json.quantitySource ?? { total: 0, sold: 0, remaining: 0 },
      category: json.category || undefined,
      isVip: json.isVip ?? false,
    },
  // Order 1 comes before 2; categories of equal order are sorted by name.
  sort: (a, b) => a.order - b.order || a.name.localeCompare(b.name),
}) {}

export type TicketCategoryModel = ModelOf<TicketCategoryService>;
export type TicketCategorySource = ModelOf<TicketCategoryService, 'source'>;
