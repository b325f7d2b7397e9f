import { LoginOrgSubscription } from '@repositories/anon-config/anon-config.api';

/** How people prove that they may enter an event. */
export const loginOptions = [
  { value: LoginOrgSubscription.SUBSCRIPTION, label: $localize`:@@login_org_subscription.subscription:Subscription` },
  { value: LoginOrgSubscription.TICKET, label: $localize`:@@login_org_subscription.ticket:Ticketing` },
];
