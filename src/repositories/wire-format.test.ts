/*
 * Pins down the paths and bodies of the requests that the repository services send, along with
 * some rules for handling the answers. Before each test a fake backend is set up, which records a
 * call in `sent` and then answers with whatever `reply` returns at that moment. The large table
 * makes one service call per row and compares the first recorded request. Tests that depend on an
 * answer replace `reply` before they call a service, and then look at the sequence of requests or
 * at the result. Both variables start afresh for each test, so nothing carries over.
 */
import { TestBed } from '@angular/core/testing';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import {
  OrgBookingId,
  OrgCatalogId,
  OrgCraftId,
  OrgEventId,
  OrgFileId,
  OrgLivestreamId,
  OrgMapFeatureId,
  OrgMapLayerId,
  OrgPageId,
  OrgPostId,
  OrgProductId,
  OrgProfileId,
  OrgSpotId,
  OrgSubMarkId,
  OrgVendorId,
  ProfileFileId,
  VendorAnswerFileId,
} from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { LoginVia } from '@core/session/login-via.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { EMPTY, from, lastValueFrom, type Observable, of } from 'rxjs';
import { readAccount, Subscription, WantEmail } from './account/account-model';
import { AccountService } from './account/account.service';
import { OrgAnnouncementService } from './announcement/org-announcement.service';
import { AnonConfigService } from './anon-config/anon-config.service';
import { PeriodBallotService, Vote } from './ballot/period-ballot.service';
import { BlockService } from './block/block.service';
import { VendorBoothRosterService } from './booth-roster/vendor-booth-roster.service';
import { BookingService } from './booking/booking.service';
import { BlurbType } from './chat/blurb-type';
import { BlurbService } from './chat/blurb.service';
import { ChatEmailService } from './chat/chat-email.service';
import { ChatSendService } from './chat/chat-send.service';
import { ChatService } from './chat/chat.service';
import { ChatSearchService } from './chat-search/chat-search.service';
import { ContactService } from './contact/contact.service';
import { CraftConfigService } from './craft-config/craft-config.service';
import { CustomEmail } from './custom-email/custom-email.api';
import { CustomEmailService, OrgCustomEmailId } from './custom-email/custom-email.service';
import { EventBoothService } from './event/event-booth.service';
import { EventGridService } from './event/event-grid.service';
import { EventService } from './event/event.service';
import { FileStorageService } from './file/file-storage.service';
import { ExternalJsonWebTokenService } from './file/external-json-web-token.service';
import { SignedUrlService } from './file/signed-url.service';
import { TempFileType } from './file/temp-file.api';
import { TempFileFacade } from './file/temp-file.facade';
import { OrgFavoriteId } from './favorite/favorite-note.api';
import { FavoriteNoteService } from './favorite/favorite-note.service';
import { PairFinderService } from './finder/pair-finder.service';
import { FullProfileService } from './full-profile/full-profile.service';
import { GeneratedFileFacade } from './generated-file/generated-file.facade';
import { GroupService } from './group/group.service';
import { OrgGroupListService } from './group/org-group-list.service';
import { LectureInviteService } from './lecture-invite/lecture-invite.service';
import { EventLectureService } from './lecture/lecture.service';
import { LivestreamService } from './livestream/livestream.service';
import { MapFeatureQueryService, MapFeatureService } from './map/map-feature.service';
import { MapLayerService } from './map/map-layer.service';
import { MapSearchService } from './map/map-search.service';
import { OrgProfileGridService } from './org-profile/org-profile-grid.service';
import { OrgProfileService } from './org-profile/org-profile.service';
import { EventType } from './organization/event-type';
import { PageService } from './page/page.service';
import { PostService } from './post/post.service';
import { ProductService } from './product/product.service';
import { PurchaseReference, PurchaseType } from './purchase/purchase';
import { type PartnerBooking, PurchaseService } from './purchase/purchase.service';
import { OrgMatchService } from './search/org-match.service';
import { OrgProfileSearchService } from './search/org-profile-search.service';
import { ProductSearchService } from './search/product-search.service';
import { SearchRelevance } from './search/search-relevance.api';
import { SearchRelevanceService } from './search/search-relevance.service';
import { VendorQueryService } from './search/vendor-query.service';
import { VendorSearchService } from './search/vendor-search.service';
import { SpotService } from './spot/spot.service';
import { SubMarkConfigService } from './sub-mark-config/sub-mark-config.service';
import { TicketAccessService } from './ticket/ticket-access.service';
import { UnreadModel } from './unread/unread-model';
import { UnreadService } from './unread/unread.service';
import { VendorService } from './vendor/vendor.service';

/** Client and sample backend share their declarations, so only a test with literal paths and keys catches a mistake in both. */
describe('the format of the real backend', () => {
  // Bound, because `inject` would lose its `this` when called as a plain function. A service is
  // created on the first `get` within a test, so it always sees the providers of that test.
  const get = TestBed.inject.bind(TestBed);
  const orgId = 'expo';
  // The id joins organization and event, yet the event requests in the table carry only the bare
  // 'talk'. The organization part shows up again in the chat id that is made from it.
  const talk = OrgEventId.make(orgId, 'talk');
  // Ids of this kind are split up again for a request: `rain` goes out as `orgId: 'expo'` and
  // `postId: 'rain'`, and `map` as `orgId` and `pageId`.
  const [rain, map] = [OrgPostId.make(orgId, 'rain'), OrgPageId.make(orgId, 'map')];
  // The chat of an event has an id derived from the event, here 'LECTURE-expo-talk'. The requests
  // below send it as `chatId`, with '7' beside it as `blurbId`.
  const blurb = ChatBlurbId.make(ChatId.fromOrgEventId(talk), '7');
  // Both ids have a middle part, which becomes a key of its own in the request: 'tools' is sent as
  // `catalogId`, and 'VendorRole.SPONSOR' as `vendorRoleId`. Mixing up the order of the arguments
  // would therefore show in the expected bodies.
  const [drive, business] = [OrgSubMarkId.make(orgId, 'tools', 'drive'), OrgCraftId.make(orgId, 'VendorRole.SPONSOR', 'business')];
  // `inTools` spells out the organization and catalog parts of `saw`. It is spread into expected
  // bodies and is also passed as the catalog when a vendor creates a product, so it has to agree
  // with the id of `saw`.
  const [saw, quayline, inTools] = [
    OrgProductId.make(orgId, 'tools', 'saw'),
    OrgVendorId.make(orgId, 'quayline'),
    { orgId, catalogId: 'tools' },
  ];
  // Serves as the layer to read and as the layer to search in. The first sends its id in a list,
  // `mapLayerIdList: ['hall']`, the second as the single `mapLayerId`.
  const hall = OrgMapLayerId.make(orgId, 'hall');
  const stage = OrgLivestreamId.make(orgId, 'stage');
  // `ann` is a profile within the organization. The finder for pairs sends it as separate
  // `profileId` and `orgId`, whereas the search for free spots lists the bare 'ann' under
  // `profileIds` and names the organization once.
  const [ann, pier] = [OrgProfileId.make(orgId, 'ann'), OrgSpotId.make(orgId, 'pier')];
  // Passed to the map search as one object, but expected flat in the body: `x`, `y` and `zoom` lie
  // next to `mapLayerId`, not under a key of their own.
  const area = { x: { min: 0, max: 9 }, y: { min: 0, max: 5 }, zoom: 2 };
  const seat = OrgBookingId.make(orgId, 'seat');
  // A full record, of which an update of the count sends only a part. The count of -1 is replaced
  // by the new 5, `isVisible` and the two sort times go along unchanged, and `time`, `isSilent`
  // and `isRepliedTo` must not be sent.
  const unread = {
    chatId: 'GROUP-crew',
    count: -1,
    time: 1,
    isVisible: null,
    isSilent: true,
    sortTimeIf: 2,
    sortTimeThen: 3,
    isRepliedTo: true,
  };
  // The same e-mail as `remindSpeakers`, written out literally. The expected bodies use this one,
  // so a changed value of the enum would make the rows fail.
  const speakerReminder = { orgId, customEmail: 'CustomEmail.SPEAKER_FORM_REMINDER' };
  const remindSpeakers = OrgCustomEmailId.make(orgId, CustomEmail.SPEAKER_FORM_REMINDER);
  // A text in a single language goes out as an object with one key, { DE_DE: 'Hallo' }.
  const hello = TranslatedText.makeSingle(Locale.DE_DE, 'Hallo');
  // Used as the argument and as the expected body alike, since creating a group passes the fields
  // on unchanged. The empty description, the null photo and the empty list of participants must
  // therefore arrive as they are, not be dropped.
  const newGroup = {
    progressId: '1',
    name: 'Crew',
    description: '',
    photo: null,
    admins: ['ann'],
    participants: [],
    organizations: [orgId],
  };
  // `as const` keeps 'EMAIL_ALIAS' a literal type instead of a mere string. The action is sent
  // whole under `action`, next to the token of the link.
  const action = { actionType: 'EMAIL_ALIAS', accountId: 'ann', email: 'ann@home.test', isPrimary: false } as const;
  // Sent whole under `orgAccess`, so its own keys must not end up at the top level of the body.
  const orgAccess = { accessType: 'CONFERENCE_CODE', conferenceCode: 'EXPO' } as const;
  // The opening request of lists that start with a null cursor. The lists of contacts, posts and
  // participants start with an empty string instead, so their rows write out the body and cannot
  // share this one.
  const firstPage = { orgId, limit: 100, cursor: null };
  // The keys that the searches for vendors, products and profiles have in common. The vendor row
  // starts with `text: undefined` and still expects '', so a missing text has to be sent as an
  // empty one.
  const search = { orgId, cursor: null, limit: 50, text: '', trivialOrder: 'ALPHABETIC' };
  // Adds what the searches for vendors and products share beyond that. Filters that are not set go
  // out as empty lists. A row can override a key by naming it after the spread, as the product
  // search does with its limit of 5.
  const byMarks = { ...search, initial: 'ALL', marks: [], optionalMarks: [], subMarks: [] };
  // The requests in the order in which they were made, which lets a test check a sequence by its
  // index.
  let sent: (readonly [url: string, body: unknown])[];
  // Receives the request, so that an answer can depend on it, for instance on the cursor of a
  // page.
  let reply: (request: { readonly cursor?: unknown }) => object;

  beforeEach(() => {
    // Comes before any service is created, so that timers set by the services run on the fake
    // clock and a test can move it forward by hand.
    vi.useFakeTimers();
    sent = [];
    // Failure is enough of an answer where only the request matters, and it spares the table a
    // fitting reply for each path.
    reply = () => ({ success: false });
    const providers = provideStoreWith(({ url }, request) => {
      // The round trip through JSON leaves what would travel on the wire: keys with undefined
      // vanish, null stays, and objects with a `toJSON` turn into their written form. It also
      // makes a copy, so a later change to the request cannot alter the record.
      sent.push([url, JSON.parse(JSON.stringify(request))]);
      // `reply` is looked up at the time of the call, not when the providers are made. This is why
      // a test can still replace it after `beforeEach` has run.
      return reply(request);
    });
    // The storage takes no bytes and completes without emitting a value. Code that uploads must
    // therefore go on when `put` completes, not when it emits, or the requests after an upload
    // would be missing in the tests below.
    TestBed.configureTestingModule({ providers: [providers, { provide: FileStorageService, useValue: { put: () => EMPTY } }] });
  });

  // Runs after a failed test too, so the fake clock does not leak into the next one.
  afterEach(() => vi.useRealTimers());

  // A row holds the path, a function that makes the call, and the body on the wire. The call sits
  // in a function because the table is built while the tests are collected, before `beforeEach`
  // has configured the injector. Some values change on the way: `new Day(2026, 5, 17)` counts
  // months from 0 and becomes [2026, 'JUN', 17], `new Date(5)` becomes 5, a `duration` of 0
  // becomes null, and the `token` of an alias becomes `hyperlink`. A null in a body has to be sent
  // as null, since a missing key fails the comparison.
  it.each<[string, () => Observable<unknown>, object]>([
    ['/api/v1/event/read', () => get(EventLectureService).lectureSource(talk, true), { eventIdList: ['talk'], source: true }],
    ['/api/v1/event/delete', () => get(EventService).remove('talk'), { eventId: 'talk' }],
    [
      '/api/v1/event/membership',
      () => get(EventService).changeMembership('talk', { removeMembers: ['ann'] }),
      { eventId: 'talk', addMembers: [], removeMembers: ['ann'], addAdmins: [], removeAdmins: [] },
    ],
    [
      '/api/v1/event/spot/create',
      () =>
        get(EventService).createSpot({
          ...{ progressId: '1', orgProfileId: OrgProfileId.make(orgId, 'ann'), eventType: EventType.SPOT, name: 'Kerbs', message: 'Hello' },
          period: TimedPeriod.fromDates(new Date(5), new Date(6)),
        }),
      {
        ...{ progressId: '1', orgId, profileId: 'ann', eventType: 'EventType.SPOT', period: { start: 5, end: 6 } },
        ...{ spotId: null, vipVendorId: null, name: 'Kerbs', message: 'Hello' },
      },
    ],
    [
      '/api/v1/event/counter-proposal',
      () => get(EventService).proposeTimes('talk', [TimedPeriod.fromDates(new Date(5), new Date(6))], new Date(4)),
      { eventId: 'talk', dueDate: 4, periodCollection: { periods: [{ start: 5, end: 6 }] } },
    ],
    [
      '/api/v1/event/update-poll',
      () => get(EventService).updatePoll('talk', [AllDayPeriod.fromDays(new Day(2026, 5, 17))]),
      { eventId: 'talk', periodCollection: { periods: [{ startDay: [2026, 'JUN', 17], endDay: [2026, 'JUN', 17] }] } },
    ],
    [
      '/api/v1/event/grid',
      () => get(EventGridService).grid(orgId, { skip: 0, take: 50, sort: [] }, 'EventType.BOOTH'),
      { orgId, state: { skip: 0, take: 50, sort: [] }, eventTypes: ['EventType.BOOTH'] },
    ],
    [
      '/api/v1/ballot/reject',
      () => get(PeriodBallotService).reject('talk', 'Sorry'),
      { eventId: 'talk', ballotType: 'PERIOD', rejectionReason: '', personalMessage: 'Sorry' },
    ],
    [
      '/api/v1/ballot/vote',
      () => get(PeriodBallotService).vote('talk', [Vote.YES, Vote.NONE]),
      { eventId: 'talk', ballotType: 'PERIOD', roasterJson: [], votes: ['YES', 'NONE'] },
    ],
    ['/api/v1/custom-email/read', () => get(CustomEmailService).customEmailModel(remindSpeakers, true), speakerReminder],
    [
      '/api/v1/custom-email/sample',
      () => get(CustomEmailService).sendSample(remindSpeakers, Locale.DE_DE, { subject: hello, body: hello }),
      { ...speakerReminder, locale: 'DE_DE', subject: { DE_DE: 'Hallo' }, body: { DE_DE: 'Hallo' } },
    ],
    ['/api/v1/org/lecture/add-csv', () => get(EventLectureService).addCsv(orgId, 'data:,'), { orgId, data: 'data:,' }],
    ['/api/v1/profile/detail', () => get(FullProfileService).fullProfileByProfileId('ann', true), { profileId: 'ann' }],
    ['/api/v1/vendor/add-csv', () => get(VendorService).addCsv(orgId, 'data:,'), { orgId, data: 'data:,' }],
    [
      '/api/v2/org/export/lecture/csv',
      () => get(GeneratedFileFacade).generate('lectureCsv', orgId, SpreadsheetFormat.XLSX),
      { orgId, spreadsheetFormat: 'XLSX' },
    ],
    ['/api/v1/vendor/admin/list', () => get(VendorService).adminList(orgId), firstPage],
    ['/api/v1/vendor/public/list', () => get(VendorService).publicList(orgId), firstPage],
    [
      '/api/v1/vendor/update',
      () => get(VendorService).update(quayline, { deletePhoto: true }),
      { orgId, vendorId: 'quayline', deletePhoto: true, editAuthor: { accountId: '', isOrganiser: false } },
    ],
    [
      '/api/v1/vendor/update',
      () => get(VendorService).updateAsOrganiser(quayline, { isPublished: true }),
      { orgId, vendorId: 'quayline', isPublished: true, editAuthor: { accountId: '', isOrganiser: true } },
    ],
    ['/api/v1/vendor/rating', () => get(VendorService).leadList(quayline, true), { orgId, vendorId: 'quayline', isInLeadList: true }],
    [
      '/api/v1/search-relevance/read-multi',
      () => get(SearchRelevanceService).vendor(quayline, 'boats'),
      { orgId, searchRelevanceType: 'VENDOR', searchTerm: 'boats', resultIds: ['quayline'] },
    ],
    [
      '/api/v1/search-relevance/upsert',
      () => get(SearchRelevanceService).save({ orgId, searchRelevanceId: '7', relevance: SearchRelevance.IRRELEVANT, reason: 'No boats' }),
      { orgId, searchRelevanceId: '7', relevance: 'IRRELEVANT', reason: 'No boats' },
    ],
    ['/api/v1/vendor/search', () => get(VendorQueryService).administeredBy(orgId, 'ann'), { orgId, limit: 50, cursor: null, admin: 'ann' }],
    [
      '/api/v2/vendor/search',
      () => get(VendorSearchService).main(orgId).start({ text: undefined }),
      { ...byMarks, sponsors: [], exhibitors: [], subjects: [], crafts: [], countries: [], role: null },
    ],
    [
      '/api/v1/product/search',
      () => get(ProductSearchService).main(OrgCatalogId.make(orgId, 'tools')).start({ limit: 5 }),
      { ...byMarks, catalogId: 'tools', limit: 5 },
    ],
    ['/api/v1/livestream/read', () => get(LivestreamService).livestreamModel(stage, true), { orgId, livestreamIdList: ['stage'] }],
    ['/api/v1/livestream/read/admin', () => get(LivestreamService).livestreamSource(stage, true), { orgId, livestreamIdList: ['stage'] }],
    ['/api/v1/livestream/list', () => get(LivestreamService).list(orgId, true), { orgId }],
    ['/api/v1/product/read', () => get(ProductService).productModel(saw, true), { ...inTools, productIdList: ['saw'] }],
    ['/api/v1/product/admin-read', () => get(ProductService).productSource(saw, true), { ...inTools, productIdList: ['saw'] }],
    ['/api/v1/product/list', () => get(ProductService).listCatalog(saw.orgCatalogId, true), { ...inTools, ...firstPage }],
    ['/api/v1/product/query', () => get(ProductService).listVendor(quayline, true), { ...firstPage, vendorId: 'quayline' }],
    ['/api/v1/product/create', () => get(ProductService).adminCreate(saw.orgCatalogId), inTools],
    ['/api/v1/product/vendor-create', () => get(ProductService).vendorCreate(inTools, quayline), { ...inTools, vendorId: 'quayline' }],
    ['/api/v1/product/update', () => get(ProductService).update(saw, { isNew: true }), { ...inTools, productId: 'saw', isNew: true }],
    [
      '/api/v2/favorite/org/read',
      () => get(FavoriteNoteService).favoriteNoteModelArray([OrgFavoriteId.of(saw)], true),
      { favoriteTypes: ['PRODUCT'], favoriteIds: ['tools:saw'] },
    ],
    [
      '/api/v2/favorite/org/update',
      () => get(FavoriteNoteService).update(OrgFavoriteId.of(quayline), { isVisited: true }),
      { orgId, favoriteType: 'VENDOR', favoriteId: 'quayline', isVisited: true },
    ],
    ['/api/v1/product/remove', () => get(ProductService).remove(saw), { ...inTools, productId: 'saw' }],
    [
      '/api/v1/product/sub-mark/read',
      () => get(SubMarkConfigService).subMarkConfigSource(drive, true),
      { orgId, catalogId: 'tools', subMarkConfigIdList: ['drive'], source: true },
    ],
    ['/api/v1/product/sub-mark/list', () => get(SubMarkConfigService).list(orgId, true), { orgId }],
    [
      '/api/v1/product/sub-mark/add-csv',
      () => get(SubMarkConfigService).update(drive, { tempFileId: 't1' }),
      { orgId, catalogId: 'tools', subMarkConfigId: 'drive', tempFileId: 't1' },
    ],
    [
      '/api/v1/vendor/craft/read',
      () => get(CraftConfigService).craftConfigModel(business, true),
      { orgId, vendorRoleId: 'VendorRole.SPONSOR', craftConfigIdList: ['business'], source: false },
    ],
    ['/api/v1/vendor/craft/list', () => get(CraftConfigService).list(orgId, true), { orgId }],
    [
      '/api/v1/vendor/craft/add-csv',
      () => get(CraftConfigService).update(business, { tempFileId: 't1' }),
      { orgId, vendorRoleId: 'VendorRole.SPONSOR', craftConfigId: 'business', tempFileId: 't1' },
    ],
    [
      '/api/v1/org/profile/search',
      () => get(OrgProfileSearchService).main(orgId).start({}),
      {
        ...search,
        onlyParticipants: false,
        onlySpeakers: false,
        onlyHighlight: false,
        categories: [],
        keywords: [],
        seeking: [],
        skills: [],
        geo: { countries: [], regions: [] },
      },
    ],
    ['/api/v1/org/join', () => get(OrgProfileService).join(orgId, { orgId }, { visit: [] }), { orgId, auth: { orgId }, visit: [] }],
    [
      '/api/v1/org/profile/grid/search',
      () => get(OrgProfileGridService).grid(orgId, { skip: 0, take: 50, sort: [] }),
      { orgId, state: { skip: 0, take: 50, sort: [] } },
    ],
    ['/api/v1/org/profile/match', () => get(OrgMatchService).orgMatchList(orgId).start({}), { orgId }],
    ['/api/v2/org/profile/list', () => get(OrgProfileSearchService).participants(orgId).start({}), { orgId, limit: 50, cursor: '' }],
    ['/api/v1/contact/list/own', () => get(ContactService).ownContacts(true), { limit: 100, cursor: '' }],
    ['/api/v1/contact/update-own', () => get(ContactService).update('ann', { isFavorite: true }), { accountId: 'ann', isFavorite: true }],
    ['/api/v1/contact/detail-multi', () => get(ContactService).contactModel('ann', true), { accountIdList: ['ann'] }],
    ['/api/v1/account/change-password', () => get(AccountService).changePassword('old', 'new'), { oldPassword: 'old', newPassword: 'new' }],
    [
      '/api/v1/account/subscription',
      () => get(AccountService).setSubscription(Subscription.TEAM, 'HI'),
      { subscription: 'TEAM', promotionCode: 'HI' },
    ],
    ['/api/v1/account/billing', () => get(AccountService).updateBilling({ deleteStripe: true }), { deleteStripe: true }],
    ['/api/v1/account/billing', () => get(AccountService).updateBilling({ paymentMethodId: 'pm' }), { paymentMethodId: 'pm' }],
    [
      '/api/v1/account/alias/send-link',
      () => get(AccountService).sendEmailAliasLink('ann@home.test', false),
      { email: 'ann@home.test', primary: false },
    ],
    [
      '/api/v1/account/alias/update',
      () => get(AccountService).updateEmailAlias('ann@home.test', 'PRIMARY'),
      { email: 'ann@home.test', mutation: 'PRIMARY' },
    ],
    [
      '/api/v1/account/provider/remove',
      () => get(AccountService).removeProvider(LoginVia.GOOGLE, 'ann@home.test'),
      { loginVia: 'GOOGLE', email: 'ann@home.test' },
    ],
    [
      '/api/v1/org/announcement/add',
      () => get(OrgAnnouncementService).add(orgId, 'Hello'),
      { orgId, blurbType: 'TEXT', preview: 'Hello', fulltext: null },
    ],
    ['/api/v1/org/announcement/progress', () => get(OrgAnnouncementService).progress(orgId, '7'), { orgId, blurbId: '7' }],
    ['/api/v1/spam/mark', () => get(BlockService).blockByAccountId('ann', true), { accountId: 'ann' }],
    ['/api/v1/account/send-delete', () => get(AccountService).sendDeleteAccountVerificationEmail(), {}],
    ['/api/v1/account/alias/add', () => get(AccountService).addEmailAlias({ token: 'link', action }), { hyperlink: 'link', action }],
    ['/api/v1/org/booking/list', () => get(BookingService).list(orgId, true), firstPage],
    ['/api/v1/org/booking/read', () => get(BookingService).bookingModel(seat, true), { orgId, bookingIdList: ['seat'] }],
    [
      '/api/v1/org/booking/update',
      () => get(BookingService).update(seat, { inviteState: 'INVITED', ticket: null }),
      { orgId, bookingId: 'seat', inviteState: 'INVITED', ticket: null },
    ],
    [
      '/api/v1/org/purchase/list',
      () => get(PurchaseService).list(orgId, PurchaseType.VENDOR_SESSION).purchases,
      { ...firstPage, purchaseType: 'VENDOR_SESSION' },
    ],
    [
      '/api/v1/org/purchase/decide',
      () => get(PurchaseService).decide({ reference: PurchaseReference.make(orgId, 'A-1', 'stand') } as PartnerBooking, true),
      { orgId, purchaseOrderId: 'A-1', purchaseId: 'stand', isAccepted: true },
    ],
    [
      '/api/v1/org/ticket/find-no-auth',
      () => get(TicketAccessService).find({ text: 'T1', orgId, authLink: 'link' }),
      { text: 'T1', orgId, authLink: 'link', onlyValidated: false, limit: 50 },
    ],
    ['/api/v1/org/ticket/hyperlink/create-no-auth', () => get(TicketAccessService).createHyperlink(orgId, orgAccess), { orgId, orgAccess }],
    ['/api/v1/map/layer/read', () => get(MapLayerService).mapLayerModel(hall, true), { orgId, mapLayerIdList: ['hall'] }],
    ['/api/v1/map/layer/list', () => get(MapLayerService).list(orgId, true), { orgId }],
    [
      '/api/v1/map/feature/read',
      () => get(MapFeatureService).mapFeatureModel(OrgMapFeatureId.make(orgId, 'booth'), true),
      { orgId, mapFeatureIdList: ['booth'] },
    ],
    [
      '/api/v1/map/feature/query',
      () => get(MapFeatureQueryService).queryBuilder(orgId, 'vendor-map-features').start({ vendorId: 'quayline' }),
      { orgId, vendorId: 'quayline', limit: 50, cursor: null },
    ],
    [
      '/api/v1/map/feature/search',
      () => get(MapSearchService).search(hall, 'map', area),
      { orgId, mapLayerId: 'hall', ...area, limit: 50, cursor: null },
    ],
    ['/api/v1/post/list', () => get(PostService).list(orgId, true), { orgId, limit: 100, cursor: '' }],
    [
      '/api/v1/post/update',
      () => get(PostService).update(rain, { name: { EN_US: 'Rain' } }),
      { orgId, postId: 'rain', name: { EN_US: 'Rain' } },
    ],
    ['/api/v2/org/page/read', () => get(PageService).pageSource(map, true), { orgId, pageIdList: ['map'], source: true }],
    [
      '/api/v1/org/page/update',
      () => get(PageService).update(map, { source: {}, images: [] }),
      { orgId, pageId: 'map', source: {}, images: [] },
    ],
    ['/api/v1/file/url', () => get(SignedUrlService).file('plan', true), { fileId: 'plan' }],
    ['/api/v1/file/org/url', () => get(SignedUrlService).orgFile(OrgFileId.make(orgId, 'plan'), true), { orgId, fileId: 'plan' }],
    [
      '/api/v1/file/profile/url',
      () => get(SignedUrlService).profileFile(ProfileFileId.make('ann', 'hello'), true),
      { profileId: 'ann', fileId: 'hello' },
    ],
    [
      '/api/v1/vendor/url',
      () => from(get(SignedUrlService).fresh(VendorAnswerFileId.make(orgId, 'acme', 'insurance'))),
      { orgId, vendorId: 'acme', customId: 'insurance' },
    ],
    ['/api/v1/file/url-blurb', () => get(SignedUrlService).blurb(blurb, true), { chatId: 'LECTURE-expo-talk', blurbId: '7' }],
    [
      '/api/v1/ext/jwt/create',
      () => get(ExternalJsonWebTokenService).replaceUrlTemplate(orgId, '/quiz?{jwt:quiz}'),
      { orgId, clientId: 'quiz' },
    ],
    ['/api/v1/chat/list', () => get(ChatService).chats(true), { cursor: null, since: null, limit: 100 }],
    [
      '/api/v1/chat/blurbs',
      () => get(BlurbService).blurbs(blurb.chatId, BlurbType.IMAGE),
      { chatId: 'LECTURE-expo-talk', cursor: null, blurbType: 'IMAGE', limit: 20 },
    ],
    [
      '/api/v1/chat/blurb/add',
      () => of(get(ChatSendService).sendText(blurb.chatId, 'Hi')),
      {
        chatId: 'LECTURE-expo-talk',
        blurb: { blurbType: 'TEXT', preview: 'Hi', fulltext: null },
        progressId: expect.stringMatching(/^\w{16,}$/),
      },
    ],
    ['/api/v1/chat/blurb/delete', () => get(BlurbService).remove(blurb), { chatId: 'LECTURE-expo-talk', blurbId: '7' }],
    [
      '/api/v1/chat/blurb/email',
      () => get(ChatEmailService).read(blurb, 'a1'),
      { chatId: 'LECTURE-expo-talk', blurbId: '7', contentRef: 'a1' },
    ],
    ['/api/v1/chat/email', () => get(ChatService).inboxEmail(blurb.chatId), { chatId: 'LECTURE-expo-talk' }],
    [
      '/api/v1/search/chat',
      () => get(ChatSearchService).searchBuilder(null, 'inbox').start({ text: 'van' }),
      { chatId: null, query: 'van', cursor: null },
    ],
    [
      '/api/v1/search/context',
      () => get(ChatSearchService).context(blurb, 'van'),
      { chatId: 'LECTURE-expo-talk', blurbId: '7', query: 'van' },
    ],
    ['/api/v1/unread/list', () => get(UnreadService).list(), { cursor: null }],
    ['/api/v1/unread/read-multi', () => get(UnreadService).unread(blurb.chatId, true), { chatIdList: ['LECTURE-expo-talk'] }],
    [
      '/api/v1/unread/write',
      () => of(get(UnreadService).updateNewsCount(new UnreadModel(unread), 5)),
      { chatId: 'GROUP-crew', count: 5, isVisible: null, sortTimeIf: 2, sortTimeThen: 3 },
    ],
    ['/api/v1/unread/update', () => get(UnreadService).updateSilent(blurb.chatId, true), { chatId: 'LECTURE-expo-talk', isSilent: true }],
    ['/api/v1/org/group/list', () => get(OrgGroupListService).list(orgId), { orgId }],
    ['/api/v1/group/read-multi', () => get(GroupService).groupModel('crew', true), { groupIdList: ['crew'] }],
    ['/api/v1/group/update', () => get(GroupService).update('crew', { deletePhoto: true }), { groupId: 'crew', deletePhoto: true }],
    ['/api/v1/group/create', () => get(GroupService).create(newGroup), newGroup],
    ['/api/v1/group/delete', () => get(GroupService).remove('crew'), { groupId: 'crew' }],
    [
      '/api/v1/group/membership',
      () => get(GroupService).changeMembership('crew', { removeAdmins: ['ann'] }),
      { groupId: 'crew', addMembers: [], removeMembers: [], addAdmins: [], removeAdmins: ['ann'] },
    ],
    ['/api/v1/group/leave', () => get(GroupService).leave('crew'), { groupId: 'crew' }],
    [
      '/api/v1/event/finder/pair',
      () => get(PairFinderService).availablePair({ eventType: EventType.SPOT, orgProfileId: ann, duration: 0, dedicated: true }, true),
      { profileId: 'ann', orgId, eventType: 'EventType.SPOT', duration: null, dedicated: true, vipVendorId: null },
    ],
    [
      '/api/v1/event/finder/booth',
      () => get(PairFinderService).availableBooth({ eventType: EventType.PHONE_BOOTH, orgVendorId: quayline, onBehalfOf: ann }, true),
      { orgId, vendorId: 'quayline', isLocal: false, onBehalfOf: 'ann' },
    ],
    [
      '/api/v1/vendor/booth-roster/read',
      () => get(VendorBoothRosterService).rosterSource(quayline, true),
      { orgId, vendorId: 'quayline', source: true },
    ],
    ['/api/v1/org/spot/read', () => get(SpotService).spotModel(pier, true), { orgId, spotIdList: ['pier'], source: false }],
    ['/api/v1/org/spot/list', () => get(SpotService).list(orgId, true), { orgId, limit: 250, cursor: null }],
    ['/api/v1/org/spot/delete', () => get(SpotService).remove(pier), { orgId, spotId: 'pier' }],
    [
      '/api/v1/org/spot/find',
      () => get(SpotService).find(orgId, TimedPeriod.fromDates(new Date(1), new Date(2)), [ann]),
      { orgId, between: { start: 1, end: 2 }, profileIds: ['ann'] },
    ],
    [
      '/api/v1/org/spot/events',
      () => get(SpotService).reservations(orgId, true),
      { orgId, eventTypeList: ['EventType.VIP_SPOT', 'EventType.PHONE_VIP_SPOT'] },
    ],
  ])('is sent to %s', (url, ask, body) => {
    // Many services return an observable that may send nothing until somebody subscribes. Rows
    // that wrap the call in `of` are different: there the method sends by itself as soon as `ask`
    // runs, and the wrapper only gives it the type that the table needs.
    ask().subscribe();
    // Runs the timers that fall due within 400 ms, so that a request which a service holds back
    // for a short while has been recorded before the check.
    vi.advanceTimersByTime(400);
    // Only the first request counts; whatever a service sends after the failed answer is ignored.
    // If nothing was sent, `sent[0]` is undefined and the row fails. An id made at random, such as
    // the `progressId` of a message, is matched by its pattern instead of its value.
    expect(sent[0]).toEqual([url, body]);
  });

  // A row gives the cursor that the backend returns and the cursors that the requests should
  // carry. With '2', the first request has null, its answer promises more, and the second request
  // has '2' and ends the list. With undefined, the answer promises more but does not say where.
  // Asking again with null would fetch the first page over and over, so the list has to stop after
  // one request.
  it.each([
    ['2', [null, '2']],
    [undefined, [null]],
  ])('pages invitations by their cursor, and never from the start again: %s', (next, cursors) => {
    // Only a request without a cursor is told that there is more. The answer repeats the same
    // `cursor` on the last page as well, so the list must go by `more` to know when to end.
    reply = ({ cursor }) => ({ success: true, lectureInvites: [], more: !cursor, cursor: next });
    // Holds the latest status that the list has emitted, and stays undefined if it emits none.
    let status: string | undefined;
    get(LectureInviteService)
      .list(orgId, true)
      .subscribe((list) => (status = list.status));
    // Both parts matter: the list must count as complete even when the cursor is missing, and the
    // number of requests must be right. The cursor is named after the spread of `firstPage` and so
    // replaces its null. The clock is not moved here, so the pages have to follow one another
    // without a timer.
    expect([status, sent.map(([, body]) => body)]).toEqual(['COMPLETE', cursors.map((cursor) => ({ ...firstPage, cursor }))]);
  });

  it('names a visitor configuration `anonConfigId` in records, and `configId` in requests', () => {
    // One answer serves both requests, the list and the removal that follows it.
    reply = () => ({ success: true, orgAnonConfigs: [{ anonConfigId: 'guests', mtime: 1 }] });
    const configs = get(AnonConfigService);
    // Takes the id from the record that was read, so the test covers the way from `anonConfigId`
    // in the answer to `configId` in the request. Nobody subscribes to the result of `remove`, so
    // the call has to send by itself. Unsubscribing at once keeps later changes of the list from
    // starting another removal.
    configs
      .list(orgId, true)
      .subscribe(({ array: [config] }) => config && configs.remove(config.getId()))
      .unsubscribe();
    // Index 0 is the request for the list.
    expect(sent[1]).toEqual(['/api/v1/org/anon-config/delete', { orgId, configId: 'guests' }]);
  });

  it('has an uploaded file checked under the id that it was given', () => {
    // Answers both the creation and the check of the file. The two requests share the id 't1',
    // which the backend hands out in the first answer.
    reply = () => ({ success: true, tempFileId: 't1', filename: 'uploads/t1', fileType: 'IMAGE' });
    get(TempFileFacade).save(new Blob(), TempFileType.EVENT_PHOTO, 'hall.png', 0).subscribe();
    // Compares the whole record, so there must be exactly these two requests, in this order. The
    // upload in between goes to the storage and leaves no entry. The check refers to the file by
    // `tempFileId`; neither the path 'uploads/t1' nor the name 'hall.png' is sent.
    expect(sent).toEqual([
      ['/api/v1/file/temp/create', { tempFileType: 'EVENT_PHOTO' }],
      ['/api/v1/file/temp/finish', { tempFileType: 'EVENT_PHOTO', tempFileId: 't1' }],
    ]);
  });

  it('names the files of messages by the ids that they have got for good', () => {
    // One answer fits all the steps: the upload reads `tempFileId` and `filename` from it, and
    // adding the file reads `file`. The two ids differ on purpose, since equal ones would hide a
    // mix-up of the temporary and the lasting id.
    reply = () => ({
      success: true,
      tempFileId: 't1',
      filename: 'uploads/t1',
      fileType: 'BINARY',
      file: { fileId: 'f1', fileType: 'BINARY' },
    });
    // The result is not subscribed to, so the method has to start the upload and the message by
    // itself.
    get(ChatSendService).sendFiles(blurb.chatId, '', [{ caption: 'Hall 1', filename: 'plan.pdf', blob: new Blob(), isOriginal: true }]);
    // The message must carry 'f1' from the answer to '/api/v1/file/add', not the temporary 't1'.
    // The caption moves into the message, while the filename goes with the request that adds the
    // file.
    const file = { blurbType: 'FILE', caption: 'Hall 1', fileId: 'f1' };
    // Skips the first two requests, which create and check the temporary file as in the test
    // above. The order of the other two is fixed, because the message needs the id that adding the
    // file returns. The `progressId` is made anew for each run, so only its type is compared.
    expect(sent.slice(2, 4)).toEqual([
      ['/api/v1/file/add', { tempFileType: 'GENERIC', tempFileId: 't1', name: 'plan.pdf', isOriginal: true }],
      ['/api/v1/chat/blurb/add-files', { chatId: 'LECTURE-expo-talk', blurbs: [file], progressId: expect.any(String) }],
    ]);
  });

  it('answers a new booth slot with its id alone', async () => {
    // The answer has the id of the event and no record of it, so the service has nothing else to
    // build a model from.
    reply = () => ({ success: true, eventId: 'slot' });
    // `as const` keeps 'EventType.BOOTH' a literal type, which a plain object would widen to
    // string.
    const slot = {
      progressId: '1',
      eventType: 'EventType.BOOTH',
      name: '',
      note: '',
      periodCollection: { periods: [] },
      onBehalfOf: null,
    } as const;
    const created = get(EventBoothService).createBooth(OrgVendorId.make(orgId, 'quayline'), slot);
    // `lastValueFrom` subscribes, which starts the request if the call has not done so, and waits
    // until the observable completes. States emitted before the last one are not checked. The
    // clock is faked and not moved here, so the result must not hang on a timer. The `model` is
    // the bare string 'slot', not an object around it.
    expect(await lastValueFrom(created)).toEqual({ status: 'SUCCESS', model: 'slot' });
  });

  it('writes the wish for e-mails as a whole value', () => {
    // The value keeps the name of its enum in front, 'WantEmail.NO_CHAT', unlike the subscription
    // above, which goes out as plain 'TEAM'. Reading the account needs no backend, so this test
    // leaves `sent` and `reply` alone.
    expect(readAccount({ wantEmail: 'WantEmail.NO_CHAT' }, '').wantEmail).toBe(WantEmail.NO_CHAT);
  });
});
