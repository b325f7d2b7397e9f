/*
 * Checks which hints allHints and fittingHints offer for typed text, a chosen list and hints
 * already picked, and then what criteriaOf makes of the picked ones. hints() puts an event through
 * OrganizationService, so the functions get a model with its real maps and forms. Each test calls
 * it for itself, since it configures TestBed.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { allHints, criteriaOf, fittingHints, type SearchHint } from './search-hints';

const keywords = (target: 'SKILLS' | 'SEEKING' | 'BOTH', ...names: readonly string[]) =>
  ({ kind: 'OnboardFormMultiKeyword', target, keywords: names }) as const;

/**
 * 'unnamed' has no label, 'secret' belongs to a private question and 'unasked' to no question, so
 * none of the three may come out as a hint.
 */
function hints(): readonly SearchHint[] {
  TestBed.configureTestingModule({ providers: provideStoreWith() });
  const [organization] = TestBed.inject(OrganizationService).put(
    '',
    [
      {
        orgId: 'expo',
        mtime: 1,
        categories: ['town', 'unnamed'],
        categoryLabels: { town: 'Town' },
        keywordLabels: { kerb: 'Kerb management', bikes: 'Cargo bikes', funds: 'Funding', secret: 'Secret', unasked: 'Unasked' },
        geoLabels: { north: 'North Sea' },
        onboardForm: [
          keywords('SKILLS', 'kerb', 'unnamed'),
          keywords('SEEKING', 'funds'),
          keywords('BOTH', 'bikes'),
          { ...keywords('BOTH', 'secret'), isPrivate: true },
        ],
      },
    ],
    {},
  );
  return allHints(organization!, 'en');
}

const { ALL, BEST_MATCHES } = ParticipantListFilter;

// Countries need two letters: 'n' finds Town, Kerb management, Funding and North Sea but no
// country, while 'norw' reaches Norway.
it.each([
  ['', ALL, ['town', 'OFFERS kerb', 'OFFERS bikes', 'SEEKS funds', 'SEEKS bikes', 'north']],
  ['', BEST_MATCHES, ['OFFERS kerb', 'OFFERS bikes', 'SEEKS funds', 'SEEKS bikes']],
  ['n', ALL, ['town', 'OFFERS kerb', 'SEEKS funds', 'north']],
  ['norw', ALL, ['NO']],
  ['BIKES cargo', ALL, ['OFFERS bikes', 'SEEKS bikes']],
])('what the event asks participants can be searched for: "%s" in %s', (text, filter, expected) => {
  const shown = fittingHints(hints(), { text, filter, hints: [] });
  expect(shown.map(({ kind, key }) => (kind === 'OFFERS' || kind === 'SEEKS' ? `${kind} ${key}` : key))).toEqual(expected);
});

it('a picked hint is not offered again, and searches from the side of the user', () => {
  const all = hints();
  const picked = all.filter(({ id }) => ['CATEGORY town', 'OFFERS kerb', 'SEEKS funds', 'COUNTRY NO', 'REGION north'].includes(id));
  // 'kerb' is asked for SKILLS only, so it has no SEEKS twin that could still be offered once
  // OFFERS kerb is picked.
  expect(fittingHints(all, { text: 'kerb', filter: ALL, hints: picked })).toEqual([]);
  expect(criteriaOf(picked)).toEqual({
    categories: ['town'],
    seeking: ['kerb'],
    skills: ['funds'],
    geo: { countries: ['NO'], regions: ['north'] },
  });
});
