import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PageHistory } from '@core/leaving/page-history';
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
