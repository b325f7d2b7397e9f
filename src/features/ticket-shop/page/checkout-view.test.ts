/*
 * Checks the functions that turn a checkout and its ticket categories into what the page shows:
 * the offer, the basket, the order button, errors and the confirmation. They are called directly
 * with the fixtures here, so no component is rendered. The cases share the same categories and the
 * same now, and differ in basket, order and named ids.
 */
import { Clock } from '@core/time/clock';
import { TimedPeriod } from '@core/time/period.api';
import { QuantityLevel } from '@repositories/ticket-category/ticket-category.api';
import type { TicketCategoryModel } from '@repositories/ticket-category/ticket-category.service';
import { type Checkout, emptyCheckout, nobody } from '../checkout/checkout';
import { basketView, categoryViews, orderView } from './checkout-view';

const clock = new Clock('Europe/Berlin', 'en-US');

const now = new Date(2026, 2, 10, 12);
/**
 * Local dates of the machine, with months counted from 0, so the sale runs from 1 to 12 March
 * 2026. The expected 12:00 AM (GMT+1) below needs that local midnight to be one at GMT+1.
 */
const [from, until] = [new Date(2026, 2, 1), new Date(2026, 2, 12)];
const category = (id: string, price: number, fields: object = {}) =>
  ({
    orgTicketCategoryId: { ticketCategoryId: id },
    name: id.toUpperCase(),
    description: '',
    price,
    isPublished: true,
    quantityLevel: QuantityLevel.MANY,
    availability: TimedPeriod.fromDates(from, until),
    ...fields,
  }) as unknown as TicketCategoryModel;

/**
 * With now at noon on 10 March, past ended on 1 March and later starts on 12 March. The latter is
 * also FEW, to show that low stock alone gives no tag.
 */
const categories = [
  category('day', 59.5, { quantityLevel: QuantityLevel.FEW }),
  category('week', 149),
  category('free', 0),
  category('gone', 25, { quantityLevel: QuantityLevel.SOLD_OUT }),
  category('past', 25, { availability: TimedPeriod.fromDates(from, from) }),
  category('later', 25, { availability: TimedPeriod.fromDates(until, until), quantityLevel: QuantityLevel.FEW }),
  category('draft', 25, { isPublished: false }),
];

const data = (ids: readonly string[], order: Checkout['order'] = emptyCheckout.order) => ({
  categories,
  checkout: { ...emptyCheckout, items: ids.map((ticketCategoryId) => ({ ticketCategoryId, holder: nobody })), order },
  now,
});

// The columns are named ids, basket, expected ids and whether there are more. In the third row the
// basket keeps past although its sale is over; the result follows the order of the categories, not
// of the basket, and 3 of 6 shown means more.
it.each([
  ['what is or will be on sale', [], [], ['day', 'week', 'free', 'gone', 'later'], false],
  ['only what the address names', ['week', 'gone', 'nothing'], [], ['week'], true],
  ['also what is in the basket', ['week'], ['past', 'free'], ['week', 'free', 'past'], true],
  ['everything when the address names nothing on sale', ['gone'], [], ['day', 'week', 'free', 'gone', 'later'], false],
])('offers %s', (_, named, items, ids, hasMoreCategories) => {
  const view = categoryViews(data(items), named, clock);
  expect([view.categories.map(({ id }) => id), view.hasMoreCategories]).toEqual([ids, hasMoreCategories]);
});

it('asks to hurry only for what can be bought', () => {
  const { categories } = categoryViews(data([]), [], clock);
  const tags = categories.map(({ id, tag }) => [id, tag?.label]);
  expect(tags.filter(([, label]) => label)).toEqual([
    ['day', 'Last few - Reserve now!'],
    ['gone', 'Sold out'],
  ]);
  expect(categories.filter(({ period }) => !period).map(({ id }) => id)).toEqual(['gone']);
});

it('names the time zone of the event to buyers in another one', () => {
  const [day] = categoryViews(data([]), [], new Clock('Pacific/Honolulu', 'en-US').in(clock.timezone)).categories;
  // The formatter may put special spaces into the time, so all white space is made plain first.
  expect(day?.period?.replace(/\s/g, ' ')).toBe('On sale until 12 Mar 2026, 12:00 AM (GMT+1)');
});

it('lets the buyer remove tickets that are sold out meanwhile, and change nothing that is paid', () => {
  const basket = data(['gone', 'week']);
  const buttons = (isLocked: boolean) =>
    categoryViews({ ...basket, checkout: { ...basket.checkout, isLocked } }, [], clock)
      .categories.filter(({ quantity }) => quantity)
      .map(({ id, canAdd, canRemove, tag }) => [id, canAdd, canRemove, tag?.label]);
  expect(buttons(false)).toEqual([
    ['week', true, true, undefined],
    ['gone', false, true, 'Sold out'],
  ]);
  // Leaves out the id and takes canAdd and canRemove of both categories.
  expect(buttons(true).flatMap(([, ...can]) => can.slice(0, 2))).toEqual([false, false, false, false]);
});

it('adds up the basket by category, and says on the button what the order costs', () => {
  const basket = data(['day', 'week', 'day', 'free', 'day']);
  const { lines, total } = basketView(basket);
  // Lines come in the order in which a category first appears: 3 x 59.50 is 178.50, and with 149
  // and 0 the total is 327.50.
  expect([...lines.map(({ text, price }) => `${text}: ${price}`), total]).toEqual([
    '3 x DAY: €178.50',
    '1 x WEEK: €149.00',
    '1 x FREE: €0.00',
    '€327.50',
  ]);
  const label = (ids: readonly string[], order?: Checkout['order']) => orderView(data(ids, order), false).label;
  // isPaid takes the place of the price, whatever the basket costs.
  expect([label(['day', 'week']), label(['free']), label(['day'], { status: 'ERROR', isPaid: true })]).toEqual([
    'Order and pay €208.50',
    'Order for free',
    'Complete the paid order',
  ]);
});

it('names the tickets that an order was refused for', () => {
  const order = { status: 'ERROR', message: 'Too late.', ticketCategoryIds: ['day', 'gone'] } as const;
  expect(orderView(data(['day', 'gone'], order), false).error).toBe('DAY, GONE: Too late.');
});

// Upper case and the space before KIM make no difference to the match with the purchaser's email.
// The last row has a matching ticket but no link.
it.each([
  [['kim@sample.test'], 'link', true],
  [['lee@sample.test', ' KIM@sample.test'], 'link', true],
  [['lee@sample.test'], 'link', false],
  [['kim@sample.test'], undefined, false],
])('leads a buyer to the tickets of %j by the %s only if one is for the buyer', (emails, hyperlink, hasLink) => {
  const items = emails.map((email) => ({ ticketCategoryId: 'day', holder: { ...nobody, email } }));
  const purchaser = { ...emptyCheckout.purchaser, email: 'Kim@sample.test' };
  const checkout = { ...emptyCheckout, items, purchaser, order: { status: 'SUCCESS', hyperlink } as const };
  expect(orderView({ ...data([]), checkout }, false).confirmation?.hasLink).toBe(hasLink);
});
