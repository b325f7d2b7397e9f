import { TestBed } from '@angular/core/testing';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { RoomJson } from './room.api';
import { type RoomModel, RoomService } from './room.service';

describe('RoomService', () => {
  let rooms: RoomService;
  const put = (json: Partial<RoomJson>) => rooms.put('org', [{ roomId: 'a', mtime: 1, order: 0, ...json }], {})[0]!;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: provideStoreWith() });
    rooms = TestBed.inject(RoomService);
  });

  it.each([
    [{ capacity: 0 }, { capacity: 0, isInviteOnly: true }],
    [{ capacity: null }, { capacity: undefined, isInviteOnly: false }],
    [
      { livestreamId: '', mapUrl: '' },
      { orgLivestreamId: undefined, mapUrl: undefined, isOnMap: false },
    ],
    [{ mapRef: { mapLayerId: 'l', mapFeatureId: 'f' } }, { isOnMap: true }],
  ])('reads %o', (json, expected) => {
    expect(put(json)).toMatchObject(expected);
  });

  it('refuses a video that cannot be embedded', () => {
    vi.spyOn(log, 'error').mockReturnValue();
    expect(put({ video: { kind: 'FILE' as 'EMBED', url: '/video' } }).isSpecialNetwork()).toBe(true);
  });

  it('is checked by the compiler', () => {
    const id = OrgRoomId.make('org', 'a');
    const check = (room?: RoomModel) => {
      // @ts-expect-error a field for organisers only
      void room?.nameSource;
      // @ts-expect-error models are immutable
      if (room) room.name = '';
      // @ts-expect-error an id of another kind
      rooms.roomModel(OrgEventId.make('org', 'a'), false);
      rooms.update(id, { capacity: null }).subscribe((state) => {
        // @ts-expect-error a reason that this call does not have
        void (state.status === 'ERROR' && state.reason === 'UpdateOrgRoomReason.EXPIRED');
      });
    };
    expect(check).toBeDefined();
  });
});
