import type { ProductPerk } from '@repositories/vendor/vendor-quota';

/** The files that a product of the package may have, such as "3 images, 2 documents". */
export function packageDescription({ imageLimit, videoLimit, audioLimit, documentLimit }: ProductPerk): string {
  const parts = [
    imageLimit > 0 && $localize`:@@vendor_display_lib.product_gallery.tooltip.image:${imageLimit}:count: image(s)`,
    videoLimit > 0 && $localize`:@@vendor_display_lib.product_gallery.tooltip.video:${videoLimit}:count: video(s)`,
    audioLimit > 0 && $localize`:@@vendor_display_lib.product_gallery.tooltip.audio:${audioLimit}:count: audio file(s)`,
    documentLimit > 0 && $localize`:@@vendor_display_lib.product_gallery.tooltip.document:${documentLimit}:count: document(s)`,
  ];
  return parts.filter(Boolean).join(', ');
}
