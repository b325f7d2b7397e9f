/*
 * Checks how the JSON of an event becomes the model, once as participants get it and once as
 * organisers do, with translations. Small helpers fill in the required fields, so each test states
 * only the JSON it is about. One sample is read in both forms to show where they differ. The other
 * tests cover defaults, names that are not known, opening dates and the filters of the programme.
 */
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { MimeType } from '@core/values/mime-type';
import { Course } from './course';
import { HandoutVisibility, SpeakerSortOrder } from './lecture-config';
import { PageOrgMenuItemRef, SimpleOrgMenuItemRef } from './org-menu-item-ref';
import { OrgMenuState } from './org-menu-state';
import { emptyOrganizationJson, readOrganization, readOrganizationSource } from './organization-model';
import type { OrganizationJson } from './organization.api';
import { ProgramDisplay } from './program-display';

const read = (json: Partial<OrganizationJson>) => readOrganization({ orgId: 'expo', mtime: 1, ...json }, 'expo');
/**
 * The empty `nameSource` makes this JSON for organisers, which the `!` relies on; a test can
 * replace it, as it is spread before `json`.
 */
const readSource = (json: Partial<OrganizationJson>) =>
  readOrganizationSource({ orgId: 'expo', mtime: 1, nameSource: {}, ...json }, 'expo')!;

describe('an organisation', () => {
  it('has a default for everything', () => {
    const org = readOrganization(emptyOrganizationJson, 'expo');
    // `toMatchObject` checks the listed fields only. The list view comes from the JSON that
    // `lectureConfig` reads when there is none for lectures, while the 5 minutes and `autoConfirm`
    // are defaults of single fields.
    expect(org).toMatchObject({
      orgId: 'expo',
      name: '',
      isDefaultPhoto: true,
      isVendorEnabled: false,
      primaryLocale: Locale.EN_US,
      lectures: {
        isEnabled: false,
        phoneUnconference: { isEnabled: false },
        speakerSortOrder: SpeakerSortOrder.ALPHABETIC,
        handoutVisibility: HandoutVisibility.ON_START,
        programDisplay: [ProgramDisplay.LIST_VIEW],
      },
      filterConfig: { lecture: { tag: { initial: [], required: [], selectable: [] }, quick: { buttons: [] } } },
      eventBoothConfig: { eventType: 'EventType.BOOTH', duration: 5, pad: 0, autoConfirm: true, question: '', isAnswerRequired: false },
      createVendorForm: { header: undefined, teaserImageName: 'Teaser image' },
    });
    expect([org.occurs.isEmpty(), org.onboardForm.forms, org.pageMenu.menu]).toEqual([true, [], []]);
    expect(org.createVendorForm.teaserImageDescription.html).toContain('lead banner');
    // The same absent field reads as false for participants but as true for organisers, since
    // `isAnswerRequired` has a separate source reader.
    expect(readOrganizationSource(emptyOrganizationJson, 'expo')?.eventBoothConfig.isAnswerRequired).toBe(true);
  });

  // Shared by the next two tests. It has no `nameSource`, yet a few nested texts bring their
  // translations along.
  const forAll: Partial<OrganizationJson> = {
    name: 'Messe',
    locales: ['DE_DE', 'EN_US'],
    course: 'HYBRID',
    photo: 'https://pictures.test/expo.jpg',
    occurs: [{ start: 0, end: 3_600_000 }],
    tickets: ['day', 'week'],
    ticketLabels: { day: 'Tagesticket' },
    tagSelect: [{ type: 'MULTI', title: 'Topics', tags: ['rail'] }],
    customFields: [{ type: 'BookingCheckboxField', customId: 'lunch', label: 'Lunch', default: false }],
    mapConfig: { availability: 'ENABLED', initialLayerId: 'hall' },
    pageMenu: { menu: [{ id: 'abc', label: 'Anreise', labelSource: { EN_US: 'Directions' }, singlePageType: 'MAP', pages: ['p'] }] },
    lectureParts: { deckTitle: 'Folien', deckTitleSource: { EN_US: 'Slides' }, deckMimeTypes: ['PDF', 'PPTX'] },
    products: { catalogs: [{ catalogId: 'bikes', name: 'Räder' }] },
  };

  it('reads for participants', () => {
    // Without `nameSource` there is no form for organisers, so the result is undefined rather than
    // a model with empty translations.
    expect(readOrganizationSource({ orgId: 'expo', mtime: 1, ...forAll }, 'expo')).toBeUndefined();
    const org = read(forAll);
    // The primary locale expected is the first of `locales`.
    expect(org).toMatchObject({ name: 'Messe', primaryLocale: Locale.DE_DE, course: Course.HYBRID, isDefaultPhoto: false });
    // A ticket without a label gives undefined; the map does not fall back to the ticket's own
    // name.
    expect([org.tickets.toArray(), org.ticketLabels.get('day'), org.ticketLabels.get('week')]).toEqual([
      ['day', 'week'],
      'Tagesticket',
      undefined,
    ]);
    expect([org.occurs.end, org.tagSelect[0]?.tags, org.customFields.fields.length]).toEqual([new Date(3_600_000), ['rail'], 1]);
    // Ids from the JSON are prefixed with that of the event, so `hall` becomes `expo-hall`.
    expect([`${org.mapConfig.initialLayerId}`, `${org.products.catalogs[0]?.orgCatalogId}`]).toEqual(['expo-hall', 'expo-bikes']);
    expect(org.pageMenu.getById('abc')).toMatchObject({ label: 'Anreise', singlePageType: 'PageType.MAP', orgId: 'expo' });
    // What only organisers get stays undefined here instead of taking a default.
    expect([org.nameSource, org.branding, org.createVendorForm.isEnabled]).toEqual([undefined, undefined, undefined]);
    // Translations are dropped only when the JSON lacks them. Here they are present, so
    // participants get them too, and the `?.` is for the usual case.
    expect(org.lectureParts.deckTitleSource?.getText(Locale.EN_US)).toBe('Slides');
  });

  it('reads for organisers with the source of every text', () => {
    const org = readSource({
      ...forAll,
      nameSource: { DE_DE: 'Messe', EN_US: 'Fair' },
      ticketLabelsSource: { day: { EN_US: 'Day ticket' } },
      createVendorForm: { isEnabled: true, galleryConfig: { maxCount: 3 } },
    });
    // For organisers, absent translations read as an empty text, not as undefined, so the sources
    // need no `?.` here.
    expect([org.name, org.nameSource.getText(Locale.EN_US), org.descriptionSource.isEmpty()]).toEqual(['Messe', 'Fair', true]);
    expect(org.ticketLabelsSource.get('day')?.getText(Locale.EN_US)).toBe('Day ticket');
    expect(org.lectureParts.deckTitleSource.getText(Locale.EN_US)).toBe('Slides');
    expect(org.lectureParts.filesTitleSource.isEmpty()).toBe(true);
    // The translated labels of the menu are reached through `pageMenuSource`, where each item has
    // its `labelSource`.
    expect(org.pageMenuSource.menu[0]?.labelSource.getText(Locale.EN_US)).toBe('Directions');
    // The gallery's `orgId` is not in its JSON; reading adds it.
    expect(org.createVendorForm).toMatchObject({ isEnabled: true, galleryConfig: { maxCount: 3, orgId: 'expo' } });
  });

  it('keeps what it knows of lists with something newer in them', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    // The casts let in names that the types do not have, as a newer backend might send them.
    const org = read({
      lectures: { programDisplay: undefined, speakerSortOrder: 'BY_RANK' as 'MANUAL' },
      lectureParts: { deckMimeTypes: ['PDF', 'HOLOGRAM' as 'PDF', 'PPTX'] },
      homeConfig: [{ orgHomeItemType: 'HOLOGRAM' }, { orgHomeItemType: 'AGENDA' }],
      menuConfig: {
        initial: { orgMenu: 'HOLOGRAM' },
        order: [{ orgMenu: 'HOLOGRAM' }, { orgMenu: 'MAP' }, { orgMenu: 'VENDORS' }],
        items: [
          { ref: { orgMenu: 'HOLOGRAM' }, isHidden: true },
          { ref: { orgMenu: 'INFO', pageMenuId: 'abc' }, isHidden: true, color: '' },
        ],
      },
    });
    // Because `lectures` is present, its replacement for missing JSON is not used, and the
    // undefined list reads as empty instead of as the list view. The unknown sort order takes its
    // fallback.
    expect([org.lectures.programDisplay, org.lectures.speakerSortOrder]).toEqual([[], SpeakerSortOrder.ALPHABETIC]);
    // `oneOf` has no fallback for these types, so the unknown one reads as undefined and the list
    // drops it while keeping the order of the others.
    expect(org.lectureParts.deckMimeTypes).toEqual([MimeType.PDF, MimeType.PPTX]);
    expect(org.homeConfig).toEqual([{ orgHomeItemType: 'OrgHomeItemType.AGENDA' }]);
    // Of the three tabs only the map remains: the first is unknown, and `VENDORS` lacks its role.
    expect([org.menuConfig.initial, org.menuConfig.order]).toEqual([undefined, [SimpleOrgMenuItemRef.make(OrgMenuState.MAP)]]);
    // An item without a readable reference is dropped along with its settings. In the other, the
    // empty colour becomes undefined and the absent flag false.
    expect(org.menuConfig.items).toEqual([
      { ref: PageOrgMenuItemRef.make('abc'), isHidden: true, color: undefined, isOrgAnonBlocked: false },
    ]);
    expect(error).toHaveBeenCalledTimes(2);
  });

  // The first participant qualifies twice, by ticket from 5 January and by category from 8
  // January, and the earlier day wins. Midnight in New York is 05:00 UTC in January. With no
  // match, the general opening remains, which is a moment and not a day.
  it.each([
    ['with an early ticket', ['visitor', 'vip'], 'press', '2026-01-05T05:00Z'],
    ['in an early category', ['visitor'], 'press', '2026-01-08T05:00Z'],
    ['without either', [], undefined, '2026-01-10T12:00Z'],
  ])('lets participants in from the opening, by the clock of the event: %s', (_, tickets, category, opening) => {
    const { openingDate } = read({
      openingDate: {
        general: Date.parse('2026-01-10T12:00Z'),
        early: [
          { ticket: 'vip', day: [2026, 'JAN', 5] },
          { category: 'press', day: [2026, 'JAN', 8] },
        ],
      },
    });
    expect(openingDate.earliest({ tickets, category }, 'America/New_York')).toEqual(new Date(opening));
  });

  it('offers all tags as filters until some are selected', () => {
    const filters = (selectable: string[]) => read({ filterConfig: { lecture: { tag: { selectable } } } }).filterConfig.lecture.tag;
    // An empty selection offers every tag. Once `bus` alone is selected, `rail` is no longer
    // offered.
    expect([filters([]).isSelectable('rail'), filters(['bus']).isSelectable('rail'), filters(['rail']).isSelectable('rail')]).toEqual([
      true,
      false,
      true,
    ]);
  });
});
