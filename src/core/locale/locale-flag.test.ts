import { TestBed } from '@angular/core/testing';
import { Locale } from './locale.api';
import { LocaleFlagService } from './locale-flag.service';

it('shows the flag of each country', () => {
  const flags = TestBed.inject(LocaleFlagService);
  expect(Locale.values.map((locale) => flags.get(locale)).join(' ')).toBe('🇺🇸 🇩🇪 🇫🇷 🇪🇸 🇵🇹 🇨🇳 🇺🇦 🇪🇬 🇷🇺 🇮🇷');
});
