/*
 * Defines the cards for categories, for the words used for exhibitors and staff, and for the list
 * of interested participants. The two category cards turn three parts of the event, namely order,
 * labels and public tags, into one list of entries, and split that list into the three parts again
 * when it is sent. They share a function that works out, before a deletion, how many exhibitors
 * would lose their category. The other cards read and send single values.
 */
import { inject } from '@angular/core';
import { wholeList } from '@core/store/whole-list';
import { VendorService } from '@repositories/vendor/vendor.service';
import { deletedTags, labelEntries, labelListField, labelsOf, tagsOf } from '../../card/label-entry';
import { lossOf } from '../../card/loss-of';
import { settingsCard, type SettingsCard, toggle, translatedField } from '../../card/settings-card';

const label = $localize`:@@org_admin.vendors.categories:Categories`;

/** An exhibitor has one category of each kind. */
function exhibitorsLose(kind: 'sponsor' | 'vendor'): SettingsCard['losses'] {
  return () => {
    // The service is injected in the outer function, because the inner one runs later, for a
    // particular change, when there may be no injection context.
    const vendors = inject(VendorService);
    return (change) => {
      const deleted = deletedTags(change, 'categories');
      // Without a deleted category there is nothing to warn about, and the list of exhibitors is
      // not loaded at all.
      if (!deleted.length) return [];
      // Counts on the full list. With gold deleted and three exhibitors in gold, silver and no
      // category, the count is 1. If the whole list is undefined, so is the count.
      const concerned = wholeList(vendors.list(change.from.orgId, true)).then(
        (all) => all?.filter((it) => deleted.includes(it[kind] ?? '')).length,
      );
      return [
        lossOf(
          concerned,
          (count) =>
            $localize`:@@org_admin.losses.categories:Exhibitors and sponsors in a category that you delete: ${count}:count:. They lose it.`,
        ),
      ];
    };
  };
}

export const sponsorCategoriesCard = settingsCard({
  title: $localize`:@@org_admin.vendors.sponsor_categories:Sponsor categories`,
  fields: {
    categories: labelListField({
      label,
      read: (event) => labelEntries(event.sponsorOrder, event.sponsorLabelsSource, event.sponsorPublic),
      // The three parts are derived from the same entries, so they cannot disagree about which
      // categories exist. If gold is on and silver is off, both stand in the order and in the
      // labels, but gold alone is public.
      send: (categories) => ({
        sponsorOrder: tagsOf(categories),
        sponsorPublic: tagsOf(categories.filter(({ isOn }) => isOn)),
        sponsorLabelsSource: labelsOf(categories),
      }),
    }),
  },
  losses: exhibitorsLose('sponsor'),
});

export const exhibitorCategoriesCard = settingsCard({
  title: $localize`:@@org_admin.vendors.exhibitor_categories:Exhibitor categories`,
  fields: {
    categories: labelListField({
      label,
      read: (event) => labelEntries(event.vendorOrder, event.vendorLabelsSource, event.vendorPublic),
      // Sends the whole list even if a single entry has changed, as with the sponsors, but under
      // the vendor keys.
      send: (categories) => ({
        vendorOrder: tagsOf(categories),
        vendorPublic: tagsOf(categories.filter(({ isOn }) => isOn)),
        vendorLabelsSource: labelsOf(categories),
      }),
    }),
  },
  losses: exhibitorsLose('vendor'),
});

/** What the event calls exhibitors and the people who work for them. */
export const staffLabelsCard = settingsCard({
  title: $localize`:@@org_admin.vendors.labels:Your words for exhibitors`,
  fields: {
    vendorLabel: translatedField({
      label: $localize`:@@org_admin.vendors.labels.exhibitor:Exhibitors`,
      maxlength: 30,
      help: 'ORG_VENDOR_LABEL',
      helpBox: 'ORG_VENDOR_LABEL',
      // Reads the translations from vendorLabelSource but sends them as vendorLabel. The staff
      // label below works the same way.
      read: ({ vendorConfig }) => vendorConfig.vendorLabelSource,
      send: (vendorLabel) => ({ vendorConfig: { vendorLabel } }),
    }),
    staffLabel: translatedField({
      label: $localize`:@@org_admin.vendors.staff:Staff`,
      maxlength: 75,
      help: 'ORG_STAFF_LABEL',
      helpBox: 'ORG_STAFF_LABEL',
      read: ({ vendorConfig }) => vendorConfig.staffLabelSource,
      send: (staffLabel) => ({ vendorConfig: { staffLabel } }),
    }),
  },
});

/** Without it, exhibitors have such a list only if it is part of their package. */
export const leadListCard = settingsCard({
  title: $localize`:@@org_admin.vendors.lead_list_card:Interested participants`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@org_admin.vendors.has_lead_list:Participants can ask every exhibitor for more information`,
      hint: $localize`:@@org_admin.vendors.lead_list_hint:The admins of an exhibitor download the list of those who are interested from its page.`,
      // This flag is the one part of leadList that the card shows. The spread in send carries the
      // others along unchanged.
      read: ({ vendorRating }) => vendorRating.leadList.isEnabled,
      // The other flags do nothing without the exhibitor's own.
      send: (isEnabled, _, __, { vendorRating }) => ({ vendorRating: { leadList: { ...vendorRating.leadList, isEnabled } } }),
    }),
  },
});
