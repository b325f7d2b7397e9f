/*
 * Pins the requests of `PageService`: each row has an address, the call that triggers it and the
 * expected body.
 */
import { OrgPageId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { PageService } from './page.service';

const map = OrgPageId.make(orgId, 'map');

wireFormat([
  ['/api/v2/org/page/read', () => get(PageService).pageSource(map, true), { orgId, pageIdList: ['map'], source: true }],
  [
    '/api/v1/org/page/update',
    () => get(PageService).update(map, { source: {}, images: [] }),
    { orgId, pageId: 'map', source: {}, images: [] },
  ],
]);
