import type { PageJson } from '../../../src/repositories/page/page.api';
import type { EntityRecord } from '../../records/entities';
import { texts } from '../../world/words';
import { mediaConfigs } from '../exhibitors/exhibitors.data';

export type Page = EntityRecord<PageJson>;

export function emptyPage(orgId: string, pageId: string): Page {
  return {
    ...{ id: pageId, orgId, pageId, mtime: 0, pageType: 'INFO', isPublished: true, titleSource: {} },
    gallery: { config: mediaConfigs.gallery, items: [] },
    portfolio: { config: mediaConfigs.portfolio, items: [] },
  };
}

const page = (pageId: string, fields: Partial<PageJson>): Page => ({ ...emptyPage('expo', pageId), admins: ['olga'], ...fields });

export const pages: readonly Page[] = [
  page('info', {
    titleSource: texts('Getting here', 'Anreise'),
    subtitleSource: texts('By tram, bike, boat and, if you must, by car', 'Mit Bahn, Rad, Schiff und notfalls mit dem Auto'),
    bodySource: texts('Take tram 3.', 'Nehmen Sie die Linie 3.'),
    staff: ['olga'],
  }),
];
