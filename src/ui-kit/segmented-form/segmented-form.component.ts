import { CdkScrollable } from '@angular/cdk/scrolling';
import {
  afterRenderEffect,
  type AfterViewInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, FormGroupDirective, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { type Run, UserAction } from '@core/view-model/user-action';
import { CloseDialogButtonComponent } from '../dialogs/close-dialog-button.component';
import { type DialogOptions, DialogService } from '../dialogs/dialog.service';
import { elementInView } from '../layout/element-in-view';
import { returnFocus } from '../layout/return-focus';
import { ScrollContainerComponent } from '../layout/scroll-container.component';
import { SlideToggleModule } from '../material/slide-toggle';
import { leadToErrors } from './form-errors';
import { FormPromptService } from './form-prompt.service';
import { FormSegmentComponent } from './form-segment.component';

/** For the dialog in which a long form opens. */
export const longFormDialog: DialogOptions = { size: 'large', coversPhone: true, panelClass: 'mv-console' };

/**
 * A long form in segments: its name, a line of links to the segments, the segments, and the save buttons. Used in a dialog
 * or on a page, with `formGroup` on the same element.
 *
 * ```html
 * <kiv-segmented-form label="Session" [name]="name" [formGroup]="form" [publish]="form.controls.isPublished" [save]="save">
 *   <kiv-form-segment label="Basic data" formGroupName="basic">…</kiv-form-segment>
 *   <kiv-form-segment label="Contributors"><mv-contributors [form]="form.controls.contributors" /></kiv-form-segment>
 *   <button slot="actions" matButton type="button" (click)="delete()">Delete</button>
 * </kiv-segmented-form>
 * ```
 *
 * `slot="top"` is for what concerns all segments, and stays in view.
 *
 * It closes when `save` has worked, or when the user has agreed to lose what was typed: by Cancel, the close button, Escape,
 * a click outside or leaving the screen. The dialog's result is then whether anything was saved; a page gets it as `closed`.
 * When the user has typed more during the save, it stays open with these changes unsaved.
 */
@Component({
  selector: 'kiv-segmented-form',
  imports: [
    CdkScrollable,
    CloseDialogButtonComponent,
    MatButton,
    MatDialogTitle,
    ReactiveFormsModule,
    ScrollContainerComponent,
    SlideToggleModule,
  ],
  templateUrl: './segmented-form.component.html',
  styleUrl: './segmented-form.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SegmentedFormComponent implements AfterViewInit {
  /** What is edited, as in "New session". */
  readonly label = input.required<string>();
  readonly name = input('');
  /** If given, the form shows a switch for this control. */
  readonly publish = input<FormControl<boolean>>();
  /**
   * When saving a new item, the user is asked whether to publish it. The fields are locked during the save, because a second save would
   * create the item twice.
   */
  readonly isNew = input(false);
  /** Without it, the switch alone decides. */
  readonly asksToPublish = input(true);
  /** Who sees a new item that is not published, if anybody does. */
  readonly unpublishedText = input<string>();
  /** The fields are locked during every save, because a second save would add the same files again. */
  readonly hasUploads = input(false, { transform: booleanAttribute });
  /** In place of "Save", for a form that does more. */
  readonly submitLabel = input<string>();
  /** When it fails, the form says why and stays open. */
  readonly save = input.required<Run>();
  /** Asked after a save: the form has changes that were not part of it, and stays open. */
  readonly hasMore = input<() => boolean>(() => false);
  readonly closed = output<boolean>();

  private readonly group = inject(FormGroupDirective, { self: true });
  private readonly prompts = inject(FormPromptService);
  private readonly dialogs = inject(DialogService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly saving = new UserAction();
  private readonly injector = inject(Injector);
  protected readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef, { optional: true });

  protected readonly saveLabel = $localize`:@@save:Save`;
  protected readonly segments = contentChildren(FormSegmentComponent, { descendants: true });
  private readonly scroller = viewChild.required(CdkScrollable);
  private readonly navigation = viewChild(ScrollContainerComponent);
  /** The segment that the user is looking at. */
  protected readonly active = linkedSignal<readonly FormSegmentComponent[], FormSegmentComponent | undefined>({
    source: this.segments,
    // When the segment is removed, the next one takes its place.
    computation: (segments, before) => {
      const active = before?.value;
      if (!active || segments.includes(active)) return active ?? segments[0];
      return segments[before.source.indexOf(active)] ?? segments.at(-1);
    },
  });
  private chosen?: FormSegmentComponent;
  private isClosed = false;

  protected readonly state = toSignal(this.saving.state, { requireSync: true });
  private readonly locksFields = computed(() => this.isNew() || this.hasUploads());
  protected readonly isLocked = computed(() => this.locksFields() && this.state().inProgress);
  /** A save has succeeded, but the user had typed more meanwhile. */
  protected readonly isPartlySaved = signal(false);

  constructor() {
    afterRenderEffect(() => {
      if (this.active()) this.navigation()?.reveal('[aria-current]');
    });

    returnFocus(this.isLocked, () => this.state().error);

    if (this.dialog) this.dialogs.onLeave(this.dialog, () => this.leave());
    const offered = this.dialogs.offerToSave({
      element: this.host,
      canSave: () => (this.submitLabel() ? undefined : (this.group.valid ?? true)),
      save: async () => {
        await this.submit();
        return (await this.saving.ended()) && this.isClosed;
      },
      stay: () => this.group.invalid && this.showErrors(),
    });
    inject(DestroyRef).onDestroy(offered);
  }

  ngAfterViewInit(): void {
    this.scroller()
      .elementScrolled()
      .subscribe(() => this.follow());
  }

  goTo(segment: FormSegmentComponent): void {
    this.chosen = segment;
    segment.element.focus({ preventScroll: true });
    segment.element.scrollIntoView();
    this.follow();
  }

  /** Saves as the button does. Another `save` can do more than the form's own, such as send an e-mail. */
  async submit(save = this.save()): Promise<void> {
    if (this.saving.inProgress) return;
    if (this.group.invalid) return this.showErrors();
    const publish = this.publish();
    const asks = this.isNew() && this.asksToPublish();
    const choice = await this.prompts.maybeDisplayUnpublishedPrompt(asks, publish?.value ?? true, this.unpublishedText());
    if (choice === 'RETURN') return;
    if (choice === 'SAVE_PUBLISH') publish?.setValue(true);

    const sent = this.values();
    const hasTypedOn = () => !this.locksFields() && this.group.dirty && this.values() !== sent;
    const isPartial = () => hasTypedOn() || this.hasMore()();
    this.saving.run(save, {
      done: () => (isPartial() ? this.isPartlySaved.set(true) : this.close(true)),
    });
  }

  /** Texts in several languages are maps inside, which JSON would leave out. */
  private values(): string {
    const withMaps = (_key: string, value: unknown) => (value instanceof Map || value instanceof Set ? [...value] : value);
    return JSON.stringify(this.group.form.getRawValue(), withMaps);
  }

  protected async leave(): Promise<void> {
    if (this.saving.inProgress || !(await this.dialogs.mayClose(this.host))) return;
    if (!this.isClosed) this.close(this.isPartlySaved());
  }

  private close(isSaved: boolean): void {
    this.isClosed = true;
    this.group.form.markAsPristine();
    this.dialog?.close(isSaved);
    this.closed.emit(isSaved);
  }

  /** Activates the segment that the user looks at. */
  private follow(): void {
    const scroller = this.scroller();
    const view = scroller.getElementRef().nativeElement.getBoundingClientRect();
    const chosen = scroller.measureScrollOffset('bottom') < 1 ? this.chosen?.element : undefined;
    const segments = this.segments();
    const element = elementInView(
      segments.map((it) => it.element),
      view,
      chosen,
    );
    this.active.set(segments.find((it) => it.element === element));
  }

  private showErrors(): void {
    leadToErrors(this.group.form, this.scroller().getElementRef().nativeElement, this.injector);
  }
}
