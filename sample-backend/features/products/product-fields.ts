import type { ProductFields } from '../../../src/repositories/product/product.api';
import type { FieldUses } from '../../records/field-uses';

/** ADMINS: the admins of the exhibitors that show the product. Which ones do, organisers decide. */
export const productFields = {
  name: { by: 'ADMINS', column: 'Name' },
  subtitle: { by: 'ADMINS', column: null },
  description: { by: 'ADMINS', column: null },
  photo: { by: 'ADMINS', column: null },
  isNew: { by: 'ADMINS', column: null },
  isPublished: { by: 'ADMINS', column: 'Published' },
  marks: { by: 'ADMINS', column: null },
  subMarks: { by: 'ADMINS', column: null },
  vendors: { by: 'ORGANISERS', column: 'Exhibitors' },
  staff: { by: 'ADMINS', column: null },
  gallery: { by: 'ADMINS', column: null },
  portfolio: { by: 'ADMINS', column: null },
} as const satisfies FieldUses<ProductFields>;
