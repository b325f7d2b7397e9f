/*
 * Pins the addresses and bodies of both announcement requests; the text of an announcement travels
 * as preview, with fulltext null.
 */
import { get, orgId, wireFormat } from '../wire-format.testing';
import { OrgAnnouncementService } from './org-announcement.service';

wireFormat([
  [
    '/api/v1/org/announcement/add',
    () => get(OrgAnnouncementService).add(orgId, 'Hello'),
    { orgId, blurbType: 'TEXT', preview: 'Hello', fulltext: null },
  ],
  ['/api/v1/org/announcement/progress', () => get(OrgAnnouncementService).progress(orgId, '7'), { orgId, blurbId: '7' }],
]);
