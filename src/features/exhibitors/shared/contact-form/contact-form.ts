import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { socialAddressValidator } from '@core/links/social-link';
import type { ProfileValues } from './profile-changes';

/** With or without a country's code, in any of the usual notations: "+49 (0)40 123-45". */
const phoneNumber = /^\s*\+?(?:[\s()./-]*\d){4,}[\s()./-]*$/;

const text = (value: string, validators: ValidatorFn | null = null) => new FormControl(value, { nonNullable: true, validators });

export type ContactForm = ReturnType<typeof contactForm>;

/** How to reach an exhibitor: its postal address, its general addresses and its pages in social networks. */
export function contactForm(profile: Omit<ProfileValues, 'name' | 'description' | 'photo' | 'backgroundImage'>) {
  return new FormGroup({
    address: text(profile.address),
    zipCode: text(profile.zipCode),
    city: new FormControl(profile.city, { nonNullable: true }),
    country: text(profile.country),
    email: text(profile.email, Validators.email),
    phone: text(profile.phone, Validators.pattern(phoneNumber)),
    website: text(profile.website, socialAddressValidator('website')),
    linkedin: text(profile.linkedin),
    facebook: text(profile.facebook),
    instagram: text(profile.instagram),
    youtube: text(profile.youtube),
    twitter: text(profile.twitter),
    xing: text(profile.xing),
  });
}
