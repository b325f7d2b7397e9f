import { stringEnum } from './string-enum';

const Locale = stringEnum('Locale', ['EN_US', 'DE_DE']);
const LogLevel = stringEnum('LogLevel', ['DEBUG', 'DEFAULT'], 'DEFAULT');

describe('stringEnum', () => {
  it('turns names into values and back', () => {
    expect(Locale.values).toEqual(['Locale.EN_US', 'Locale.DE_DE']);
    expect(Locale.getValue('DE_DE')).toBe(Locale.DE_DE);
    expect(Locale.getName('Locale.DE_DE')).toBe('DE_DE');
    expect(Locale.fromJson(Locale.toJson(Locale.EN_US))).toBe(Locale.EN_US);
  });

  it.each(['Locale.DE_DE', 'de_de', 'toString', ''])('refuses the unknown name "%s"', (name) => {
    expect(() => Locale.getValue(name)).toThrow('is not a name of Locale');
    expect(Locale.getValueOrUndefined(name)).toBeUndefined();
    expect(Locale.getValueOr(name, 'fallback')).toBe('fallback');
  });

  it('reads an unknown name from JSON as the default, where there is one', () => {
    expect(LogLevel.fromJson('TRACE')).toBe(LogLevel.DEFAULT);
    expect(() => Locale.fromJson('FR_FR')).toThrow('FR_FR is not a name of Locale');
  });

  it('reads a whole value from JSON as well as a name, but not that of another enumeration', () => {
    expect(LogLevel.fromJson('LogLevel.DEBUG')).toBe(LogLevel.DEBUG);
    expect(LogLevel.fromJson('Locale.DEBUG')).toBe(LogLevel.DEFAULT);
  });

  it('keeps an absent value absent', () => {
    expect(LogLevel.fromOptionalJson(null)).toBeUndefined();
    expect(LogLevel.fromOptionalJson('DEBUG')).toBe(LogLevel.DEBUG);
    expect(LogLevel.toOptionalJson(undefined)).toBeUndefined();
  });
});
