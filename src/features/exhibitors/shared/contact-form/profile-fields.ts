import { type ValidatorFn, Validators } from '@angular/forms';
import { emailValidator } from '@core/forms/email-address';
import { socialAddress, socialAddressValidator } from '@core/links/social-link';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { Country } from '@core/values/country';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';

export const socialNetworks = ['linkedin', 'facebook', 'instagram', 'youtube', 'twitter', 'xing'] as const;

type PlainName = 'address' | 'zipCode' | 'email' | 'phone' | 'website' | (typeof socialNetworks)[number];
/** What an edit link may change, and an organiser then approves. */
export type VendorTexts = Pick<VendorSource, PlainName | 'nameSource' | 'descriptionSource' | 'citySource' | 'country'>;

/** With or without a country's code, in any of the usual notations: "+49 (0)40 123-45". */
const phoneNumber = /^\s*\+?(?:[\s()./-]*\d){4,}[\s()./-]*$/;

const plain = (name: PlainName, ...validators: readonly ValidatorFn[]) => ({
  validators,
  read: (vendor: VendorTexts) => vendor[name],
  send: (text: string): VendorUpdate => ({ [name]: text.trim() }),
});

/** Some have entered only their name in the network. */
const profile = (network: (typeof socialNetworks)[number]) => ({
  ...plain(network, socialAddressValidator(network)),
  read: (vendor: VendorTexts) => socialAddress(network, vendor[network], true) ?? '',
});

const translated = (name: 'name' | 'description' | 'city') => ({
  read: (vendor: VendorTexts) => vendor[`${name}Source`],
  send: (text: TranslatedText): VendorUpdate => ({ [name]: text.trim().toJson() }),
});

const picture = (name: 'photo' | 'backgroundImage', deletion: 'deletePhoto' | 'deleteBackgroundImage') => ({
  read: (vendor: Pick<VendorSource, 'photo' | 'backgroundImage'>): UploadedFile => ({ url: vendor[name] }),
  send: ({ id }: UploadedFile): VendorUpdate => (id ? { [name]: id } : { [deletion]: true }),
});

/** What an exhibitor says of itself; each of its forms has some of it. */
export const profileFields = {
  name: translated('name'),
  description: translated('description'),
  photo: picture('photo', 'deletePhoto'),
  backgroundImage: picture('backgroundImage', 'deleteBackgroundImage'),
};

/** How to reach an exhibitor: its postal address, its general addresses and its pages in social networks. */
export const contactFields = {
  address: plain('address'),
  zipCode: plain('zipCode'),
  city: translated('city'),
  country: {
    /** Its code; empty for none. */
    isCode: true,
    read: ({ country }: VendorTexts): string => (country ? Country.toJson(country) : ''),
    send: (country: string) => ({ country: country || null }) as VendorUpdate,
  },
  email: plain('email', emailValidator),
  phone: plain('phone', Validators.pattern(phoneNumber)),
  website: plain('website', socialAddressValidator('website')),
  linkedin: profile('linkedin'),
  facebook: profile('facebook'),
  instagram: profile('instagram'),
  youtube: profile('youtube'),
  twitter: profile('twitter'),
  xing: profile('xing'),
};
