/*
 * Defines the form fields for an exhibitor that a company has asked for, as pairs of functions
 * around one property each. The read function takes the current value out of the model, and send
 * wraps an edited value as a change. Each change carries just the key of its own field, so changes
 * of several fields can be merged without overwriting one another.
 */
import { socialAddressValidator } from '@core/links/social-link';
import type { ZygoteChanges } from '@repositories/purchase/purchase.api';
import type { VendorZygoteModel } from '@repositories/vendor/vendor-zygote';
import { type CardFields, emailField, ownField, textField, translatedField } from '../../card/settings-card';

/** What organisers change of the exhibitor that a company asks for. The template `businessAreas` is the dialog's. */
export const zygoteFields: CardFields<VendorZygoteModel, ZygoteChanges> = {
  name: translatedField({
    label: $localize`:@@org_admin.rooms.name:Name`,
    required: true,
    maxlength: 250,
    read: ({ name }) => name,
    // The key decides which property is changed, so it has to match the one that read takes its
    // value from.
    send: (name) => ({ name }),
  }),
  longName: translatedField({
    label: $localize`:@@org_admin.bookings.long_name:Full name`,
    maxlength: 250,
    read: ({ longName }) => longName,
    send: (longName) => ({ longName }),
  }),
  description: translatedField({
    label: $localize`:@@org_admin.config_lib.description:Description`,
    isLong: true,
    read: ({ description }) => description,
    send: (description) => ({ description }),
  }),
  businessAreas: ownField({
    label: $localize`:@@vendor_lib.filters.subjects:Fields of work`,
    // The dialog's template works on a set, in which an area can occur once at most. A new set is
    // made on each read, so edits to it do not reach the model's own list.
    read: ({ businessAreas }): ReadonlySet<string> => new Set(businessAreas),
    // Turns the set back into an array, in the order in which the areas were added to the set.
    send: (businessAreas) => ({ businessAreas: [...businessAreas] }),
  }),
  email: emailField({
    label: $localize`:@@edit_vendor_lib.info_form.contact_form.general_contact_email:General contact email`,
    read: ({ email }) => email,
    send: (email) => ({ email }),
  }),
  phone: textField({
    label: $localize`:@@edit_vendor_lib.info_form.contact_form.general_phone_number:General phone number`,
    read: ({ phone }) => phone,
    send: (phone) => ({ phone }),
  }),
  website: textField({
    label: $localize`:@@edit_vendor_lib.info_form.contact_form.website:Website`,
    validators: [socialAddressValidator('website')],
    read: ({ website }) => website,
    send: (website) => ({ website }),
  }),
};
