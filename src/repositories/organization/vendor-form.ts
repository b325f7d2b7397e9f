import { FormattedText } from '@core/values/formatted-text';
import { count, flag, forOrganisers, html, object, optionalText, texts, translated, ValueOf } from './json-fields';

/** How many items a gallery may hold, in all and of each kind. */
export const mediaGalleryConfig = object(
  {
    maxCount: count,
    imageLimit: count,
    videoLimit: count,
    audioLimit: count,
    embedLimit: count,
    /** The first video is shown apart from the others. */
    teaser: (json = true) => json,
  },
  (_, orgId) => ({ orgId }),
);
export type MediaGalleryConfig = ValueOf<typeof mediaGalleryConfig>;

/** How many documents a list may hold. */
export const portfolioConfig = object({ maxCount: count, documentLimit: count }, (_, orgId) => ({ orgId }));
export type PortfolioConfig = ValueOf<typeof portfolioConfig>;

const teaserImage = () => $localize`:@@media_lib.gallery.vendor.teaser_image:Teaser image`;
const teaserDescription = () =>
  $localize`:@@media_lib.gallery.vendor.teaser_description:This landscape picture will be used as lead banner on your partner profile. Furthermore, it will be used as a teaser image on your partner card. A widescreen ratio of 3:1, 2:1 or 16:9 is recommended.`;

/** The form through which companies apply as exhibitors or sponsors. */
export const createVendorFormConfig = object({
  isEnabled: forOrganisers(flag),
  exhibitors: texts,
  /** The categories among which an applicant chooses. */
  selectableCategories: texts,
  isContactInfoEnabled: flag,
  ...translated({
    header: optionalText,
    companyLabel: optionalText,
    companyHeader: optionalText,
    contactHeader: optionalText,
    profileHeader: optionalText,
    longCompanyLabel: optionalText,
    finishButton: optionalText,
    nameInfo: html,
    profileInfo: html,
    termsAndConditions: html,
    teaserImageName: (json?: string) => json || teaserImage(),
    teaserImageDescription: (json?: string) => FormattedText.fromHtml(json || teaserDescription()),
  }),
  /** Shown when the application is sent. */
  finish: html,
  /** What new exhibitors may upload. */
  galleryConfig: forOrganisers(mediaGalleryConfig),
  portfolioConfig: forOrganisers(portfolioConfig),
});
export type CreateVendorFormConfig = ValueOf<typeof createVendorFormConfig>;
