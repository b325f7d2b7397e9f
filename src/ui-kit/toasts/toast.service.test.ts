import { TestBed } from '@angular/core/testing';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { Subject } from 'rxjs';
import { provideIcons } from '../icons/icon-registry.service';
import { ToastService } from './toast.service';

describe('ToastService', () => {
  let toasts: ToastService;

  const shown = () => [...document.querySelectorAll('kiv-toast')].map((toast) => toast.textContent?.trim());
  const tap = async (selector = 'kiv-toast') => {
    document.querySelector<HTMLElement>(selector)!.click();
    await vi.advanceTimersByTimeAsync(50);
  };

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [provideIcons(), { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } }],
    });
    toasts = TestBed.inject(ToastService);
  });

  afterEach(() => vi.useRealTimers());

  it('refuses the toast that is on screen, which keeps its time, and shows it again later', async () => {
    const first = toasts.simple('Copied');
    await vi.advanceTimersByTimeAsync(2000);
    await expect(toasts.simple('Copied')).rejects.toBeUndefined();
    void toasts.simple('Copied'); // the result is ignored: no unhandled rejection
    await vi.advanceTimersByTimeAsync(1100);
    await expect(first).resolves.toEqual({ dismissedByAction: false });
    expect(shown()).toEqual([]);

    void toasts.simple('Copied');
    await vi.advanceTimersByTimeAsync(50);
    expect(shown()).toEqual(['Copied']);
  });

  it('replaces one toast by another, and then refuses only the new one', async () => {
    const saved = toasts.simple('Saved');
    await vi.advanceTimersByTimeAsync(50);
    void toasts.simple('Copied');
    await vi.advanceTimersByTimeAsync(50);
    await expect(saved).resolves.toBeDefined();
    expect(shown()).toEqual(['Copied']);
    await expect(toasts.simple('Copied')).rejects.toBeUndefined();
  });

  it('takes away a toast that is outdated, but not the next one', async () => {
    const outdated = new Subject<void>();
    const shows = async (text: string) => {
      await vi.advanceTimersByTimeAsync(50);
      expect(shown()).toEqual(text ? [expect.stringContaining(text)] : []);
    };
    void toasts.confirm('Missed call', 'Open chat', outdated);
    await shows('Missed call');
    outdated.next();
    await shows('');
    void toasts.simple('Saved');
    outdated.next();
    await shows('Saved');
  });

  it('shows one notification at a time, but every new chat message', async () => {
    void toasts.notification('Ingrid', 'Hello');
    await expect(toasts.notification('Peter', 'Good morning')).rejects.toBeUndefined();
    void toasts.chatNotification('Ingrid', 'One');
    void toasts.chatNotification('Ingrid', 'Two');
    await vi.advanceTimersByTimeAsync(50);
    expect(shown()).toEqual([expect.stringContaining('Two')]);
  });

  it.each([
    { name: 'a tap on a text', show: () => toasts.simple('Saved'), target: 'kiv-toast', dismissedByAction: false },
    { name: 'a tap on a notification', show: () => toasts.notification('Ingrid', 'Hello'), target: 'kiv-toast', dismissedByAction: false },
    {
      name: 'a tap on a chat message',
      show: () => toasts.chatNotification('Ingrid', 'Hello'),
      target: 'kiv-toast',
      dismissedByAction: true,
    },
    { name: 'a tap beside the action', show: () => toasts.confirm('Saved', 'Undo'), target: 'kiv-toast', dismissedByAction: false },
    {
      name: 'its button to close',
      show: () => toasts.confirm('Saved', 'Undo'),
      target: 'kiv-toast [aria-label=Close]',
      dismissedByAction: false,
    },
    { name: 'the action', show: () => toasts.confirm('Saved', 'Undo'), target: 'kiv-toast button', dismissedByAction: true },
  ])('$name dismisses it, by its action: $dismissedByAction', async ({ show, target, dismissedByAction }) => {
    const dismissed = show();
    await vi.advanceTimersByTimeAsync(50);
    await tap(target);
    await expect(dismissed).resolves.toEqual({ dismissedByAction });
    expect(shown()).toEqual([]);
  });
});
