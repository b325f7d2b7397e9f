import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '@core/config/absolute-url.service';
import { NativeFileDownloadService, NoAppError } from '@core/files/native-file-download.service';
import { SaveFileService } from '@core/files/save-file.service';
import { log } from '@core/log/logger';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { isUnreached, OutageError } from '@core/requests/outage';
import { FileStoppedError, StoppedFileService } from '@core/requests/stopped-file.service';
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
  private readonly stopped = inject(StoppedFileService);
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly dialogs = inject(DialogService);
  private readonly toasts = inject(ToastService);
  private readonly errors = inject(ErrorNotificationService);

  /** `find` may first ask for the address. It rejects with an `Error` whose message can be shown to the user. Returns whether the user has the file. */
  httpGetDownload(find: () => Promise<DownloadSource>): Promise<boolean> {
    return this.tell(async () => {
      const source = await find();
      try {
        await this.get(source).catch((error) => this.explain(error));
        return true;
      } catch (error) {
        // A tab sends no token.
        if (!(error instanceof FileStoppedError) || source.token) throw error;
        this.offerTab(source, error);
        return false;
      }
    });
  }

  /** Posts a form, whose answer is the file. */
  httpPostDownload(url: string, fields: Readonly<Record<string, string>>, name: string): Promise<boolean> {
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
    const answer = this.http.post(url, new URLSearchParams(fields), { headers, responseType: 'blob' });
    return this.tell(async () => {
      await this.save(name, answer).catch((error) => this.explain(error));
      return true;
    });
  }

  private async get({ name, url, token }: DownloadSource): Promise<void> {
    if (this.native.isAvailable) return this.nativeDownloads.getAndOpen(url, name, token);
    const headers = token ? { Authorization: `Bearer ${token}` } : undefined;
    await this.save(name, this.http.get(url, { headers, responseType: 'blob' }));
  }

  private async save(name: string, answer: Observable<Blob | null>): Promise<void> {
    const file = await firstValueFrom(answer);
    if (!file?.size) throw new Error('no file in the answer');
    // The login page of a Wi-Fi, in place of the file.
    if (file.type.startsWith('text/html') && !/\.html?$/i.test(name)) throw new OutageError();
    await this.files.save(name, file);
  }

  /** The browser shows how far it is, and can go on with a download that was cut off. */
  private offerTab({ name, url }: DownloadSource, { message }: FileStoppedError): void {
    // Other servers may let a browser open their files, but not let a page read them. Browsers report that like a lost connection.
    const isOwn = new URL(url, location.href).origin === new URL(this.absoluteUrl.uriFor('/')).origin;
    const data: DownloadDialogData = { filename: name, url, reason: isOwn ? message : undefined };
    this.dialogs.open(DownloadDialogComponent, { size: 'small', data });
  }

  /** Logs neither the address nor the error's message, which may quote it: whoever has the address can read the file. */
  private explain(error: unknown): Promise<never> {
    if (error instanceof NoAppError) throw error;
    const status = error instanceof HttpErrorResponse ? error.status : undefined;
    log.error('download failed:', status ?? 'no file');
    const isLost = error instanceof OutageError || isUnreached(status);
    if (!isLost) throw new Error(downloadFailed);
    return firstValueFrom(this.stopped.explain(new OutageError()));
  }

  private async tell(download: () => Promise<boolean>): Promise<boolean> {
    void this.toasts.simple($localize`:@@downloading_dot_dort_dot:Downloading...`);
    try {
      return await download();
    } catch (error) {
      void this.errors.showErrorPopup(error as Error);
      return false;
    }
  }
}
