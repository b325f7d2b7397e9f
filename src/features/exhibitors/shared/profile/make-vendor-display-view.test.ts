/*
 * Checks which sections and actions the view of an exhibitor's page offers to whom. The plain
 * objects below describe a participant who looks at an ordinary exhibitor of an event with most
 * features on. Each test passes its differences to display, which merges them into a full input
 * and calls makeVendorDisplayView. No Angular services are set up, as the function gets all it
 * needs as arguments.
 */
import { OrgAnonConfigId, OrgCatalogId, OrgMapFeatureId, OrgMapLayerId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { FormattedText } from '@core/values/formatted-text';
import { mediaGallery, portfolio } from '@repositories/media/media-gallery';
import { Course } from '@repositories/organization/course';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { MapAvailability, VendorRatingSystem } from '@repositories/organization/organization-model';
import { VendorAccess } from '@repositories/vendor/vendor-quota';
import { makeVendorDisplayView, type VendorDisplayInput } from './make-vendor-display-view';

/**
 * Stands in for the method of the same name on several models, all of them readable here.
 */
const isNormal = () => true;
const orgVendorId = OrgVendorId.make('expo', 'quay');
const orgCatalogId = OrgCatalogId.make('expo', 'goods');
const orgAnonConfigId = OrgAnonConfigId.make('expo', 'gate');
/**
 * Without isReady the video has no vimeo part, like one that is still being converted.
 */
const video = (name: string, isReady = true) => ({
  galleryItemType: 'VIDEO' as const,
  fileId: name,
  vimeo: isReady ? { url: `/${name}` } : undefined,
});
const image = { galleryItemType: 'IMAGE' as const, url: '/front' };
/**
 * The limits of two photos and two videos matter to the test about a package that is full.
 */
const gallery = (...items: readonly (typeof image | ReturnType<typeof video>)[]) =>
  mediaGallery({ config: { maxCount: 4, imageLimit: 2, videoLimit: 2 }, items }, 'expo');
/**
 * The id 'me' makes the person the user.
 */
const person = (profileId: string) => ({
  profileId,
  orgProfileId: OrgProfileId.make('expo', profileId),
  fullName: profileId,
  isMyself: profileId === 'me',
  isRegistered: true,
  isSpecialNetwork: () => false,
  isLocal: isNormal,
  isNormal,
});
/**
 * Published unless told otherwise, in the one catalogue that the organization below has.
 */
const product = (name: string, isPublished = true) => ({
  orgProductId: OrgProductId.make('expo', 'goods', name),
  name,
  isPublished,
  marks: [],
});
const socials = { website: '', facebook: '', youtube: '', instagram: '', linkedin: '', twitter: '', xing: '' };

/**
 * An exhibitor with a name, a place and a category but otherwise empty, so that a section appears
 * only when a test gives it content.
 */
const vendor = {
  ...{ orgVendorId, isNormal, name: 'Quay', subtitle: '', vendor: 'premium', hall: 'North', booth: '7', iAmAdmin: false },
  ...{ address: '', zipCode: '', city: '', email: '', phone: '', ...socials },
  ...{ description: FormattedText.makeEmpty(), gallery: gallery(), portfolio: portfolio(null, 'expo') },
  ...{ marks: [], crafts: [], buttons: [], staff: [], staffPending: [], admins: [], rating: {}, staffCanChat: true },
  quota: { leadList: {}, vendorChat: VendorAccess.REGISTERED_AND_ANONYMOUS_USERS, isDirectCallEnabled: true },
};
/**
 * Features are on by default, except the map. Tests switch them off one by one.
 */
const organization = {
  ...{ isNormal, iAmAdmin: false, course: Course.HYBRID, locales: [], isAnonymousAccessEnabled: true },
  ...{ sponsorLabels: new Map(), vendorLabels: new Map([['premium', 'Premium exhibitor']]) },
  vendorConfig: { staffLabel: 'Contacts' },
  vendorRating: {
    ratingSystem: VendorRatingSystem.SCORE,
    limit: 10,
    unit: 'coins',
    exhibitors: [],
    sponsors: [],
    leadList: { isEnabled: true },
  },
  customFields: CustomFieldCollection.fromJson(),
  mapConfig: { availability: MapAvailability.DISABLED },
  videos: { isVendorEnabled: true },
  products: { isEnabled: true, newCutoff: 'MANUAL', catalogs: [{ catalogId: 'goods', name: 'Goods', orgCatalogId }] },
};
/**
 * An empty link becomes undefined, so it counts as absent.
 */
const formats = { country: () => '', link: (link: string) => link || undefined, resized: (url: string) => url };

/**
 * Values are unknown so that tests can pass partial objects. The three below are merged or moved
 * by display; the others replace a default whole.
 */
interface Changes extends Partial<Record<keyof VendorDisplayInput, unknown>> {
  readonly vendor?: object;
  readonly organization?: object;
  readonly anon?: object;
}

/**
 * Vendor and organization come after the spread of changes, as otherwise a partial one would
 * replace the full record. The merge goes one level deep: a test that passes quota loses the
 * default vendorChat and isDirectCallEnabled, unless it spreads vendor.quota. Anon is taken out
 * first because it belongs inside viewer.
 */
function display({ anon, ...changes }: Changes = {}) {
  const input = {
    ...{
      ...{ accounts: new Map(), participants: new Map() },
      places: [],
      catalogs: [],
      crafts: [],
      products: new StatusArray([], 'COMPLETE'),
      staff: [],
      superExhibitors: [],
    },
    ...{ dashboard: undefined, callable: new Set(), subExhibitors: { vendors: [] }, optInRequest: {} },
    viewer: { own: person('me'), anon: anon ?? false, now: new Date() },
    ...changes,
    vendor: { ...vendor, ...changes.vendor },
    organization: { ...organization, ...changes.organization },
  };
  return makeVendorDisplayView(input as unknown as VendorDisplayInput, formats);
}

/**
 * The company's own admin, with one person who is still waiting to join the staff.
 */
const companyAdmin = { vendor: { iAmAdmin: true, staffPending: ['eva'], admins: ['eva'] } };

// Each row has a viewer, the changes that make them one, and the offers they must get. The offers
// stand in the order of the offered object below, since toEqual compares the order too. A
// dashboard left undefined still gives the statistics section, while false takes it away.
it.each<[string, Changes, readonly string[]]>([
  ['a participant', {}, ['ask for information', 'give units', 'book meetings']],
  [
    'a participant where exhibitors get stars',
    { stars: 0, organization: { vendorRating: { ...organization.vendorRating, ratingSystem: VendorRatingSystem.STAR, limit: 0 } } },
    ['ask for information', 'give stars', 'book meetings'],
  ],
  [
    'an admin of it',
    { ...companyAdmin, stars: 0 },
    ['statistics', 'admins', 'choose them', 'invited staff', 'edit texts', 'edit photos', 'download leads', 'book meetings'],
  ],
  [
    'an admin whose package has no statistics',
    { ...companyAdmin, dashboard: false },
    ['admins', 'choose them', 'invited staff', 'edit texts', 'edit photos', 'download leads', 'book meetings'],
  ],
  [
    'a participant with its edit link',
    { vendor: { iAmAdmin: true }, dashboard: false, isByLink: true },
    ['admins', 'edit texts', 'edit photos', 'book meetings'],
  ],
  [
    'an admin of it who looks as a participant',
    { ...companyAdmin, selectedAudience: 'SIMULATE_PARTICIPANT' },
    ['ask for information', 'give units', 'book meetings'],
  ],
  ['a participant who claims to be an admin', { selectedAudience: 'ADMIN' }, ['ask for information', 'give units', 'book meetings']],
  [
    'somebody with its edit link',
    {
      isForm: true,
      isByLink: true,
      dashboard: false,
      vendor: { quota: { leadList: {} } },
      organization: { vendorRating: { leadList: {} } },
    },
    ['admins', 'edit texts', 'edit photos'],
  ],
  [
    'an organiser',
    { organization: { iAmAdmin: true } },
    ['statistics', 'admins', 'choose them', 'edit texts', 'edit photos', 'be refused the leads', 'book meetings'],
  ],
])('offers %s only what is meant for them', (_, changes, offers) => {
  // Eva is both an admin and pending in the company admin's rows, so her account must be known
  // there.
  const eva = { isNormal, isSpecialNetwork: () => false, accountId: 'eva', email: 'eva@quay.example' };
  const { header, ...view } = display({ ...changes, accounts: new Map([['eva', eva]]), staff: [person('ben')] });
  // Maps each offer to the part of the view that shows it. Only whether a value is truthy counts,
  // so an empty list of pending staff is no offer. The comparison with false tells a refused
  // download from one that is not offered, where isAllowed is undefined.
  const offered = {
    statistics: view.profileStats,
    admins: view.admins,
    'choose them': view.editable.includes('ADMINS'),
    'invited staff': view.staff?.staffPending.length,
    'edit texts': view.editable.includes('DESCRIPTION'),
    'edit photos': view.photoGallery?.isEditable,
    'download leads': header.leadListDownload?.isAllowed,
    'be refused the leads': header.leadListDownload?.isAllowed === false,
    'ask for information': header.leadListJoin,
    'give units': header.rating,
    'give stars': header.stars,
    'book meetings': header.hasMeetings,
  };
  // Returning an empty array from flatMap leaves the name out.
  expect(Object.entries(offered).flatMap(([name, isOffered]) => (isOffered ? name : []))).toEqual(offers);
});

it('lists its admins by name, without those who cannot be read', () => {
  const account = (accountId: string, sortProperty: string, isNormal = true) =>
    [accountId, { accountId, sortProperty, isNormal: () => isNormal, isSpecialNetwork: () => false }] as const;
  // Sorting by sortProperty puts halloran, account 2, before pellegrin, account 1. Account 3 is
  // known but cannot be read.
  const accounts = new Map([account('1', 'pellegrin'), account('2', 'halloran'), account('3', '', false)]);
  const listed = (...admins: string[]) => display({ accounts, vendor: { iAmAdmin: true, admins } }).admins!;
  expect(listed('1', '2', '3').accounts.map(({ accountId }) => accountId)).toEqual(['2', '1']);
  // An unreadable account counts as loaded, but account 4, which is not in the map, keeps the list
  // loading.
  expect([listed('1', '2', '3').isLoading, listed('1', '4').isLoading]).toEqual([false, true]);
});

it('tells of each pending member of the staff what is missing, also of those who have an account', () => {
  const account = (accountId: string, fullName: string, email: string) => {
    // The sort property is the id, so the three stay in the order 1, 2, 3.
    const model = {
      ...{ accountId, fullName, email, sortProperty: accountId },
      isNormal,
      isSpecialNetwork: () => false,
      isRegistered: true,
    };
    return [accountId, model] as const;
  };
  const accounts = new Map([
    account('1', 'Eva Quay', 'eva@quay.example'),
    account('2', 'Ben', ''),
    account('3', 'x@y.example', 'x@y.example'),
  ]);
  const vendor = { iAmAdmin: true, staffPending: ['1', '2', '3'] };
  // Null means that the first person is known not to take part. The second has a profile, and the
  // third has no entry, so nothing is known about them yet.
  const participants = new Map([
    ['1', null],
    ['2', { profileId: 'ben' } as never],
  ]);
  const { staffPending } = display({ accounts, participants, vendor }).staff!;
  // The first has not joined. The second has no email, so the name takes its place, and the
  // profile is up for confirmation. The third has a name equal to the email, which is not repeated
  // as a second line.
  expect(staffPending.map(({ email, secondLine, isNotJoined, toConfirm }) => [email, secondLine, isNotJoined, toConfirm])).toEqual([
    ['eva@quay.example', 'Eva Quay', true, undefined],
    ['Ben', 'Do they work here?', false, 'ben'],
    ['x@y.example', undefined, false, undefined], // not known yet
  ]);
});

it('shows no section that would be empty', () => {
  // Hall and booth are emptied because they alone would give a location. The fields taken out here
  // have a value even on an empty page and are checked by themselves.
  const { header, audience, isUnpublished, isByLink, products, editable, ...sections } = display({ vendor: { hall: '', booth: '' } });
  expect(header).toMatchObject({ name: 'Quay', categories: ['Premium exhibitor'] });
  expect([audience, isUnpublished, isByLink, editable, products]).toEqual(['ACTUAL_PARTICIPANT', false, false, [], []]);
  // Of all the rest only the id may be defined. A section that is null or an empty object would
  // fail here.
  expect(Object.entries(sections).filter(([, section]) => section !== undefined)).toEqual([['orgVendorId', orgVendorId]]);
});

// Each row has the media of the exhibitor, whether the user is its admin, and the expected result:
// the video shown apart, then the ids of those listed. The last object replaces the video settings
// of the event where a row needs it.
it.each<[string, object, boolean, readonly unknown[], object?]>([
  ['the only video apart', { gallery: gallery(image, video('a')) }, false, ['a', []]],
  ['the first video apart from the others', { gallery: gallery(video('a'), video('b')) }, false, ['a', ['b']]],
  ['all videos to those who can choose the first', { gallery: gallery(video('a'), video('b')) }, true, ['a', ['a', 'b']]],
  ['a video from elsewhere apart', { video: { url: '/c' }, gallery: gallery(video('a')) }, false, ['/c', ['a']]],
  ['no video from elsewhere where the event has none', { video: { url: '/c' } }, false, [undefined, []], { isVendorEnabled: false }],
  ['no video that is still being converted', { gallery: gallery(video('a', false)) }, false, [undefined, []]],
])('shows %s', (_, media, iAmAdmin, [featured, listed], videos = organization.videos) => {
  const { featuredVideo, videoGallery } = display({ vendor: { ...media, iAmAdmin }, organization: { videos } });
  // A video from elsewhere is known by its url, one from the gallery by its file id.
  expect(featuredVideo?.video?.url ?? featuredVideo?.teaser?.fileId).toBe(featured);
  // Without a video section the list counts as empty.
  const { config, items } = videoGallery?.gallery ?? { config: undefined, items: [] };
  // When the config has a teaser, the first item is skipped, so that the comparison covers only
  // the other videos.
  expect(items.slice(config?.teaser ? 1 : 0).map(({ fileId }) => fileId)).toEqual(listed);
});

it('tells its admins when the package has no room for another video', () => {
  const limitTexts = (iAmAdmin: boolean) => {
    // One photo of two leaves room, but two videos of two do not.
    const { photoGallery, videoGallery } = display({ vendor: { iAmAdmin, gallery: gallery(image, video('a'), video('b')) } });
    return [photoGallery, videoGallery].map((it) => it?.limitText);
  };
  expect(limitTexts(true)).toEqual([undefined, expect.stringContaining('limit is reached')]);
  // Visitors are told nothing about the limit.
  expect(limitTexts(false)).toEqual([undefined, undefined]);
});

it('tells where it is: on the map if the event has one, else as the exhibitor has typed it', () => {
  const mapRef = { orgMapLayerId: OrgMapLayerId.make('expo', 'ground'), orgMapFeatureId: OrgMapFeatureId.make('expo', 'b9') };
  // The empty hall and booth differ from the typed North and 7, which shows which source was used.
  const places = [{ ...mapRef, hall: '', booth: '', name: 'B9', primaryLayer: mapRef }];
  const mapConfig = { availability: MapAvailability.ENABLED };
  // With the map off, the place on it is ignored in favour of the typed one.
  expect(display({ places }).location?.places).toEqual([{ hall: 'North', booth: '7' }]);
  expect(display({ places, organization: { mapConfig } }).location?.places).toEqual([{ hall: '', booth: '', name: 'B9', mapRef }]);
  // With the map on but no place on it, the typed hall and booth are not used instead.
  expect(display({ organization: { mapConfig } }).location).toBeUndefined();
  const vendor = { mapRef: { ...mapRef, mapLayerId: 'ground', mapFeatureId: 'b9', layerName: 'Hall 2', featureName: 'B9', count: 1 } };
  const listed = { hall: '', booth: '', name: 'Hall 2, B9', mapRef };
  // A reference held by the exhibitor itself also gives a place, named by layer and feature.
  expect(display({ vendor, organization: { mapConfig } }).location?.places).toEqual([listed]);
});

it('leads visitors to the registration, if they can register', () => {
  // One document is enough to make the portfolio section appear.
  const deck = { portfolioItemType: 'DOCUMENT' as const, preview: { fileId: 'deck', name: 'Deck', size: 1, mimeType: 'pdf' } };
  const documents = portfolio({ config: {}, items: [deck as never] }, 'expo');
  const visit = (registrationOption: RegistrationOption) => {
    const anon = { registrationOption, getId: () => orgAnonConfigId };
    // Passing stars makes the stars section exist beside the rating, so all four sections can be
    // checked in one go.
    const { header, portfolio } = display({ anon, stars: 0, vendor: { portfolio: documents } });
    return [header.leadListJoin, header.rating, header.stars, portfolio].map((it) => it?.orgAnonConfigId);
  };
  // Each section carries the id of the visitor's configuration only when there is a way to
  // register.
  expect(visit(RegistrationOption.MIVORA)).toEqual(Array(4).fill(orgAnonConfigId));
  expect(visit(RegistrationOption.NONE)).toEqual(Array(4).fill(undefined));
});

it('offers to add products until the package is used up, once all are known, and hides unpublished ones from participants', () => {
  const products = [product('crate'), product('draft', false)];
  // Spreads the default quota, as display would otherwise drop the rest of it.
  const quota = (maxCount: number) => ({ ...vendor.quota, products: [{ orgCatalogId, maxCount }] });
  // The event has a single catalogue, so the first section is the one to look at.
  const section = (changes: object, status: ListStatus = 'COMPLETE') =>
    display({ products: new StatusArray(products, status), vendor: changes }).products[0];
  // A participant sees the published crate but not the draft.
  expect(section({})?.products.map(({ name }) => name)).toEqual(['crate']);
  // The draft counts towards the package: two of three are used, so one more can be added. With a
  // limit of two the buttons go.
  expect(section({ iAmAdmin: true, quota: quota(3) })).toMatchObject({ countHeader: '2 / 3', addButtons: [{ maxCount: 3 }] });
  expect(section({ iAmAdmin: true, quota: quota(2) })).toMatchObject({ countHeader: '2 / 2', addButtons: [] });
  // After an error the number of products is not certain, so neither a count nor a button is
  // shown.
  expect(section({ iAmAdmin: true, quota: quota(3) }, 'ERROR')).toMatchObject({ countHeader: '', addButtons: [] });
});

it('names those who can be reached now, but not the user', () => {
  const staff = ['me', 'ben', 'away'].map(person);
  // Ben is left because 'away' cannot be called and 'me' is the user.
  expect(display({ staff, callable: new Set(['me', 'ben']) }).availableNow?.map(({ fullName }) => fullName)).toEqual(['ben']);
});

it('shows admins what the organisers ask of this kind of exhibitor, with the answers so far', () => {
  const question = { type: 'VendorStringField', default: '', required: false, multiline: false, maxlen: 99 } as const;
  // Of these four, Menu is filtered out because it is meant for food exhibitors and this one is
  // premium. Paid is an admin field and is not listed either.
  const customFields = CustomFieldCollection.fromJson([
    { ...question, customId: 'power', label: 'Power' },
    { ...question, customId: 'menu', label: 'Menu', filter: { exhibitor: ['food'] } },
    { type: 'AdminVendorCheckboxField', customId: 'paid', label: 'Paid', default: false },
    { type: 'VendorFileField', customId: 'plan', label: 'Plan', mimeTypes: [] },
  ]);
  // Only the plan has been answered, with a file that is shown by its name. Power must still
  // appear, with a text that says the answer is missing.
  const customData = CustomDataCollection.fromJson([{ customId: 'plan', filename: 'Stand.pdf' }]);
  const view = (iAmAdmin: boolean) => display({ organization: { customFields }, vendor: { iAmAdmin, customData } }).questions;
  expect(view(true)).toEqual([
    { label: 'Power', text: 'No answer yet' },
    { label: 'Plan', text: 'Stand.pdf' },
  ]);
  // Visitors get no section at all, rather than an empty one.
  expect(view(false)).toBeUndefined();
});
