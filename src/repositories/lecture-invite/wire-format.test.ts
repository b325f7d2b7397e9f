/*
 * Checks how `list` pages through invitations: the cursor of one reply goes into the next request,
 * and a reply that promises more but gives no cursor ends the list as COMPLETE.
 */
import { firstHundred, get, orgId, wireFormat } from '../wire-format.testing';
import { LectureInviteService } from './lecture-invite.service';

const wire = wireFormat();

it.each([
  ['2', [null, '2']],
  [undefined, [null]],
])('pages invitations by their cursor, and never from the start again: %s', (next, cursors) => {
  wire.reply = ({ cursor }) => ({ success: true, lectureInvites: [], more: !cursor, cursor: next });
  let status: string | undefined;
  get(LectureInviteService)
    .list(orgId, true)
    .subscribe((list) => (status = list.status));
  expect([status, wire.sent.map(([, body]) => body)]).toEqual(['COMPLETE', cursors.map((cursor) => ({ ...firstHundred, cursor }))]);
});
