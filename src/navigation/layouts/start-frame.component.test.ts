import { BreakpointObserver } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { BehaviorSubject } from 'rxjs';
import { provideRouter } from '../router/provide-router';
import { StartFrameComponent } from './start-frame.component';

it('The sign-in keeps the clock of the phone readable, also when a tablet is turned', async () => {
  const isNarrow = new BehaviorSubject({ matches: true });
  const setStatusBar = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideIcons(),
      { provide: BreakpointObserver, useValue: { observe: () => isNarrow, isMatched: () => false } },
      { provide: IosStatusBarService, useValue: { setStatusBar } },
    ],
  });
  const frame = TestBed.createComponent(StartFrameComponent);
  await frame.whenStable();
  isNarrow.next({ matches: false });
  await frame.whenStable();
  expect(setStatusBar.mock.calls).toEqual([['LIGHT_CONTENT'], ['DARK_CONTENT']]);
});
