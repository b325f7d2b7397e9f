import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { ExternalLinkService } from '@core/links/external-link.service';
import { servedVersion } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { BackendVersionService, type VersionUpdate } from '@core/push/backend-version.service';
import { ReloadService } from '@core/session/reload.service';
import { StorageService } from '@core/storage/storage.service';
import { SECOND } from '@core/time/time-units';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { distinct, exhaustMap, filter, from, map, mergeMap, type Observable, of, tap } from 'rxjs';
import { LeaveGuardService } from '../history/leave-guard.service';

/** Storage key: the version from which this device was updated last. */
const UPDATED_FROM = 'Mivora-updated-from';

/** Tells the user of a new version, and asks to update an app that is too old. */
@Injectable({ providedIn: 'root' })
export class VersionUpdateAlertService {
  private readonly config = inject(ConfigService);
  private readonly versions = inject(BackendVersionService);
  private readonly whitelabel = inject(WhitelabelConfigService).whitelabel;
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly reload = inject(ReloadService);
  private readonly leaving = inject(LeaveGuardService);
  private readonly storage = inject(StorageService);
  private readonly links = inject(ExternalLinkService);

  /** To be called once, at the start. */
  waitForUpdates(): void {
    this.versions.versionUpdate
      .pipe(
        tap((update) => this.mention(update)),
        // Phones update their apps automatically; a page that stays open for days is not updated.
        filter(({ isCritical, isYesterday }) => isCritical || (isYesterday && !this.config.isNativeShell)),
        mergeMap((update) => this.ifUpdateHelps(update)),
        // A user who has skipped an update is asked once more when it becomes critical.
        distinct(({ isCritical }) => isCritical),
        exhaustMap(() => this.showPopup()),
        filter((action) => action === 'update-an-app'),
      )
      .subscribe(() => void this.updateToNewVersion());
  }

  /** The backend can ask for a version that nobody has put on the app's server yet. An update that has changed nothing is not offered again. */
  private ifUpdateHelps(update: VersionUpdate): Observable<VersionUpdate> {
    if (this.config.isNativeShell || this.storage.get(UPDATED_FROM) !== `${this.config.versionInt}`) return of(update);
    return from(servedVersion()).pipe(
      tap((served) => served === 'SAME' && log.error('the backend asks for a newer app than there is')),
      filter((served) => served === 'OTHER'),
      map(() => update),
    );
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

  private async updateToNewVersion(): Promise<void> {
    if (!this.config.isNativeShell) {
      if (!(await this.leaving.mayLeavePage())) return;
      this.storage.set(UPDATED_FROM, `${this.config.versionInt}`);
      return this.reload.loadRoot();
    }
    const { appleStoreUrl, googleStoreUrl } = this.whitelabel ?? this.config;
    const store = this.config.target === 'ios' ? appleStoreUrl : googleStoreUrl;
    if (store) void this.links.open(store);
    else log.error('this edition names no app store');
  }
}
