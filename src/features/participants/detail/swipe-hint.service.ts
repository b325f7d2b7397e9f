/*
 * Opens a dialog that explains the swipe gesture and keeps a mark in the storage once it has been
 * answered, so that later calls return at once. The checks come first and write nothing, so a call
 * that they stop leaves the hint for a later one.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { StorageService } from '@core/storage/storage.service';
import { HistoryService } from '@navigation/history/history.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';

const key = 'Mivora-swipe-hint-seen';

/** Tells the user of a phone, once, that a swipe leads from person to person. */
@Injectable({ providedIn: 'root' })
export class SwipeHintService {
  private readonly device = inject(DeviceDetectService);
  private readonly storage = inject(StorageService);
  private readonly history = inject(HistoryService);
  private readonly dialogs = inject(GenericDialogService);

  openOnce(): void {
    // A missing previous entry counts like one without a network org id: no hint.
    if (!this.device.isTouchDevice || !this.history.previous()?.networkOrgId() || this.storage.get(key)) return;
    if (document.querySelector('.cdk-overlay-backdrop')) return; // comes with another profile, not over an open menu
    // The mark is set when the dialog emits, not when it opens.
    this.dialogs
      .open({
        title: $localize`:@@participant-lib.swipe-gesture.popup_title:Swipe to discover interesting profiles`,
        text: $localize`:@@participant-lib.swipe-gesture.popup_text:Swipe left to go to the next item, swipe right to go to the previous item`,
        iconName: 'kiv-swipe',
        closeButton: true,
        submitButton: { label: $localize`:@@participant-lib.swipe-gesture.popup_submit_button_label:Ok` },
      })
      .subscribe(() => this.storage.set(key, 'true'));
  }
}
