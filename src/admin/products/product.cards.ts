/*
 * Describes the settings card for products as data: how each field is read from the event and
 * which partial update it sends. The two order fields depend on each other, as the list of orders
 * offered to participants follows from both the default and the toggle.
 */
import type { FormValues } from '@core/forms/record-form';
import { TrivialOrder } from '@repositories/organization/organization-model';
import { choice, settingsCard, toggle } from '../card/settings-card';

/**
 * The days become strings, as 'MANUAL' shares the same field: 7 gives the value '7'.
 */
const dayChoices = [7, 14, 30, 90].map((days) => ({
  value: String(days),
  label: $localize`:@@org_admin.products.new_for_days:For ${days}:days: days after they were created`,
}));

/** What participants can choose from: both orders, or only the default. */
const ordersOf = ({ defaultOrder, isOrderChosen }: FormValues) =>
  (isOrderChosen ? TrivialOrder.values : [defaultOrder as TrivialOrder]).map((it) => TrivialOrder.toJson(it));

export const productSettingsCard = settingsCard({
  title: $localize`:@@org_admin.products.settings:Product settings`,
  fields: {
    defaultOrder: choice({
      heading: $localize`:@@org_admin.products.sorting:Sorting`,
      label: $localize`:@@org_admin.products.default_order:Product order`,
      choices: [
        { value: TrivialOrder.ALPHABETIC, label: $localize`:@@product_lib.order.alphabetic:By name` },
        { value: TrivialOrder.CTIME, label: $localize`:@@product_lib.order.ctime:Newest first` },
      ],
      read: ({ products }) => products.defaultTrivialOrder,
      // With the toggle off, the list holds just the default and must change with it, so picking
      // CTIME sends both. With it on, the list already has all orders and is left out.
      send: (order, values) => ({
        products: { defaultTrivialOrder: TrivialOrder.toJson(order), ...(!values['isOrderChosen'] && { trivialOrder: ordersOf(values) }) },
      }),
    }),
    isOrderChosen: toggle({
      label: $localize`:@@org_admin.products.order_choice:Participants can choose another order`,
      // The toggle is not stored itself: one order in the list reads as off, two as on.
      read: ({ products }) => products.trivialOrder.length > 1,
      send: (_, values) => ({ products: { trivialOrder: ordersOf(values) } }),
    }),
    newCutoff: choice({
      heading: $localize`:@@org_admin.products.new_tag:New tag`,
      label: $localize`:@@org_admin.products.new_cutoff:Which products are marked as new`,
      choices: [{ value: 'MANUAL', label: $localize`:@@org_admin.products.new_manual:Those marked as new by hand` }, ...dayChoices],
      read: ({ products }) => products.newCutoff,
      send: (newCutoff) => ({ products: { newCutoff } }),
    }),
  },
});
