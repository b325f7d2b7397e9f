/*
 * Shows a document whose menu actions are passed on to the host as edits, and whose title can be
 * changed in a form. The component saves nothing itself: it emits the edit, remembers the title as
 * it was, and waits until the host has finished saving. A title that has changed by then closes
 * the form, and one that is still the same leaves it open with what was typed. Meanwhile each
 * change in the form is reported, so that the host knows of unsaved text.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { merged } from '@core/forms/merge';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { MediaItem } from '@repositories/media/media-list';
import { PortfolioDocumentComponent } from '../media/portfolio-document.component';
import { TranslatedTextInputComponent } from '../translated-text/translated-text-inputs';
import { type ItemAction, ItemMenuService } from './item-menu.service';

export type DocumentEdit = ItemAction | { readonly title: TranslatedText };

/** A document with a menu, and a form for its title. */
@Component({
  selector: 'mv-document-controls',
  imports: [MatButton, MatIcon, MatIconButton, PortfolioDocumentComponent, ReactiveFormsModule, TranslatedTextInputComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-controls.component.html',
  styleUrl: './document-controls.component.scss',
})
export class DocumentControlsComponent {
  private readonly menus = inject(ItemMenuService);
  private readonly userLocale = inject(LocaleService).locale;
  /**
   * Needed by name because the menu is opened outside the injection context.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly titleButton = viewChild.required<string, ElementRef<HTMLElement>>('titleButton', { read: ElementRef });

  readonly document = input.required<MediaItem>();
  readonly locales = input.required<readonly Locale[]>();
  readonly isFirst = input.required<boolean>();
  readonly isLast = input.required<boolean>();
  /** The host has not answered the last edit yet. */
  readonly isSaving = input(false);
  readonly edit = output<DocumentEdit>();
  /** The new title that is being typed. Undefined once it is gone. */
  readonly typed = output<TranslatedText | undefined>();

  protected readonly form = inject(NonNullableFormBuilder).group({ title: TranslatedText.makeEmpty() });
  protected readonly isTitleOpen = signal(false);
  private readonly title = computed(() => this.document().titleSource ?? TranslatedText.makeEmpty());
  /** The title that the form was opened with. */
  private opened = TranslatedText.makeEmpty();
  /** The former title, while a new one is being saved. */
  protected readonly former = signal<TranslatedText | undefined>(undefined);
  /**
   * An empty translation falls through to the document's own title, and for the name below further
   * to that of the file.
   */
  protected readonly label = computed(() => this.title().forReader(this.userLocale, this.locales()) || this.document().title);
  protected readonly name = computed(() => this.label() || this.document().file?.name || '');

  constructor() {
    // A title typed back to the current one is reported as undefined, like a closed form.
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      const title = this.typedTitle();
      this.typed.emit(title.equals(this.title()) ? undefined : title);
    });
    effect(() => {
      // The host has to set isSaving before this effect runs after a save, and has to pass the new
      // title no later than it resets isSaving. Otherwise the unchanged title counts as refused.
      const former = this.former();
      if (!former || this.isSaving()) return;
      // Ends the wait in both cases, since saveTitle does nothing while a former title is set.
      this.former.set(undefined);
      // It is still the same if the new one was refused, which the host explains.
      if (!this.title().equals(former)) untracked(() => this.closeTitle());
    });
  }

  protected openMenu({ currentTarget }: Event): void {
    const canView = this.document().state === 'KEEP';
    this.menus
      .open(currentTarget, this.name(), { canView, isFirst: this.isFirst(), isLast: this.isLast() }, 'LIST')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((action) => this.edit.emit(action));
  }

  protected openTitle(): void {
    // If the form is already open, the typed text and the title it started from stay, and only the
    // focus moves.
    if (!this.isTitleOpen()) {
      this.opened = this.title();
      // Without an event, since filling the form is not typing.
      this.form.reset({ title: this.opened }, { emitEvent: false });
    }
    this.isTitleOpen.set(true);
    // The input can take the focus only once the opened form has been rendered.
    afterNextRender(() => this.host.querySelector('input')?.focus(), { injector: this.injector });
  }

  protected closeTitle(): void {
    this.isTitleOpen.set(false);
    this.typed.emit(undefined);
    const { activeElement, body } = this.host.ownerDocument;
    // The focus is on the body if the focused element has been removed. Focus that the user has
    // moved elsewhere on the page is left there.
    if (activeElement === body || this.host.contains(activeElement)) this.titleButton().nativeElement.focus();
  }

  protected saveTitle(): void {
    if (this.former()) return;
    // An unchanged title closes the form without an edit.
    if (this.typedTitle().equals(this.title())) return this.closeTitle();
    // Set before the edit is emitted, so that the title is kept even if the host answers at once.
    this.former.set(this.title());
    this.edit.emit({ title: this.typedTitle() });
  }

  /** With what others have written meanwhile in other languages. */
  private typedTitle(): TranslatedText {
    // The title may have changed since the form was opened, so the merge gets the typed text, the
    // title at opening and the current one.
    return merged(this.form.getRawValue().title.trim(), this.opened, this.title());
  }
}
