/*
 * Checks against the sample backend that an event's settings come back as they were sent, and that
 * what is meant for organisers stays with them. The first test finds the settings cards in the
 * sources, derives a different value for a field, sends it through the field's `send` and reads it
 * back through its `read`. The second fills organisers' fields with a marker word and searches the
 * replies for it. The third sends reordered and shortened lists of categories.
 */
import '@angular/compiler';
import '@angular/localize/init';
import { readdirSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import { TranslatedText } from '../../../src/core/locale/translated-text.api';
import type { CardField, Choice, SettingsCard } from '../../../src/admin/card/settings-card';
import type { LabelEntry } from '../../../src/admin/card/label-entry';
import * as exhibitorCards from '../../../src/admin/exhibitors/settings/exhibitor.cards';
import { readOrganization, readOrganizationSource } from '../../../src/repositories/organization/organization-model';
import { organizationApi, type OrganizationFields } from '../../../src/repositories/organization/organization.api';
import { expect, type SampleBackend, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';

/**
 * Its name has to contain "Sample Expo", which the second test searches for, and the third test
 * needs two categories in both lists.
 */
const orgId = 'expo';

/** All that show and change the event itself. */
async function eventCards(): Promise<readonly SettingsCard[]> {
  // Some cards load what cleans texts or hides the page, and that needs one.
  const { JSDOM } = createRequire(import.meta.url)('jsdom') as { readonly JSDOM: new () => { readonly window: typeof window } };
  // Has to run before the imports below, because modules use these globals while they load. An
  // existing window is kept.
  globalThis.window ??= new JSDOM().window;
  globalThis.document ??= window.document;
  const sources = readdirSync('src/admin', { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!\.test)\.ts$/.test(file));
  // Searches the text, so that only files with a card at the top level get loaded. Cards that
  // aren't exported match too, which puts them under the rule for file names.
  const files = sources.filter((file) => /^(export )?const \w+ = settingsCard/m.test(readFileSync(`src/admin/${file}`, 'utf8')));
  expect(
    files.filter((file) => !/\.cards?\.ts$/.test(file)),
    'Cards stand in a file *.card.ts or *.cards.ts, apart from their page.',
  ).toEqual([]);
  const modules: readonly object[] = await Promise.all(files.map((file) => import(resolve('src/admin', file))));
  const cards = modules.flatMap((it) => Object.values(it) as readonly Partial<SettingsCard>[]);
  // Modules export other things as well, which have no `fields`. Cards with a `source` or `save`
  // are left out, since the test reads and writes the event alone.
  return cards.filter((it): it is SettingsCard => !!it.fields && !it.source && !it.save);
}

function otherThan(value: unknown, { look }: CardField, event: never): unknown {
  const choices: readonly Choice<unknown>[] = !('choices' in look)
    ? []
    : typeof look.choices === 'function'
      ? look.choices(event)
      : look.choices;
  // For a set, a choice counts as other only if it is not in the set: with {a} and the choices a
  // and b, this finds b.
  const other = choices.find((it) => it.value !== value && !(value instanceof Set && value.has(it.value)))?.value;
  if (look.kind === 'CHOICE') return other;
  if (look.kind === 'OPTIONS') return new Set([other]);
  if (look.kind === 'NUMBER') return Number(value) + 1;
  if (look.kind === 'COLOR') return '#123456';
  if (look.kind === 'TEXT') return 'new@sample.test';
  // Only looks without a case above get here, so the value itself decides: a list loses its last
  // entry, a boolean flips, and the rest is taken for a translated text.
  if (Array.isArray(value)) return value.slice(0, -1);
  return typeof value === 'boolean' ? !value : TranslatedText.fromJson({ EN_US: 'New', DE_DE: 'Neu' });
}

async function read(backend: SampleBackend): Promise<never> {
  const request = { orgIdList: [orgId], locale: 'EN_US', source: true };
  const reply = await backend.post(organizationApi.read, request, await backend.as('paula'));
  const event = reply.success && reply.organizationById[orgId]!;
  // The type `never` fits the parameter of any field's `read` and `send`, whatever event they
  // declare.
  return readOrganizationSource((event && event.success && event.model) as never, orgId) as never;
}

test('every setting of the cards is kept as it was sent, and only by organisers', async ({ backend }) => {
  const [anna, paula] = [await backend.as('anna'), await backend.as('paula')];
  for (const { title, fields } of await eventCards())
    for (const [name, field] of Object.entries(fields)) {
      if (field.isReadOnly) continue;
      const event = await read(backend);
      // `send` gets the values of the whole card, as a field may depend on its neighbours.
      const values = Object.fromEntries(Object.entries(fields).map(([key, it]) => [key, it.read(event)]));
      const before = values[name];
      if (field.look.kind === 'OWN' && !Array.isArray(before)) continue; // has values of its own kind
      // The second round puts the old value back, so that the next field starts from the event as
      // it was.
      for (const value of [otherThan(before, field, event), before]) {
        const changes: OrganizationFields = field.send(value, { ...values, [name]: value }, before, event);
        expect(await backend.post(organizationApi.update, { orgId, ...changes }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
        expect(await backend.post(organizationApi.update, { orgId, ...changes }, paula)).toMatchObject({ success: true });
        expect(field.read(await read(backend)), `${title}: ${name}`).toEqual(value);
      }
    }
});

/** The fields that the app expects for organisers alone: without them, others read nothing, and organisers a default. */
function internalFields(everybodys: object, organisers: object): object {
  const fields = Object.entries(organisers).flatMap(([name, value]) => {
    const other: unknown = Reflect.get(everybodys, name);
    // Example: `bookingFormAdminEmail` is undefined for everybody but has a default for
    // organisers, so it becomes 'internal'.
    if (other === undefined) return value === undefined || name.endsWith('Source') ? [] : [[name, 'internal']];
    // Only plain objects are searched further. Lists, sets and class instances have another
    // prototype and count as visible.
    const inside = Object.getPrototypeOf(other) === Object.prototype ? internalFields(other as object, value) : {};
    return Object.keys(inside).length ? [[name, inside]] : [];
  });
  return Object.fromEntries(fields);
}

test('what is for organisers reaches nobody else', async ({ backend }) => {
  const fields = internalFields(readOrganization({}, orgId), readOrganization.source({}, orgId));
  // If the comparison found nothing, the checks below would pass without testing anything.
  expect(fields).toMatchObject({ bookingFormAdminEmail: 'internal', createVendorForm: { galleryConfig: 'internal' } });
  await backend.control('change', { kind: 'event', id: orgId, fields });
  const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 's', orgId });
  const visitor = { authorization: `Bearer ${jwt}` };
  const sent = async (headers: Readonly<Record<string, string>>, source: boolean) =>
    JSON.stringify(await backend.post(organizationApi.read, { orgIdList: [orgId], locale: 'EN_US', source }, headers));
  for (const [headers, source] of [
    [{}, false],
    [await backend.as('olga'), false],
    [visitor, true],
  ] as const) {
    // The event's name proves that the reply holds the event. A refusal would lack the marker,
    // too.
    expect(await sent(headers, source)).toContain('Sample Expo');
    expect(await sent(headers, source)).not.toContain('internal');
  }
  expect(await sent(await backend.as('olga'), true)).toContain('"bookingFormAdminEmail":"internal"');
});

test('the categories of exhibitors and sponsors keep their order, labels and place on the landing page', async ({ backend }) => {
  const olga = await backend.as('olga');
  for (const { fields } of [exhibitorCards.sponsorCategoriesCard, exhibitorCards.exhibitorCategoriesCard]) {
    const field = fields['categories']!;
    const event = await read(backend);
    const [first, second]: readonly LabelEntry[] = field.read(event);
    const added = { tag: 'new', label: TranslatedText.fromJson({ EN_US: 'Friends', DE_DE: 'Freunde' }), isOn: true };
    // From [A, B] this sends [new, B, A] and then [A], which covers adding, reordering and
    // removing.
    for (const wanted of [[added, { ...second!, isOn: true }, first!], [first!]]) {
      await backend.post(organizationApi.update, { orgId, ...field.send(wanted, {}, [], event) }, olga);
      expect(field.read(await read(backend))).toEqual(wanted);
    }
  }
});
