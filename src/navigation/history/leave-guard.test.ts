import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PageHistory } from '@core/leaving/page-history';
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
