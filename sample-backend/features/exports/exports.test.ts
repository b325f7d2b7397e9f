import type { APIRequestContext, APIResponse } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { orgExportPaths as paths } from '../../../src/core/files/org-export.api';
import { expect, SampleBackend, test } from '../../fixtures';

const kinds = Object.keys(paths) as (keyof typeof paths)[];

async function tokenOf(backend: SampleBackend, name: string): Promise<string> {
  return (await backend.as(name)).authorization.replace('Bearer ', '');
}

function ask(request: APIRequestContext, path: string, jwt: string, options = {}, format?: 'CSV' | 'XLSX'): Promise<APIResponse> {
  const form = { orgId: 'expo', jwt, data: JSON.stringify(options), ...(format && { spreadsheetFormat: format }) };
  return request.post(path, { form });
}

test('every export is for the organisers of the event', async ({ backend, request }) => {
  const [olga, anna] = [await tokenOf(backend, 'olga'), await tokenOf(backend, 'anna')];
  for (const kind of kinds) {
    const statuses = [olga, anna, 'made-up'].map(async (jwt) => (await ask(request, paths[kind], jwt)).status());
    expect([kind, ...(await Promise.all(statuses))]).toEqual([kind, 200, 403, 403]);
  }
});

test('a spreadsheet has the chosen rows, in both formats', async ({ backend, request }) => {
  const olga = await tokenOf(backend, 'olga');
  await backend.control('change', { kind: 'person', id: 'expo-sam', fields: { companyName: { EN_US: 'Böhm, "Söhne" & <Co>' } } });
  const get = (format: 'CSV' | 'XLSX') => ask(request, paths.profiles, olga, { selection: ['sam'] }, format);

  const lines = (await (await get('CSV')).text()).split('\r\n');
  expect(lines).toEqual(['\ufeffFirst name,Last name,E-mail,Job title,Company,Tickets', expect.stringContaining('Sam,Kilbride,'), '']);
  expect(lines[1]).toContain(',"Böhm, ""Söhne"" & <Co>",');

  const workbook = unzipSync(await (await get('XLSX')).body());
  expect(strFromU8(workbook['xl/worksheets/sheet1.xml']!).match(/<row /g)).toHaveLength(2);
  expect(strFromU8(workbook['xl/sharedStrings.xml']!)).toContain('Böhm, "Söhne" &amp; &lt;Co&gt;');
});

test('an archive has the pictures of the chosen speakers, by their names', async ({ backend, request }) => {
  const answer = await ask(request, paths.speakerPhotos, await tokenOf(backend, 'olga'), { selection: ['sam', 'anna'] });
  const files = unzipSync(await answer.body());
  expect(Object.keys(files)).toEqual(['Kilbride Sam.svg']);
  expect(strFromU8(files['Kilbride Sam.svg']!)).toContain('<svg');
});
