import { RecordForm } from '@core/forms/record-form';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { answerFields } from './questions';

it('sends an answer with all the others, also those that the form does not show', () => {
  const [secret, plan] = [
    { customId: 'paid', value: true },
    { customId: 'plan', filename: 'Stand.pdf' },
  ];
  const customData = CustomDataCollection.fromJson([secret, plan]);
  const form = new RecordForm<VendorSource, VendorUpdate, typeof answerFields>(answerFields, { customData } as VendorSource);
  form.group.controls.answers.setValue(form.values.answers.with({ customId: 'power', value: '16 A' }));
  expect(form.changes()).toEqual({ customData: [secret, { customId: 'power', value: '16 A' }, plan] });
});
