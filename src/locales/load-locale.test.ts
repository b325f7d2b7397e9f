import { formatDate } from '@angular/common';
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { clearTranslations } from '@angular/localize';
import { Locale } from '@core/locale/locale.api';
import { loadLocale } from './load-locale';

describe('loadLocale', () => {
  afterEach(() => {
    vi.restoreAllMocks();
    clearTranslations();
    $localize.locale = undefined;
  });

  it('translates texts and formats, and shows English silently where a text is missing', async () => {
    const warn = vi.spyOn(console, 'warn');
    await loadLocale(Locale.DE_DE);
    const name = 'Ada';
    expect($localize`:@@language.deu:German`).toBe('Deutsch');
    expect($localize`:@@test.missing:Hello ${name}:NAME:!`).toBe('Hello Ada!');
    expect(warn).not.toHaveBeenCalled();
    expect(formatDate(new Date(2026, 4, 1), 'd. MMMM', TestBed.inject(LOCALE_ID))).toBe('1. Mai');
    expect(document.documentElement.lang).toBe('de');
  });

  it('stays English for a locale without texts', async () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    await loadLocale(Locale.ZH_CN);
    expect($localize`:@@language.deu:German`).toBe('German');
    expect([TestBed.inject(LOCALE_ID), $localize.locale]).toEqual(['en-US', 'en-US']);
    expect(error).toHaveBeenCalledWith('app locale not supported:', Locale.ZH_CN);
  });
});
