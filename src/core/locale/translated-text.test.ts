import { Locale } from './locale.api';
import { TranslatedText, type TranslatedTextJson } from './translated-text.api';

const { EN_US, DE_DE, FR_FR } = Locale;

describe('TranslatedText', () => {
  it.each<[string, TranslatedTextJson, readonly Locale[], string]>([
    ['their own language', { FR_FR: 'salut', DE_DE: 'hallo', EN_US: 'hello' }, [EN_US, DE_DE], 'hallo'],
    ['the main language without theirs', { FR_FR: 'salut', EN_US: 'hello' }, [EN_US, DE_DE], 'hello'],
    ['the main language, as theirs is none of the event', { DE_DE: 'hallo', FR_FR: 'salut', EN_US: 'hello' }, [EN_US, FR_FR], 'hello'],
    ['another language of the event', { DE_DE: 'hallo', ES_ES: 'hola', FR_FR: 'salut' }, [EN_US, FR_FR], 'salut'],
    ['their own language before others that are none of the event', { ES_ES: 'hola', DE_DE: 'hallo' }, [EN_US, FR_FR], 'hallo'],
    ['what there is', { DE_DE: '', ES_ES: 'hola' }, [EN_US, FR_FR], 'hola'],
    ['nothing where there is none', {}, [EN_US, FR_FR], ''],
  ])('gives readers of German %s', (_, json, locales, text) => {
    expect(TranslatedText.fromJson(json).forReader(DE_DE, locales)).toBe(text);
  });

  it.each<[string, TranslatedText, TranslatedTextJson]>([
    ['keeps the place of a changed text', both().withText(EN_US, 'bye'), { EN_US: 'bye', DE_DE: ' ' }],
    ['removes an emptied text', both().withText(EN_US, ''), { DE_DE: ' ' }],
    ['trims and drops blank texts', both().trim(), { EN_US: 'hello' }],
  ])('%s', (_, changed, json) => {
    expect(JSON.stringify(changed.toJson())).toBe(JSON.stringify(json));
  });

  it('keeps an empty entry, but does not send it', () => {
    const text = TranslatedText.fromJson({ DE_DE: '' });
    expect([text.has(DE_DE), text.isEmpty(), text.toJson()]).toEqual([true, false, {}]);
  });

  it('equals a text with the same entries only', () => {
    const english = TranslatedText.makeSingle(EN_US, ' hello ');
    expect(both().equals(TranslatedText.fromJson({ DE_DE: ' ', EN_US: ' hello ' }))).toBe(true);
    expect(both().equals(english)).toBe(false);
    expect(english.equals(both())).toBe(false);
  });
});

function both(): TranslatedText {
  return TranslatedText.fromJson({ EN_US: ' hello ', DE_DE: ' ' });
}
