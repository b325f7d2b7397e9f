import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { BackendVersionService, VersionUpdate } from '@core/push/backend-version.service';
import { ReloadService } from '@core/session/reload.service';
import { SECOND } from '@core/time/time-units';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { distinct, exhaustMap, filter, Observable, tap } from 'rxjs';

/** Tells the user of a new version, and asks to update an app that is too old. */
@Injectable({ providedIn: 'root' })
export class VersionUpdateAlertService {
  private readonly config = inject(ConfigService);
  private readonly versions = inject(BackendVersionService);
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly reload = inject(ReloadService);
  private readonly links = inject(ExternalLinkService);

  /** To be called once, at the start. */
  waitForUpdates(): void {
    this.versions.versionUpdate
      .pipe(
        tap((update) => this.mention(update)),
        // Phones update their apps automatically; a page that stays open for days is not updated.
        filter(({ isCritical, isYesterday }) => isCritical || (isYesterday && !this.config.isNativeShell)),
        // A user who has skipped an update is asked once more when it becomes critical.
        distinct(({ isCritical }) => isCritical),
        exhaustMap(() => this.showPopup()),
        filter((action) => action === 'update-an-app'),
      )
      .subscribe(() => this.updateToNewVersion());
  }

  private mention({ isYesterday, isCritical }: VersionUpdate): void {
    log.debug('New version is available', { isYesterday, isCritical });
    if (isYesterday || isCritical || this.config.isNativeShell) return;
    void this.toasts.simple(
      $localize`:@@notification_lib.version.a_new_mivora_version_is_available:A new mivora version is available`,
      SECOND,
    );
  }

  private showPopup(): Observable<string | undefined> {
    return this.dialogs.open({
      title: $localize`:@@notification_lib.version.popup.title:App version too old`,
      text: $localize`:@@notification_lib.version.popup.text:Your app version is too old and this might lead to unexpected bugs or inconsistencies`,
      iconName: 'kiv-outdated-app-version',
      closeButton: true,
      closeOnNavigation: false,
      cancelButton: { action: 'skip-update', label: $localize`:@@notification_lib.version.skip_update:Skip update` },
      submitButton: { action: 'update-an-app', label: $localize`:@@notification_lib.version.update_app_now:Update app now` },
    });
  }

  private updateToNewVersion(): void {
    if (!this.config.isNativeShell) return this.reload.loadRoot();
    const { appleStoreUrl, googleStoreUrl } = this.whitelabel ?? this.config;
    const store = this.config.target === 'ios' ? appleStoreUrl : googleStoreUrl;
    if (store) void this.links.open(store);
    else log.error('this edition names no app store');
  }
}
