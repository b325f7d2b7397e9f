import { RecordForm } from '@core/forms/record-form';
import { accountJson } from '@repositories/contact/address-book-entry';
import { type GroupRecord, groupFields } from './group-fields';

const crew: GroupRecord = { group: { name: 'Crew', description: '', photo: '/crew.jpg', admins: ['ada'] }, members: ['ada', 'ben'] };

it.each([
  ['the members', { members: ['ada', 'cleo'] }, { membership: { addMembers: [accountJson('cleo')], removeMembers: ['ben'] } }],
  [
    'members and admins',
    { members: ['ada'], admins: ['cleo'] },
    { membership: { addMembers: [], removeMembers: ['ben'], addAdmins: [accountJson('cleo')], removeAdmins: ['ada'] } },
  ],
  ['the picture', { photo: {} }, { deletePhoto: true }],
  ['the texts', { name: ' Night crew ', description: 'At lunch' }, { name: 'Night crew', description: 'At lunch' }],
])('a change of %s sends only that', (_, changes, sent) => {
  const form = new RecordForm(groupFields, crew);
  form.group.patchValue(changes);
  expect(form.changes()).toEqual(sent);
});

it('who does not see the members adds some, and takes nobody out', () => {
  const form = new RecordForm(groupFields, { ...crew, members: undefined });
  form.group.patchValue({ members: ['cleo'] });
  expect(form.changes()).toEqual({ membership: { addMembers: [accountJson('cleo')], removeMembers: [] } });
});
