/** The steps of an order. A desktop shows them below each other, a phone one at a time. */
export const checkoutSteps = ['chooseTicket', 'bookingDetails', 'personalizeTickets', 'orderNow'] as const;
export type CheckoutStep = (typeof checkoutSteps)[number];

export const stepTitles: Readonly<Record<CheckoutStep | 'orderConfirmation', string>> = {
  chooseTicket: $localize`:@@checkout_lib.ticket_form.choose_ticket.title:Choose ticket`,
  bookingDetails: $localize`:@@ticket_shop.step.booking_details:Your details`,
  personalizeTickets: $localize`:@@ticket_shop.step.personalize_tickets:Ticket holders`,
  orderNow: $localize`:@@ticket_shop.step.order_now:Order`,
  orderConfirmation: $localize`:@@ticket_shop.step.order_confirmation:Your order`,
};
