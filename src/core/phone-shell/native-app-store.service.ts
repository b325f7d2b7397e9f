import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from './native-ready.service';

/** The store that the app came from. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeAppStoreService {
  private readonly native = inject(NativeReadyService);

  /** Shows the system's own request for a review; settles afterwards. */
  async review(): Promise<void> {
    const { appStore } = await this.native.shell();
    return appStore.requestReview();
  }
}
