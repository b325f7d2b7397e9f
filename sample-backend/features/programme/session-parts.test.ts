/*
 * Checks what happens to the content of a session between speakers and organisers: who may read a
 * proposal, how files survive an update of the parts, and how a proposal is rejected or approved.
 * The tests prepare `session8` through the backend's `control` where the sample data lacks
 * something, then use the ordinary calls.
 */
import { lectureFormApi } from '../../../src/repositories/lecture-form/lecture-form.api';
import { lectureApi } from '../../../src/repositories/lecture/lecture.api';
import { expect, test } from '../../fixtures';

const orgId = 'expo';

test('what speakers propose for their session is for them and the organisers', async ({ backend }) => {
  // Reduces each form to one word: its editor, `pristine` if nobody has edited it, or the reason
  // why it was refused. The results follow the order of the reply, here `session8` before
  // `session1`.
  const read = async (name: string) => {
    const reply = await backend.post(lectureFormApi.read, { orgId, eventIdList: ['session8', 'session1'] }, await backend.as(name));
    return reply.success && Object.values(reply.formById).map((it) => (it.success ? (it.model.editor ?? 'pristine') : it.reason));
  };
  expect([await read('olga'), await read('sam'), await read('anna')]).toEqual([
    ['sam', 'pristine'],
    ['sam', 'FORBIDDEN'],
    ['FORBIDDEN', 'FORBIDDEN'],
  ]);
});

test('the parts of a session keep their files, which an update names by their ids', async ({ backend }) => {
  const plan = { fileId: 'plan', name: 'Plan.pdf', size: 9 };
  // The same file serves as the deck and in a part, while the admin deck has an id of its own.
  const partCollection = { deck: plan, adminDeck: { ...plan, fileId: 'notes' }, parts: [{ partId: 'a', files: [plan] }] };
  await backend.control('change', { kind: 'session', id: 'session8', fields: { partCollection } });
  const olga = await backend.as('olga');
  const update = (files: readonly object[]) => {
    // The update sends only the file's id. The name and size expected in the reply can thus come
    // only from what the session already held, and the part without an id has to be given one.
    const parts = [{ partId: null, name: { EN_US: 'Vans', DE_DE: 'Transporter' }, files }];
    return backend.post(lectureApi.update, { orgId, eventId: 'session8', partCollection: { parts } }, olga);
  };
  expect(await update([{ fileId: 'plan' }])).toMatchObject({
    lecture: {
      partCollection: {
        deck: plan,
        parts: [{ partId: expect.any(String), name: 'Vans', nameSource: { DE_DE: 'Transporter' }, files: [plan] }],
      },
    },
  });
  // No file of the session has this id, so the update is refused instead of creating an empty
  // file.
  expect(await update([{ fileId: 'else' }])).toMatchObject({ reason: 'NOT_FOUND' });
});

test('an organiser rejects what speakers propose, or approves it together with their picture', async ({ backend }) => {
  const olga = await backend.as('olga');
  const backgroundImage = 'https://sample.test/quiet.webp';
  await backend.control('change', { kind: 'lectureForm', id: 'session8', fields: { backgroundImage } });
  const decision = { orgId, eventId: 'session8', markAsApproved: true };
  // Approval without any content amounts to a rejection: the session keeps its name and gets no
  // picture, yet the form no longer needs approval.
  const rejected = await backend.post(lectureApi.update, decision, olga);
  expect(rejected).toMatchObject({ lecture: { nameSource: { EN_US: 'The quiet lorry' } } });
  expect(rejected).not.toMatchObject({ lecture: { backgroundImage } });
  const forms = await backend.post(lectureFormApi.read, { orgId, eventIdList: ['session8'] }, olga);
  expect(forms).toMatchObject({ formById: { session8: { model: { needsApproval: false } } } });
  // The picture is still in the form after the rejection, and `moveBackgroundImage` brings it into
  // the session along with the name sent here.
  const approval = { ...decision, name: { EN_US: 'What I would do differently' }, moveBackgroundImage: true } as const;
  expect(await backend.post(lectureApi.update, approval, olga)).toMatchObject({ lecture: { nameSource: approval.name, backgroundImage } });
});
