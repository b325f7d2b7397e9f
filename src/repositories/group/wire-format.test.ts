/*
 * Lists, for the calls of both group services, the address, the call that triggers it and the
 * request expected there.
 */
import { get, orgId, wireFormat } from '../wire-format.testing';
import { GroupService } from './group.service';
import { OrgGroupListService } from './org-group-list.service';

const newGroup = {
  progressId: '1',
  name: 'Crew',
  description: '',
  photo: null,
  admins: ['ann'],
  participants: [],
  organizations: [orgId],
};

// `create` has the same object as argument and as expected request, so nothing may be added or
// dropped. `changeMembership` gets one list, yet all four are expected, the other three empty.
wireFormat([
  ['/api/v1/org/group/list', () => get(OrgGroupListService).list(orgId), { orgId }],
  ['/api/v1/group/read-multi', () => get(GroupService).groupModel('crew', true), { groupIdList: ['crew'] }],
  ['/api/v1/group/update', () => get(GroupService).update('crew', { deletePhoto: true }), { groupId: 'crew', deletePhoto: true }],
  ['/api/v1/group/create', () => get(GroupService).create(newGroup), newGroup],
  ['/api/v1/group/delete', () => get(GroupService).remove('crew'), { groupId: 'crew' }],
  [
    '/api/v1/group/membership',
    () => get(GroupService).changeMembership('crew', { removeAdmins: ['ann'] }),
    { groupId: 'crew', addMembers: [], removeMembers: [], addAdmins: [], removeAdmins: ['ann'] },
  ],
  ['/api/v1/group/leave', () => get(GroupService).leave('crew'), { groupId: 'crew' }],
]);
