/*
 * Defines the card that decides whether and how participants rate exhibitors. Its data comes from
 * two places, the event and the credit settings, which source joins into one value and save splits
 * again into up to two updates. The kind of rating governs the rest: unit, limit, budget and
 * categories are shown for SCORE alone. Whichever field of the rating itself changes, sendRating
 * builds the complete rating from the current form values, so its parts go out together.
 */
import { inject } from '@angular/core';
import type { FormValues } from '@core/forms/record-form';
import { type CreditConfigModel, CreditConfigService } from '@repositories/credit/credit-config.service';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { vendorRatingSystem } from '@repositories/organization/vendor-rating-system';
import { combineLatest, map } from 'rxjs';
import { exhibitorChoices, sponsorChoices } from '../../card/event-choices';
import { jointChange } from '../../card/joint-change';
import { type Choice, choice, numberField, optionsField, settingsCard, textField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

interface Source {
  readonly event: EventSource;
  readonly credits: CreditConfigModel;
}

/** What participants can give belongs to the event's credits, the rest to the event. */
interface Changes {
  readonly event?: OrganizationFields;
  readonly credits?: Parameters<CreditConfigService['update']>[1];
}

/** The backend keeps a share of the most that can be given. */
const converted = $localize`:@@org_admin.vendors.rating_converted:Ratings given so far are converted in proportion.`;

/**
 * Compares the value in the form, not the stored one, so fields appear and vanish as soon as
 * another kind is chosen.
 */
const isScored = (values: FormValues) => values['system'] === VendorRatingSystem.SCORE;

/** What makes up a kind of rating travels together. */
function sendRating(_: unknown, values: FormValues, __: unknown, { event }: Source): Changes {
  // The card has no field for isCharged, so the stored value is sent back with the rest.
  const { isCharged } = event.vendorRating;
  const { limit, unit, exhibitors, sponsors } = values as Record<'limit', number> &
    Record<'unit', string> &
    Readonly<Record<string, Set<string>>>;
  // For SCORE the sets become arrays and the unit is trimmed. For STAR fixed values replace
  // whatever the hidden fields still hold, so a limit of 5 goes out as 0.
  const vendorRating = isScored(values)
    ? ({ ratingSystem: 'SCORE', limit, unit: unit.trim(), isCharged, exhibitors: [...exhibitors!], sponsors: [...sponsors!] } as const)
    : ({ ratingSystem: 'STAR', limit: 0, unit: '', isCharged, exhibitors: null, sponsors: [] } as const);
  return { event: { vendorRating } };
}

function categories(field: 'exhibitors' | 'sponsors', label: string, choicesOf: (event: EventSource) => readonly Choice<string | null>[]) {
  // Drops the choice whose value is null, and the type guard tells the compiler that strings
  // remain.
  const choices = ({ event }: Source) => choicesOf(event).filter((it): it is Choice<string> => it.value !== null);
  return optionsField<Source, Changes>({
    ...{ label, choices, send: sendRating },
    // An event without such categories does not show the field, even with SCORE.
    isShown: (values, source) => isScored(values) && choices(source).length > 0,
    // With stars the exhibitors are stored as null, and a Set made from null is empty.
    read: ({ event }) => new Set(event.vendorRating[field]),
  });
}

/** Whether and how participants rate exhibitors. */
export const ratingCard = settingsCard<Source, Changes>({
  title: $localize`:@@org_admin.vendors.rating_card:Exhibitor ratings`,
  fields: {
    system: choice<VendorRatingSystem | null, Source, Changes>({
      label: $localize`:@@org_admin.vendors.rating_system:Participants rate exhibitors`,
      choices: [
        { value: null, label: $localize`:@@org_admin.vendors.rating_system.none:Not at all` },
        { value: VendorRatingSystem.STAR, label: $localize`:@@org_admin.vendors.rating_system.stars:With one to five stars` },
        {
          value: VendorRatingSystem.SCORE,
          label: $localize`:@@org_admin.vendors.rating_system.score:By giving them something, such as coins`,
        },
      ],
      // Warns only when one kind of rating replaces another. Going from stars to SCORE shows the
      // hint; switching ratings on for the first time, or off, does not.
      hint: ({ system }, { event, credits }) => {
        const stored = vendorRatingSystem(event, credits);
        return stored && system && system !== stored ? converted : '';
      },
      // The choice for no ratings has the value null, so undefined is turned into null to match
      // it.
      read: ({ event, credits }) => vendorRatingSystem(event, credits) ?? null,
      // Without ratings it is as with stars, and the credit settings make the difference. The rest stays for the next time.
      send: (system, ...rest) => ({
        ...(system ? sendRating(system, ...rest) : { event: { vendorRating: { ratingSystem: 'STAR' } } }),
        credits: { isVoteVendorEnabled: !!system },
      }),
    }),
    unit: textField<Source, Changes>({
      label: $localize`:@@org_admin.vendors.rating_unit:What they give, such as “coins”`,
      required: true,
      isShown: isScored,
      read: ({ event }) => event.vendorRating.unit,
      send: sendRating,
    }),
    limit: numberField<number, Source, Changes>({
      label: $localize`:@@org_admin.vendors.rating_limit:Limit per person and exhibitor`,
      required: true,
      min: 1,
      // A stored limit of 0 means that there is nothing to convert. With 5 stored, typing 10 shows
      // the hint and typing 5 again removes it.
      hint: ({ limit }, { event }) => (event.vendorRating.limit && limit !== event.vendorRating.limit ? converted : ''),
      isShown: isScored,
      // Offers 10 in place of a stored 0, which would be below the minimum of 1.
      read: ({ event }) => event.vendorRating.limit || 10,
      send: sendRating,
    }),
    budget: numberField<number | null, Source, Changes>({
      label: $localize`:@@org_admin.vendors.rating_budget:Total per person`,
      hint: $localize`:@@org_admin.vendors.rating_no_budget:Empty: as much as they like`,
      isShown: isScored,
      // An empty field and a missing amount are both null here, which stands for no limit.
      read: ({ credits }) => credits.voteVendor.initial.amount ?? null,
      // Copies voteVendor and its initial part, so that the prices and the amounts by ticket are
      // sent back unchanged: 20 becomes null, while the 9 for the day ticket stays.
      send: (amount, _, __, { credits: { voteVendor } }) => ({
        credits: { voteVendor: { ...voteVendor, initial: { ...voteVendor.initial, amount } } },
      }),
    }),
    exhibitors: categories(
      'exhibitors',
      $localize`:@@org_admin.vendors.rated_exhibitors:Only exhibitors of these categories`,
      exhibitorChoices,
    ),
    sponsors: categories('sponsors', $localize`:@@org_admin.vendors.rated_sponsors:Only sponsors of these categories`, sponsorChoices),
  },
  source: () => {
    // Injected before the inner function is returned, as that one is called later with the id of
    // the event.
    const [events, credits] = [inject(OrganizationService), inject(CreditConfigService)];
    return (orgId) => ({
      stored: combineLatest([events.organizationSource(orgId, true), credits.creditConfigModel(orgId, true)]).pipe(
        map(([event, config]) => (!event?.isNormal() ? event : !config?.isNormal() ? config : { event, credits: config })),
      ),
      // Reloads both, whichever of the two was absent.
      retry: () => {
        events.reload([orgId]);
        credits.reload([orgId]);
      },
    });
  },
  save: () => {
    const [events, credits] = [inject(OrganizationService), inject(CreditConfigService)];
    // A side without changes is passed as undefined, so its service is not called. If just the
    // budget changed, the credits alone are updated.
    return (orgId, changes) =>
      jointChange([changes.event && events.update(orgId, changes.event), changes.credits && credits.update(orgId, changes.credits)]);
  },
});
