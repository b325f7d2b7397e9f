import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from './account-storage.service';

const READ_KEY = 'Mivora-contacts-read';
const UPLOAD_KEY = 'Mivora-contacts-upload';

/** Whether the user lets the app read the address book of this phone, and send it to the backend. */
@Injectable({ providedIn: 'root' })
export class LocalContactPermissionStorageService {
  private readonly storage = inject(AccountStorageService);

  hasReadPermission(): boolean {
    return !!this.storage.get<boolean>(READ_KEY);
  }

  /** The user has been asked. */
  isUploadPermissionSet(): boolean {
    return this.storage.get<boolean>(UPLOAD_KEY) !== undefined;
  }

  hasUploadPermission(): boolean {
    return !!this.storage.get<boolean>(UPLOAD_KEY);
  }

  setUploadPermission(isGranted: boolean): void {
    this.storage.set(UPLOAD_KEY, isGranted);
  }

  setReadPermission(isGranted: boolean): void {
    this.storage.set(READ_KEY, isGranted);
  }
}
