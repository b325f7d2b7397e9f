/*
 * Checks `OrgProfileService` against a fake backend, from the fields worked out for a person to
 * the requests behind reading, joining and prefilling. Every test shares three variables that are
 * set anew before each: the service, the log `sent` and the function `answer`, which a test
 * replaces before it triggers a request. Records come in either directly through `put` or as
 * replies. Timers are fake, so a test that waits for a read moves the clock itself.
 */
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import type { Call } from '@core/requests/call';
import { OnlineFacade } from '@core/requests/online.facade';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { lastValueFrom, type Observable } from 'rxjs';
import { Course } from '../organization/course';
import { RoomService } from '../room/room.service';
import { orgProfileApi, type OrgProfileJson } from './org-profile.api';
import { OrgProfileService } from './org-profile.service';

describe('OrgProfileService', () => {
  let profiles: OrgProfileService;
  let sent: readonly { readonly url: string; readonly request: object }[];
  // Looked up at each request, so a test can change the reply halfway, for example from refusal to
  // success.
  let answer: (call: Call<object, object>) => object;

  const ann = OrgProfileId.make('expo', 'ann');
  // The default `mtime` of 1 marks the record as existing; with 0, a person without a name would
  // get an empty `fullName` instead of "Somebody".
  const put = (json: Partial<OrgProfileJson>) => profiles.put('expo', [{ profileId: 'ann', mtime: 1, ...json }], {})[0]!;
  // Gathers what the stream emits. The array keeps growing after the return, so it can be checked
  // again once the clock has moved.
  const values = <T>(stream: Observable<T>) => {
    const seen: T[] = [];
    stream.subscribe((value) => seen.push(value));
    return seen;
  };
  const logIn = (claims: Parameters<typeof encodeJwt>[0]) => TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  const asAnn = { accountId: 'ann', profileId: 'ann', scope: ['LOGIN'] };

  beforeEach(() => {
    vi.useFakeTimers();
    sent = [];
    answer = () => ({ success: false });
    const reply = (call: Call<object, object>, request: object) => {
      sent = [...sent, { url: call.url, request }];
      return answer(call);
    };
    TestBed.configureTestingModule({ providers: [provideStoreWith(reply), OnlineFacade] });
    profiles = TestBed.inject(OrgProfileService);
  });

  // The login and cached records must not reach the next test through `localStorage`.
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  // The sort key is last name, first name and id, without accents or capitals. With no name at
  // all, just the id "ann" remains. `secondLine` leaves out the comma when one of its parts is
  // missing.
  it.each([
    [
      { firstName: 'Zoë', lastName: 'Ångström' },
      { fullName: 'Zoë Ångström', sortProperty: 'angstrom zoe ann' },
    ],
    [{ firstName: 'Ann' }, { fullName: 'Ann', sortProperty: 'ann ann' }],
    [{}, { fullName: 'Somebody', sortProperty: 'ann' }],
    [{ jobTitle: 'Harbour Pilot', companyName: 'Quayline' }, { secondLine: 'Harbour Pilot, Quayline' }],
    [{ companyName: 'Quayline' }, { secondLine: 'Quayline' }],
  ])('names a person: %o', (json, expected) => {
    expect(put(json)).toMatchObject(expected);
  });

  it.each<[string, Partial<OrgProfileJson>, string, boolean]>([
    ['their own', { photo: '/ann.jpg', isRegistered: true, accountId: 'ann' }, '/ann.jpg', false],
    ['one of their account', { isRegistered: true, accountId: 'ann' }, `${location.origin}/api/v1/avatar/ann`, true],
    ['that of anybody', {}, 'people/anybody.svg', true],
  ])('shows people by a picture: %s', (_, json, photo, isDefaultPhoto) => {
    expect(put(json)).toMatchObject({ photo, isDefaultPhoto, isMyself: false });
    // `readPerson` compares the id with the login when it runs, so the record is put again. Being
    // oneself then outranks the account's avatar, but not an own picture; `isDefaultPhoto` depends
    // on `json.photo` alone and stays the same.
    logIn(asAnn);
    expect(put(json)).toMatchObject({ photo: json.photo ?? 'people/myself.svg', isDefaultPhoto, isMyself: true });
  });

  it('knows who comes to the place', () => {
    // Asks for an on-site, an online and a hybrid event in this order. The flag matters for the
    // last one only.
    const isLocal = (isLocalWhenHybrid: boolean) =>
      [Course.ON_PREMISE, Course.ONLINE, Course.HYBRID].map(put({ isLocalWhenHybrid }).isLocal);
    expect([isLocal(false), isLocal(true)]).toEqual([
      [true, false, false],
      [true, false, true],
    ]);
  });

  it("reads a person once for a speaker's editor and a card that open together", async () => {
    const model = { profileId: 'ann', mtime: 1, tickets: [], isPublished: true, note: 'Prefers tea' };
    // One reply can serve both streams: `tickets`, though empty, is truthy and yields the model,
    // and a defined `isPublished` yields the source.
    answer = () => ({ success: true, profileById: { ann: { success: true, model } } });
    const [card, editor] = [values(profiles.orgProfileModel(ann, true)), values(profiles.orgProfileSource(ann, true))];
    await vi.advanceTimersByTimeAsync(5_000);
    expect([card.at(-1)?.isNormal(), editor.at(-1)?.note]).toEqual([true, 'Prefers tea']);
    // The card asks first, yet the single request goes to `readSource`, whose reply covers the
    // needs of both.
    expect(sent.map(({ url }) => url)).toEqual([orgProfileApi.readSource.url]);
  });

  // A submitted form with an empty log counts as one invitation, dated 0. An invitation in the log
  // keeps its date 5, and no second entry is added. Without a form under way the log stays empty.
  it.each([
    ['NONE', [], []],
    ['SUBMITTED', [], [0]],
    ['SUBMITTED', [{ customEmailId: 'CustomEmail.SPEAKER_FORM_INVITATION', date: 5 }], [5]],
  ] as const)('takes a speaker as invited whose form is under way: %s, %o', (speakerFormStatus, emailLog, dates) => {
    put({ tickets: [], isPublished: true, speakerFormStatus, emailLog });
    const [speaker] = values(profiles.orgProfileSource(ann, false));
    expect(speaker?.emailLog.map(({ date }) => date.getTime())).toEqual(dates);
  });

  it('reads the own profile for accounts only', async () => {
    // Opens both streams at once and returns the number of requests since the start of the test,
    // not just those of this round.
    const read = async () => {
      const own = [values(profiles.ownProfileModel('expo', true)), values(profiles.ownProfileModelIf('expo', true))];
      await vi.advanceTimersByTimeAsync(400);
      return [own, sent.length];
    };
    expect(await read()).toEqual([[[undefined], [false]], 0]);
    // An anonymous token is a login too, but not an `AccountJwt`, and it gives no profile id.
    // Hence the same result as without a login, and no request.
    logIn({ sub: 'anon', orgId: 'expo', scope: ['ORG_ANON'] });
    expect(await read()).toEqual([[[undefined], [false]], 0]);
    logIn(asAnn);
    // For a missing record `ownProfileModel` emits a model that still has the id, while
    // `ownProfileModelIf` turns it into false. Both start with undefined, as nothing is known
    // before the reply, and share one request.
    answer = () => ({ success: true, profileById: { ann: { success: false, reason: 'NOT_FOUND' } } });
    expect(await read()).toEqual([
      [
        [undefined, expect.objectContaining({ profileId: 'ann' })],
        [undefined, false],
      ],
      1,
    ]);
  });

  it('reads again after joining what the event has refused before', async () => {
    logIn(asAnn);
    answer = () => ({ success: false, reason: 'ListReason.FORBIDDEN' });
    values(TestBed.inject(RoomService).list('expo', true));
    await vi.advanceTimersByTimeAsync(400);
    const [refused] = sent;
    // The same reply answers the joining and the repeated list request, so it has the payload of
    // both.
    answer = () => ({ success: true, profile: { profileId: 'ann', mtime: 1 }, orgRooms: [] });
    profiles.join('expo', {}).subscribe();
    await vi.advanceTimersByTimeAsync(400);
    // The identical list request went out twice: refused at first, then again because `join`
    // reports the backend as back.
    expect(sent.filter(({ url }) => url === refused!.url)).toEqual([refused, refused]);
  });

  it('prefills the form to join, also before the login, but never with that of another event', async () => {
    const profile = { profileId: 'ann', mtime: 1, tickets: [], isPublished: true, firstName: 'Ann' };
    answer = () => ({ success: true, orgId: 'expo', profile, constraint: { category: 'town', course: 'HYBRID' }, speakers: ['ida'] });
    const prefill = (orgId: string) => lastValueFrom(profiles.prefill(orgId, {}));
    expect(await prefill('expo')).toMatchObject({
      orgProfile: { fullName: 'Ann', tickets: [] },
      constraint: { category: 'town', course: Course.HYBRID },
      speakers: ['ida'],
    });
    logIn(asAnn);
    // The reply still names "expo", so `prefill` drops it for "summit" and returns a bare failure
    // without a profile.
    expect(await prefill('summit')).toEqual({ success: false });
    expect(sent.map(({ url }) => url)).toEqual([orgProfileApi.prefillLink.url, orgProfileApi.prefill.url]);
  });
});
