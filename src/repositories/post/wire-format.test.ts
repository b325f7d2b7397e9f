/*
 * Pins the requests of PostService: its page size and first cursor appear in the list request, and
 * an update carries just the given fields.
 */
import { OrgPostId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { PostService } from './post.service';

const rain = OrgPostId.make(orgId, 'rain');

wireFormat([
  ['/api/v1/post/list', () => get(PostService).list(orgId, true), { orgId, limit: 100, cursor: '' }],
  [
    '/api/v1/post/update',
    () => get(PostService).update(rain, { name: { EN_US: 'Rain' } }),
    { orgId, postId: 'rain', name: { EN_US: 'Rain' } },
  ],
]);
