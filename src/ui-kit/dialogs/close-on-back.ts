import { DialogRef } from '@angular/cdk/dialog';

/** Tells when a phone's Back button, or what else closes things on a device, is used. Not every browser has it. */
interface CloseWatcher {
  onclose: () => void;
  destroy(): void;
}

/** Lets a phone's Back button close a dialog that covers the screen. Otherwise it would also leave the page below. */
export function closeOnBack(dialog: Pick<DialogRef, 'close' | 'closed'>): void {
  const { CloseWatcher } = window as { CloseWatcher?: new () => CloseWatcher };
  if (!CloseWatcher) return;
  const watcher = new CloseWatcher();
  watcher.onclose = () => dialog.close();
  dialog.closed.subscribe(() => watcher.destroy());
}
