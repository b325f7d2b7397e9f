/*
 * Produces and stores the views from which an exhibitor's figures are counted. Sample views are
 * made up by arithmetic alone, so the same exhibitors and the same time give the same views. For a
 * view reported by the app, viewed finds the exhibitors it concerns, and downloaded does so for a
 * file; addViews then stores one record for each, with the viewer and the time added.
 */
import type { ViewJson } from '../../../src/core/analytics/analytics.api';
import { DAY, HOUR, MINUTE, SECOND } from '../../../src/core/time/time-units';
import type { World } from '../../world';
import { list, pick } from '../../world/words';
import type { Exhibitor } from './exhibitors.data';
import { newId } from '../../records/entities';
import { profileIdOf } from '../../records/event-access';
import { holds } from '../../records/media';
import type { Caller } from '../../server/protocol';

/** Something of an exhibitor that somebody has looked at. */
export interface View {
  readonly id: string;
  readonly orgId: string;
  readonly vendorId: string;
  /** The viewer's profile; absent for visitors without an account. */
  readonly profileId?: string;
  /** Of a visitor without an account. */
  readonly sessionId?: string;
  readonly kind: 'PAGE' | 'SESSION' | 'IMAGE' | 'VIDEO' | 'FILE' | 'PRODUCT';
  /** Of a product. */
  readonly catalogId?: string;
  /** When the view began. */
  readonly time: number;
  /** In milliseconds. */
  readonly duration: number;
}

/**
 * Repeated kinds make them more frequent: PAGE fills four of the eleven places.
 */
const kinds = ['PAGE', 'PAGE', 'IMAGE', 'PRODUCT', 'PAGE', 'SESSION', 'IMAGE', 'FILE', 'PAGE', 'PRODUCT', 'VIDEO'] as const;
/** How many views there were on each day up to today. */
const daily = [3, 5, 2, 0, 4, 8, 6, 9, 7, 12, 16, 14, 23, 41, 18];

/** The views of the last days, by people of the event. */
export function makeViews(vendorIds: readonly string[], now: number): readonly View[] {
  // Exhibitors further down the list get fewer views. On the day with 41, the first has 41, the
  // second ceil(41 / 2) = 21 and the third 14. A day with 0 stays empty for all.
  return vendorIds.flatMap((vendorId, v) =>
    daily.flatMap((count, day) =>
      list(Math.ceil(count / (v + 1)), (i): View => {
        // Drives everything that varies. For the first exhibitor, day 1 and i = 2 it is 9, which
        // gives person49 (99 % 50) and, unless it is a session, 20 + 333 % 160 = 33 seconds.
        const number = day * 7 + i + v;
        const kind = pick(kinds, number);
        // Views lie a quarter of an hour apart, or closer on busy days so that they fit into eight
        // hours: 41 views are about 11.7 minutes apart.
        return {
          id: `${vendorId}-${day}-${i}`,
          orgId: 'expo',
          vendorId,
          profileId: profileIdOf(`person${(number * 11) % 50}`),
          kind,
          ...(kind === 'PRODUCT' && { catalogId: number % 3 ? 'innovations' : 'services' }),
          time: now - (daily.length - 1 - day) * DAY - (i + 1) * Math.min(HOUR / 4, (8 * HOUR) / count),
          duration: kind === 'SESSION' ? 30 * MINUTE : (20 + ((number * 37) % 160)) * SECOND,
        };
      }),
    ),
  );
}

export function viewsOf({ view }: World, { vendorId }: Exhibitor): readonly View[] {
  return [...view.values()].filter((it) => it.vendorId === vendorId);
}

type Viewed = Pick<View, 'vendorId' | 'kind' | 'catalogId'>;

/** The exhibitors to whom a view counts, and as what. */
export function viewed(world: World, view: ViewJson): readonly Viewed[] {
  // Drops exhibitors of another event, and also ids that no longer lead to an exhibitor.
  return viewedAnywhere(world, view).filter(({ vendorId }) => world.exhibitor.get(vendorId)?.orgId === view.orgId);
}

function viewedAnywhere(world: World, view: ViewJson): readonly Viewed[] {
  switch (view.type) {
    case 'AppVendor':
      return [{ vendorId: view.vendorId, kind: 'PAGE' }];
    case 'AppLecture':
      return (world.session.get(view.eventId)?.vendors ?? []).map((vendorId) => ({ vendorId, kind: 'SESSION' }));
    case 'AppProduct':
      return (world.product.get(view.productId)?.vendors ?? []).map((vendorId) => ({
        vendorId,
        kind: 'PRODUCT',
        catalogId: view.catalogId,
      }));
    case 'AppMediaGallery':
      // This view names no exhibitor, so all galleries are searched for the item. Whatever is not
      // an image counts as a video.
      return [...world.exhibitor.values()].flatMap(({ vendorId, gallery }) => {
        const item = gallery?.items.find(({ analyticsId }) => analyticsId === view.analyticsId);
        return item ? { vendorId, kind: item.galleryItemType === 'IMAGE' ? 'IMAGE' : 'VIDEO' } : [];
      });
    default:
      return [];
  }
}

/** The exhibitors whose documents include a file. */
export function downloaded(world: World, orgId: string, fileId: string): readonly Viewed[] {
  const holders = [...world.exhibitor.values()].filter((it) => it.orgId === orgId && holds(it.portfolio ?? {}, { id: fileId }));
  return holders.map(({ vendorId }) => ({ vendorId, kind: 'FILE' }));
}

export function addViews({ claims, world }: Caller, views: readonly Viewed[], period: Pick<View, 'orgId' | 'time' | 'duration'>): void {
  // A view has either a profile or a session, never both.
  const viewer = claims?.accountId ? { profileId: profileIdOf(claims.accountId) } : { sessionId: claims?.sessionId };
  for (const view of views) {
    const id = newId();
    world.view.set(id, { id, ...viewer, ...period, ...view });
  }
}
