import { Locale } from '@core/locale/locale.api';
import { Day, type DayJson } from '@core/time/day.api';
import { Country } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import type { CustomData } from '../organization/custom-field/custom-field.api';
import { date, flag, labels, list, object, oneOf, optionalText, rating, text, texts, translatedText } from '../json-fields';
import { speakerFormInvitation } from './org-profile.api';

const days = (json: readonly DayJson[] = []) => json.map((day) => Day.fromJson(day)).sort(Day.chronologicalCmp);

/** The fields of a participant in lists, besides those of the person. */
export const profileProjection = object({
  isSpeaker: flag,
  isLocalWhenHybrid: flag,
  category: optionalText,
  categories: texts,
  /** What the person offers, and seeks. */
  keywords: texts,
  seeking: texts,
  jobTitle: text,
  companyName: text,
});

export const readProfile = object(
  {
    ctime: date,
    /** When the person last changed it. */
    editMtime: date,
    /** False for somebody who is only a speaker or a member of staff. */
    isParticipant: flag,
    tickets: texts,
    isVip: flag,
    /** The person has not completed the event's onboarding yet. */
    isFirstRun: flag,
    topics: texts,
    /** Answers in the person's own words, by question. */
    writein: labels,
    visitDays: days,
    remoteDays: days,
    geo: object({ regions: texts, country: oneOf(Country) }),
    location: text,
    country: oneOf(Country),
    website: text,
    facebook: text,
    linkedin: text,
    twitter: text,
    xing: text,
    instagram: text,
    youtube: text,
    text,
    textHtml: text,
    bio: text,
    bioHtml: text,
    /** How well the person matches the user. */
    score: (json = -1) => json,
    customData: (json?: readonly CustomData[]) => CustomDataCollection.fromJson(json),
    rating,
    badges: texts,
  },
  (it) => ({
    ticket: it.tickets.at(0),
    markdown: FormattedText.fromPerson(it.text, it.textHtml),
    bioMarkdown: FormattedText.fromPerson(it.bio, it.bioHtml),
  }),
);

export const SpeakerFormStatus = stringEnum('SpeakerFormStatus', ['NONE', 'INVITED', 'SUBMITTED'], 'NONE');
export type SpeakerFormStatus = EnumValue<typeof SpeakerFormStatus>;

export const profileSource = object(
  {
    jobTitleSource: translatedText.source,
    companyNameSource: translatedText.source,
    locationSource: translatedText.source,
    bioSource: translatedText.source,
    email: optionalText,
    locale: (json?: string) => Locale.fromJson(json),
    isHighlight: flag,
    isPublished: flag,
    isPhotoLocked: flag,

    /** From here on for organisers only. */
    note: text,
    speakerFormUrl: optionalText,
    speakerFormStatus: oneOf(SpeakerFormStatus, SpeakerFormStatus.NONE),
    emailLog: list(object({ customEmailId: text, date })),
    /** The person's number in the organisers' own registration. */
    extId: optionalText,
    /** The ids of the exhibitors whose staff the person belongs to. */
    vendors: texts,
  },
  ({ speakerFormStatus, emailLog }) => {
    const isInvited = emailLog.some((it) => it.customEmailId === speakerFormInvitation);
    if (isInvited || speakerFormStatus === SpeakerFormStatus.NONE) return { emailLog };
    // A speaker who has a form status was invited, even if the e-mail log has no such entry.
    return { emailLog: [...emailLog, { customEmailId: speakerFormInvitation, date: new Date(0) }] };
  },
);
