/*
 * Describes the settings card for the form with which companies apply as exhibitors. Each field
 * pairs a read, which takes its value from the event's createVendorForm, with a send, which wraps
 * the new value in an update of that same object. The many translated texts share the helper text,
 * which derives both directions from one name, while the switches and the categories spell theirs
 * out. The order of the fields follows the sections of the form, and a heading opens a new
 * section.
 */
import type { OrganizationFields } from '@repositories/organization/organization.api';
import { optionsField, settingsCard, toggle, translatedField } from '../../card/settings-card';
import type { EventSource } from '../../frame/console-page';

type ExhibitorForm = EventSource['createVendorForm'];
/**
 * Collects the names of the texts from the keys that end in Source: headerSource gives header,
 * while isEnabled gives never and drops out of the union. A misspelt name therefore does not
 * compile.
 */
type TextName = { [K in keyof ExhibitorForm]: K extends `${infer N}Source` ? N : never }[keyof ExhibitorForm];

interface TextOptions {
  readonly heading?: string;
  readonly isBeside?: boolean;
  /** An explanation in markdown. */
  readonly isLong?: boolean;
}

/**
 * Builds the field for one text. A long text is markdown with up to 10,000 characters, a short one
 * is plain with up to 250. Taking isLong out of the options leaves heading and isBeside to be
 * passed on as they are.
 */
function text(name: TextName, label: string, { isLong = false, ...options }: TextOptions = {}) {
  return translatedField({
    ...options,
    ...{ label, isLong, isMarkdown: isLong, maxlength: isLong ? 10_000 : 250 },
    // The text is read under one key and sent under another: for header, it comes from
    // headerSource and goes out as header.
    read: ({ createVendorForm }: EventSource) => createVendorForm[`${name}Source`],
    // Names just the one text, so the update carries none of the others.
    send: (words): OrganizationFields => ({ createVendorForm: { [name]: words } }),
  });
}

/** How companies are asked that want to become exhibitors. */
export const exhibitorFormCard = settingsCard({
  title: $localize`:@@org_admin.config_lib.exhibitor_form:Form for new exhibitors`,
  fields: {
    isEnabled: toggle({
      label: $localize`:@@org_admin.exhibitor_form.open:Companies can send the form`,
      read: ({ createVendorForm }) => createVendorForm.isEnabled,
      send: (isEnabled) => ({ createVendorForm: { isEnabled } }),
    }),
    exhibitors: optionsField({
      label: $localize`:@@org_admin.exhibitor_form.categories:Categories that companies can choose`,
      // Keeps the event's own order. A category whose label is missing or empty appears under its
      // key, so that it can still be chosen.
      choices: ({ vendorOrder, vendorLabels }) => vendorOrder.map((value) => ({ value, label: vendorLabels.get(value) || value })),
      read: ({ createVendorForm }): ReadonlySet<string> => new Set(createVendorForm.exhibitors),
      // The set becomes an array again, because JSON would turn a Set into an empty object.
      send: (exhibitors) => ({ createVendorForm: { exhibitors: [...exhibitors] } }),
    }),
    header: text('header', $localize`:@@org_admin.exhibitor_form.title:Title of the form`, { isBeside: true }),

    companyHeader: text('companyHeader', $localize`:@@org_admin.exhibitor_form.heading:Heading`, {
      heading: $localize`:@@company:Company`,
    }),
    companyLabel: text('companyLabel', $localize`:@@org_admin.exhibitor_form.name:Label for the name`),
    longCompanyLabel: text('longCompanyLabel', $localize`:@@org_admin.exhibitor_form.long_name:Label for the full name`, {
      isBeside: true,
    }),
    nameInfo: text('nameInfo', $localize`:@@org_admin.exhibitor_form.explanation:Explanation`, { isLong: true }),

    isContactInfoEnabled: toggle({
      heading: $localize`:@@org_admin.bookings.contact:Contact`,
      label: $localize`:@@org_admin.exhibitor_form.contact:Ask for contact details`,
      read: ({ createVendorForm }) => createVendorForm.isContactInfoEnabled,
      send: (isContactInfoEnabled) => ({ createVendorForm: { isContactInfoEnabled } }),
    }),
    contactHeader: text('contactHeader', $localize`:@@org_admin.exhibitor_form.heading:Heading`, { isBeside: true }),

    profileHeader: text('profileHeader', $localize`:@@org_admin.exhibitor_form.heading:Heading`, {
      heading: $localize`:@@org_admin.invite.profile:Profile`,
    }),
    profileInfo: text('profileInfo', $localize`:@@org_admin.exhibitor_form.explanation:Explanation`, { isLong: true }),
    teaserImageName: text('teaserImageName', $localize`:@@org_admin.exhibitor_form.teaser:Label for the teaser image`),
    teaserImageDescription: text(
      'teaserImageDescription',
      $localize`:@@org_admin.exhibitor_form.teaser_explanation:Explanation of the teaser image`,
      { isLong: true, isBeside: true },
    ),

    termsAndConditions: text('termsAndConditions', $localize`:@@user_menu_lib.terms:Terms and conditions`, {
      heading: $localize`:@@org_admin.exhibitor_form.end:End of the form`,
      isLong: true,
    }),
    finishButton: text('finishButton', $localize`:@@org_admin.exhibitor_form.button:Label of the button`, { isBeside: true }),
  },
});
