import '@angular/compiler';
import '@angular/localize/init';
import { TranslatedText } from '../../../src/core/locale/translated-text.api';
import type { CardField, SettingsCard } from '../../../src/admin/card/settings-card';
import type { LabelEntry } from '../../../src/admin/card/label-entry';
import * as emailCards from '../../../src/admin/emails/branding/email-branding.cards';
import * as exhibitorCards from '../../../src/admin/exhibitors/settings/exhibitor.cards';
import * as lectureCards from '../../../src/admin/lectures/lecture.cards';
import * as featureCards from '../../../src/admin/options/feature.cards';
import { generalFeaturesCard } from '../../../src/admin/options/general-features.card';
import { productSettingsCard } from '../../../src/admin/products/product.cards';
import { readOrganizationSource } from '../../../src/repositories/organization/organization-model';
import { organizationApi, type OrganizationFields } from '../../../src/repositories/organization/organization.api';
import { expect, type SampleBackend, test } from '../../fixtures';

const orgId = 'expo';
const cards: readonly SettingsCard[] = [
  generalFeaturesCard,
  ...Object.values(featureCards),
  ...Object.values(lectureCards),
  ...Object.values(exhibitorCards),
  emailCards.emailBrandingCard,
  emailCards.emailLayoutCard,
  productSettingsCard,
];

function otherThan(value: unknown, { look }: CardField, event: never) {
  const choicesOf = ({ choices }: typeof look & { readonly kind: 'CHOICE' }) => (typeof choices === 'function' ? choices(event) : choices);
  if (look.kind === 'CHOICE') return choicesOf(look).find((it) => it.value !== value)!.value;
  if (look.kind === 'NUMBER') return Number(value) + 1;
  if (look.kind === 'COLOR') return '#123456';
  return typeof value === 'boolean' ? !value : TranslatedText.fromJson({ EN_US: 'New', DE_DE: 'Neu' });
}

async function read(backend: SampleBackend): Promise<never> {
  const request = { orgIdList: [orgId], locale: 'EN_US', source: true };
  const reply = await backend.post(organizationApi.read, request, await backend.as('paula'));
  const event = reply.success && reply.organizationById[orgId]!;
  return readOrganizationSource((event && event.success && event.model) as never, orgId) as never;
}

test('every setting of the cards is kept as it was sent, and only by organisers', async ({ backend }) => {
  const [anna, paula] = [await backend.as('anna'), await backend.as('paula')];
  for (const { title, fields } of cards)
    for (const [name, field] of Object.entries(fields)) {
      if (field.look.kind === 'OWN') continue; // has values of its own kind
      const event = await read(backend);
      const values = Object.fromEntries(Object.entries(fields).map(([key, it]) => [key, it.read(event)]));
      const before = values[name];
      for (const value of [otherThan(before, field, event), before]) {
        const changes: OrganizationFields = field.send(value, { ...values, [name]: value }, before, event);
        expect(await backend.post(organizationApi.update, { orgId, ...changes }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
        expect(await backend.post(organizationApi.update, { orgId, ...changes }, paula)).toMatchObject({ success: true });
        expect(field.read(await read(backend)), `${title}: ${name}`).toEqual(value);
      }
    }
});

test('the categories of exhibitors and sponsors keep their order, labels and place on the landing page', async ({ backend }) => {
  const olga = await backend.as('olga');
  for (const { fields } of [exhibitorCards.sponsorCategoriesCard, exhibitorCards.exhibitorCategoriesCard]) {
    const field = fields['categories']!;
    const event = await read(backend);
    const [first, second]: readonly LabelEntry[] = field.read(event);
    const added = { tag: 'new', label: TranslatedText.fromJson({ EN_US: 'Friends', DE_DE: 'Freunde' }), isOn: true };
    for (const wanted of [[added, { ...second!, isOn: true }, first!], [first!]]) {
      await backend.post(organizationApi.update, { orgId, ...field.send(wanted, {}, [], event) }, olga);
      expect(field.read(await read(backend))).toEqual(wanted);
    }
  }
});
