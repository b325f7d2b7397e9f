import { labelEntries, labelListField, labelsOf, tagsOf } from '../../card/label-entry';
import { settingsCard, translatedField } from '../../card/settings-card';

const label = $localize`:@@org_admin.vendors.categories:Categories`;

export const sponsorCategoriesCard = settingsCard({
  title: $localize`:@@org_admin.vendors.sponsor_categories:Sponsor categories`,
  fields: {
    categories: labelListField({
      label,
      read: (event) => labelEntries(event.sponsorOrder, event.sponsorLabelsSource, event.sponsorPublic),
      send: (categories) => ({
        sponsorOrder: tagsOf(categories),
        sponsorPublic: tagsOf(categories.filter(({ isOn }) => isOn)),
        sponsorLabelsSource: labelsOf(categories),
      }),
    }),
  },
});

export const exhibitorCategoriesCard = settingsCard({
  title: $localize`:@@org_admin.vendors.exhibitor_categories:Exhibitor categories`,
  fields: {
    categories: labelListField({
      label,
      read: (event) => labelEntries(event.vendorOrder, event.vendorLabelsSource, event.vendorPublic),
      send: (categories) => ({
        vendorOrder: tagsOf(categories),
        vendorPublic: tagsOf(categories.filter(({ isOn }) => isOn)),
        vendorLabelsSource: labelsOf(categories),
      }),
    }),
  },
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
