import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import type { AuditRecord } from '@core/values/audit-record';
import { searchText } from '@core/values/search-text';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { date, fileAddress, flag, object, personalHtml, text, texts, translatedText } from '../json-fields';
import { SubMarkSelection } from '../organization/tag-select/sub-mark-selection';
import type { SubMarksJson } from '../organization/tag-select/tag-select.api';

/** What lists show of a product. */
export const productProjection = object(
  {
    /** Unpublished products are seen only by organisers and the admins of their exhibitors. */
    isPublished: flag,
    isComplete: flag,
    name: text,
    /** Absent while the product has no picture of its own. */
    photo: fileAddress,
    /** The tags that classify it, from the tree of its catalogue. */
    marks: texts,
  },
  ({ name, photo }) => ({ isDefaultPhoto: !photo, sortProperty: searchText(name) }),
);

type Named = Pick<ReturnType<typeof productProjection>, 'sortProperty'>;

export function byProductName(a: Named, b: Named): number {
  return Number(a.sortProperty > b.sortProperty) - Number(a.sortProperty < b.sortProperty);
}

/** The further fields that a product's page shows. */
export const readProduct = object({
  subtitle: text,
  description: personalHtml,
  /** Organisers have marked it as new; see `isNewProduct`. */
  isNew: flag,
  ctime: date,
  editMtime: date,
  vendors: (json: readonly string[] = [], orgId) => OrgVendorId.addCommonOrgId(orgId, json),
  /** The exhibitor that has created it. */
  creator: (json: string | undefined, orgId) => (json ? OrgVendorId.make(orgId, json) : undefined),
  /** Whom to ask about it. */
  staff: (json: readonly string[] = [], orgId) => OrgProfileId.addCommonOrgId(orgId, json),
  gallery: mediaGallery,
  portfolio,
  subMarks: (json: readonly SubMarksJson[] = [], orgId) => SubMarkSelection.fromJson(json, orgId),
});

/** What organisers and the admins of its exhibitors edit. */
export const productSource = object({
  nameSource: translatedText,
  subtitleSource: translatedText,
  /** Markdown. */
  descriptionSource: translatedText,
  audit: (json: AuditRecord = {}) => json,
}).source;
