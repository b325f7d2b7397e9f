import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';

/** The phone shell's messenger plugin. */
@Injectable({ providedIn: 'root' })
export class NativeMessengerService {
  private readonly native = inject(NativeReadyService);

  /** Hides the shell's own messenger view, which lies over the page at the start. */
  hideMessenger(): void {
    this.native.tell(({ messenger }) => messenger.hideMessenger());
  }
}
