/*
 * Declares how the JSON of the exhibitors' application form is read, and holds default texts about
 * their pictures. The declaration combines readers from `json-fields`: some settings are wrapped
 * in `forOrganisers`, and the wording of the form goes through `translated`. Two of those readers
 * fall back to the default texts.
 */
import { FormattedText } from '@core/values/formatted-text';
import { mediaGalleryConfig, portfolioConfig } from '../media/media-config';
import { flag, forOrganisers, html, object, optionalText, texts, translated } from '../json-fields';

/** What exhibitors are told about their pictures; the descriptions are HTML. */
export const vendorGalleryTexts = {
  // A function, so that `$localize` runs when the text is asked for and not while the module
  // loads. The part after `@@` is the id by which translations are found; changing it cuts them
  // off.
  teaserImage: () => $localize`:@@media_lib.gallery.vendor.teaser_image:Teaser image`,
  teaserDescription: () =>
    $localize`:@@media_lib.gallery.vendor.teaser_description:This landscape picture will be used as lead banner on your partner profile. Furthermore, it will be used as a teaser image on your partner card. A widescreen ratio of 3:1, 2:1 or 16:9 is recommended.`,
  galleryDescription: () =>
    $localize`:@@media_lib.gallery.vendor.gallery_description:These images and videos are shown in a gallery on your profile. If the first uploaded file is a video, it will be shown in a “Featured video” box on top of the partner profile. The up and down arrows of the uploaded files allow you to change the display order afterwards. Attention: After the video upload has been successfully completed, it still might take several hours until the transcoding is finished and the video becomes visible on your profile.`,
};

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
    // With `||`, an empty name falls back to the default just as a missing one does.
    teaserImageName: (json?: string) => json || vendorGalleryTexts.teaserImage(),
    // The fallback is chosen before the conversion, so the default is read as HTML too and has to
    // be written as such.
    teaserImageDescription: (json?: string) => FormattedText.fromHtml(json || vendorGalleryTexts.teaserDescription()),
  }),
  /** Shown when the application has been sent. */
  finish: html,
  /** What new exhibitors may upload. */
  galleryConfig: forOrganisers(mediaGalleryConfig),
  portfolioConfig: forOrganisers(portfolioConfig),
});
