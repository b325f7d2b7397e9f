import { Locale } from './locale.api';
import { chooseLocale, readStoredLocale, storeLocale } from './locale-info';

describe('locale of the start', () => {
  afterEach(() => {
    vi.restoreAllMocks();
    localStorage.clear();
  });

  it.each<[string, Locale | undefined]>([
    ['#/onboard/login?locale=de_de', Locale.DE_DE],
    ['#/org/123?tab=x&locale=PT_PT&y=1', Locale.PT_PT],
    ['#/hyperlink/fr_fr/token', Locale.FR_FR],
    ['#/onboard/login', undefined],
    ['#/onboard/login?locale=xx_xx', undefined],
    ['#/settings?locale=de_de', undefined],
    ['', undefined],
  ])('%s asks for %s', (hash, locale) => {
    expect(chooseLocale(undefined, hash)).toEqual({ locale: locale ?? Locale.EN_US, isForced: !!locale, isDefault: !locale });
  });

  it('prefers what the user has chosen to the address, also where only its query keeps that', () => {
    const start = (query: string) => chooseLocale(readStoredLocale(), '#/hyperlink/fr_fr/token', query);
    expect(start('?locale=ES_ES')).toEqual({ locale: Locale.ES_ES, isForced: false, isDefault: false });
    storeLocale(Locale.DE_DE);
    expect(start('?locale=ES_ES')).toEqual({ locale: Locale.DE_DE, isForced: false, isDefault: false });
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    storeLocale(Locale.ES_ES);
    expect(start('?locale=ES_ES').locale).toBe(Locale.ES_ES);
  });

  it('reports a stored name that is no locale and leaves it in place', () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    localStorage.setItem('Mivora-locale', 'XX');
    expect(readStoredLocale()).toBeUndefined();
    expect(error).toHaveBeenCalledWith(expect.any(String), expect.stringContaining('XX is not a name of Locale'));
    expect(localStorage.getItem('Mivora-locale')).toBe('XX');
  });
});
