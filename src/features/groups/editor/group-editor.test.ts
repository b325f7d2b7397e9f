/*
 * Runs the group editor's view model with the real draft service, against a store whose backend
 * answers are made up here. The open function builds that setup, sets the params as a freshly
 * opened editor would and lets fake time pass until loading is done. The tests then change the
 * selection and form directly, and check the view and the requests that were sent. They cover
 * creating with a repeat after a refusal, changing members, resuming, and a user who is no
 * administrator.
 */
import { TestBed } from '@angular/core/testing';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { AddContactService } from '@features/contacts/shared/create/add-contact.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { CreateGroupLibRouteService } from '@navigation/screens/create-group-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ChatService } from '@repositories/chat/chat.service';
import { contactEntry, emailEntry } from '@repositories/contact/address-book-entry';
import { contactApi } from '@repositories/contact/contact.api';
import type { ContactModel } from '@repositories/contact/contact.service';
import { groupApi } from '@repositories/group/group.api';
import { of } from 'rxjs';
import { GroupDraftService } from './group-draft.service';
import { type GroupEditorView, GroupEditorViewModel } from './group-editor.view-model';

const person = (accountId: string) => contactEntry({ accountId, firstName: accountId, lastName: '', email: '' } as ContactModel);
/**
 * The draft sends this part of an entry as a participant or added member, so expected requests are
 * built from it.
 */
const json = (accountId: string) => person(accountId).json;

/** `refusals` are the answers to the first attempts to save. */
async function open(groupId?: string, refusals: readonly object[] = [], admins: readonly string[] = ['me']) {
  // Holds only the requests that save: the two reads below return before the push.
  const sent: object[] = [];
  // Copied because shift() takes answers out of it, and the parameter is readonly.
  const answers = [...refusals];
  const answer = (call: object, request: object) => {
    if (call === contactApi.read) {
      const ids = (request as { readonly accountIdList: readonly string[] }).accountIdList;
      // Every id asked for is a known contact, so loadMembers never waits for a missing one.
      return { success: true, contactById: Object.fromEntries(ids.map((id) => [id, { success: true, model: { accountId: id } }])) };
    }
    // The admins given to open arrive here, and decide whether the view is locked for 'me'.
    if (call === groupApi.read)
      return { success: true, groupById: { crew: { success: true, model: { groupId: 'crew', mtime: 1, name: 'Crew', admins } } } };
    sent.push(request);
    // Once the refusals are used up, each further save succeeds. With one refusal, the first save
    // fails and the second goes through.
    return answers.shift() ?? { success: true, group: { groupId: 'crew', mtime: 1, name: 'Crew', admins: ['me'] } };
  };
  const gotoChat = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      { provide: AddContactService, useValue: { unlessBlocked: (_: unknown, send: () => unknown) => send() } },
      provideStoreWith(answer),
      GroupEditorViewModel,
      { provide: LoginService, useValue: { accountId: () => 'me' } },
      {
        provide: ChatService,
        useValue: { chatModel: () => of({ members: ['me', 'ada', 'ben'], isNormal: () => true, isSpecialNetwork: () => false }) },
      },
      { provide: CreateGroupLibRouteService, useValue: { gotoCreateName: () => Promise.resolve() } },
      { provide: InboxLibRouteService, useValue: { gotoChat } },
      { provide: HistoryRouteService, useValue: { finish: (next: () => unknown) => next() } },
    ],
  });
  const viewModel = TestBed.inject(GroupEditorViewModel);
  const { selection, form } = TestBed.inject(GroupDraftService);
  let view!: GroupEditorView;
  // The view has to be subscribed to: starting the draft and loading the members are part of its
  // stream.
  viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set({ groupId, step: 'MEMBERS', isResumed: false });
  await vi.advanceTimersByTimeAsync(1_000);
  const save = async () => {
    viewModel.handle({ type: 'SAVE' });
    await vi.advanceTimersByTimeAsync(1_000);
  };
  // The view is returned as a function, since each emission replaces the variable and a plain
  // value would stay at the first one.
  return { viewModel, view: () => view, selection, form, save, sent, gotoChat };
}

// The clock has to be replaced before open and save run, because both advance it.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('makes one group, however often it is tried, and keeps what was entered after a refusal', async () => {
  const refusal = { success: false, reason: 'GroupCreateReason.FORBIDDEN', message: 'Not now' };
  const { viewModel, view, selection, form, save, sent, gotoChat } = await open(undefined, [refusal]);
  // Nobody is selected yet, and without a groupId the button leads to the name instead of saving.
  expect(view().next).toMatchObject({ isEnabled: false, event: { type: 'OPEN_NAME' } });
  selection.add(person('ada'));
  // An entry for somebody without an account; it is sent with accountId null.
  selection.add(emailEntry({ email: 'new@sample.test' }));
  expect(view().next.isEnabled).toBe(true);
  // The groupId is undefined here as in the draft, so with isResumed the draft is kept and both
  // people stay selected.
  viewModel.params.set({ step: 'NAME', isResumed: true });
  // The step is now NAME, where the validity of the form counts and not the selection; the name is
  // still empty.
  expect(view().next.isEnabled).toBe(false);
  form.setValue({ name: ' Night shift ', description: '', photo: { id: 'photo1' } });
  expect(view().next).toMatchObject({ isEnabled: true, event: { type: 'SAVE' } });

  await save();
  // The refusal's message reaches the view as its error, and finish has not run.
  expect([view().error, gotoChat.mock.calls.length]).toEqual(['Not now', 0]);
  // The form keeps the spaces as typed; only the request is trimmed.
  expect([form.value.name, selection.value.length]).toEqual([' Night shift ', 2]);
  await save();
  expect(gotoChat).toHaveBeenCalledOnce();
  // Equal in full, progressId included, because the draft saves through the same new group until
  // it is started again.
  expect(sent[1]).toEqual(sent[0]);
  expect(sent[0]).toMatchObject({
    ...{ name: 'Night shift', photo: 'photo1', admins: ['me'] },
    participants: [json('ada'), expect.objectContaining({ accountId: null, email: 'new@sample.test' })],
  });

  // The next group is another one, and begins empty.
  expect([form.value.name, selection.value]).toEqual(['', []]);
  await save();
  // After the success, finish started the draft again with another new group, so this request has
  // its own progressId.
  expect(sent[2]).not.toMatchObject({ progressId: (sent[0] as { progressId: string }).progressId });
});

// Each row has a title, who is unticked, who is ticked, and the change expected for a group of ada
// and ben. Undefined means that there is nothing to save.
it.each([
  ['a new member', [], ['cleo'], { addMembers: [json('cleo')], removeMembers: [] }],
  ['a former member', ['ben'], [], { addMembers: [], removeMembers: ['ben'] }],
  ['both', ['ada'], ['cleo'], { addMembers: [json('cleo')], removeMembers: ['ada'] }],
  ['nothing after a second thought', ['ben'], ['ben'], undefined],
])('of the members, saves %s', async (_, unticked, ticked, expected) => {
  const { view, selection, save, sent } = await open('crew');
  // The chat also lists 'me', whom loadMembers leaves out.
  expect(selection.value.map(({ json }) => json.accountId)).toEqual(['ada', 'ben']);
  unticked.forEach((it) => selection.remove(person(it)));
  ticked.forEach((it) => selection.add(person(it)));
  // In the last row ben is removed and added again, so both lists of the change are empty and the
  // button stays disabled.
  expect(view().next.isEnabled).toBe(!!expected);
  if (!expected) return;
  await save();
  expect(sent).toEqual([{ groupId: 'crew', addAdmins: [], removeAdmins: [], ...expected }]);
});

it('forgets who was ticked when a group is begun, but not on the way back from another page', async () => {
  const { viewModel, selection } = await open();
  selection.add(person('ada'));
  viewModel.params.set({ step: 'MEMBERS', isResumed: true });
  expect(selection.value).toHaveLength(1);
  // The same params but for isResumed, which alone makes the view model start the draft over.
  viewModel.params.set({ step: 'MEMBERS', isResumed: false });
  expect(selection.value).toEqual([]);
});

it('offers nothing to change to members who are no administrators', async () => {
  const { view, selection } = await open('crew', [], ['ada']);
  // For a locked group loadMembers ends before it reads the contacts, so nobody is ticked, and
  // without known members there is no change to save.
  expect([view().isLocked, view().next.isEnabled, selection.value]).toEqual([true, false, []]);
});
