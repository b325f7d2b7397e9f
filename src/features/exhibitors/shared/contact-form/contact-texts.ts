export const invalidEmail = $localize`:@@edit_vendor_lib.info_form.contact_form.invalid_email_error:Not a valid email`;
