import { TestBed } from '@angular/core/testing';
import { FirebaseAuthService } from '../firebase/firebase-auth.service';
import { LogoutActionService } from './logout-action.service';
import { ReloadService } from './reload.service';

describe('LogoutActionService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each<[string, () => Promise<void> | undefined, number]>([
    ['at once without Firebase', () => undefined, 0],
    ['when the login at Firebase has ended too', () => new Promise((resolve) => setTimeout(resolve, 500)), 500],
    ['also when Firebase does not answer', () => new Promise(() => undefined), 2_000],
  ])('starts the app anew %s', async (_, logout, wait) => {
    const loadRoot = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: FirebaseAuthService, useValue: { logout } },
        { provide: ReloadService, useValue: { loadRoot } },
      ],
    });
    TestBed.inject(LogoutActionService).logout();
    if (wait) await vi.advanceTimersByTimeAsync(wait - 1);
    expect(loadRoot).toHaveBeenCalledTimes(wait ? 0 : 1);
    await vi.advanceTimersByTimeAsync(1);
    expect(loadRoot).toHaveBeenCalledOnce();
  });
});
