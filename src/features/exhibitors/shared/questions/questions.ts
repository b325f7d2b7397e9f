import type { FormValues } from '@core/forms/record-form';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomFileField } from '@repositories/organization/custom-field/custom-field';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';

/** Both kinds of answers are sent together, also those that the form does not show. */
const answers = (isFile: boolean) => ({
  read: ({ customData }: Pick<VendorSource, 'customData'>) =>
    CustomDataCollection.fromJson(customData.toJson().filter((it) => !!it.filename === isFile)),
  send: (_: CustomDataCollection, { answers, files }: FormValues): VendorUpdate => ({
    customData: [answers, files].flatMap((it) => (it as CustomDataCollection).toJson()),
  }),
});

/** What an exhibitor answers to the organisers' own questions. */
export const answerFields = { answers: answers(false), files: answers(true) };

/** What the organisers ask of an exhibitor. Some questions are only for certain categories. */
export function questionsTo(
  { vendor: exhibitor, sponsor }: Pick<VendorSource, 'vendor' | 'sponsor'>,
  { customFields }: Pick<OrganizationModel, 'customFields'>,
) {
  return {
    fields: customFields.filtered('vendor', { exhibitor, sponsor }),
    files: customFields.filtered('vendorFile') as readonly CustomFileField[],
  };
}
