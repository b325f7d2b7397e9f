import { OrgAnonConfigId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import { mediaGallery, portfolio } from '@repositories/media/media-gallery';
import { Course } from '@repositories/organization/course';
import { MapAvailability } from '@repositories/organization/organization-model';
import { makeProductDetail, type ProductData } from './product-detail-view';

const isNormal = () => true;
const quay = {
  orgVendorId: OrgVendorId.make('expo', 'quay'),
  name: 'Quay',
  staff: ['ben'],
  staffCanChat: false,
  staffCanMeet: false,
  isNormal,
};
const dock = { ...quay, orgVendorId: OrgVendorId.make('expo', 'dock'), name: 'Dock', staff: [], staffCanChat: true };
const person = (profileId: string) => ({
  profileId,
  orgProfileId: OrgProfileId.make('expo', profileId),
  isRegistered: true,
  isLocal: isNormal,
  isNormal,
});
const organization = {
  course: Course.HYBRID,
  products: { newCutoff: 'MANUAL' },
  mapConfig: { availability: MapAvailability.ENABLED },
  isNormal,
};
const gallery = mediaGallery(
  {
    config: { maxCount: 9, imageLimit: 9, videoLimit: 9 },
    items: [
      { galleryItemType: 'VIDEO', fileId: 'tour', vimeo: { url: '/tour' } },
      { galleryItemType: 'IMAGE', url: '/front' },
    ],
  },
  'expo',
);

function detail(changes: { readonly vendors?: readonly object[]; readonly organization?: object; readonly anon?: object } = {}) {
  const { vendors = [quay, dock], anon = false } = changes;
  return makeProductDetail({
    product: { orgProductId: OrgProductId.make('expo', 'goods', 'crate'), marks: [], gallery, portfolio: portfolio(null, 'expo') },
    vendors: [undefined, ...vendors],
    staff: [person('ben'), undefined, { ...person('gone'), isNormal: () => false }, person('eva')],
    viewer: { organization: { ...organization, ...changes.organization }, anon, now: new Date() },
  } as unknown as ProductData);
}

it('offers to contact each person as their exhibitor allows', () => {
  expect(detail().staff.map(({ profileId, buttons }) => [profileId, ...buttons.map(({ label }) => label)])).toEqual([
    ['ben'],
    ['eva', 'Chat'],
  ]);
});

it('shows the videos apart from the photos, and no empty section', () => {
  const { photos, videos, portfolio } = detail();
  expect([photos?.items, videos?.items, portfolio]).toEqual([
    [expect.objectContaining({ url: '/front' })],
    [expect.objectContaining({ fileId: 'tour' })],
    undefined,
  ]);
  expect(videos?.config.teaser).toBe(false);
});

it.each<[string, Parameters<typeof detail>[0], object | undefined]>([
  ['nobody else', {}, undefined],
  [
    'an admin of one of its exhibitors, on their behalf',
    { vendors: [quay, { ...dock, iAmAdmin: true }] },
    { orgVendorId: dock.orgVendorId },
  ],
  ['organisers, also of a product without exhibitors', { vendors: [], organization: { iAmAdmin: true } }, {}],
])('can be edited by %s', (_, given, editor) => {
  expect(detail(given).editor).toEqual(editor);
});

it('asks visitors to register before a download, if they can', () => {
  const orgAnonConfigId = OrgAnonConfigId.make('expo', 'gate');
  const registration = (registrationOption: RegistrationOption) =>
    detail({ anon: { registrationOption, getId: () => orgAnonConfigId } }).orgAnonConfigId;
  expect([registration(RegistrationOption.MIVORA), registration(RegistrationOption.NONE)]).toEqual([orgAnonConfigId, undefined]);
});
