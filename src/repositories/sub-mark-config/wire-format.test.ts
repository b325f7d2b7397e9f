/*
 * Lists calls of the sub-mark service with the path and body that each has to send. The single id
 * `drive` is split into `catalogId` and the record's own id, which is sent as `subMarkConfigId`,
 * not `subMarkId`.
 */
import { OrgSubMarkId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { SubMarkConfigService } from './sub-mark-config.service';

const drive = OrgSubMarkId.make(orgId, 'tools', 'drive');

wireFormat([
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
]);
