/*
 * Tries out the code scanner with the real camera, shows it in fixed states, and opens the popups
 * that end a check-in. Choosing a target puts the live scanner on the page; its events go through
 * one handler to the view model, which gets callbacks for a code that was read and for the way
 * back. The codes end up in a list below the scanner. The fixed scanners get a view but no
 * handler, and the popups are opened from ready-made results.
 */
import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { CheckInPopupService } from '@features/check-in/shared/check-in-popup.service';
import { type CheckInResult, refused, unanswered } from '@features/check-in/shared/check-in-result';
import { QrCodeScannerComponent } from '@features/qr-scan/shared/qr-code-scanner.component';
import {
  type QrCodeScannerEvent,
  type QrCodeScannerTarget,
  type QrCodeScannerView,
  QrCodeScannerViewModel,
} from '@features/qr-scan/shared/qr-code-scanner.view-model';
import { SampleComponent } from './sample.component';

/**
 * Shared by several results below, which spread it when they need to add something, so it must not
 * be modified.
 */
const person = {
  photo: 'people/anybody.svg',
  fullName: 'Ingrid Solheim',
  lines: ['Harbour Pilot', 'Port of Varnholm', 'Business', 'T1002'],
};

/**
 * The view model is provided here, so this section has its own instance, which is destroyed
 * together with it. The list of codes is tracked by index because the same code may be in it more
 * than once.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AsyncPipe, MatButton, QrCodeScannerComponent, SampleComponent],
  providers: [QrCodeScannerViewModel],
  template: `
    <mv-sample caption="Reads codes with the camera, each again after five seconds">
      @if (target()) {
        <div class="screen">
          <kiv-qr-scan-lib-qr-code-scanner [view]="(scanner.view | async) ?? undefined" (action)="handle($event)">
            <button matButton="filled" qr-code-scanner-bottom type="button" (click)="read.set([])">Clear the list</button>
          </kiv-qr-scan-lib-qr-code-scanner>
        </div>
      } @else {
        <div class="abreast">
          <button matButton="outlined" (click)="target.set('AUTO')">Scan any code</button>
          <button matButton="outlined" (click)="target.set('TICKET')">Scan tickets</button>
        </div>
      }
      <ul>
        @for (text of read(); track $index) {
          <li>{{ text }}</li>
        }
      </ul>
    </mv-sample>
    <mv-sample caption="Before the camera is allowed, without one, and with all that was asked for">
      <div class="abreast">
        @for (view of views; track $index) {
          <div class="phone"><kiv-qr-scan-lib-qr-code-scanner [view]="view" /></div>
        }
      </div>
    </mv-sample>
    <mv-sample caption="How a check-in ended. Only good news closes by itself">
      <div class="abreast">
        @for (result of results; track result.title) {
          <button matButton="outlined" (click)="popups.open(result)">{{ result.title }}</button>
        }
      </div>
    </mv-sample>
  `,
  styles: `
    .screen {
      height: 600px;
    }

    .phone {
      width: 280px;
      height: 440px;
    }

    ul {
      overflow-wrap: anywhere;
    }
  `,
})
export class ScannerSection {
  protected readonly scanner = inject(QrCodeScannerViewModel);
  /**
   * Doubles as the switch of the template: without a target the two buttons are shown, with one
   * the scanner takes their place.
   */
  protected readonly target = signal<QrCodeScannerTarget | undefined>(undefined);
  /**
   * Kept outside the scanner, so the list survives going back and choosing another target, until
   * it is cleared.
   */
  protected readonly read = signal<readonly string[]>([]);

  /**
   * In the order that the caption names them. The first has no view at all, which is how the
   * scanner looks before there is a state to show.
   */
  protected readonly views: readonly (QrCodeScannerView | undefined)[] = [
    undefined,
    { status: 'CAMERA_NOT_FOUND', error: 'Camera not found', advice: 'Connect one, then try again.', cameras: [] },
    { status: 'SCAN_SUCCESS', message: 'Added to contacts', cameras: [] },
  ];

  protected readonly popups = inject(CheckInPopupService);
  /**
   * The loop tracks by title, so titles must differ. In the refused ones the shared part is spread
   * first, so that the title and the details given here win over it.
   */
  protected readonly results: readonly CheckInResult[] = [
    { tone: 'success', icon: 'kiv-check-circle-solid', title: 'First Entry', person },
    { tone: 'warning', icon: 'kiv-check-circle-solid', title: 'Re-Entry 1', person },
    { ...refused, title: 'Invalid Ticket', reason: 'QR code expired' },
    { ...refused, title: 'Session beyond capacity: 24 / 24', person: { ...person, speakerRole: 'Speaker' }, canForce: true },
    unanswered({ status: 'ERROR', isUncertain: true }),
  ];

  protected handle(event: QrCodeScannerEvent): void {
    this.scanner.handle(event, {
      target: this.target()!,
      decodeHyperlink: true,
      duplicateTimeout: 5000,
      // Nothing is opened here: a code that holds a link is listed by the type of its action, any
      // other as its plain text. A new array is made so that the signal notices the change. The
      // returned status tells the scanner to go on reading.
      open: async (code, hyperlink) => {
        this.read.update((read) => [...read, hyperlink ? `Link: ${hyperlink.action.actionType}` : code]);
        return { status: 'SCANNING' };
      },
      // Clearing the target takes the scanner off the page and brings the two buttons back.
      back: () => this.target.set(undefined),
    });
  }
}
