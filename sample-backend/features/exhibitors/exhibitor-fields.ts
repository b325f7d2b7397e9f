import type { VendorFields } from '../../../src/repositories/vendor/vendor.api';
import type { FieldUses } from '../../records/field-uses';

/**
 * ADMINS: the exhibitor's own admins, and who has its edit link. APPROVED: the same, but what is entered by an edit link waits for an organiser.
 * The other fields are set by the exhibitor's package or by the organisers.
 */
export const exhibitorFields = {
  name: { by: 'APPROVED', column: 'Name' },
  description: { by: 'APPROVED', column: null },
  address: { by: 'APPROVED', column: null },
  zipCode: { by: 'APPROVED', column: null },
  city: { by: 'APPROVED', column: null },
  country: { by: 'APPROVED', column: null },
  email: { by: 'APPROVED', column: null },
  phone: { by: 'APPROVED', column: null },
  website: { by: 'APPROVED', column: null },
  facebook: { by: 'APPROVED', column: null },
  linkedin: { by: 'APPROVED', column: null },
  twitter: { by: 'APPROVED', column: null },
  xing: { by: 'APPROVED', column: null },
  instagram: { by: 'APPROVED', column: null },
  youtube: { by: 'APPROVED', column: null },

  photo: { by: 'ADMINS', column: null },
  backgroundImage: { by: 'ADMINS', column: null },
  businessAreas: { by: 'ADMINS', column: null },
  marks: { by: 'ADMINS', column: null },
  crafts: { by: 'ADMINS', column: null },
  staff: { by: 'ADMINS', column: null },
  staffPending: { by: 'ADMINS', column: null },
  admins: { by: 'ADMINS', column: null },
  gallery: { by: 'ADMINS', column: null },
  portfolio: { by: 'ADMINS', column: null },
  customData: { by: 'ADMINS', column: null },

  adminName: { by: 'ORGANISERS', column: 'Name' },
  vendor: { by: 'ORGANISERS', column: 'Exhibitor category' },
  sponsor: { by: 'ORGANISERS', column: 'Partner category' },
  hall: { by: 'ORGANISERS', column: 'Hall' },
  booth: { by: 'ORGANISERS', column: 'Booth' },
  main: { by: 'ORGANISERS', column: null },
  isPublished: { by: 'ORGANISERS', column: null },
  video: { by: 'ORGANISERS', column: null },
  perks: { by: 'ORGANISERS', column: null },
  staffCanMeet: { by: 'ORGANISERS', column: null },
  staffCanChat: { by: 'ORGANISERS', column: null },
  vipQuestion: { by: 'ORGANISERS', column: null },
  vipAnswerRequired: { by: 'ORGANISERS', column: null },
  vipCategories: { by: 'ORGANISERS', column: null },
  isSelfSelect: { by: 'ORGANISERS', column: null },
  locale: { by: 'ORGANISERS', column: null },
  extId: { by: 'ORGANISERS', column: null },
} as const satisfies FieldUses<VendorFields, 'ORGANISERS' | 'ADMINS' | 'APPROVED'>;
