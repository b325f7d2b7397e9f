import { OrgVendorId } from '@core/ids/org-ids';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { billingAddress } from '../organization/billing-address';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import { flag, JsonOf, object, optionalText, text, texts, translatedText, ValueOf } from '../organization/json-fields';
import { companyContact } from './vendor-model';

/** An exhibitor that is created when the purchase of its package is accepted. */
export const vendorZygote = object(
  {
    vendorId: text,
    longName: translatedText,
    name: translatedText,
    description: translatedText,
    photo: optionalText,
    backgroundImage: optionalText,
    /** Its categories. */
    exhibitor: optionalText,
    sponsor: optionalText,
    businessAreas: texts,
    customData: CustomDataCollection.fromJson,
    gallery: mediaGallery,
    portfolio,
    billingAddress,
    ...companyContact,
    /** The company accepts the terms and conditions. */
    isAcceptTnC: flag,
  },
  ({ vendorId }, orgId) => ({ orgVendorId: OrgVendorId.make(orgId, vendorId) }),
).source;
export type VendorZygoteModel = ValueOf<typeof vendorZygote>;
export type VendorZygoteJson = JsonOf<typeof vendorZygote>;
