/*
 * Builds the draft that a new ticket category starts from, and the fields of the form that edits
 * new and stored ones alike. In each field, `read` takes the value out of the draft or category,
 * and `send` turns it back into a fragment of the request. A stored category can stand in for a
 * draft, because the draft type only loosens the total so that it may be null.
 */
import { TranslatedText } from '@core/locale/translated-text.api';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { formatPrice } from '@repositories/ticket-category/price';
import type { TicketCategoryFields } from '@repositories/ticket-category/ticket-category.api';
import type { TicketCategorySource } from '@repositories/ticket-category/ticket-category.service';
import { subMilliseconds } from 'date-fns';
import { categoryChoices } from '../../card/event-choices';
import { type CardFields, choice, numberField, periodField, textField, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

/** What organisers edit of a ticket category. */
type Draft = Pick<
  TicketCategorySource,
  'nameSource' | 'descriptionSource' | 'availability' | 'price' | 'isPublished' | 'isVip' | 'category'
> & {
  /** Null until it is entered. */
  readonly quantitySource: { readonly total: number | null };
};

/**
 * Only these parts of the event are read, so a plain object that has them is enough. Within this
 * module the name hides the browser's global `Event`.
 */
type Event = Pick<EventSource, 'occurs' | 'categories' | 'categoryLabels' | 'categoryShortLabels'>;

/** On sale from now to the end of the event. */
export function newDraft({ occurs }: Event, now: Date): Draft {
  // False for an event without dates and for one that ends at or before `now`. The sale then runs
  // until one millisecond before the `endDate()` of the next day, so that its end does not lie
  // before its start.
  const isToCome = !occurs.isEmpty() && occurs.end > now;
  return {
    nameSource: TranslatedText.makeEmpty(),
    descriptionSource: TranslatedText.makeEmpty(),
    availability: TimedPeriod.fromDates(now, isToCome ? occurs.end : subMilliseconds(Day.fromDate(now).nextDay().endDate(), 1)),
    ...{ price: 0, quantitySource: { total: null }, category: undefined, isPublished: false, isVip: false },
  };
}

/** Organisers cannot set a price: `pricedBy` is the address of those who do. */
export function categoryFields(event: Event, pricedBy: string): CardFields<Draft, Partial<TicketCategoryFields>> {
  // The keys name the controls of the form, which need not match the properties of the record:
  // `name` reads `nameSource`, and `quantity` reads `quantitySource.total`.
  return {
    isPublished: toggle({
      label: $localize`:@@org_admin.ticket_category.publish:Publish`,
      read: (it) => it.isPublished,
      send: (isPublished) => ({ isPublished }),
    }),
    name: translatedField({
      label: $localize`:@@org_admin.ticket_category.name:Name`,
      required: true,
      maxlength: 250,
      read: (it) => it.nameSource,
      send: (name) => ({ name }),
    }),
    description: translatedField({
      label: $localize`:@@org_admin.config_lib.description:Description`,
      isLong: true,
      maxlength: 10_000,
      read: (it) => it.descriptionSource,
      send: (description) => ({ description }),
    }),
    availability: periodField({
      label: $localize`:@@org_admin.ticket_category.on_sale:On sale`,
      // A hint only, which does not make the form invalid. If the event ends on 12 March at 17:00,
      // a sale until 13 March shows it, and a sale until exactly 12 March at 17:00 does not.
      hint: ({ availability }) =>
        !event.occurs.isEmpty() && availability && (availability as TimedPeriod).end > event.occurs.end
          ? $localize`:@@org_admin.ticket_category.too_long:These tickets are still on sale after the event has ended.`
          : '',
      read: (it) => it.availability,
      // Both ends go out together as milliseconds, so moving one of them sends the other as well.
      send: ({ start, end }) => ({ availability: { start: start.getTime(), end: end.getTime() } }),
    }),
    price: textField({
      label: $localize`:@@org_admin.ticket_category.price:Price`,
      // Decides by the numeric price and not by the text in the control: 0 is falsy and gets the
      // hint for free tickets.
      hint: (_, { price }) =>
        price
          ? $localize`:@@org_admin.ticket_category.price_hint:Our support team sets the prices. Please write to ${pricedBy}:email:.`
          : $localize`:@@org_admin.ticket_category.free_hint:These tickets are free. Our support team sets the prices: please write to ${pricedBy}:email: before you publish them.`,
      isReadOnly: true,
      read: (it) => formatPrice(it.price),
      // Ignores the text and sends the number it was made from, so formatting cannot alter the
      // price. A new category sends the 0 of its draft.
      send: (_text, _values, _stored, { price }) => ({ price }),
    }),
    quantity: numberField({
      label: $localize`:@@org_admin.ticket_category.quantity:Quantity`,
      required: true,
      read: (it) => it.quantitySource.total,
      // The assertion rests on `required`: an empty quantity is null and makes the form invalid.
      send: (quantity) => ({ quantity: quantity! }),
    }),
    category: choice<string | null, Draft, Partial<TicketCategoryFields>>({
      label: $localize`:@@org_admin.ticket_category.participant_category:Participant category`,
      choices: [{ value: null, label: $localize`:@@none:None` }, ...categoryChoices(event)],
      // A missing category becomes null, which is the value of the “None” choice; undefined would
      // match no choice.
      read: (it) => it.category ?? null,
      send: (category) => ({ category }),
    }),
    isVip: toggle({
      label: $localize`:@@org_admin.ticket_category.vip:VIP`,
      read: (it) => it.isVip,
      send: (isVip) => ({ isVip }),
    }),
  };
}
