import { Locale } from '@core/locale/locale.api';
import { emptyOrganizationJson, organizationFields, organizationSourceFields } from './organization-model';

describe('an organisation', () => {
  it('reads without anything', () => {
    const org = organizationFields(emptyOrganizationJson, 'expo');
    expect(org).toMatchObject({ orgId: 'expo', name: '', locales: [], primaryLocale: Locale.EN_US, isDefaultPhoto: true });
  });

  it('has sources for organisers only', () => {
    expect(organizationSourceFields({ orgId: 'expo', mtime: 1, name: 'Expo' }, 'expo')).toBeUndefined();
    const source = organizationSourceFields({ orgId: 'expo', mtime: 1, name: 'Expo', nameSource: { DE_DE: 'Messe' } }, 'expo');
    expect(source?.nameSource.getText(Locale.DE_DE)).toBe('Messe');
  });
});
