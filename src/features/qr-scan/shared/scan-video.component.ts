import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  ErrorHandler,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

const PAUSE_MS = 150;

/** Shows a camera's picture in its whole box, and reads the QR codes in the middle of it. */
@Component({
  selector: 'kiv-qr-scan-lib-scan-video',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<video #video autoplay playsinline [muted]="true" [srcObject]="picture()" [class.mirrored]="isMirrored()"></video>`,
  styles: `
    video {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    .mirrored {
      transform: scaleX(-1);
    }
  `,
})
export class ScanVideoComponent {
  readonly picture = input.required<MediaStream>();
  /** Emits again for as long as a code is in the picture. */
  readonly scanSuccess = output<string>();
  readonly scanError = output();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly destroyRef = inject(DestroyRef);
  /** A camera that faces the user shows what a mirror would, so that a code is easy to aim. */
  protected readonly isMirrored = computed(() => this.picture().getVideoTracks()[0]?.getSettings().facingMode !== 'environment');

  constructor() {
    const errorHandler = inject(ErrorHandler);
    afterNextRender(() =>
      this.scan().catch((error) => {
        errorHandler.handleError(error);
        if (!this.destroyRef.destroyed) this.scanError.emit();
      }),
    );
  }

  private async scan(): Promise<void> {
    const { QRCamera, QRCanvas } = await import('qr/dom.js');
    const camera = new QRCamera(this.video().nativeElement);
    const decoder = new QRCanvas({}, { async: true }); // in small steps, between which the page can react
    while (!this.destroyRef.destroyed) {
      const text = await camera.readFrame(decoder, true);
      if (typeof text === 'string' && text && !this.destroyRef.destroyed) this.scanSuccess.emit(text);
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
  }
}
