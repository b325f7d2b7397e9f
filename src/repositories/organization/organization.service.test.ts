/*
 * Runs OrganizationService against a store whose backend is a function with one canned reply, and
 * checks what callers get back. Each test begins with start, which empties the request log,
 * configures the TestBed and hands out the service. The tests cover changing the access code,
 * looking up an event before joining, and listing the user's own events.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import type { Call } from '@core/requests/call';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { organizationApi } from './organization.api';
import { OrganizationService } from './organization.service';

const expo = { orgId: 'expo', mtime: 1, name: 'Expo' };

describe('OrganizationService', () => {
  let requests: (readonly [url: string, request: object])[];

  // The reply is the same whatever the URL, so one object has to carry the fields for all requests
  // of a test.
  const start = (reply: object) => {
    requests = [];
    const answer = ({ url }: Call<object, object>, request: object) => {
      requests.push([url, request]);
      return reply;
    };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    return TestBed.inject(OrganizationService);
  };

  it('changes the access code, and keeps the event that comes back', async () => {
    const organizations = start({ success: true, org: expo });
    expect(await lastValueFrom(organizations.updateConferenceCode('expo', 'FAIR', 6))).toMatchObject({ status: 'SUCCESS' });
    expect(requests).toEqual([[organizationApi.updateCode.url, { orgId: 'expo', conferenceCode: 'FAIR', personalCodeLength: 6 }]]);
    // The canned reply has the event only under org, so this name must have been kept from the
    // update.
    expect((await firstValueFrom(organizations.organizationModel('expo', false)))?.name).toBe('Expo');
  });

  it('says why an access code is refused', async () => {
    const organizations = start({ success: false, reason: 'UpdateOrganizationCodeReason.CODE_IN_USE' });
    // A refusal arrives as an emitted value with a status; if the stream failed instead,
    // lastValueFrom would reject.
    expect(await lastValueFrom(organizations.updateConferenceCode('expo', 'FAIR', 6))).toMatchObject({
      status: 'ERROR',
      reason: organizationApi.updateCode.reasonEnum.CODE_IN_USE,
    });
  });

  // The second reply names no event and no lists: the event stays undefined, and the lists and
  // checkReason take their defaults.
  it.each([
    { reply: { organization: expo, speakers: ['sam'] }, expected: { organization: { name: 'Expo' }, speakers: ['sam'], vendors: [] } },
    { reply: {}, expected: { organization: undefined, speakers: [] } },
  ])('reads the event that somebody is about to join: $expected', async ({ reply, expected }) => {
    const result = start({ success: true, ...reply }).authorized({ conferenceCode: 'FAIR' });
    expect(await firstValueFrom(result)).toMatchObject({ success: true, checkReason: 'SUCCESS', ...expected });
  });

  // An event answered with NOT_FOUND is dropped and the list is still COMPLETE. One that the reply
  // leaves out altogether turns the status to ERROR, while Expo stays listed.
  it.each([
    { status: 'COMPLETE', names: ['Expo'], summit: { success: false, reason: 'NOT_FOUND' } },
    { status: 'COMPLETE', names: ['Expo', 'Summit'], summit: { success: true, model: { orgId: 'summit', mtime: 1, name: 'Summit' } } },
    { status: 'ERROR', names: ['Expo'], summit: undefined },
  ])("lists the user's own events that can be read: $status, $names", async ({ status, names, summit }) => {
    vi.useFakeTimers();
    const organizationById = { expo: { success: true, model: expo }, summit };
    const organizations = start({ success: true, organizations: ['expo', 'summit'], organizationById });
    const seen: unknown[][] = [];
    organizations.allNormal(true).subscribe((it) => seen.push([it.status, ...it.array.map(({ name }) => name)]));
    await vi.advanceTimersByTimeAsync(900);
    // Only the first and last emissions are compared, so the steps between them may change freely.
    expect([seen[0], seen.at(-1)]).toEqual([['INITIAL'], [status, ...names]]);
    vi.useRealTimers();
  });
});
