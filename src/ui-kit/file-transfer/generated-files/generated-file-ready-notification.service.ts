import { ApplicationRef, createComponent, inject, Injectable } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { HOUR } from '@core/time/time-units';
import { AccountService } from '@repositories/account/account.service';
import { GeneratedFileFacade } from '@repositories/generated-file/generated-file.facade';
import { first } from 'rxjs';

/** For how long after an export its file is offered when the app starts. */
const RECENT = 8 * HOUR;

/** Tells the user on any screen about the exports that are made in the background. */
@Injectable({ providedIn: 'root' })
export class GeneratedFileReadyNotificationService {
  private readonly application = inject(ApplicationRef);
  private readonly account = inject(AccountService);
  private readonly files = inject(GeneratedFileFacade);
  private readonly time = inject(CurrentTimeFacade);

  /** To be called once. */
  async notifyWhenReady(): Promise<void> {
    this.files.active.pipe(first((files) => files.length > 0)).subscribe(() => void this.show());
    const time = (await this.account.known())?.generatedFilesTime;
    if (time && this.time.now.getTime() - time.getTime() < RECENT) this.files.reload();
  }

  private async show(): Promise<void> {
    const { GeneratedFilesComponent } = await importWhenConnected(() => import('./generated-files.component'));
    const notice = createComponent(GeneratedFilesComponent, { environmentInjector: this.application.injector });
    document.body.append(notice.location.nativeElement);
    this.application.attachView(notice.hostView);
  }
}
