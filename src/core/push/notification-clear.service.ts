import { inject, Injectable } from '@angular/core';
import { filter } from 'rxjs';
import { NativePauseResumeService } from '../phone-shell/native-pause-resume.service';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { LoginService } from '../session/login.service';
import { channelApi } from './channel.api';

/** Clears the notifications when the user opens the phone app. */
@Injectable({ providedIn: 'root' })
export class NotificationClearService {
  private readonly native = inject(NativeReadyService);
  private readonly pauseResume = inject(NativePauseResumeService);
  private readonly api = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  /** To be called once, at the start. */
  watchForResume(): void {
    this.pauseResume.event.pipe(filter((event) => event === 'RESUME')).subscribe(() => this.clearAllOnServer());
  }

  /** Removes the notifications that the phone shows. */
  clearAllLocal(): void {
    this.native.tell(({ push }) => push.clearAllNotifications());
  }

  /** Resets the backend's notification count, which is the number on the app's icon. */
  clearAllOnServer(): void {
    if (this.login.isLoggedIn()) this.api.post(channelApi.update, { badge: 0 }).subscribe();
  }
}
