/*
 * Carries one chosen picture from the choice to the answer. The picture is shown at once under a
 * local address while it is resized and uploaded, and the upload's id and the user's decision
 * about the account are added as they arrive, in either order. The File object identifies the
 * choice, so late results for a replaced picture are dropped. Next submits a picture that has its
 * id and otherwise is remembered until the upload succeeds. The camera is a second source that
 * ends in the same choose method.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { CameraService } from '@core/config/camera.service';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { canReadCanvas } from '@core/files/readable-canvas';
import { resizePicture } from '@core/files/resize-picture';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { MimeType } from '@core/values/mime-type';
import { cameraAdvice } from '@features/qr-scan/shared/camera-advice';
import { AccountService } from '@repositories/account/account.service';
import { TempFileType } from '@repositories/file/temp-file.api';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { FileDropZoneComponent } from '@ui-kit/file-upload/file-drop-zone.component';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { Uploads } from '@ui-kit/file-upload/uploads';
import { MenuModule } from '@ui-kit/material/menu';
import { of, switchMap } from 'rxjs';
import type { Answers, StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { squarePicture } from './square-picture';

/** A picture that the user has chosen in this step. Without `tempFileId`, it is not uploaded yet. */
type ChosenPhoto = Omit<NonNullable<Answers['photo']>, 'tempFileId'> & { readonly tempFileId?: string; readonly file?: File };

/** The user's photo, from a file or the camera. It is uploaded as soon as it is chosen. */
@Component({
  selector: 'kiv-onboard-lib-step-photo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FileDropZoneComponent,
    FilePickerComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MatProgressSpinner,
    MenuModule,
    NotSavedComponent,
    StepFrameComponent,
  ],
  templateUrl: './photo.component.html',
  styleUrl: './photo.component.scss',
})
export class OnboardStepPhotoComponent {
  private readonly dialogs = inject(GenericDialogService);
  private readonly device = inject(DeviceDetectService);
  private readonly native = inject(NativeReadyService);
  protected readonly cameras = inject(CameraService);

  readonly view = input.required<StepView<'PHOTO'>>();
  readonly action = output<StepEvent>();

  protected readonly constraints = { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] };
  /** Phones have an app for their camera, which the page can open. */
  protected readonly hasCameraApp = this.device.isAndroid || this.device.isIOS;
  /** The page takes its picture by drawing what the camera shows. */
  protected readonly hasCamera = canReadCanvas() ? toSignal(this.cameras.hasCamera) : signal(false);

  private readonly account = toSignal(inject(AccountService).account);
  /**
   * Passes on a change just when the photo object differs, so a new view with the same photo does
   * not reset what the user has chosen in the signal below.
   */
  private readonly given = computed(() => this.view().answers.photo);
  protected readonly photo = linkedSignal<ChosenPhoto | undefined>(() => this.given());
  /** The picture that others see if the user chooses none. */
  protected readonly currentPhoto = computed(() => {
    const { profile } = this.view();
    // The photo of the profile comes first, unless it is a default one; then the account's photo
    // is used, if it has one.
    return profile && !profile.isDefaultPhoto ? profile.photo : this.account()?.photo;
  });

  protected readonly uploads = new Uploads();
  /**
   * An object while a picture is on its way, otherwise undefined. The percent is missing during
   * resizing, when no upload runs yet, so test the object and not its percent. An error ends this
   * state, which is how next knows that it has to try again.
   */
  protected readonly upload = computed(() => {
    const photo = this.photo();
    return photo && !photo.tempFileId && !this.uploads.errors().length ? { percent: this.uploads.running()[0]?.percent } : undefined;
  });
  /** The user has pressed Next before the picture was uploaded. */
  private readonly wantsNext = signal(false);
  protected readonly isWaiting = computed(() => this.wantsNext() && !!this.upload());

  protected readonly isCameraOn = signal(false);
  /**
   * Carries two kinds of value: a string is a fault, anything else is the picture or undefined.
   * The two signals below separate them. Turning the camera off unsubscribes from selfie and
   * brings the value back to undefined, which clears both.
   */
  private readonly camera = toSignal(toObservable(this.isCameraOn).pipe(switchMap((isOn) => (isOn ? this.cameras.selfie : of(undefined)))));
  protected readonly cameraPicture = computed(() => {
    const picture = this.camera();
    return typeof picture === 'string' ? undefined : picture;
  });
  protected readonly cameraAdvice = computed(() => {
    const fault = this.camera();
    return typeof fault === 'string' ? cameraAdvice(fault, this.native.isAvailable) : undefined;
  });
  /** Those that the user can choose from. */
  protected readonly cameraList = toSignal(
    toObservable(this.cameraPicture).pipe(switchMap((picture) => (picture ? this.cameras.cameras : of([])))),
    { initialValue: [] },
  );
  private readonly video = viewChild<ElementRef<HTMLVideoElement>>('video');
  private readonly comparison = viewChild.required<TemplateRef<unknown>>('comparison');

  /** Starts the camera, or takes the picture that it shows. */
  protected async useCamera(): Promise<void> {
    const video = this.video()?.nativeElement;
    // The order matters: after a fault the camera still counts as on, so the press has to mean
    // another attempt before the other cases are looked at.
    if (this.cameraAdvice()) this.cameras.tryAgain();
    else if (!this.isCameraOn()) this.isCameraOn.set(true);
    else if (video?.videoWidth) this.choose(await squarePicture(video, 'capture.png'));
  }

  protected choose(file: File): void {
    const hasEvent = !!this.view().organization;
    this.isCameraOn.set(false);
    // A press of Next was meant for the earlier picture; the new one waits for a press of its own.
    this.wantsNext.set(false);
    // The address stays valid until the page is left, as the flow may show the picture again.
    this.photo.set({ url: URL.createObjectURL(file), isForAccount: !hasEvent, file });
    // Not awaited, so the question below appears while the picture is being resized and uploaded.
    // The photo has to be set before both calls, as they find it by its file.
    void this.start(file);
    if (hasEvent && this.account()?.photo) this.askWhetherForAccount(file);
  }

  protected discard(): void {
    // Ends the upload as well, so that it cannot report on a picture that is gone.
    this.uploads.abandon();
    this.photo.set(undefined);
  }

  protected tryAgain(): void {
    const file = this.photo()?.file;
    if (file) void this.start(file);
  }

  protected next(): void {
    const photo = this.photo();
    // A picture from earlier answers has its id already and skips this block, though it has no
    // file.
    if (photo && !photo.tempFileId) {
      this.wantsNext.set(true);
      if (!this.upload()) this.tryAgain();
      return;
    }
    // Copies the three fields by name to keep the File object out of the answer.
    const answer = photo?.tempFileId ? { tempFileId: photo.tempFileId, isForAccount: photo.isForAccount, url: photo.url } : undefined;
    this.action.emit({ type: 'SUBMIT', answers: { photo: answer } });
  }

  private async start(file: File): Promise<void> {
    this.uploads.abandon();
    const { blob, filename } = await resizePicture(file, file.name);
    // Resizing takes time, and the user may have chosen another picture or discarded this one
    // meanwhile; uploading it now would be for nothing.
    if (this.photo()?.file !== file) return;
    this.uploads.start(
      [new File([blob], filename, { type: blob.type })],
      ({ tempFileId }) => {
        // The id must be stored first, as next reads it from the photo and would otherwise go on
        // waiting.
        this.change(file, { tempFileId });
        if (this.wantsNext()) this.next();
      },
      TempFileType.ACCOUNT_PHOTO,
    );
  }

  private askWhetherForAccount(file: File): void {
    this.dialogs
      .openTemplate(
        {
          title: $localize`:@@onboard_lib.step_photo.replace_default_photo:Replace default photo?`,
          text: $localize`:@@onboard_lib.step_photo.replace_default_photo_description:Would you like to use this photo as your default contact photo? If so, your contacts will see the new photo; otherwise it will be used only for this event.`,
          template: this.comparison(),
          context: { current: this.account()?.photo },
          submitButton: { label: $localize`:@@onboard_lib.step_photo.update:Update`, action: 'update' },
          cancelButton: { label: $localize`:@@onboard_lib.step_photo.keep_existing:Keep existing` },
        },
        { size: 'medium' },
      )
      .subscribe((answer) => this.change(file, { isForAccount: answer === 'update' }));
  }

  /** Does nothing if the user has chosen another picture meanwhile. */
  private change(file: File, changes: Partial<ChosenPhoto>): void {
    this.photo.update((photo) => (photo?.file === file ? { ...photo, ...changes } : photo));
  }
}
