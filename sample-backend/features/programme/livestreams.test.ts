/*
 * Checks through the backend's calls who may watch livestreams and who may read their source, with
 * an attendee, a visitor, an organiser and somebody who is refused.
 */
import { livestreamApi } from '../../../src/repositories/livestream/livestream.api';
import { expect, test, visitor } from '../../fixtures';

/**
 * `world` exists and `nowhere` does not, which shows that a missing id gets its own NOT_FOUND
 * while the rest of the reply succeeds.
 */
const request = { orgId: 'expo', livestreamIdList: ['world', 'nowhere'] };

test('everybody in the event can watch a livestream, and only its organisers get the key', async ({ backend }) => {
  const [anna, olga, nina] = [await backend.as('anna'), await backend.as('olga'), await backend.as('nina')];
  for (const viewer of [anna, visitor, olga]) {
    const found = await backend.post(livestreamApi.read, request, viewer);
    expect(found).toMatchObject({
      livestreamById: { world: { model: { video: { urlSource: { DE_DE: expect.any(String) } } } }, nowhere: { reason: 'NOT_FOUND' } },
    });
    const listed = await backend.post(livestreamApi.list, { orgId: 'expo' }, viewer);
    expect(listed).toMatchObject({ livestreams: [{ livestreamId: 'stage' }, { livestreamId: 'world' }] });
    // `toMatchObject` ignores additional fields, so the serialised replies are searched too, at
    // any depth. The quotes limit the match to whole words such as a property name.
    expect(JSON.stringify([found, listed])).not.toMatch(/rtmp|"key"|"name"/);
  }
  expect(await backend.post(livestreamApi.readSource, request, olga)).toMatchObject({
    livestreamById: { world: { model: { name: 'World Stream', stream: { rtmp: expect.any(String), key: expect.any(String) } } } },
  });
  expect(await backend.post(livestreamApi.readSource, request, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(livestreamApi.read, request, nina)).toMatchObject({ reason: 'FORBIDDEN' });
});
