import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { CreateGroupLibRouteService } from '@navigation/screens/create-group-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ChatService } from '@repositories/chat/chat.service';
import { contactApi } from '@repositories/contact/contact.api';
import { groupApi } from '@repositories/group/group.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { type GroupProfileView, GroupProfileViewModel } from './group-profile.view-model';

const members = ['me', 'ada', 'ben'];

async function open(group: object) {
  const sent: object[] = [];
  const answer = (call: object, request: object) => {
    if (call === contactApi.read)
      return {
        success: true,
        contactById: Object.fromEntries(members.map((id) => [id, { success: true, model: { accountId: id, firstName: id } }])),
      };
    if (call === groupApi.read)
      return { success: true, groupById: { crew: { success: true, model: { groupId: 'crew', mtime: 1, name: 'Crew', ...group } } } };
    sent.push(request);
    return { success: false, reason: 'GroupMembershipReason.ADMIN_REQUIRED' };
  };
  const [gotoProfile, openWindow, showErrorPopup] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(answer),
      GroupProfileViewModel,
      { provide: LoginService, useValue: { accountId: () => 'me' } },
      { provide: ChatService, useValue: { chatModel: () => of({ members, isSpecialNetwork: () => false }) } },
      { provide: CreateGroupLibRouteService, useValue: {} },
      { provide: InboxLibRouteService, useValue: { gotoProfile } },
      { provide: ChatWindowService, useValue: { open: openWindow } },
    ],
  });
  vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockImplementation(showErrorPopup);
  const viewModel = TestBed.inject(GroupProfileViewModel);
  let view!: GroupProfileView;
  viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set({ chatId: ChatId.fromGroupId('crew') });
  await vi.advanceTimersByTimeAsync(1_000);
  const choose = async (member: string, label: string) => {
    const { actions } = view.members.find(({ contact }) => contact.accountId === member)!;
    viewModel.handle(actions.find((it) => it.label === label)!.event);
    await vi.advanceTimersByTimeAsync(1_000);
  };
  return { viewModel, view: () => view, choose, sent, gotoProfile, openWindow, showErrorPopup };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const talk = ['Profile', 'Chat'];
const manage = [...talk, 'Make administrator', 'Remove from group'];

it.each([
  ['a plain member', { admins: ['ada'] }, false, { ada: talk, me: [], ben: talk }],
  ['the only administrator', { admins: ['me'] }, true, { me: [], ada: manage, ben: manage }],
  [
    'one of two administrators',
    { admins: ['ben', 'me'] },
    true,
    { me: ['Remove as administrator'], ben: [...talk, 'Remove as administrator'], ada: manage },
  ],
  ['the administrator of a locked group', { admins: ['me'], isLocked: true }, false, { me: [], ada: talk, ben: talk }],
])('offers %s what they may do, administrators first', async (_, group, canChange, expected) => {
  const { view } = await open(group);
  expect(view().canChange).toBe(canChange);
  const rows = view().members.map(({ contact, actions }) => [contact.accountId, actions.map(({ label }) => label)]);
  expect(rows).toEqual(Object.entries(expected));
});

it('finds members by any part of their name, taken literally', async () => {
  const { viewModel, view } = await open({ admins: ['me'] });
  const find = (text: string) => {
    viewModel.handle({ type: 'FILTER', text });
    return view().members.map(({ contact }) => contact.accountId);
  };
  expect(['DA', '.', 'zoe', ''].map(find)).toEqual([['ada'], [], [], members]);
  expect(view().memberCount).toBe(3);
});

it('opens the profile of a member and the chat with them, and says why a change is refused', async () => {
  const { choose, sent, gotoProfile, openWindow, showErrorPopup } = await open({ admins: ['ben', 'me'] });
  await choose('ada', 'Profile');
  await choose('ada', 'Chat');
  const pair = ChatId.parse('PAIR-ada-me');
  expect([gotoProfile.mock.calls, openWindow.mock.calls]).toEqual([[[pair]], [[pair, false]]]);

  await choose('ada', 'Make administrator');
  await choose('ben', 'Remove as administrator');
  expect(sent).toMatchObject([
    { addAdmins: [{ accountId: 'ada' }], removeAdmins: [] },
    { addAdmins: [], removeAdmins: ['ben'] },
  ]);
  expect(showErrorPopup).toHaveBeenLastCalledWith('A group needs an administrator. Make somebody else administrator first.');
});
