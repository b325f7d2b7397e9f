import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { BlockService } from '@repositories/block/block.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { GroupService } from '@repositories/group/group.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { BehaviorSubject, of } from 'rxjs';
import { ChatSpamBlockerService, type Strangers } from './chat-spam-blocker.service';

const isNormal = () => true;
const [pair, profile, group] = [ChatId.fromPairId('anna', 'ben'), ChatId.fromProfileId('anna', 'ben'), ChatId.fromGroupId('night')];
const unseen = { isNormal, isNeverSeen: true, isRepliedTo: false };
const seen = { ...unseen, isNeverSeen: false };
const answered = { ...seen, isRepliedTo: true };

/** Anna is in a chat with Ben, and in a group also with Sam, whom she knows. */
function watch(
  chatId: ChatId,
  { unread = seen, isEmpty = false, isOwn = false, isBlocked = false, isBot = false, hasCalled = false, admins = ['olga'] },
) {
  const chat = { isNormal, isEmpty, iAmMember: true, members: ['anna', 'sam', 'ben'] };
  const contact = (accountId: string, isOwn: boolean) => ({
    isNormal,
    accountId,
    isMyself: accountId === 'anna',
    isOwn,
    isBot,
    nameOrEmail: 'Ben',
  });
  const ben = new BehaviorSubject(contact('ben', isOwn));
  const blocked = new Set(isBlocked ? ['ben'] : []);
  const provide = (provide: unknown, useValue: object) => ({ provide, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(LoginService, { isLoggedIn: () => true, accountId: () => 'anna', profileId: () => 'anna' }),
      provide(ChatService, { chatModel: () => of(chat) }),
      provide(ContactService, {
        contactModel: () => ben,
        contactModelArray: () => of([contact('anna', false), contact('sam', true), ben.value]),
      }),
      provide(GroupService, { groupModel: () => of({ admins }) }),
      provide(ProfileService, { profileModel: () => of({ isNormal, fullName: 'Ben', accountId: 'ben' }) }),
      provide(BlurbService, { blurbs: () => of({ array: [{ isMyself: false }, { isMyself: hasCalled }] }) }),
      provide(OrganizationService, { allNormal: () => of({ array: [{ admins }], isLoading: false }) }),
      provide(UnreadService, { unread: () => of(unread) }),
      provide(BlockService, { listFirst: of({ model: { accountIds: blocked, profileIds: blocked } }) }),
    ],
  });
  const test = { strangers: undefined as Strangers | undefined, add: () => ben.next(contact('ben', true)) };
  TestBed.inject(ChatSpamBlockerService)
    .spamBlocker(chatId)
    .subscribe((strangers) => (test.strangers = strangers));
  return test;
}

it.each([
  ['a stranger', pair, {}, 'ACCOUNT'],
  ['a stranger who was answered', pair, { unread: answered }, undefined],
  ['a stranger, in a chat that was never opened', pair, { unread: unseen }, undefined],
  ['a stranger whom the user has called', pair, { hasCalled: true }, undefined],
  ['an organiser of an event', pair, { admins: ['olga', 'ben'] }, undefined],
  ['the helper that welcomes newcomers', pair, { isBot: true }, undefined],
  ['a stranger who is blocked', pair, { isBlocked: true }, undefined],
  ['a contact', pair, { isOwn: true }, undefined],
  ['a stranger who has not written yet', pair, { isEmpty: true }, undefined],
  ['an unknown profile', profile, {}, 'PROFILE'],
  ['a contact, who writes from an event', profile, { isOwn: true }, undefined],
  ['an unknown profile that was answered', profile, { unread: answered }, undefined],
  ['a group with a stranger, also if it was answered', group, { unread: answered }, 'MEMBERS'],
  ['a group of contacts', group, { isOwn: true }, undefined],
  ['a session', ChatId.parse('LECTURE-expo-talk'), {}, undefined],
])('knows whether to warn of %s', (_, chatId, state, type) => expect(watch(chatId, state).strangers?.type).toBe(type));

it.each([
  ['a member', ['ben'], true],
  ['its administrator', ['anna'], false],
])('suggests to leave a group with strangers to %s: %s', (_, admins, canLeave) => {
  expect(watch(group, { admins }).strangers).toMatchObject({ canLeave });
});

it.each([pair, profile])('stops to warn of somebody who becomes a contact: %s', (chatId) => {
  const chat = watch(chatId, {});
  chat.add();
  expect(chat.strangers).toBeUndefined();
});
