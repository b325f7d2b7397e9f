/*
 * Exercises an event's form in its two versions, the official one and the one submitted for
 * approval. Each case feeds an event in through open() or follow(), types with patchValue and
 * compares what would be sent to the backend. Calling open() again on the same form stands for an
 * event that changes in the store while somebody is typing.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TimedPeriod } from '@core/time/period.api';
import type { AgencyEventChanges, AgencyEventJson } from '@repositories/agency-event/agency-event.api';
import { agencyEventDates, agencyEventProjection, readAgencyEvent } from '@repositories/agency-event/agency-event-model';
import type { MediaGalleryJson } from '@repositories/media/media-gallery';
import { of } from 'rxjs';
import { FormVersions } from '../../../card/form-versions';
import { eventCreation, eventFields, type EventRecord, newEvent, withEventProposal } from './event-fields';

const english = (text: string) => TranslatedText.makeSingle(Locale.EN_US, text);
const galleryOf = (...urls: readonly string[]): MediaGalleryJson => ({
  config: { maxCount: 3, imageLimit: 3 },
  items: urls.map((url) => ({ galleryItemType: 'IMAGE', url })),
});

/**
 * The state against which changes are measured. Its two gallery images overlap with the submitted
 * ones in /b only.
 */
const official: Partial<AgencyEventJson> = {
  nameSource: { EN_US: 'Summit', DE_DE: 'Gipfel' },
  descriptionSource: { EN_US: 'By water' },
  textSource: { EN_US: '<p>Boats</p>' },
  urlSource: { EN_US: 'https://old.test' },
  locationSource: { EN_US: 'Quay 2' },
  ...{ banner: '/old.jpg', teaser: '/teaser.jpg', gallery: galleryOf('/a', '/b') },
  ...{ admins: ['olga'], agencyTags: ['fair', 'gone'], note: 'Permit', isPublic: true },
};
/**
 * The empty formDescription proposes nothing: no description turns up among the changes expected
 * of this version.
 */
const submitted: Partial<AgencyEventJson> = {
  ...{ needsApproval: true, editor: 'olga', formMtime: 5, formBanner: '/new.jpg', formGallery: galleryOf('/b', '/c') },
  ...{ formText: { EN_US: '**Boats**' }, formDescription: {}, formUrl: { EN_US: 'https://new.test' } },
};

describe('the form of an agency’s event', () => {
  let versions: FormVersions<EventRecord, AgencyEventChanges, typeof eventFields>;
  let form: typeof versions.official;
  beforeEach(() => {
    versions = new FormVersions<EventRecord, AgencyEventChanges, typeof eventFields>(eventFields);
    form = versions.official;
  });
  // A proposal is handed over only for an event that needs approval. Without one, the official
  // version is the only one with content of its own.
  const follow = (event: EventRecord['event']) => {
    const agency = { agencyTagLabels: new Map<string, string>() };
    const proposal = { record: { agency, event: withEventProposal(event) }, time: new Date(0) };
    versions.follow({ agency, event }, event.needsApproval ? proposal : undefined);
  };
  const open = (changes: Partial<AgencyEventJson> = {}) => {
    const json = { ...official, ...changes };
    // Spread last below, so these dates win over any in the two readings before them. They are the
    // same at each call, which keeps occurs out of the changes after reopening.
    const occurs = agencyEventDates({ occursBegin: 1_000, occursEnd: 2_000 });
    follow({ ...agencyEventProjection(json, 'summit'), ...readAgencyEvent(json, 'summit'), occurs });
    // The group of the version on show: the submitted one after open(submitted), otherwise the
    // official one.
    return versions.group;
  };

  it('sends what was changed, and nothing else', () => {
    const group = open();
    expect(form.changes()).toEqual({});
    group.patchValue({ text: english('Ships'), banner: {}, occurs: [], tags: new Set(['fair']) });
    // An uploaded image is sent by its id alone, so this becomes teaser: 'upload'. The banner
    // emptied above has no id to send and becomes deleteBanner: true.
    group.patchValue({ teaser: { id: 'upload', url: '/new' }, isPublic: false });
    expect(form.changes()).toEqual({
      ...{ text: { EN_US: 'Ships' }, textIsMarkdown: true, deleteBanner: true },
      ...{ occurs: [], agencyTags: ['fair'], teaser: 'upload', isPublic: false },
    });
  });

  it('makes nothing official of a submitted edit that is not approved, and all of one that is', () => {
    open(submitted);
    expect(form.changes()).toEqual({});
    // Given the official form, the submitted version is measured against it. Stored /a, /b against
    // proposed /b, /c yields entries for /b and /c, and /a is not listed. The banner is already
    // uploaded, so moveBanner replaces an upload id.
    expect(versions.form().changes(form)).toEqual({
      ...{ text: { EN_US: '**Boats**' }, textIsMarkdown: true, url: { EN_US: 'https://new.test' }, moveBanner: true },
      gallery: [
        { action: 'KEEP_IMAGE', url: '/b', fileId: null },
        { action: 'KEEP_IMAGE', url: '/c', fileId: null },
      ],
    });
  });

  it('keeps what was typed in either version while the event changes', () => {
    open(submitted);
    // Only the English name is typed; German keeps its stored text, so that the next open() can
    // still change it.
    form.group.patchValue({ name: form.values.name.withText(Locale.EN_US, 'Harbour Summit'), note: 'No permit' });
    versions.group.patchValue({ text: english('**Ships**') });
    open({ ...submitted, nameSource: { EN_US: 'Summit', DE_DE: 'Hafengipfel' }, locationSource: { EN_US: 'Quay 3' }, note: 'New permit' });
    expect(form.values.location.toJson()).toEqual({ EN_US: 'Quay 3' });
    // The note typed in the official form counts here too, and it wins over the newly stored 'New
    // permit'.
    expect(versions.form().changes(form)).toMatchObject({ text: { EN_US: '**Ships**' }, note: 'No permit' });
    versions.show(false);
    // Names merge by language: the typed English 'Harbour Summit' stays, while German follows the
    // store from 'Gipfel' to 'Hafengipfel'.
    expect(form.changes()).toEqual({ name: { EN_US: 'Harbour Summit', DE_DE: 'Hafengipfel' }, note: 'No permit' });
  });

  it('leaves what was typed in the other version for the next save, and then has nothing more', () => {
    open(submitted).patchValue({ text: english('**Ships**') });
    versions.show(false);
    form.group.patchValue({ name: english('Harbour') });
    // Saves the version on show, here the official one. The submitted text stays unsaved, so
    // versions as a whole remain dirty.
    versions.save(() => of(undefined)).subscribe();
    expect([form.group.dirty, versions.isDirty]).toEqual([false, true]);
    // The typed name had English only, so the stored one must lose its German text as well for the
    // two to be equal.
    open({ ...submitted, nameSource: { EN_US: 'Harbour' } });
    expect(form.changes()).toEqual({});
    versions.show(true);
    expect(versions.form().changes(form)).toMatchObject({ text: { EN_US: '**Ships**' } });
  });

  it('creates an event with all that was entered, once it has a title', () => {
    // Nothing is stored for a new event, so all() is read below instead of changes().
    follow(newEvent('agnes'));
    expect(form.group.valid).toBe(false);
    form.group.patchValue({
      ...{ name: english(' Night Market '), banner: { id: 'upload', url: '/new' } },
      occurs: [TimedPeriod.fromDates(new Date(1), new Date(2))],
    });
    expect(form.group.valid).toBe(true);
    expect(eventCreation(form.all())).toMatchObject({
      ...{ name: { EN_US: 'Night Market' }, occurs: [{ start: 1, end: 2 }], admins: ['agnes'], isPublic: false },
      ...{ textIsMarkdown: true, gallery: [], priority: 0, banner: 'upload', teaser: null },
    });
    // Taking back the upload gives null and not deleteBanner, as a new event has no stored banner
    // to delete.
    form.group.patchValue({ banner: {} });
    expect(eventCreation(form.all())).toMatchObject({ banner: null, teaser: null });
  });
});
