import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import type { AgencyEventJson } from '@repositories/agency-event/agency-event.api';
import { agencyEventDates, agencyEventFields, agencyEventProjection } from '@repositories/agency-event/agency-event-model';
import type { MediaGalleryJson } from '@repositories/media/media-gallery';
import { EventForm } from './event-form';

const english = (text: string) => TranslatedText.makeSingle(Locale.EN_US, text);
const galleryOf = (...urls: readonly string[]): MediaGalleryJson => ({
  config: { maxCount: 3, imageLimit: 3 },
  items: urls.map((url) => ({ galleryItemType: 'IMAGE', url })),
});

const official: Partial<AgencyEventJson> = {
  nameSource: { EN_US: 'Summit', DE_DE: 'Gipfel' },
  descriptionSource: { EN_US: 'By water' },
  textSource: { EN_US: '<p>Boats</p>' },
  urlSource: { EN_US: 'https://old.test' },
  locationSource: { EN_US: 'Quay 2' },
  ...{ banner: '/old.jpg', teaser: '/teaser.jpg', gallery: galleryOf('/a', '/b') },
  ...{ admins: ['olga'], agencyTags: ['fair', 'gone'], note: 'Permit', isPublic: true },
};
const submitted: Partial<AgencyEventJson> = {
  ...{ needsApproval: true, editor: 'olga', formMtime: 5, formBanner: '/new.jpg', formGallery: galleryOf('/b', '/c') },
  ...{ formText: { EN_US: '**Boats**' }, formDescription: {}, formUrl: { EN_US: 'https://new.test' } },
};

function event(changes: Partial<AgencyEventJson> = {}) {
  const json = { ...official, ...changes };
  const occurs = agencyEventDates({ occursBegin: 1_000, occursEnd: 2_000 });
  return { ...agencyEventProjection(json, 'summit'), ...agencyEventFields(json, 'summit'), occurs };
}

describe('EventForm', () => {
  let form: EventForm;
  beforeEach(() => (form = new EventForm()));
  const open = (changes?: Partial<AgencyEventJson>) => {
    form.show(event(changes));
    return form.group.controls;
  };

  it('sends what was changed, and nothing else', () => {
    const { official, common } = open();
    expect(form.changes('official')).toEqual({});
    official.patchValue({ text: english('Ships'), banner: {} });
    common.patchValue({ occurs: [], tags: new Set(['fair']), teaser: { id: 'upload', url: '/new' }, isPublic: false });
    expect(form.changes('official')).toEqual({
      ...{ text: { EN_US: 'Ships' }, textIsMarkdown: true, deleteBanner: true },
      ...{ occurs: [], agencyTags: ['fair'], teaser: 'upload', isPublic: false },
    });
  });

  it('makes nothing official of a submitted edit that is not approved, and all of one that is', () => {
    open(submitted);
    expect(form.changes('official')).toEqual({});
    expect(form.changes('submitted')).toEqual({
      ...{ text: { EN_US: '**Boats**' }, textIsMarkdown: true, url: { EN_US: 'https://new.test' }, moveBanner: true },
      gallery: [
        { action: 'KEEP_IMAGE', url: '/b', fileId: null },
        { action: 'KEEP_IMAGE', url: '/c', fileId: null },
      ],
    });
  });

  it('keeps what was typed in either version while the event changes', () => {
    const { official, submitted: edit, common } = open(submitted);
    official.patchValue({ name: form.value.official.name.withText(Locale.EN_US, 'Harbour Summit') });
    edit.patchValue({ text: english('**Ships**') });
    common.patchValue({ note: 'No permit' });
    open({ ...submitted, nameSource: { EN_US: 'Summit', DE_DE: 'Hafengipfel' }, locationSource: { EN_US: 'Quay 3' }, note: 'New permit' });
    expect(form.value.common.location.toJson()).toEqual({ EN_US: 'Quay 3' });
    expect(form.changes('official')).toEqual({ name: { EN_US: 'Harbour Summit', DE_DE: 'Hafengipfel' }, note: 'No permit' });
    expect(form.changes('submitted')).toMatchObject({ text: { EN_US: '**Ships**' }, note: 'No permit' });
  });

  it('leaves what was typed in the other version for the next save, and then has nothing more', () => {
    const { official, submitted: edit } = open(submitted);
    official.patchValue({ name: english('Harbour') });
    official.markAsDirty();
    edit.patchValue({ text: english('**Ships**') });
    edit.markAsDirty();
    expect(form.hasMoreThan('official')).toBe(true);
    form.settle('official');
    open({ ...submitted, nameSource: { EN_US: 'Harbour' } });
    expect([form.hasMoreThan('submitted'), form.changes('official')]).toEqual([false, {}]);
    expect(form.changes('submitted')).toMatchObject({ text: { EN_US: '**Ships**' } });
  });

  it('creates an event with all that was entered, once it has a title', () => {
    form = new EventForm('agnes');
    const { official, common } = form.group.controls;
    expect(form.group.valid).toBe(false);
    official.patchValue({ name: english(' Night Market '), banner: { id: 'upload', url: '/new' } });
    common.patchValue({ occurs: [TimedPeriod.fromDates(new Date(1), new Date(2))] });
    expect(form.group.valid).toBe(true);
    expect(form.creation()).toMatchObject({
      ...{ name: { EN_US: 'Night Market' }, occurs: [{ start: 1, end: 2 }], admins: ['agnes'], isPublic: false },
      ...{ textIsMarkdown: true, gallery: [], priority: 0, banner: 'upload', teaser: null },
    });
  });
});
