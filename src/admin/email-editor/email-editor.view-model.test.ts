/*
 * Tests the view model with its real form and repositories; only the HTTP service is replaced. The
 * fake answers reads at once from one stored template, but holds back each preview until the test
 * replies, so that replies can come late or out of order. Time is faked as well, because previews
 * are throttled: a test advances the clock to load the template, then edits, and looks at the
 * requests or at the latest view.
 */
import { TestBed } from '@angular/core/testing';
import { AgencyEmailId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { outcomeError } from '@core/view-model/user-action';
import { agencyApi } from '@repositories/agency/agency.api';
import { agencyEmailTemplateApi, EmailTargetGroup, orgEmailApi } from '@repositories/email-template/email-template.api';
import type { EmailTemplateContent } from '@repositories/email-template/email-template.service';
import { organizationApi } from '@repositories/organization/organization.api';
import { lastValueFrom, of, Subject } from 'rxjs';
import { type EmailEditorView, EmailEditorViewModel } from './email-editor.view-model';

type Request = Record<string, unknown>;

const agency = { agencyId: 'townway', mtime: 1, name: 'Townway', locales: ['DE_DE', 'EN_US'] };
const template = {
  ...{ emailId: 'a', mtime: 1, name: 'Welcome', targetGroup: 'ORG', emailSendPolicy: 'WEEKLY' },
  ...{ subjectLine: '', fromDisplayName: '', isError: false, sentAt: null },
  ...{ subjectLineSource: { DE_DE: 'Hallo' }, fromDisplayNameSource: {}, sections: [] },
};
/**
 * The stored template as the form holds it. Patching the form with it changes no value, which
 * shows what happens when an edit leaves everything the same.
 */
const content: EmailTemplateContent = {
  name: 'Welcome',
  targetGroup: EmailTargetGroup.ORG,
  emailSendPolicy: 'WEEKLY',
  subjectLine: TranslatedText.makeSingle(Locale.DE_DE, 'Hallo'),
  fromDisplayName: TranslatedText.makeEmpty(),
  sections: [],
};
const emptySection = { sectionType: 'PlainTextEmailSection', mjml: '', body: {}, button: {} };
const withSubject = (text: string) => ({ ...content, subjectLine: TranslatedText.makeSingle(Locale.DE_DE, text) });

function setUp({ isReadable = true, event }: { readonly isReadable?: boolean; readonly event?: object } = {}) {
  let stored: object = template;
  const previews: { readonly subject: unknown; readonly orgId: unknown; readonly reply: Subject<object> }[] = [];
  const sent: { readonly url: string; readonly request: Request }[] = [];
  const post = ({ url }: { readonly url: string }, request: Request) => {
    if (url === orgEmailApi.preview.url) {
      // Each preview gets a subject of its own, so a test can answer the second request before the
      // first, or not at all.
      const reply = new Subject<object>();
      previews.push({ subject: (request['subjectLine'] as Request)['DE_DE'], orgId: request['orgId'], reply });
      return reply;
    }
    // Previews have returned above and are not recorded here, so after a save the last entry is
    // the update.
    sent.push({ url, request });
    if (url === agencyApi.read.url) return of({ success: true, agencyById: { townway: { success: true, model: agency } } });
    if (url === organizationApi.read.url) return of(event ? { success: true, organizationById: { expo: event } } : { success: false });
    if (url === agencyEmailTemplateApi.read.url)
      return of(
        isReadable
          ? { success: true, customEmailById: { a: { success: true, model: stored } } }
          : { success: false, message: 'No connection' },
      );
    // Whatever is left, updates among them, is refused. A save therefore never alters the stored
    // template; only colleagueSaves does.
    return of({ success: false, reason: 'ReasonEnum.FORBIDDEN' });
  };
  TestBed.configureTestingModule({
    providers: [provideStoreWith(), { provide: HttpApiCallService, useValue: { post } }, EmailEditorViewModel],
  });
  const viewModel = TestBed.inject(EmailEditorViewModel);
  viewModel.params.set({ domain: { agencyId: 'townway' }, id: AgencyEmailId.make('townway', 'a'), orgId: event && 'expo' });
  let view!: EmailEditorView;
  viewModel.view.subscribe((it) => (view = it));
  // Leaves the sections out of the patch, so an edit touches only the other fields, whatever list
  // is passed.
  const edit = ({ sections: _, ...next }: EmailTemplateContent) => viewModel.form.group.patchValue(next);
  // Throws the kind of absence, so that a test which expected a loaded view fails with the reason,
  // and the callers get the narrowed type.
  const shown = () => {
    if (view.absence) throw new Error(view.absence);
    return view;
  };
  // Builds on what is stored, so the changes of several calls add up.
  const colleagueSaves = (changes: object) => (stored = { ...stored, mtime: 2, ...changes });
  return { viewModel, previews, sent, edit, shown, colleagueSaves, view: () => view };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('asks for a preview at once, then at most twice a second for the newest text, and shows only the newest', async () => {
  const { previews, edit, shown } = setUp();
  await vi.advanceTimersByTimeAsync(500);
  // These edits fall into the interval that the first request has opened. Nothing is sent until it
  // ends, and then only the last text: H and Ha are never asked for.
  for (const text of ['H', 'Ha', 'Hal']) edit(withSubject(text));
  expect(previews.map(({ subject }) => subject)).toEqual(['Hallo']);
  await vi.advanceTimersByTimeAsync(500);
  expect(previews.map(({ subject }) => subject)).toEqual(['Hallo', 'Hal']);

  // The second request has replaced the first, whose late reply must not show: the preview is
  // still in progress and has nothing rendered.
  previews[0]!.reply.next({ success: true, html: 'H' });
  expect(shown().preview).toEqual({ inProgress: true });
  previews[1]!.reply.next({ success: true, html: 'Hal' });
  expect(shown().preview).toMatchObject({ inProgress: false, rendered: { html: 'Hal' } });
});

it('asks for no preview when only the name of the template has changed', async () => {
  const { previews, edit } = setUp();
  await vi.advanceTimersByTimeAsync(500);
  // The form emits even when the patched values are equal, so it is the comparison of drafts that
  // prevents a request here.
  edit(content);
  edit({ ...content, name: 'Hello', sections: [...content.sections] });
  await vi.advanceTimersByTimeAsync(1000);
  expect(previews).toHaveLength(1);
});

it('keeps the preview when a later one fails, says why, and asks again', async () => {
  const { viewModel, previews, edit, shown } = setUp();
  await vi.advanceTimersByTimeAsync(500);
  edit(content);
  previews[0]!.reply.next({ success: true, html: 'old' });
  // The language is part of the draft, so choosing another one asks for a second preview once the
  // interval is over.
  viewModel.handle({ type: 'SELECT_LOCALE', locale: Locale.DE_DE });
  await vi.advanceTimersByTimeAsync(500);
  previews[1]!.reply.next({ success: false, message: 'No connection' });
  expect(shown()).toMatchObject({
    locale: Locale.DE_DE,
    preview: { inProgress: false, error: 'No connection', rendered: { html: 'old' } },
  });

  // A retry joins in behind the throttle, so the third request is there without any time passing.
  viewModel.handle({ type: 'RETRY_PREVIEW' });
  previews[2]!.reply.next({ success: true, html: 'new' });
  expect(shown().preview).toEqual({ inProgress: false, error: undefined, rendered: { success: true, html: 'new' } });
});

it.each([
  [
    'the event from which the user comes',
    'expo',
    { success: true, model: { orgId: 'expo', mtime: 1, name: 'Sample Expo', nameSource: {} } },
    'Sample Expo',
  ],
  ['no event if the user does not organise that one', null, { success: false, reason: 'FORBIDDEN' }, undefined],
])('previews e-mails with the branding of %s, and names it', async (_, orgId, event, look) => {
  const { previews, edit, shown } = setUp({ event });
  await vi.advanceTimersByTimeAsync(500);
  edit(content);
  // Matching an array also checks its length, so there is exactly one preview. Without an event
  // that the user organises, orgId is sent as null and not left out.
  expect(previews).toMatchObject([{ orgId }]);
  expect(shown().look).toBe(look);
});

it('shows nothing to edit or save when the template could not be read', async () => {
  const { view } = setUp({ isReadable: false });
  await vi.advanceTimersByTimeAsync(60_000);
  // Equality, not a partial match: the view has the absence alone, with no language or preview
  // beside it, even after a minute.
  expect(view()).toEqual({ absence: 'FAILED' });
});

it('saves only what was changed, beside what a colleague has saved meanwhile, and says why it was refused', async () => {
  const { viewModel, sent, shown, colleagueSaves } = setUp();
  const section = (sectionId: string, title: string) => ({ sectionId, title: { DE_DE: title }, ...emptySection });
  const saved = (change: object) => ({ url: agencyEmailTemplateApi.update.url, request: { agencyId: 'townway', emailId: 'a', ...change } });
  // Stored before the clock moves, so that the form starts with these two sections.
  colleagueSaves({ sections: [section('s1', 'Bus'), section('s2', 'Bahn')] });
  await vi.advanceTimersByTimeAsync(500);
  expect(shown()).toMatchObject({ locales: [Locale.DE_DE, Locale.EN_US] });

  const { subjectLine } = viewModel.form.group.controls;
  subjectLine.setValue(subjectLine.value.withText(Locale.DE_DE, 'Moin'));
  // The colleague adds the English subject and renames the template after the form was filled.
  colleagueSaves({ name: 'Greeting', subjectLineSource: { DE_DE: 'Hallo', EN_US: 'Hello' } });
  expect(outcomeError(await lastValueFrom(viewModel.save()))).toContain('You do not have permission to change this');
  // Subject lines are merged by language: Moin is the user's, Hello the colleague's. The name is
  // not sent, since the user did not touch it.
  expect(sent.at(-1)).toEqual(saved({ subjectLine: { DE_DE: 'Moin', EN_US: 'Hello' } }));

  // The stored subject now equals the merged one, so it is no longer a change, and the next
  // request should have the sections only.
  colleagueSaves({ subjectLineSource: { DE_DE: 'Moin', EN_US: 'Hello' }, sections: [section('s1', 'Bus'), section('s2', 'Zug')] });
  const first = viewModel.form.sections[0]!;
  first.setValue({ ...first.value, title: TranslatedText.makeSingle(Locale.DE_DE, 'Tram') } as typeof first.value);
  await lastValueFrom(viewModel.save());
  const titles = (sent.at(-1)!.request['sections'] as readonly Request[]).map(({ title }) => title);
  // Sections are merged one by one: the user's Tram replaces Bus in s1, and the colleague's Zug
  // stays in s2.
  expect([Object.keys(sent.at(-1)!.request), titles]).toEqual([
    ['agencyId', 'emailId', 'sections'],
    [{ DE_DE: 'Tram' }, { DE_DE: 'Zug' }],
  ]);
});
