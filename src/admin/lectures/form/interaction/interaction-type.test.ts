/*
 * Checks both directions between an interaction's fields and the choice on the screen. One table
 * reads a choice from field values. The other lays a choice over earlier values and reads it back,
 * so the two functions have to stay inverse to each other while chats are enabled.
 */
import { ChatEngagement } from '@repositories/lecture/read-lecture';
import { interactionOf, type InteractionType, interactionType } from './interaction-type';

const chatEngagement = ChatEngagement.COMMENTS;
const chat = { commentChat: true, chatEngagement };
const tool = { commentChat: false, chatEngagement, surveyUrl: 'https://quiz.test' };

describe('how the audience takes part', () => {
  it.each<[Parameters<typeof interactionType>[0], boolean, InteractionType]>([
    [chat, true, 'CHAT'],
    [chat, false, 'NONE'],
    [{ ...chat, commentChat: false }, true, 'NONE'],
    [{ ...tool, commentChat: true }, true, 'EXT'],
    [{ ...tool, surveyUrl: '' }, true, 'EXT'],
  ])('is read from %j (chats enabled: %s)', (value, isChatEnabled, expected) => {
    expect(interactionType(value, isChatEnabled)).toBe(expected);
  });

  it.each<[InteractionType, object, string | undefined]>([
    ['NONE', tool, undefined],
    ['CHAT', tool, undefined],
    ['EXT', tool, 'https://quiz.test'],
    ['EXT', chat, ''],
  ])('becomes %s', (type, before, surveyUrl) => {
    const value = { ...chat, ...before };
    // The patch goes last, so an explicit undefined in it wipes the earlier address. Spread the
    // other way round, the old tool would survive a change to CHAT.
    const changed = { ...value, ...interactionOf(type, value) };
    expect(changed).toEqual({ chatEngagement, commentChat: type === 'CHAT', surveyUrl });
    expect(interactionType(changed, true)).toBe(type);
  });
});
