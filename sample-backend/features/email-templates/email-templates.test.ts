import type { EmailSectionJson } from '../../../src/repositories/email-template/email-section';
import { emailSectionPrefix, orgEmailApi } from '../../../src/repositories/email-template/email-template.api';
import { expect, test } from '../../fixtures';

const layout = `<mj-section><mj-column>
  <mj-image src="{event_logo}" /><mj-text>{{title}}</mj-text><mj-text>{{body}}</mj-text><mj-button href="{event_url}">{{button}}</mj-button>
</mj-column></mj-section>`;

function section(sectionId: string, texts: Partial<Record<'title' | 'body' | 'button', Record<string, string>>> = {}): EmailSectionJson {
  return { sectionType: 'PlainTextEmailSection', sectionId, mjml: layout, title: {}, body: {}, button: {}, ...texts };
}

const email = {
  ...({ targetGroup: 'ORG', orgId: 'expo', locale: 'EN_US', fallbackLocale: 'EN_US', seed: 1 } as const),
  ...{ subjectLine: { EN_US: 'Hello {first_name}' }, fromDisplayName: { EN_US: 'The team of {event_name}' } },
};

test('a preview fills in variables, escapes texts, and names each fault under its field', async ({ backend }) => {
  const olga = await backend.as('olga');
  const sections: EmailSectionJson[] = [
    section('a', { title: { EN_US: '<b>Tom & {name}</b>', DE_DE: 'Für {wrong}' }, body: { EN_US: '*Come* to {event_name}, {{title}}' } }),
    { sectionType: 'MjmlEmailSection', sectionId: 'b', mjml: '<mj-section><mj-column><mj-text>{nobody} is <i>open' },
    section('c', { title: { EN_US: 'The {last' } }),
    { sectionType: 'MjmlEmailSection', sectionId: 'd', mjml: '<mj-foo /><mj-include path="/etc/hostname" /><mj-head />' },
  ];
  const reply = await backend.post(orgEmailApi.preview, { ...email, sections }, olga);
  if (!reply.success) throw new Error(reply.reason);
  expect(reply.subjectLine).toEqual({ value: 'Hello Olga', errors: [] });
  expect(reply.html).toContain('&lt;b&gt;Tom &amp; Olga Sternfeld&lt;/b&gt;');
  expect(reply.html).toContain('<b>Come</b> to Sample Expo, {{title}}');
  // A section whose tags stay open takes nothing of the next one.
  for (const id of 'abcd') expect(reply.html).toContain(`<section id="${emailSectionPrefix}${id}"`);
  expect(reply.html).toContain('The {last');

  const faults = Object.fromEntries(reply.errors.map((it) => [it.sectionId, it]));
  const unknown = (variable: string) => ({ errorType: 'UNKNOWN_VARIABLE', variable });
  expect(faults['a']).toMatchObject({ title: [{ ...unknown('wrong'), locale: 'DE_DE' }], interpolation: [], mjml: [] });
  expect(faults['b']).toMatchObject({ interpolation: [unknown('nobody')] });
  expect(faults['c']).toMatchObject({ title: [{ errorType: 'UNBALANCED_BRACE', locale: 'EN_US' }] });
  expect(faults['d']?.mjml).toHaveLength(1);
});
