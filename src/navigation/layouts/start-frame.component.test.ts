import { BreakpointObserver } from '@angular/cdk/layout';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { provideIcons } from '@ui-kit/icons/icon-registry.service';
import { BehaviorSubject, of } from 'rxjs';
import { provideRouter } from '../router/provide-router';
import { StartFrameComponent } from './start-frame.component';

async function show(...providers: readonly Provider[]) {
  TestBed.configureTestingModule({ imports: [StartFrameComponent], providers: [provideRouter([]), provideIcons(), ...providers] });
  await TestBed.compileComponents();
  const frame = TestBed.createComponent(StartFrameComponent);
  await frame.whenStable();
  return frame;
}

it('The sign-in keeps the clock of the phone readable, also when a tablet is turned', async () => {
  const isNarrow = new BehaviorSubject({ matches: true });
  const setStatusBar = vi.fn();
  const frame = await show(
    { provide: BreakpointObserver, useValue: { observe: () => isNarrow, isMatched: () => false } },
    { provide: IosStatusBarService, useValue: { setStatusBar } },
  );
  isNarrow.next({ matches: false });
  await frame.whenStable();
  expect(setStatusBar.mock.calls).toEqual([['LIGHT_CONTENT'], ['DARK_CONTENT']]);
});

it('A screen makes room for the keyboard when one of its own fields is entered, not for that of the screen before', async () => {
  const frame = await show({ provide: VirtualKeyboardService, useValue: { isVisible: of(true) } });
  const element: HTMLElement = frame.nativeElement;
  expect(element.classList).not.toContain('typing');
  element.append(document.createElement('input'));
  element.lastElementChild!.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  await frame.whenStable();
  expect(element.classList).toContain('typing');
});
