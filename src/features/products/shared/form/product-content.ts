import type { OrgVendorId } from '@core/ids/org-ids';
import { TranslatedText } from '@core/locale/translated-text.api';
import { withEdits } from '@core/locale/with-edits';
import { isSameSet } from '@core/values/same-set';
import type { ProductMarks } from '@features/tags/shared/product-mark-select.view-model';
import { isSameMedia, mediaChanges } from '@repositories/media/media-list';
import type { ProductFields } from '@repositories/product/product.api';
import type { ProductSource } from '@repositories/product/product.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import type { EditedMedia } from '@ui-kit/media-edit/media-control.component';

/** What the form edits. */
export interface ProductContent {
  readonly isPublished: boolean;
  readonly name: TranslatedText;
  readonly photo: UploadedFile;
  readonly subtitle: TranslatedText;
  readonly isNew: boolean;
  /** Markdown. */
  readonly description: TranslatedText;
  readonly vendors: ReadonlySet<OrgVendorId>;
  /** The profile ids of its contact persons. */
  readonly staff: ReadonlySet<string>;
  readonly media: EditedMedia;
  readonly classification: ProductMarks;
}

export function contentOf(product: ProductSource): ProductContent {
  const { isPublished, nameSource, photo, subtitleSource, isNew, descriptionSource, vendors, staff } = product;
  const { gallery, portfolio, marks, subMarks } = product;
  return {
    isPublished,
    name: nameSource,
    photo: { url: photo },
    subtitle: subtitleSource,
    isNew,
    description: descriptionSource,
    vendors: new Set(vendors),
    staff: new Set(staff.map(({ profileId }) => profileId)),
    media: { gallery, portfolio },
    classification: { marks, subMarks },
  };
}

/** What the user has changed, for an update of the product as it is now. What others have changed meanwhile stays. */
export function changedFields(product: ProductSource, before: ProductContent, after: ProductContent): ProductFields {
  const text = (current: TranslatedText, from: TranslatedText, to: TranslatedText) =>
    from.equals(to) ? undefined : withEdits(current, from, to).trim().toJson();
  const { classification, media } = after;
  const ids = [...after.vendors].map(({ vendorId }) => vendorId);
  const fields: ProductFields = {
    isPublished: after.isPublished === before.isPublished ? undefined : after.isPublished,
    name: text(product.nameSource, before.name, after.name),
    photo: after.photo.url === before.photo.url ? undefined : (after.photo.id ?? null),
    subtitle: text(product.subtitleSource, before.subtitle, after.subtitle),
    isNew: after.isNew === before.isNew ? undefined : after.isNew,
    description: text(product.descriptionSource, before.description, after.description),
    vendors: isSameSet(before.vendors, after.vendors) ? undefined : ids,
    staff: isSameSet(before.staff, after.staff) ? undefined : [...after.staff],
    gallery: isSameMedia(before.media.gallery, media.gallery) ? undefined : mediaChanges(media.gallery),
    portfolio: isSameMedia(before.media.portfolio, media.portfolio) ? undefined : mediaChanges(media.portfolio),
    marks: isSameSet(new Set(before.classification.marks), new Set(classification.marks)) ? undefined : classification.marks,
    subMarks: classification.subMarks.equals(before.classification.subMarks) ? undefined : classification.subMarks.toJson(),
  };
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
}
