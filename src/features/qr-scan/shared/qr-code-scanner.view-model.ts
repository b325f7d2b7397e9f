import { ErrorHandler, inject, Injectable } from '@angular/core';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { type Camera, type CameraFault, CameraService } from '@core/config/camera.service';
import { RepeatableLinkError } from '@core/hyperlinks/hyperlink-error';
import type { Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { log } from '@core/log/logger';
import { NativeDiagnosticService } from '@core/phone-shell/native-diagnostic.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { errorTextOf, UserError } from '@core/requests/refusal';
import { SECOND } from '@core/time/time-units';
import { somethingWentWrong } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { MivoraInternalUrlToHyperlinkService } from '@navigation/hyperlinks/mivora-internal-url-to-hyperlink.service';
import { isTicketCode } from '@repositories/ticket/ticket-code';
import { combineLatest, map, type Observable, of, skipWhile, switchMap } from 'rxjs';
import { cameraAdvice } from './camera-advice';

/** What the screen expects: a link of ours, the number of a ticket, any text, or whichever of these a code contains. */
export type QrCodeScannerTarget = 'HYPERLINK' | 'TICKET' | 'EXTERNAL' | 'AUTO';

/** When a code is tried again after the backend has not answered. The camera reads it for as long as it is in the picture. */
const PAUSE_AFTER_OUTAGE = 3 * SECOND;

/** What follows a code: the camera goes on scanning, or stops because the screen has what it needs. */
export interface QrCodeScannerState {
  readonly status: 'SCANNING' | 'SCAN_SUCCESS';
  readonly message?: string;
  /** For screens that show their answers themselves: says again what is wrong with the code. */
  readonly refuseAgain?: () => void;
}

export interface QrCodeScannerOptions {
  readonly target: QrCodeScannerTarget;
  /** Hands links of ours to `open` decoded; otherwise `open` gets only their token. */
  readonly decodeHyperlink?: boolean;
  /** How many milliseconds after the answer to it the same code is taken again. Without it, never as long as the screen is open. */
  readonly duplicateTimeout?: number;
  /** Called with every new code. The next code does not wait for the answer. After a `UserError`, which is shown, the camera goes on. */
  readonly open: (code: string, hyperlink?: Hyperlink) => Promise<QrCodeScannerState>;
  /** Says that a code is no ticket's, for screens that show their answers themselves. Otherwise the scanner says it. */
  readonly refuse?: (reason: string) => void;
  readonly back: () => void;
}

export type QrCodeScannerEvent =
  | { readonly type: 'SCAN'; readonly text: string }
  | { readonly type: 'CHOOSE_CAMERA'; readonly camera: Camera }
  | { readonly type: 'DECODER_FAILED' | 'TRY_AGAIN' | 'OPEN_SETTINGS' | 'BACK' };

export interface QrCodeScannerView {
  readonly status: QrCodeScannerState['status'] | 'SCAN_ERROR' | 'CAMERA_NOT_FOUND';
  readonly message?: string;
  readonly error?: string;
  /** What the user can do about the error. */
  readonly advice?: string;
  /** The user has refused the camera to the phone app, and allows it in the phone's settings. */
  readonly needsSettings?: boolean;
  /** Absent while the camera starts, and when it is off. */
  readonly picture?: MediaStream;
  /** The name of the running camera. */
  readonly cameraLabel?: string;
  /** Those that the user can choose from. */
  readonly cameras: readonly Camera[];
}

/**
 * The scanner in a screen, which provides it. The screen's view contains `view`, and its `handle` passes the scanner's events on, with what
 * the screen wants to read:
 *
 *     case 'SCANNER':
 *       this.scanner.handle(event.action, { target: 'TICKET', duplicateTimeout: 5000, open: (code) => this.checkIn(code), back: … });
 */
@Injectable()
export class QrCodeScannerViewModel {
  private readonly cameras = inject(CameraService);
  private readonly diagnostic = inject(NativeDiagnosticService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly links = inject(MivoraInternalUrlToHyperlinkService);
  private readonly native = inject(NativeReadyService);
  private readonly handled = new Set<string>();
  /** Say again what is wrong with a code. */
  private readonly refusals = new Map<string, () => void>();
  /** The handled codes after which another one was read for the first time. */
  private overtaken = new Set<string>();
  private newest?: string;
  private readonly state = new ViewState<Pick<QrCodeScannerView, 'status' | 'message'>>({ status: 'SCANNING' });

  private readonly picture = combineLatest([this.state.select('status'), inject(BrowserTabVisibilityService).isVisibleObs]).pipe(
    switchMap(([status, isVisible]) => (status === 'SCANNING' && isVisible ? this.cameras.picture : of(undefined))),
  );

  /** Emits nothing until the user has answered whether the camera may be used. */
  readonly view: Observable<QrCodeScannerView> = this.picture.pipe(
    skipWhile((picture) => !picture),
    // Reads the cameras anew with each picture: they have names only when the user has allowed one.
    switchMap((picture) =>
      combineLatest([this.state, this.cameras.cameras]).pipe(
        map(([state, cameras]) => viewOf(state, picture, cameras, this.native.isAvailable)),
      ),
    ),
  );

  handle(event: QrCodeScannerEvent, options: QrCodeScannerOptions): void {
    switch (event.type) {
      case 'SCAN':
        void this.take(event.text, options);
        return;
      case 'CHOOSE_CAMERA':
        this.cameras.choose(event.camera);
        return;
      case 'DECODER_FAILED':
        this.state.next({ status: 'SCAN_ERROR' });
        return;
      case 'TRY_AGAIN':
        this.cameras.tryAgain();
        this.state.next({ status: 'SCANNING' });
        return;
      case 'OPEN_SETTINGS':
        void this.diagnostic.switchToSettings();
        return;
      case 'BACK':
        options.back();
        return;
    }
  }

  private async take(text: string, options: QrCodeScannerOptions): Promise<void> {
    if (this.handled.has(text)) return this.refuseAgain(text);
    this.overtaken = new Set(this.handled);
    this.refusals.delete(text);
    this.handled.add(text);
    this.newest = text;
    const state = await this.answer(text, options);
    if (options.duplicateTimeout) setTimeout(() => this.handled.delete(text), options.duplicateTimeout);
    const refuse = state.refuseAgain ?? (state.message && (() => this.state.next(state)));
    if (refuse) this.refusals.set(text, refuse);
    // What is said of a code that was read before would be taken for the newest one's.
    if (this.newest === text || state.status === 'SCAN_SUCCESS') this.state.next(state);
  }

  /** Without it, the answer to somebody who came in between would be taken for that to this code. */
  private refuseAgain(text: string): void {
    const refuse = this.refusals.get(text);
    if (!refuse || !this.overtaken.delete(text)) return;
    this.newest = text;
    refuse();
  }

  private async answer(text: string, options: QrCodeScannerOptions): Promise<QrCodeScannerState> {
    try {
      return await this.open(text, options);
    } catch (error) {
      if (error instanceof RepeatableLinkError) setTimeout(() => this.handled.delete(text), PAUSE_AFTER_OUTAGE);
      if (error instanceof UserError) return scanning(error.message);
      this.errorHandler.handleError(error);
      return scanning(somethingWentWrong);
    }
  }

  private async open(text: string, { target, decodeHyperlink, open, refuse }: QrCodeScannerOptions): Promise<QrCodeScannerState> {
    const token = this.links.token(text);
    const kind = target === 'AUTO' ? kindOf(text, token) : target;
    log.debug('scanned code:', kind);
    if (kind === 'EXTERNAL') return open(text);
    if (kind === 'TICKET') {
      if (isTicketCode(text)) return open(text);
      const reason = $localize`:@@qr_scan_lib.ticket_invalid:Not a valid ticket code`;
      if (!refuse) return scanning(reason);
      refuse(reason);
      return { status: 'SCANNING', refuseAgain: () => refuse(reason) };
    }

    if (!decodeHyperlink && token) return open(token);
    if (!decodeHyperlink || !this.links.isMivoraUrl(text)) return scanning($localize`:@@qr_scan_lib.unknown:Unknown QR code`);
    const link = await this.links.hyperlink(text).catch((error) => {
      if (error instanceof RepeatableLinkError) throw error;
      return errorTextOf(error);
    });
    if (typeof link === 'string') return scanning($localize`:@@qr_scan_lib.invalid:Invalid QR code: ${link}:error:`);
    return open(link.token, link);
  }
}

function kindOf(text: string, token?: string): Exclude<QrCodeScannerTarget, 'AUTO'> {
  if (isTicketCode(text)) return 'TICKET';
  return token ? 'HYPERLINK' : 'EXTERNAL';
}

function scanning(message: string): QrCodeScannerState {
  return { status: 'SCANNING', message };
}

function viewOf(
  { status, message }: Pick<QrCodeScannerView, 'status' | 'message'>,
  picture: MediaStream | CameraFault | undefined,
  all: readonly Camera[],
  isPhoneApp: boolean,
): QrCodeScannerView {
  const cameras = all.filter(({ label }) => label);
  if (typeof picture === 'string') {
    const isRefused = picture === 'REFUSED';
    const error = isRefused
      ? $localize`:@@qr_scan_lib.error.camera_refused:Camera not allowed`
      : $localize`:@@qr_scan_lib.error.camera_not_found:Camera not found`;
    const needsSettings = isPhoneApp && isRefused;
    return { status: 'CAMERA_NOT_FOUND', error, advice: cameraAdvice(picture, isPhoneApp), needsSettings, cameras };
  }
  if (status === 'SCAN_ERROR') return { status, error: $localize`:@@qr_scan_lib.error.scan:Scan error`, cameras };
  return { status, message, picture, cameraLabel: picture?.getVideoTracks()[0]?.label, cameras };
}
