import { inject, Injectable } from '@angular/core';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { MINUTE } from '../time/time-units';
import { NativeFileDownloadService } from './native-file-download.service';

/** Gives the user a file that the app holds: a browser saves it, the phone shell opens it in another app. */
@Injectable({ providedIn: 'root' })
export class SaveFileService {
  private readonly native = inject(NativeReadyService);
  private readonly nativeDownloads = inject(NativeFileDownloadService);

  /** Without a MIME type, the name decides which app opens the file. */
  async save(name: string, data: Blob, mimeType?: string): Promise<void> {
    if (this.native.isAvailable) return this.nativeDownloads.writeAndOpen(name, data, mimeType);
    const link = document.createElement('a');
    link.href = URL.createObjectURL(data);
    link.download = name;
    link.click();
    // Some browsers read the data only after the click, or once the user has chosen a folder.
    setTimeout(() => URL.revokeObjectURL(link.href), MINUTE);
  }
}
