import { OrgVendorId } from '@core/ids/org-ids';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { mediaGallery, portfolio } from '../media/media-gallery';
import { billingAddress } from '../organization/billing-address';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import { fileAddress, flag, type JsonOf, object, oneOf, optionalText, text, texts, translatedText, type ValueOf } from '../json-fields';
import { companyContact } from './vendor-model';

/** Whether the organisers have decided that the company takes part. ACCEPTED: the exhibitor exists. */
export const VendorState = stringEnum('VendorState', ['REQUESTED', 'ACCEPTED', 'REJECTED']);
export type VendorState = EnumValue<typeof VendorState>;

/** An exhibitor that is created when the purchase of its package is accepted. */
export const vendorZygote = object(
  {
    vendorId: text,
    state: oneOf(VendorState, VendorState.REQUESTED),
    /** Of its first admin. */
    accountId: optionalText,
    /** No other account can take the place of this one. */
    isAccountIdFix: flag,
    longName: translatedText,
    name: translatedText,
    description: translatedText,
    photo: fileAddress,
    backgroundImage: fileAddress,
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
