/*
 * Translates between an exhibitor's record and the values of a profile form. `profileOf` gives the
 * starting values, and `profileChanges` calls it again to compare them with what the form holds
 * now, so that the update carries only differences.
 */
import type { TranslatedText } from '@core/locale/translated-text.api';
import { Country } from '@core/values/country';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';

export const socialNetworks = ['linkedin', 'facebook', 'instagram', 'youtube', 'twitter', 'xing'] as const;

/**
 * These have the same name and are strings in the record, the form and the update, so one loop can
 * handle them.
 */
const plainFields = ['address', 'email', 'phone', 'website', 'zipCode', ...socialNetworks] as const;

/** What the forms of the profile edit; each has some of it. */
export interface ProfileValues extends Readonly<Record<(typeof plainFields)[number], string>> {
  readonly name: TranslatedText;
  readonly description: TranslatedText;
  readonly city: TranslatedText;
  /** Its code; empty for none. */
  readonly country: string;
  readonly photo: UploadedFile;
  readonly backgroundImage: UploadedFile;
}

type Vendor = Pick<
  VendorSource,
  (typeof plainFields)[number] | 'nameSource' | 'descriptionSource' | 'citySource' | 'country' | 'photo' | 'backgroundImage'
>;

/** What a form begins with. */
export function profileOf(vendor: Vendor): ProfileValues {
  const { nameSource, descriptionSource, citySource, country, photo, backgroundImage } = vendor;
  return {
    ...vendor,
    name: nameSource,
    description: descriptionSource,
    city: citySource,
    country: country ? Country.toJson(country) : '',
    photo: { url: photo },
    backgroundImage: { url: backgroundImage },
  };
}

/** The update for what the user has changed. Fields that the form does not have stay as they are. */
export function profileChanges(vendor: Vendor, after: Partial<ProfileValues>): VendorUpdate {
  const before = profileOf(vendor);
  // Undefined means that the form lacks the field. An empty string is a real value: clearing an
  // e-mail address sends `email: ''`.
  const plain = plainFields.flatMap((field) => {
    const value = after[field];
    return value === undefined || value === before[field] ? [] : [[field, value.trim()]];
  });
  // These are objects, so they are compared by content. A change sends the whole text with its
  // languages, not just the edited one.
  const texts = (['name', 'description', 'city'] as const).flatMap((field) => {
    const value = after[field];
    return !value || value.equals(before[field]) ? [] : [[field, value.trim().toJson()]];
  });
  // A form without a country falls back to the old one and so counts as unchanged.
  const { country = before.country, photo, backgroundImage } = after;
  // An uploaded picture has an id and is sent as such. One with neither id nor url was removed,
  // which matters only if there was a picture before. Spreading false or undefined adds nothing.
  return {
    ...Object.fromEntries([...plain, ...texts]),
    ...(country !== before.country && { country: country || null }),
    ...(photo?.id ? { photo: photo.id } : photo && !photo.url && before.photo.url && { deletePhoto: true }),
    ...(backgroundImage?.id
      ? { backgroundImage: backgroundImage.id }
      : backgroundImage && !backgroundImage.url && before.backgroundImage.url && { deleteBackgroundImage: true }),
  };
}
