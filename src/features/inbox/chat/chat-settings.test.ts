import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import type { Mutation } from '@core/store/mutation';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { BlockService } from '@repositories/block/block.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { GroupService } from '@repositories/group/group.service';
import { EventType } from '@repositories/organization/event-type';
import { UnreadService } from '@repositories/unread/unread.service';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { BehaviorSubject, type Observable, of, Subject } from 'rxjs';
import { ChatSettingsComponent } from './chat-settings.component';
import { hasChatSettings } from './chat-settings.view-model';

const refused: Mutation = { status: 'ERROR', message: 'Not now' };
const done: Mutation = { status: 'SUCCESS', model: undefined };

async function show(chatId: string, contact: object = {}, isBlocked = false) {
  const answers = [refused, done];
  const change = vi.fn((..._: unknown[]): Observable<Mutation> => of(answers.shift()!));
  const unread = new BehaviorSubject({ isSilent: false });
  const gotoList = vi.fn(() => Promise.resolve());
  const simple = vi.fn();
  const meeting = (eventId: string) => {
    const rsvp = new Map(['ben', 'me'].map((id) => [id, 'Reply.YES']));
    const creator = ['own', 'given'].includes(eventId) ? 'me' : 'ben';
    const admins = [eventId === 'given' ? 'ben' : 'me'];
    return of({ creator, admins, iAmAdmin: eventId === 'inherited', rsvp, eventId, eventType: EventType.GENERIC, isNormal: () => true });
  };
  const group = (groupId: string) => of({ admins: [groupId === 'own' ? 'me' : 'ben'] });
  TestBed.configureTestingModule({
    providers: [
      { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
      provideIcons(),
      { provide: LoginService, useValue: { accountId: () => 'me', email: () => 'me@home.test' } },
      { provide: ChatService, useValue: { chatModel: () => of(undefined), inboxEmail: () => of('chat7@in.test') } },
      { provide: UnreadService, useValue: { unread: () => unread, updateSilent: change } },
      {
        provide: ContactService,
        useValue: { contactModel: () => of({ accountId: 'ben', isNormal: () => true, isOwn: false, ...contact }), manage: change },
      },
      { provide: BlockService, useValue: { isAnyBlocked: () => of(isBlocked), blockByAccountId: change } },
      { provide: GroupService, useValue: { leave: change, remove: change, groupModel: group } },
      { provide: EventService, useValue: { eventModel: meeting, leave: change } },
      { provide: InboxLibRouteService, useValue: { gotoList } },
      { provide: ScreenService, useValue: {} },
      { provide: ToastService, useValue: { simple } },
    ],
  });
  const fixture = TestBed.createComponent(ChatSettingsComponent);
  fixture.componentRef.setInput('chatId', ChatId.parse(chatId));
  await fixture.whenStable();
  const buttons = (parent: ParentNode) => [...parent.querySelectorAll<HTMLButtonElement>('button:not([role=switch])')];
  const press = async (parent: ParentNode, label: string) => {
    buttons(parent)
      .find((it) => it.textContent.trim() === label)!
      .click();
    await fixture.whenStable();
  };
  return { element: fixture.nativeElement as HTMLElement, buttons, press, change, gotoList, simple };
}

const person = ['Add to contacts', 'Report as spam', 'Block'];

it.each([
  ['PAIR-ben-me', {}, person],
  ['PAIR-ben-me', { isOwn: true }, ['Rename', 'Add to favourite contacts', 'Remove from contacts', 'Report as spam', 'Block']],
  ['PAIR-ben-me', { isNormal: () => false }, []],
  ['PAIR-me-me', {}, []],
  ['GROUP-night', {}, ['Leave group']],
  ['GROUP-own', {}, ['Leave group', 'Delete group']],
  ['VENDOR_USER-expo-quay-me', {}, []],
  ['EVENT-meeting', {}, ['Leave meeting']],
  ['EVENT-own', {}, []],
  ['EVENT-given', {}, ['Leave meeting']],
  ['LECTURE-expo-talk', {}, []],
])('offers in %s with %o: %s', async (chatId, contact, labels) => {
  const { element, buttons } = await show(chatId, contact);
  expect(hasChatSettings(ChatId.parse(chatId))).toBe(true);
  expect(element.querySelectorAll('[role=switch]')).toHaveLength(1);
  expect(element.querySelector('input')?.value).toBe('chat7@in.test');
  expect(buttons(element).map((it) => it.getAttribute('aria-label') ?? it.textContent.trim())).toEqual([...labels, 'Copy address']);
});

it.each(['PROFILE-a-b', 'ORGA-expo', 'POST-expo-post'])('has nothing to set in %s', (chatId) => {
  expect(hasChatSettings(ChatId.parse(chatId))).toBe(false);
});

it('turns the switch back when the chat could not be silenced', async () => {
  const { element, change } = await show('GROUP-night');
  const answer = new Subject<Mutation>();
  change.mockReturnValueOnce(answer);
  const toggle = element.querySelector<HTMLElement>('[role=switch]')!;
  toggle.click();
  expect(change).toHaveBeenLastCalledWith(ChatId.fromGroupId('night'), true);
  await vi.waitFor(() => expect(toggle.getAttribute('aria-checked')).toBe('true'));
  answer.next(refused);
  answer.complete();
  await vi.waitFor(() => expect(toggle.getAttribute('aria-checked')).toBe('false'));
});

it('says that somebody is blocked already', async () => {
  const { element, buttons } = await show('PAIR-ben-me', {}, true);
  const blocked = buttons(element).filter((it) => it.disabled);
  expect(blocked.map((it) => it.textContent.trim())).toEqual(['You have blocked this person']);
});

it('lets the last organiser of a meeting leave only after another one was appointed', async () => {
  const { element, press, change } = await show('EVENT-inherited');
  await press(element, 'Leave meeting');
  expect(document.querySelector('kiv-generic-dialog')?.textContent).toContain('You are the only organizer');
  expect(change).not.toHaveBeenCalled();
});

it('tells only the last administrator of a group to appoint another one before leaving', async () => {
  const questionIn = async (chatId: string) => {
    const { element, press } = await show(chatId);
    await press(element, 'Leave group');
    const text = document.querySelector('kiv-generic-dialog')?.textContent;
    TestBed.resetTestingModule();
    return text;
  };
  expect(await questionIn('GROUP-own')).toContain('make somebody else administrator first');
  expect(await questionIn('GROUP-night')).not.toContain('administrator');
});

it.each([
  ['PAIR-ben-me', {}, 'Block', 'Block', ['ben', false], 'Contact blocked'],
  ['PAIR-ben-me', {}, 'Report as spam', 'Report and block', ['ben', true], 'Contact blocked'],
  ['PAIR-ben-me', { isOwn: true }, 'Remove from contacts', 'Remove', [[], ['ben']], 'Removed from contacts'],
  ['GROUP-night', {}, 'Leave group', 'Leave group', ['night'], 'You have left the group'],
  ['GROUP-own', {}, 'Delete group', 'Delete group', ['own'], 'Group deleted'],
  ['EVENT-meeting', {}, 'Leave meeting', 'Leave meeting', ['meeting'], 'You left the event'],
])('in %s with %o, %s asks first, shows a refusal, and then leads to the list', async (chatId, contact, label, submit, sent, notice) => {
  const { element, press, change, gotoList, simple } = await show(chatId, contact);
  await press(element, label);
  const dialog = () => document.querySelector('kiv-generic-dialog')!;
  expect(change).not.toHaveBeenCalled();

  await press(dialog(), submit);
  expect(change).toHaveBeenLastCalledWith(...sent);
  expect(dialog().querySelector('[role=alert]')?.textContent).toBe('Not now');
  expect([gotoList, simple].map((it) => it.mock.calls.length)).toEqual([0, 0]);

  await press(dialog(), submit);
  await vi.waitFor(() => expect(simple).toHaveBeenCalledExactlyOnceWith(notice));
  expect(gotoList).toHaveBeenCalledOnce();
  expect(dialog()).toBeNull();
});
