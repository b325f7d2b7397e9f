import type { FormattedText } from '@core/values/formatted-text';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { fromPageImages, type MediaGallery, type Portfolio } from '@repositories/media/media-gallery';
import { isShown } from '@repositories/media/media-list';
import type { PageModel } from '@repositories/page/page.service';

/** A page that the organisers have written. */
export interface InfoPageView {
  readonly title: string;
  readonly subtitle: string;
  readonly isFullWidth: boolean;
  readonly description: FormattedText;
  /** All of the page. The first one is shown at its head, and all of them full screen. */
  readonly pictures: MediaGallery;
  /** The second picture, beside the title. */
  readonly logo?: string;
  /** The others. */
  readonly gallery?: MediaGallery;
  readonly portfolio?: Portfolio;
  /** The people to contact. */
  readonly staff: readonly StaffItemView[];
}

export function makeInfoPage({ title, subtitle, isFullWidth, html, images, gallery, portfolio }: PageModel): Omit<InfoPageView, 'staff'> {
  const [picture, logo] = images;
  const photos = gallery.items.filter(({ url }) => !url || (url !== picture && url !== logo));
  return {
    title,
    subtitle,
    isFullWidth,
    description: html,
    pictures: fromPageImages(gallery.config, images),
    logo,
    // An info page shows a video in first place among the others.
    gallery: photos.some(isShown) ? { items: photos, config: { ...gallery.config, teaser: false } } : undefined,
    portfolio: portfolio.items.some(isShown) ? portfolio : undefined,
  };
}
