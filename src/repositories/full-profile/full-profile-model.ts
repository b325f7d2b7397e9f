import { Country } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { workingDay } from '../account/account-model';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { count, fileAddress, flag, labels, list, object, oneOf, optionalText, text, texts } from '../json-fields';

/** What a person says in one event. */
const orgOverview = object(
  {
    organization: object({ orgId: text, name: text, logo: fileAddress }),
    /** How well the person matches the reader. */
    match: object({ score: count }),
    category: optionalText,
    keywords: texts,
    seeking: texts,
    writein: labels,
    text,
    textHtml: text,
    bio: text,
    bioHtml: text,
  },
  (it) => ({
    textMarkdown: FormattedText.fromPerson(it.text, it.textHtml),
    bioMarkdown: FormattedText.fromPerson(it.bio, it.bioHtml),
  }),
);

export const readFullProfile = object(
  {
    /** The account by which the reader has the person among the contacts. */
    contactAccountId: optionalText,
    jobTitle: text,
    companyName: text,
    location: text,
    country: oneOf(Country),
    website: text,
    /** By video calls. */
    isReachable: flag,
    isReachableChat: flag,
    workingDay,
    /** Pictures, videos and sound. */
    gallery: mediaGallery,
    /** Documents. */
    portfolio,
    /** The events that the person shares with the reader. */
    profiles: list(orgOverview),
  },
  ({ isReachable, profiles }) => ({
    isReachableVideo: isReachable,
    orgOverviewById: new Map(profiles.map((it) => [it.organization.orgId, it])),
  }),
);
