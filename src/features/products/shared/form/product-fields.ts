import { differing } from '@core/forms/merge';
import type { Fields } from '@core/forms/record-form';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { ProductMarks } from '@features/tags/shared/product-mark-select.view-model';
import { mediaDifferences } from '@repositories/media/media-list';
import type { ProductFields } from '@repositories/product/product.api';
import type { ProductSource } from '@repositories/product/product.service';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import type { EditedMedia } from '@ui-kit/media-edit/media-control.component';

const translated = (name: 'name' | 'subtitle' | 'description') => ({
  read: (product: ProductSource) => product[`${name}Source`],
  send: (text: TranslatedText) => ({ [name]: text.trim().toJson() }),
});

const flag = (name: 'isPublished' | 'isNew') => ({
  read: (product: ProductSource) => product[name],
  send: (value: boolean) => ({ [name]: value }),
});

/** What exhibitors and organisers edit of a product. */
export const productFields = {
  isPublished: flag('isPublished'),
  name: translated('name'),
  photo: {
    read: ({ photo }): UploadedFile => ({ url: photo }),
    send: ({ id }: UploadedFile) => ({ photo: id ?? null }),
  },
  subtitle: translated('subtitle'),
  isNew: flag('isNew'),
  /** Markdown. */
  description: translated('description'),
  vendors: {
    read: ({ vendors }): ReadonlySet<OrgVendorId> => new Set(vendors),
    send: (vendors: ReadonlySet<OrgVendorId>) => ({ vendors: [...vendors].map(({ vendorId }) => vendorId) }),
  },
  /** The profile ids of its contact persons. */
  staff: {
    read: ({ staff }): ReadonlySet<string> => new Set(staff.map(({ profileId }) => profileId)),
    send: (staff: ReadonlySet<string>) => ({ staff: [...staff] }),
  },
  media: {
    read: ({ gallery, portfolio }): EditedMedia => ({ gallery, portfolio }),
    send: (lists: EditedMedia, _, stored: EditedMedia) => mediaDifferences({ ...stored }, { ...lists }),
  },
  classification: {
    read: ({ marks, subMarks }): ProductMarks => ({ marks, subMarks }),
    send: ({ marks, subMarks }: ProductMarks, _, stored: ProductMarks) => {
      const changed = differing({ ...stored, marks: new Set(stored.marks) }, { subMarks, marks: new Set(marks) });
      return { marks: changed.marks && marks, subMarks: changed.subMarks?.toJson() };
    },
  },
} satisfies Fields<ProductSource, ProductFields>;
