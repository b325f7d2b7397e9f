/**
 * Localized wording for the exhibitor forms: the message for an invalid e-mail address, and a
 * label and hint for each picture, keyed by its field name.
 */
export const invalidEmail = $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_email_error:Not a valid email`;

export const pictureTexts = {
  photo: {
    label: $localize`:@@form_edit_vendor_lib.header.logo:Logo`,
    hint: $localize`:@@form_edit_vendor_lib.header.logo_hint:It appears on a light background: a white logo cannot be seen there.`,
  },
  backgroundImage: {
    label: $localize`:@@form_edit_vendor_lib.header.cover:Cover picture`,
    hint: $localize`:@@form_edit_vendor_lib.header.cover_hint:A wide picture fits best. Its edges may be cut off.`,
  },
};
