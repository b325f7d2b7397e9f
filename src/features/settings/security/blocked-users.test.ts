/*
 * Tests which people the view model lists, in what order, and what it reports after an unblocking.
 * The repositories are replaced by stubs that answer at once from two small maps, so the view is
 * filled as soon as beforeEach has subscribed. The mocks are shared by the tests and reset before
 * each one.
 */
import { TestBed } from '@angular/core/testing';
import type { Mutation } from '@core/store/mutation';
import { BlockService } from '@repositories/block/block.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { of } from 'rxjs';
import { type BlockedUsersView, BlockedUsersViewModel } from './blocked-users.view-model';

describe('the list of blocked people', () => {
  const [update, simple, showErrorPopup] = [vi.fn(), vi.fn(), vi.fn()];
  let view: BlockedUsersView;
  let viewModel: BlockedUsersViewModel;

  // Without trim, two empty names would give a single space, which is truthy and would not count
  // as missing.
  const person = (firstName: string, lastName: string) => ({ firstName, lastName, fullName: `${firstName} ${lastName}`.trim() });
  // 'gone' has a model without a name, as a deleted account does. 'new' is blocked below but has
  // no entry here, which stands for a contact still loading.
  const contacts = new Map([
    ['ann', { ...person('Ann', 'Zorn'), nameOrEmail: 'Ann Zorn' }],
    ['ben', { ...person('Ben', 'Abt'), nameOrEmail: 'Ben Abt' }],
    ['gone', { ...person('', ''), nameOrEmail: '' }],
  ]);

  beforeEach(() => {
    vi.resetAllMocks();
    // Ann is blocked twice, as an account and as a profile; the resolver stub below links the two.
    const blocked = { accountIds: new Set(['gone', 'ann', 'ben', 'new']), profileIds: new Set(['profile-of-ann', 'cay']) };
    const profiles = new Map([['cay', person('Cay', 'Boe')]]);
    TestBed.configureTestingModule({
      providers: [
        BlockedUsersViewModel,
        { provide: BlockService, useValue: { listFirst: of({ status: 'COMPLETE', model: blocked }), update } },
        { provide: ContactService, useValue: { contactModelArray: (ids: string[]) => of(ids.map((id) => contacts.get(id))) } },
        { provide: ProfileService, useValue: { profileModelArray: (ids: string[]) => of(ids.map((id) => profiles.get(id))) } },
        { provide: ProfileIdResolverService, useValue: { profileIdMap: () => of(new Map([['ann', 'profile-of-ann']])) } },
        { provide: ToastService, useValue: { simple } },
      ],
    });
    // Only the popup is replaced, so follow() of the real service still decides between success
    // and failure.
    TestBed.inject(ErrorNotificationService).showErrorPopup = showErrorPopup;
    viewModel = TestBed.inject(BlockedUsersViewModel);
    viewModel.view.subscribe((it) => (view = it));
  });

  it('names everybody once, also people who have left', () => {
    const names = view.people?.map((it) => it.person?.fullName);
    // Accounts come first: Ben under Abt, then the two without a name, then Ann under Zorn. Cay
    // follows as a profile, although Boe would sort before Zorn. 'profile-of-ann' is left out
    // because Ann is already there.
    expect(names).toEqual(['Ben Abt', 'Unknown person', undefined, 'Ann Zorn', 'Cay Boe']);
  });

  it.each<{ outcome: Mutation<void>; toasts: number; popups: number }>([
    { outcome: { status: 'SUCCESS', model: undefined }, toasts: 1, popups: 0 },
    { outcome: { status: 'ERROR', message: 'Not now' }, toasts: 0, popups: 1 },
  ])('says that somebody is unblocked when it is true: $outcome.status', async ({ outcome, toasts, popups }) => {
    update.mockReturnValue(of(outcome));
    viewModel.handle(view.people![0]!.event);
    // Holds without waiting, since the id is added before the first await.
    expect(view.inProgress).toEqual(['ben']);
    await vi.waitFor(() => expect(view.inProgress).toEqual([]));
    expect(update).toHaveBeenCalledExactlyOnceWith({ unblockAccounts: ['ben'] });
    expect([simple.mock.calls.length, showErrorPopup.mock.calls.length]).toEqual([toasts, popups]);
  });
});
