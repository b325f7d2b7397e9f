import type { FormattedText } from '@core/values/formatted-text';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { fromPageImages, type MediaGallery, type Portfolio } from '@repositories/media/media-gallery';
import { isShown } from '@repositories/media/media-list';
import { PageType } from '@repositories/organization/menu-config';
import type { PageModel } from '@repositories/page/page.service';

/** A page that the organisers have written. */
export interface InfoPageView {
  readonly title: string;
  readonly subtitle: string;
  readonly isFullWidth: boolean;
  readonly description: FormattedText;
  /** All of the page, for the full screen. */
  readonly pictures: MediaGallery;
  /** The pictures are what the page is for. They show whole, one below the other. Other pages have the first one at their head, cut to a strip. */
  readonly isOfPictures: boolean;
  /** The second picture, beside the title. */
  readonly logo?: string;
  /** The others. */
  readonly gallery?: MediaGallery;
  readonly portfolio?: Portfolio;
  /** The people to contact. */
  readonly staff: readonly StaffItemView[];
}

export function makeInfoPage(page: PageModel): Omit<InfoPageView, 'staff'> {
  const { title, subtitle, isFullWidth, html, images, gallery, portfolio } = page;
  const isOfPictures = page.pageType === PageType.IMAGE;
  const logo = isOfPictures ? undefined : images[1];
  const apart = isOfPictures ? images : images.slice(0, 2);
  const photos = gallery.items.filter(({ url }) => !url || !apart.includes(url));
  return {
    title,
    subtitle,
    isFullWidth,
    description: html,
    pictures: fromPageImages(gallery.config, images),
    isOfPictures,
    logo,
    // An info page shows a video in first place among the others.
    gallery: photos.some(isShown) ? { items: photos, config: { ...gallery.config, teaser: false } } : undefined,
    portfolio: portfolio.items.some(isShown) ? portfolio : undefined,
  };
}
