import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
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
  private readonly userLocale = inject(LocaleService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly titleButton = viewChild.required<string, ElementRef<HTMLElement>>('titleButton', { read: ElementRef });

  readonly document = input.required<MediaItem>();
  readonly locales = input.required<readonly Locale[]>();
  readonly isFirst = input.required<boolean>();
  readonly isLast = input.required<boolean>();
  readonly edit = output<DocumentEdit>();

  protected readonly form = inject(NonNullableFormBuilder).group({ title: TranslatedText.makeEmpty() });
  protected readonly isTitleOpen = signal(false);
  protected readonly name = computed(() => {
    const { title, titleSource, file } = this.document();
    return titleSource?.getTranslation(this.userLocale.locale) || title || file?.name || '';
  });

  protected openMenu({ currentTarget }: Event): void {
    const canView = this.document().state === 'KEEP';
    this.menus
      .open(currentTarget, this.name(), { canView, isFirst: this.isFirst(), isLast: this.isLast() }, 'LIST')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((action) => this.edit.emit(action));
  }

  protected openTitle(): void {
    if (!this.isTitleOpen()) this.form.reset({ title: this.document().titleSource });
    this.isTitleOpen.set(true);
    afterNextRender(() => this.host.querySelector('input')?.focus(), { injector: this.injector });
  }

  protected closeTitle(): void {
    this.isTitleOpen.set(false);
    this.titleButton().nativeElement.focus();
  }

  protected saveTitle(): void {
    this.edit.emit({ title: this.form.getRawValue().title.trim() });
    this.closeTitle();
  }
}
