/*
 * Checks what the e-mail services put on the wire and how they read incomplete or unknown data. A
 * stub in place of the backend records each request and refuses it, so the table of calls can
 * compare URL and body without any stored e-mail. The fixtures come in pairs, a model that goes in
 * and the JSON expected to come out, both built from the same section and text. Two further tests
 * convert JSON directly and send nothing.
 */
import { TestBed } from '@angular/core/testing';
import { AgencyEmailId, OrgEmailId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { Observable } from 'rxjs';
import { emailSection, type EmailSectionJson, emailSectionToJson } from './email-section';
import { EmailTargetGroup } from './email-template.api';
import { EmailTemplateService, OrgEmailTemplateService } from './email-template.service';

const hello = { DE_DE: 'Hallo' };
/**
 * Has no `secondaryBody`, `secondaryButton` or `extra`; the conversion has to fill these in.
 */
const oldSection = {
  sectionType: 'PlainTextEmailSection',
  sectionId: 's1',
  mjml: '<mj-section />',
  title: hello,
  body: {},
  button: {},
} as const;
const section: EmailSectionJson = {
  ...oldSection,
  ...{ secondaryBody: {}, secondaryButton: {} },
  extra: {
    ...{ template: 'TWO_COLUMN', hasSecondaryImage: true, hasSecondaryButton: false, hasSecondaryBody: true },
    ...{ imageVar: 'event_logo', secondaryImageVar: '', buttonVar: '', secondaryButtonVar: '' },
  },
};

const text = TranslatedText.fromJson(hello);
const content = {
  ...{ name: 'Hello', targetGroup: EmailTargetGroup.SPEAKER, emailSendPolicy: 'ONE_TIME' },
  ...{ subjectLine: text, fromDisplayName: text, sections: [emailSection(section)] },
};
/**
 * The part of the body that drafts and stored e-mails share. `name` and `emailSendPolicy` are
 * added in `stored` only, because `draftJson` leaves them out even though `draft` below carries
 * them.
 */
const texts = { targetGroup: 'SPEAKER', subjectLine: hello, fromDisplayName: hello, sections: [section] };
const stored = { name: 'Hello', emailSendPolicy: 'ONE_TIME', ...texts };

describe('e-mail templates', () => {
  // Both have the e-mail id `e1`, so only the class of the id decides which service, and thus
  // which URL, is used.
  const [ofEvent, ofAgency] = [OrgEmailId.make('expo', 'e1'), AgencyEmailId.make('townway', 'e1')];
  const draft = { ...content, orgId: null, locale: Locale.DE_DE, fallbackLocale: Locale.EN_US, seed: 3 };
  let sent: (readonly [url: string, body: unknown])[];

  beforeEach(() => {
    vi.useFakeTimers();
    sent = [];
    const store = provideStoreWith(({ url }, request) => {
      // The JSON round trip keeps a plain snapshot of the request, as it would be serialised.
      sent.push([url, JSON.parse(JSON.stringify(request))]);
      return { success: false };
    });
    TestBed.configureTestingModule({ providers: [store] });
  });

  afterEach(() => vi.useRealTimers());

  // Rows are built before `beforeEach` runs, so each holds a function that is given the service
  // later.
  it.each<[string, (templates: EmailTemplateService) => Observable<unknown>, object]>([
    ['/api/v1/agency/email/list', (it) => it.list({ agencyId: 'townway' }), { agencyId: 'townway', limit: 100, cursor: null }],
    ['/api/v1/org/email/read', (it) => it.source(ofEvent), { orgId: 'expo', emailIdList: ['e1'], source: true }],
    ['/api/v1/org/email/create', (it) => it.create({ orgId: 'expo' }, content), { orgId: 'expo', ...stored }],
    ['/api/v1/agency/email/update', (it) => it.update(ofAgency, content), { agencyId: 'townway', emailId: 'e1', ...stored }],
    ['/api/v1/agency/email/delete', (it) => it.remove(ofAgency), { agencyId: 'townway', emailId: 'e1' }],
    ['/api/v1/org/email/send', (it) => it.send(ofEvent), { orgId: 'expo', customEmailId: 'e1' }],
    ['/api/v1/org/email/sample', (it) => it.sendSample(draft), { ...texts, orgId: null, locale: 'DE_DE' }],
    ['/api/v1/org/email/preview', (it) => it.preview(draft), { ...texts, orgId: null, locale: 'DE_DE', fallbackLocale: 'EN_US', seed: 3 }],
  ])('are sent to %s', (url, ask, body) => {
    ask(TestBed.inject(EmailTemplateService)).subscribe();
    // Lets a request that waits for a timer go out, without real waiting.
    vi.advanceTimersByTime(400);
    // Only the first request counts: after the refusal, `send` also asks for a reload.
    expect(sent[0]).toEqual([url, body]);
  });

  it('have sections that lack what older versions did not write', () => {
    const none = { hasSecondaryImage: false, hasSecondaryButton: false, hasSecondaryBody: false };
    const variables = { imageVar: '', secondaryImageVar: '', buttonVar: '', secondaryButtonVar: '' };
    expect(emailSectionToJson(emailSection(oldSection))).toEqual({ ...section, extra: { template: 'DEFAULT', ...none, ...variables } });
  });

  it('for people whom this version does not know cannot be edited', () => {
    const templates = TestBed.inject(OrgEmailTemplateService);
    // `stored` has translations for these two texts, but a record read from the backend has plain
    // strings there.
    const json = { mtime: 1, ...stored, subjectLine: '', fromDisplayName: '', isError: false, sentAt: null };
    // The cast lets `PRESS`, which the type does not know, pass as a group.
    const records = ['SPEAKER', 'PRESS'].map((group) => ({ ...json, emailId: group, targetGroup: group as 'SPEAKER' }));
    const states = templates.put('expo', records, {}).map((it) => it.isNormal());
    // The unknown group affects its own record only; the one stored along with it stays normal.
    expect(states).toEqual([true, false]);
  });
});
