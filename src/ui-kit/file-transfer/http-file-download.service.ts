import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { NativeFileDownloadService, NoAppError } from '@core/files/native-file-download.service';
import { SaveFileService } from '@core/files/save-file.service';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { isOutage, OutageError } from '@core/requests/outage';
import { firstValueFrom, type Observable } from 'rxjs';
import { DialogService } from '../dialogs/dialog.service';
import { ErrorNotificationService } from '../error-notification/error-notification.service';
import { ToastService } from '../toasts/toast.service';
import { DownloadDialogComponent, type DownloadDialogData } from './download-dialog.component';

export const downloadFailed = $localize`:@@file_transfer_lib.download_failed:The file could not be downloaded. Please try again later.`;

export interface DownloadSource {
  readonly name: string;
  readonly url: string;
  /** The session's token, for a file that the backend gives only with it. */
  readonly token?: string;
}

/** Downloads files from servers. Tells the user that a download begins, and why it fails; the promises never reject. */
@Injectable({ providedIn: 'root' })
export class HttpFileDownloadService {
  private readonly http = inject(HttpClient);
  private readonly native = inject(NativeReadyService);
  private readonly nativeDownloads = inject(NativeFileDownloadService);
  private readonly files = inject(SaveFileService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly dialogs = inject(DialogService);
  private readonly toasts = inject(ToastService);
  private readonly errors = inject(ErrorNotificationService);

  /** `find` may first ask for the address. It rejects with an `Error` whose message can be shown to the user. Returns whether it worked. */
  httpGetDownload(find: () => Promise<DownloadSource>): Promise<boolean> {
    return this.tell(async () => {
      const source = await find();
      await this.get(source).catch(failInWords);
    });
  }

  /** Posts a form, whose answer is the file. */
  httpPostDownload(url: string, fields: Readonly<Record<string, string>>, name: string): Promise<boolean> {
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
    const answer = this.http.post(url, new URLSearchParams(fields), { headers, responseType: 'blob' });
    return this.tell(() => this.save(name, answer).catch(failInWords));
  }

  private async get({ name, url, token }: DownloadSource): Promise<void> {
    if (this.native.isAvailable) return this.nativeDownloads.getAndOpen(url, name, token);
    const headers = token ? { Authorization: `Bearer ${token}` } : undefined;
    try {
      await this.save(name, this.http.get(url, { headers, responseType: 'blob' }));
    } catch (error) {
      if (!this.isUnreadable(error, url)) throw error;
      this.dialogs.open(DownloadDialogComponent, { size: 'small', data: { filename: name, url } satisfies DownloadDialogData });
    }
  }

  private async save(name: string, answer: Observable<Blob | null>): Promise<void> {
    const file = await firstValueFrom(answer);
    if (!file?.size) throw new Error('no file in the answer');
    // The login page of a Wi-Fi, in place of the file.
    if (file.type.startsWith('text/html') && !/\.html?$/i.test(name)) throw new OutageError();
    await this.files.save(name, file);
  }

  /** Other servers may let a browser open their files, but not let a page read them. Browsers report that like a lost connection. */
  private isUnreadable(error: unknown, url: string): boolean {
    const isWithoutAnswer = error instanceof HttpErrorResponse && error.status === 0;
    return isWithoutAnswer && this.network.isOnline.value && new URL(url, location.href).origin !== location.origin;
  }

  private async tell(download: () => Promise<void>): Promise<boolean> {
    void this.toasts.simple($localize`:@@downloading_dot_dort_dot:Downloading...`);
    try {
      await download();
      return true;
    } catch (error) {
      void this.errors.showErrorPopup(error as Error);
      return false;
    }
  }
}

/** Logs neither the address nor the error's message, which may quote it: whoever has the address can read the file. */
function failInWords(error: unknown): never {
  if (error instanceof NoAppError) throw error;
  const status = error instanceof HttpErrorResponse ? error.status : undefined;
  log.error('download failed:', status ?? 'no file');
  throw error instanceof OutageError || isOutage(status) ? new OutageError() : new Error(downloadFailed);
}
