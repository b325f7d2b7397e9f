import { OrgLivestreamId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { LivestreamService } from './livestream.service';

const stage = OrgLivestreamId.make(orgId, 'stage');

wireFormat([
  ['/api/v1/livestream/read', () => get(LivestreamService).livestreamModel(stage, true), { orgId, livestreamIdList: ['stage'] }],
  ['/api/v1/livestream/read/admin', () => get(LivestreamService).livestreamSource(stage, true), { orgId, livestreamIdList: ['stage'] }],
  ['/api/v1/livestream/list', () => get(LivestreamService).list(orgId, true), { orgId }],
]);
