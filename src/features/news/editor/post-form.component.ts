/*
 * Shows the fields of a post, its photos and its video, and hands the saving to
 * `PostFormViewModel`, which it provides for itself. Parameters flow down into the view model; its
 * view and the edited values come back as signals, from which the busy state, the language and the
 * open sections are derived. The gallery keeps state outside the form group, so the constructor
 * ties its completeness to validation. The header button and the offer to save both go through
 * `submit`, which checks `canSubmit` first.
 */
import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressBar } from '@angular/material/progress-bar';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { playerAddress } from '@core/links/web-address';
import type { Locale } from '@core/locale/locale.api';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { MediaGallery } from '@repositories/media/media-gallery';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { GalleryEditableComponent } from '@ui-kit/media-edit/gallery-editable.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';
import { debounce, map, timer } from 'rxjs';
import { MediaButtonsComponent } from '../post/media-buttons.component';
import { PhotoPickerService } from '../post/photo-picker.service';
import { type PostFormParams, postFormTexts } from './post-form-params';
import { type PostFormView, PostFormViewModel } from './post-form.view-model';

/** Long enough to type on: each new address is a page that loads. */
const PREVIEW_DELAY = 700;

/** Writes a new post or changes one. Its host shows the title, and on phones the button that saves. */
@Component({
  selector: 'kiv-news-lib-post-form',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    ConnectOverlayDirective,
    EmptyStateComponent,
    FormFieldModule,
    GalleryEditableComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    MatProgressBar,
    MediaButtonsComponent,
    PortraitComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VideoEmbedComponent,
  ],
  providers: [PostFormViewModel],
  templateUrl: './post-form.component.html',
  styleUrl: './post-form.component.scss',
  host: { '[class.mv-unsaved]': 'isUploading()' },
})
export class PostFormComponent {
  private readonly viewModel = inject(PostFormViewModel);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly names = inject(LocaleNameService);
  private readonly device = inject(DeviceDetectService);
  private readonly picker = inject(PhotoPickerService);
  private readonly injector = inject(Injector);
  protected readonly isPhone = this.device.isPhone;

  readonly params = input.required<PostFormParams>();
  readonly saved = outputFromObservable(this.viewModel.saved);

  protected readonly view = toSignal(this.viewModel.view);
  /**
   * False before the first view arrives as well as when the post is absent, so nothing can be
   * submitted in either case.
   */
  private readonly isThere = computed(() => !!this.view() && !this.view()!.absence);
  private readonly gallery = viewChild(GalleryEditableComponent);
  /**
   * The same child as above, read as its element, because scrolling needs the DOM node and not the
   * component.
   */
  private readonly galleryElement = viewChild(GalleryEditableComponent, { read: ElementRef<HTMLElement> });
  private readonly videoField = viewChild<ElementRef<HTMLElement>>('video');
  protected readonly isUploading = computed(() => !!this.gallery()?.isUploading());

  protected readonly form = this.viewModel.form.group;
  /**
   * `statusChanges` does not replay the current status, hence the initial false. The effect in the
   * constructor that validates the gallery again also makes the group emit, which brings in a real
   * status.
   */
  private readonly isValid = toSignal(this.form.statusChanges.pipe(map((status) => status === 'VALID')), { initialValue: false });
  /** For the button in a phone's header. */
  readonly canSubmit = computed(() => this.isThere() && this.isValid() && !this.view()?.inProgress);
  protected readonly submitLabel = computed(() => postFormTexts(this.params()).button);
  protected readonly isBusy = computed(() => this.view()?.inProgress || this.isUploading());

  /** Stays when the view changes, unless the event has lost this language. */
  protected readonly locale = linkedSignal<PostFormView | undefined, Locale | undefined>({
    // Undefined while there is no post, which makes the computation below keep the language chosen
    // last.
    source: () => (this.isThere() ? this.view() : undefined),
    // With DE_DE chosen, a new view that still offers DE_DE keeps it; one that offers just EN_US
    // and FR_FR falls back to the view's own `locale`.
    computation: (view, chosen) => (view ? (view.locales.find((it) => it === chosen?.value) ?? view.locale) : chosen?.value),
  });
  /**
   * `requireSync` makes `toSignal` throw unless `edits` emits at once on subscription, so
   * `content()` is never undefined.
   */
  private readonly content = toSignal(this.viewModel.form.edits, { requireSync: true });
  protected readonly photos = computed(() => this.content().gallery);
  /**
   * Goes from false to true but not back: when the last photo is removed the source turns false,
   * yet the former value is still true and the section stays. `add` sets it by hand for a post
   * without photos.
   */
  protected readonly hasPhotos = linkedSignal<boolean, boolean>({
    source: () => this.params().mode === 'PHOTO' || !!this.photos()?.items.length,
    computation: (now, before) => now || !!before?.value,
  });
  /**
   * The comparison with false matters: without a rendered gallery the call yields undefined, and
   * adding photos must stay possible then.
   */
  protected readonly isPhotoDisabled = computed(() => this.gallery()?.canAdd() === false);
  /**
   * Holds on to true in the same way as `hasPhotos`, so emptying the address leaves the field open
   * for another one.
   */
  protected readonly hasVideo = linkedSignal<boolean, boolean>({
    source: () => this.params().mode === 'VIDEO' || !!this.content().video,
    computation: (now, before) => now || !!before?.value,
  });
  /**
   * An address waits 700 ms and is dropped if another value arrives meanwhile; an empty result has
   * a timer of 0, so the preview goes away without that wait.
   */
  protected readonly player = toSignal(
    this.form.controls.video.valueChanges.pipe(
      map(playerAddress),
      debounce((address) => timer(address ? PREVIEW_DELAY : 0)),
    ),
  );

  constructor() {
    // Handed over as a function, since a required input has no value yet while the constructor
    // runs and reading it here would throw.
    this.viewModel.params.bind(() => this.params());
    const { hasScreenKeyboard } = this.device;
    // A keyboard would hide the buttons for photos and videos.
    const enter = (field?: HTMLElement | null) => (hasScreenKeyboard ? field?.scrollIntoView({ block: 'nearest' }) : field?.focus());
    const offered = inject(DialogService).offerToSave({
      element: this.host,
      // An existing post answers with its validity; a new one answers undefined, which is neither
      // yes nor no.
      canSave: () => (this.params().postId ? this.form.valid : undefined),
      save: async () => {
        this.submit();
        return false; // it leads to the post
      },
    });
    // Calls the function that `offerToSave` returned as soon as the form is destroyed.
    inject(DestroyRef).onDestroy(offered);
    // As a computed signal it notifies the effect below when the answer flips, not at each change
    // inside the gallery.
    const isIncomplete = computed(() => !!this.gallery()?.isIncomplete());
    // Reactive forms do not track signals: this validator reads the current answer when it runs,
    // but a change of the signal does not run it. The effect below does that.
    this.form.controls.gallery.addValidators(() => (isIncomplete() ? { invalid: true } : null));
    // The bare call registers the dependency. The validation itself runs untracked, so that
    // signals read by validators or by listeners of the form do not make the effect run again.
    effect(() => {
      isIncomplete();
      untracked(() => this.form.controls.gallery.updateValueAndValidity());
    });
    // Photos may be picked before the gallery is rendered. They wait in the picker until both are
    // there, and are then taken out and added, untracked so that reads inside `add` and `take` do
    // not become dependencies.
    afterRenderEffect(() => {
      const gallery = this.gallery();
      if (gallery && this.picker.picked().length) untracked(() => gallery.add(this.picker.take()));
    });
    // Runs again when the video field appears, which is how `add('VIDEO')` gets the user there
    // without a step of its own.
    afterRenderEffect(() => enter(this.videoField()?.nativeElement));
    // Leaves the title alone in VIDEO mode, where the effect above goes to the video field.
    // `isThere` stays true across later views, so an update of the post does not pull the focus
    // back here.
    afterRenderEffect(() => {
      if (this.isThere() && this.params().mode !== 'VIDEO') enter(this.host.querySelector<HTMLElement>('.title input'));
    });
  }

  /**
   * Does nothing while the form is invalid, the post absent or a save in progress, so a second
   * press sends no second request.
   */
  submit(): void {
    if (this.canSubmit()) this.viewModel.handle({ type: 'SAVE' });
  }

  protected add(medium: 'PHOTO' | 'VIDEO'): void {
    if (medium === 'VIDEO') return this.hasVideo.set(true);
    this.hasPhotos.set(true);
    // The gallery may come into being with the next render, so scrolling waits for it. The
    // injector is passed along because an event handler has no injection context.
    afterNextRender(() => this.galleryElement()?.nativeElement.scrollIntoView({ block: 'nearest' }), { injector: this.injector });
  }

  protected changePhotos(gallery: MediaGallery): void {
    this.form.controls.gallery.setValue(gallery);
  }

  protected deleteVideo(): void {
    // The section stays open since `hasVideo` keeps its value, so the field is still there to take
    // the focus.
    this.form.controls.video.setValue('');
    this.videoField()?.nativeElement.focus();
  }
}
