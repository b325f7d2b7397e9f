import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PageHistory } from '@core/leaving/page-history';
import { AccountStorageService } from '@core/session/account-storage.service';
import type { AccountKeys } from '@core/storage/storage-keys';
import { UIRouter } from '@uirouter/angular';
import { RouteState } from '../states/route-state';
import { provideRouter } from '../router/provide-router';
import { LeaveGuardService } from './leave-guard.service';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule],
  template: `<form><input [formControl]="name" /></form>`,
})
class NameComponent {
  readonly name = new FormControl('');
}

it('knows whether something is unsaved also before the page is drawn again', () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(LeaveGuardService).start();
  const page = TestBed.inject(PageHistory);
  const fixture = TestBed.createComponent(NameComponent);
  fixture.autoDetectChanges();
  const { name } = fixture.componentInstance;
  vi.spyOn(TestBed.inject(LeaveGuardService), 'mayLeave').mockResolvedValue(false);

  for (const [mark, isHeld] of [
    ['markAsDirty', true],
    ['markAsPristine', false],
  ] as const) {
    name[mark]();
    expect(page.holdsBack(1, false)).toBe(isHeld);
  }
});

it('asks before it loads the next screen, which may need a connection', async () => {
  const load = vi.fn(async () => NameComponent);
  const [home, next] = [new RouteState('home'), new RouteState('next')];
  const states = [
    { mivora: home, url: '/home' },
    { mivora: next, url: '/next', views: { $default: load } },
  ];
  TestBed.configureTestingModule({ providers: [provideRouter(states)] });
  const { stateService } = TestBed.inject(UIRouter);
  await stateService.go('home');
  const fixture = TestBed.createComponent(NameComponent);
  fixture.componentInstance.name.markAsDirty();
  await fixture.whenStable();
  const mayLeave = vi.spyOn(TestBed.inject(LeaveGuardService), 'mayLeave').mockResolvedValue(false);
  await expect(stateService.go('next')).rejects.toBeDefined();
  expect([mayLeave.mock.calls.length, load.mock.calls.length]).toEqual([1, 0]);
});

const tickets = (status: string) => ({ items: ['ticket'], order: { status } });

it.each<[string, AccountKeys['TAB'], unknown, boolean]>([
  ['a half-written message', 'Mivora-chat-drafts', [['chat', 'Dear']], true],
  ['no message', 'Mivora-chat-drafts', [], false],
  ['an order', 'Mivora-ticket-shop-expo', tickets('INITIAL'), true],
  ['an order that is being paid on another page', 'Mivora-ticket-shop-expo', tickets('LOADING'), false],
  ['an order that has arrived', 'Mivora-ticket-shop-expo', tickets('SUCCESS'), false],
])('lets the browser ask before the tab is closed with %s', (_, key, value, asks) => {
  sessionStorage.clear();
  onTestFinished(() => sessionStorage.clear());
  const listen = vi.spyOn(window, 'addEventListener');
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  TestBed.inject(LeaveGuardService).start();
  TestBed.inject(AccountStorageService).set(key, value, 'TAB');
  const closing = new Event('beforeunload', { cancelable: true });
  const [, listener] = listen.mock.calls.filter(([type]) => type === 'beforeunload').at(-1)!;
  listen.mockRestore();
  (listener as (event: Event) => void)(closing);
  expect(closing.defaultPrevented).toBe(asks);
});
