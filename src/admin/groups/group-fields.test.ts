/*
 * Checks what the group form would send for given edits, and that it asks before it overwrites a
 * text somebody else has changed. The first tests compare form.changes() with the expected request
 * and need no services. The last one runs the real GroupService on a store with prepared answers,
 * so that the group can change between filling the form and saving it.
 */
import { TestBed } from '@angular/core/testing';
import { askAboutTexts } from '@core/forms/others-texts';
import { RecordForm } from '@core/forms/record-form';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { accountJson } from '@repositories/contact/address-book-entry';
import { GroupService } from '@repositories/group/group.service';
import { firstValueFrom, of } from 'rxjs';
import { type GroupRecord, groupFields } from './group-fields';

/**
 * ada is both member and admin, so the cases can change the two roles independently.
 */
const crew: GroupRecord = { group: { name: 'Crew', description: '', photo: '/crew.jpg', admins: ['ada'] }, members: ['ada', 'ben'] };

// Each row holds a title, the edit and the expected changes. In the first, ada is in both lists
// and is not sent, cleo is added and ben removed. A picture without an id means deletion.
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

// Unknown members are read as an empty list, so there is nobody to remove.
it('who does not see the members adds some, and takes nobody out', () => {
  const form = new RecordForm(groupFields, { ...crew, members: undefined });
  form.group.patchValue({ members: ['cleo'] });
  expect(form.changes()).toEqual({ membership: { addMembers: [accountJson('cleo')], removeMembers: [] } });
});

it('who changes a text first reads what a member has made of it, of which organisers get no message', async () => {
  // Reassigned below; answer reads the variable at each call and so gives the latest state.
  let model = { groupId: 'crew', mtime: 1, name: 'Crew', description: 'At lunch' };
  const answer = () => ({ success: true, groupById: { crew: { success: true, model } } });
  TestBed.configureTestingModule({ providers: [provideStoreWith(answer)] });
  const form = new RecordForm(groupFields);
  TestBed.inject(GroupService)
    .groupModel('crew', true)
    .subscribe((group) => group?.isNormal() && form.follow({ group, members: [] }));
  // The edit has to wait for the first answer, as the form is empty until then.
  await vi.waitFor(() => expect(form.values.description).toBe('At lunch'));
  form.group.patchValue({ description: 'At noon' });
  // Changed after the user's edit and without telling the form, which can learn of it only by
  // reading again.
  model = { ...model, mtime: 2, description: 'At night' };
  const ask = vi.fn(async () => undefined);
  askAboutTexts(ask);
  const save = vi.fn(() => of(undefined));
  await firstValueFrom(form.save(save));
  expect(ask).toHaveBeenCalledWith([expect.objectContaining({ theirs: 'At night' })]);
  expect(save).not.toHaveBeenCalled();
});
