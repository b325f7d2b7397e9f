import { FormattedText } from '@core/values/formatted-text';

/** What the editor of a product's pictures says of them. */
export const ProductGalleryTexts = {
  teaserImageName: $localize`:@@media_lib.gallery.product.teaser_image:Teaser image`,
  teaserImageDescription: FormattedText.fromHtml(
    $localize`:@@media_lib.gallery.product.teaser_description:This teaser picture will be shown on the product profile as a lead. We recommend using a wide screen format here.`,
  ),
  galleryDescription: FormattedText.fromHtml(
    $localize`:@@media_lib.gallery.product.gallery_description:These images and videos are shown in the product description page.`,
  ),
};
