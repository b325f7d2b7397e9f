interface Unsent {
  readonly key: string;
  readonly isAny: (value: never) => boolean;
  readonly loss: string;
  /** If the user keeps one of them, such as that of one event. */
  readonly otherLoss?: string;
  /** The browser closes the page without a question: it comes back. */
  readonly isComingBack?: (value: never) => boolean;
}

interface Person {
  readonly email?: string;
}

export interface OrderOfPeople {
  readonly items: readonly { readonly holder?: Person; readonly ticketCategoryId?: string }[];
  readonly purchaser?: Person;
  readonly order: { readonly status: string };
}

const hasTexts = (texts: readonly unknown[]) => texts.length > 0;
const messages = $localize`:@@start.logout.messages:Messages that you have not sent yet will be lost.`;

/** Whether somebody has entered names or addresses for an order that has not arrived yet. What the shop fills in for `ownEmail` does not count. */
export function namesPeople({ items, purchaser, order }: OrderOfPeople, ownEmail?: string): boolean {
  const people = [purchaser, ...items.map(({ holder }) => holder)].filter((it) => !ownEmail || it?.email !== ownEmail);
  return order.status !== 'SUCCESS' && people.some((it) => Object.values(it ?? {}).some(Boolean));
}

/** What the device keeps until the user sends it, and a logout deletes: the beginning of its keys, and whether there is anything in it. */
export const unsent: readonly Unsent[] = [
  { key: 'Mivora-chat-drafts', isAny: hasTexts, loss: messages },
  { key: 'Mivora-unsent', isAny: hasTexts, loss: messages },
  {
    key: 'Mivora-ticket-shop-',
    isAny: ({ items, order }: OrderOfPeople) => items.length > 0 && order.status !== 'SUCCESS',
    loss: $localize`:@@start.logout.order:The tickets in your basket will be lost, with all that you have entered for them.`,
    otherLoss: $localize`:@@start.logout.other_order:The tickets in your basket for another event will be lost.`,
    isComingBack: ({ order }: OrderOfPeople) => order.status === 'LOADING', // from a payment
  },
  {
    key: 'Mivora-wanted-place',
    isAny: ({ questions }: { readonly questions?: readonly { readonly answers?: { readonly position?: number } }[] }) =>
      !!questions?.some(({ answers }) => answers?.position),
    loss: $localize`:@@start.logout.answers:Your answers for the event that you are about to join will be lost.`,
  },
];
