import { inject, Injectable } from '@angular/core';
import { MatSnackBar, type MatSnackBarDismiss } from '@angular/material/snack-bar';
import { EMPTY, firstValueFrom, type Observable, takeUntil } from 'rxjs';
import { type Toast, ToastComponent } from './toast.component';

/**
 * Shows a short, temporary message. A new toast replaces the one on screen, but never repeats it.
 *
 * Each promise resolves when the toast has gone, and tells whether its action was chosen. It rejects when the toast is
 * on screen already; callers that do not await it can ignore that.
 */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly snackBar = inject(MatSnackBar);
  private shown?: { readonly key: string };

  simple(text: string, duration = 3000): Promise<MatSnackBarDismiss> {
    return this.show(text, { text }, duration);
  }

  /** Stays until the user dismisses it or chooses its action, or until `outdated` emits. */
  confirm(text: string, action: string, outdated?: Observable<unknown>): Promise<MatSnackBarDismiss> {
    return this.show(text, { text, action }, undefined, outdated);
  }

  /** Only one notification shows at a time, even if their texts differ. */
  notification(title: string, text: string, image?: string): Promise<MatSnackBarDismiss> {
    return this.show('notification', { title, text, image }, 4000);
  }

  /** A tap counts as the action. */
  chatNotification(title: string, text: string, image?: string): Promise<MatSnackBarDismiss> {
    return this.show(text, { title, text, image, clickable: true }, 6000);
  }

  noNetworkToast(): void {
    void this.simple($localize`:@@notification.toast:No network connection`);
  }

  private show(key: string, data: Toast, duration?: number, outdated: Observable<unknown> = EMPTY): Promise<MatSnackBarDismiss> {
    if (this.shown?.key === key) {
      const refused = Promise.reject();
      refused.catch(() => undefined);
      return refused;
    }
    const shown = (this.shown = { key });
    const toast = this.snackBar.openFromComponent(ToastComponent, { data, duration, panelClass: 'kiv-toast' });
    toast.afterDismissed().subscribe(() => {
      if (this.shown === shown) this.shown = undefined;
    });
    outdated.pipe(takeUntil(toast.afterDismissed())).subscribe(() => toast.dismiss());
    return firstValueFrom(toast.afterDismissed());
  }
}
