import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { socialAddress } from '@core/links/social-link';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { Country } from '@core/values/country';
import type { SpeakerChanges } from '@repositories/org-profile/org-profile.api';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { differing } from '../../card/stored-values';

/** What organisers edit of a person, by the segments of the form. */
export interface PersonFormValue {
  readonly isPublished: boolean;
  readonly basic: {
    readonly isSpeaker: boolean;
    readonly email: string;
    readonly firstName: string;
    readonly lastName: string;
    readonly locale: Locale;
    readonly photo: UploadedFile;
    /** The person cannot replace the photo. */
    readonly isPhotoLocked: boolean;
  };
  readonly company: {
    readonly jobTitle: TranslatedText;
    readonly companyName: TranslatedText;
    /** The exhibitors that the person works for. */
    readonly vendors: ReadonlySet<OrgVendorId>;
    readonly location: TranslatedText;
    /** At most one code. */
    readonly country: ReadonlySet<string>;
  };
  readonly bio: { readonly bio: TranslatedText };
  readonly social: {
    readonly website: string;
    readonly facebook: string;
    readonly linkedin: string;
    readonly twitter: string;
    readonly xing: string;
    readonly instagram: string;
  };
  readonly sessions: { readonly lectures: ReadonlySet<OrgEventId> };
  readonly internal: {
    /** At most one. */
    readonly category: ReadonlySet<string>;
    readonly tickets: ReadonlySet<string>;
    readonly isHighlight: boolean;
    readonly isVip: boolean;
    readonly badges: ReadonlySet<string>;
    readonly note: string;
  };
}

/** The sessions and the exhibitors whose records name the person. */
export interface Assignments {
  readonly lectures: ReadonlySet<OrgEventId>;
  readonly vendors: ReadonlySet<OrgVendorId>;
}

export const noAssignments: Assignments = { lectures: new Set(), vendors: new Set() };

/** What the form starts with for somebody who is not in the event yet. */
export function newValue(isSpeaker: boolean, locale: Locale): PersonFormValue {
  const text = TranslatedText.makeEmpty();
  return {
    isPublished: false,
    basic: { isSpeaker, email: '', firstName: '', lastName: '', locale, photo: {}, isPhotoLocked: false },
    company: { jobTitle: text, companyName: text, vendors: new Set(), location: text, country: new Set() },
    bio: { bio: text },
    social: { website: '', facebook: '', linkedin: '', twitter: '', xing: '', instagram: '' },
    sessions: { lectures: new Set() },
    internal: { category: new Set(), tickets: new Set(), isHighlight: false, isVip: false, badges: new Set(), note: '' },
  };
}

/** What the form shows of a stored person. */
export function initialValue(person: OrgProfileSource, { lectures, vendors }: Assignments, email = person.email ?? ''): PersonFormValue {
  const { isSpeaker, firstName, lastName, locale, photo, isDefaultPhoto, isPhotoLocked, country, category } = person;
  const { tickets, isHighlight, isVip, badges, note } = person;
  // People may have entered only their name in a network.
  const linkTo = (network: keyof PersonFormValue['social']) => socialAddress(network, person[network]) ?? '';
  return {
    isPublished: person.isPublished,
    basic: { isSpeaker, email, firstName, lastName, locale, photo: isDefaultPhoto ? {} : { url: photo }, isPhotoLocked },
    company: {
      jobTitle: person.jobTitleSource,
      companyName: person.companyNameSource,
      vendors,
      location: person.locationSource,
      country: new Set(country ? [Country.toJson(country)] : []),
    },
    bio: { bio: person.bioSource },
    social: {
      website: linkTo('website'),
      facebook: linkTo('facebook'),
      linkedin: linkTo('linkedin'),
      twitter: linkTo('twitter'),
      xing: linkTo('xing'),
      instagram: linkTo('instagram'),
    },
    sessions: { lectures },
    internal: {
      category: new Set(category ? [category] : []),
      tickets: new Set(tickets),
      isHighlight,
      isVip,
      badges: new Set(badges),
      note,
    },
  };
}

/** What creates the person. Whether it is a speaker is left to the update that follows, like the sessions and the exhibitors. */
export function creationOf(value: PersonFormValue): SpeakerChanges {
  return { ...fieldsOf(value), isSpeaker: undefined, deletePhoto: undefined, bioIsMarkdown: true };
}

/** What an update sends: only what differs from the stored person. */
export function changesOf(stored: PersonFormValue, value: PersonFormValue): SpeakerChanges {
  const changes = differing(fieldsOf(stored), fieldsOf(value));
  return { ...changes, ...('bio' in changes && { bioIsMarkdown: true }) };
}

function fieldsOf({ isPublished, basic, company, bio, social, internal }: PersonFormValue) {
  const { email, firstName, lastName, locale, photo, ...flags } = basic;
  const { category, tickets, badges, ...others } = internal;
  const [country = null] = company.country as ReadonlySet<ReturnType<typeof Country.toJson>>;
  return {
    isPublished,
    ...flags,
    email: email.trim() || null,
    firstName: firstName.trim(),
    lastName: lastName.trim(),
    locale: Locale.toJson(locale),
    // A stored picture is not sent: it stays.
    photo: photo.id,
    deletePhoto: photo.id || photo.url ? undefined : true,
    jobTitle: company.jobTitle.trim().toJson(),
    companyName: company.companyName.trim().toJson(),
    location: company.location.trim().toJson(),
    country,
    bio: bio.bio.toJson(),
    ...social,
    ...others,
    category: [...category][0] ?? null,
    tickets: [...tickets],
    badges: [...badges],
  };
}
