/*
 * Turns three kinds of file reference into a name and an address, and hands them to the shared
 * downloader. Each method passes a function instead of a finished address, so the lookup runs
 * inside the downloader, which shows its errors in a popup. The promises therefore resolve after a
 * failure too, and the downloader's yes-or-no result is dropped here.
 */
import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { ChatEmailService } from '@repositories/chat/chat-email.service';
import type { EmailAttachmentJson } from '@repositories/chat/chat.api';
import { type SignedFileId, signedUrlError, SignedUrlService } from '@repositories/file/signed-url.service';
import { firstValueFrom } from 'rxjs';
import { downloadFailed, type DownloadSource, HttpFileDownloadService } from './http-file-download.service';

/** Downloads single files, and tells the user when that fails. */
@Injectable({ providedIn: 'root' })
export class FileDownloadService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly emails = inject(ChatEmailService);
  private readonly downloads = inject(HttpFileDownloadService);

  async download(id: SignedFileId): Promise<void> {
    await this.downloads.httpGetDownload(() => this.signedUrls.fresh(id));
  }

  /** A file that came with an email in a chat. */
  async downloadEmailAttachment(email: ChatBlurbId, { contentRef, filename }: EmailAttachmentJson): Promise<void> {
    await this.downloads.httpGetDownload(async () => {
      const reply = await firstValueFrom(this.emails.read(email, contentRef));
      // Thrown inside the callback, so the downloader catches it and shows its message.
      if (!reply.success) throw signedUrlError(reply);
      // A successful reply can still come without an address.
      if (!reply.signedUrl) throw new Error(downloadFailed);
      return { name: filename, url: reply.signedUrl };
    });
  }

  /** What was uploaded, and is not stored yet. */
  async downloadUpload(file: DownloadSource): Promise<void> {
    await this.downloads.httpGetDownload(() => Promise.resolve(file));
  }
}
