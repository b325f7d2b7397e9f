/*
 * Builds the column definitions of the exhibitors table for one event. Small factories make the
 * recurring kinds of column (names, yes/no flags, categories, ratings), and `exhibitorsTable` puts
 * them in order, leaving out those whose feature the event has switched off. A column's `value`
 * reads the record, an optional `text` replaces it for display, and its `filter` describes the
 * choices and conditions that go to the grid. Nothing is kept between calls, apart from the status
 * choices, which are built once from the shared statuses.
 */
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { GridCondition } from '@repositories/grid/grid-state.api';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import type { VendorColumn } from '@repositories/vendor/vendor-grid.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { maxStars } from '@ui-kit/rating/star-choices';
import { exhibitorChoices, sponsorChoices } from '../../card/event-choices';
import type { Choice } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';
import type { AdminTable, FilterChoice, TableColumn } from '../../table/admin-table';
import { averageStars } from '../../table/average-stars';
import { vendorStatus, vendorStatuses } from '../vendor-status';
import { formAgeChoices } from './form-age';

const text = { kind: 'TEXT' } as const;
const number = { kind: 'NUMBER' } as const;

type Column = TableColumn<VendorSource, VendorColumn>;

const isOn = (field: VendorColumn, value: boolean): GridCondition => ({ field, operator: 'eq', value });

/**
 * The two flags are read off the status keys: `UNPUBLISHED_EDITED` does not start with `PUBLISHED`
 * but ends with `EDITED`, which gives false and true. Renaming a key in `vendorStatuses` can
 * therefore change what its filter finds.
 */
const statusChoices = Object.entries(vendorStatuses).map(([status, { label }]): FilterChoice => {
  const [isPublished, needsApproval] = [status.startsWith('PUBLISHED'), status.endsWith('EDITED')];
  return { label, condition: () => ({ logic: 'and', filters: [isOn('isPublished', isPublished), isOn('needsApproval', needsApproval)] }) };
});

function nameColumn(id: 'adminName' | 'displayName', title: string, read: (vendor: VendorSource) => TranslatedText): Column {
  return { id, title, width: 380, isPerLocale: true, value: read, filter: text };
}

/**
 * Hidden and 100 wide unless the caller overrides it. Overrides must be spread after this result,
 * as the later property wins.
 */
function flagColumn(id: VendorColumn, title: string, value: (vendor: VendorSource) => boolean): Column {
  return { id, title, value, width: 100, isHidden: true, filter: { kind: 'YES_NO' } };
}

/**
 * The choice whose value is null stands for "no category". It needs a condition of its own,
 * because an equality filter takes a value to compare with.
 */
function categoryColumn(
  id: 'sponsor' | 'exhibitor',
  title: string,
  read: (vendor: VendorSource) => string | undefined,
  choices: readonly Choice<string | null>[],
  without?: (vendor: VendorSource) => string,
): Column {
  return {
    ...{ id, title, width: 200 },
    // The choice for null is skipped by the truthiness check, so a vendor without a category
    // reaches `without`. So does one whose category is no longer among the choices. Lacking
    // `without`, the cell has no value.
    value: (vendor) => choices.find(({ value }) => value && value === read(vendor))?.label ?? without?.(vendor),
    filter: {
      kind: 'CHOICE',
      choices: choices.map(({ value, label }) =>
        value === null ? { label, condition: () => ({ field: id, operator: 'isempty', value }) } : { label, value },
      ),
    },
  };
}

/** Each directory has the exhibitors with a category of its own, unless all of them share one. */
function withoutCategory({ isPublished, roles }: VendorSource): string {
  // An unpublished exhibitor gets an empty text even without roles, since the note only makes
  // sense once participants could look for it.
  return isPublished && !roles.size() ? $localize`:@@org_admin.vendors.no_category:In no directory` : '';
}

/**
 * The part of the event that the columns and the category choices are given. A new column that
 * needs another setting has to add it here.
 */
type Event = Pick<
  EventSource,
  | 'isSponsorEnabled'
  | 'isVendorEnabled'
  | 'isVendorSponsorCombined'
  | 'sponsorOrder'
  | 'sponsorLabels'
  | 'vendorOrder'
  | 'vendorLabels'
  | 'vendorRating'
>;

/** What participants have given an exhibitor: all units, or their stars on average. Empty if nobody has rated it. */
function ratingColumn({ vendorRating: { ratingSystem, unit, limit } }: Event): Column {
  // `as const` keeps `'end'` a literal type, which survives the spreads below. The event's own
  // unit, if it has one, is the title.
  const column = {
    id: 'rating',
    ...{ title: unit || $localize`:@@org_admin.vendors.rating:Rating`, width: 120, filter: number },
    align: 'end',
  } as const;
  // The score is a share of the limit, averaged over the ratings. A score of 0.45 from 4 ratings
  // with a limit of 10 gives 18 units in all; rounding removes floating-point remainders. Without
  // public ratings the value stays undefined, not 0.
  return ratingSystem === VendorRatingSystem.SCORE
    ? { ...column, value: ({ rating: { pub } }) => pub && Math.round(pub.score * pub.count * limit) }
    : {
        ...column,
        // The unrounded average on the scale of stars; rounding for display is left to `text`.
        value: ({ rating: { pub } }) => pub && pub.score * maxStars,
        // Returns an empty string, not undefined, for an unrated exhibitor, so that a fallback
        // with `??` does not reach for the value.
        text: ({ rating: { pub } }) => (pub ? averageStars(pub) : ''),
      };
}

/** `isRated`: participants rate exhibitors. */
export function exhibitorsTable(event: Event, isRated: boolean, now: () => Date): AdminTable<VendorSource, VendorColumn> {
  return {
    key: 'VENDOR',
    // The bare vendor id, without the organisation. The page hands ids of this same form to
    // `clearSelection`.
    rowId: ({ orgVendorId }) => orgVendorId.vendorId,
    hasOneSearchLocale: true,
    isSelectable: true,
    columns: [
      {
        ...flagColumn('isPublished', $localize`:@@org_admin.vendors.status:Status`, (it) => it.isPublished),
        ...{ width: 215, isHidden: false },
        // The value is only the published flag, so the text has to bring in the pending approval
        // to tell all four statuses apart.
        text: (it) => vendorStatuses[vendorStatus(it)].label,
        filter: { kind: 'CHOICE', choices: statusChoices },
      },
      {
        ...nameColumn('adminName', $localize`:@@org_admin.vendors.company_name:Company Name`, (it) => it.adminNameSource),
        ...{ isTitle: true, phoneWidth: 145 },
      },
      { ...nameColumn('displayName', $localize`:@@org_admin.vendors.display_name:Display Name`, (it) => it.nameSource), isHidden: true },
      {
        id: 'extId',
        ...{ title: $localize`:@@org_admin.vendors.ext_id:External ID`, width: 380, isHidden: true },
        value: ({ extId }) => extId,
      },
      ...(event.isSponsorEnabled
        ? [categoryColumn('sponsor', $localize`:@@org_admin.vendors.sponsor:Sponsor`, (it) => it.sponsor, sponsorChoices(event))]
        : []),
      ...(event.isVendorEnabled
        ? [
            categoryColumn(
              'exhibitor',
              $localize`:@@org_admin.vendors.exhibitor:Exhibitor`,
              (it) => it.vendor,
              exhibitorChoices(event),
              event.isVendorSponsorCombined ? undefined : withoutCategory,
            ),
          ]
        : []),
      { id: 'hall', title: $localize`:@@org_admin.vendors.hall:Hall`, width: 110, value: ({ hall }) => hall },
      { id: 'booth', title: $localize`:@@org_admin.vendors.booth:Booth`, width: 110, value: ({ booth }) => booth },
      {
        ...flagColumn('isPhotoSet', $localize`:@@org_admin.vendors.logo:Logo`, (it) => !it.isDefaultPhoto),
        ...{ width: 110, isHidden: false },
      },
      flagColumn('isBackgroundSet', $localize`:@@org_admin.vendors.background:Background picture`, (it) => !it.isDefaultBackground),
      flagColumn('isDescriptionSet', $localize`:@@org_admin.config_lib.description:Description`, (it) => !it.description.isEmpty()),
      {
        id: 'adminCount',
        ...{ title: $localize`:@@org_admin.vendors.admins:Admins`, width: 120, align: 'end', isHidden: true },
        value: ({ admins }) => admins.length,
        filter: number,
      },
      {
        id: 'staffCount',
        ...{ title: $localize`:@@org_admin.vendors.staff:Staff`, width: 120, align: 'end', isHidden: true },
        // People whose membership is still pending count as staff too: 3 members and 2 pending
        // ones show 5.
        value: ({ staff, staffPending }) => staff.length + staffPending.length,
        filter: number,
      },
      ...(isRated ? [ratingColumn(event)] : []),
      {
        id: 'formMtime',
        ...{ title: $localize`:@@org_admin.vendors.form_edited:Form edited`, width: 150 },
        // Stays a date here and is missing for an exhibitor without a form. The page's `formAge`
        // and `formTime` put it into words.
        value: ({ form }) => form?.mtime,
        filter: { kind: 'CHOICE', choices: formAgeChoices('formMtime', now), isSingle: true },
      },
    ],
  };
}
