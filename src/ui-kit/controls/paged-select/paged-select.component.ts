import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  inject,
  Injector,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  MatAutocomplete,
  MatAutocompleteModule,
  type MatAutocompleteSelectedEvent,
  MatAutocompleteTrigger,
} from '@angular/material/autocomplete';
import { MatIcon } from '@angular/material/icon';
import { timer } from 'rxjs';
import { PortraitComponent } from '../../images/portrait.component';
import { ChipsModule } from '../../material/chips';
import { FormFieldModule } from '../../material/form-field';
import type { OptionSource, SelectOption } from './option-source';
import { PagedSelectViewModel } from './paged-select.view-model';

/**
 * A field to choose some of many by typing, such as people of an event. The chosen ones are chips, and are not offered again; the list
 * loads further pages as the user scrolls. Its content is the label.
 *
 *     <mv-paged-select [source]="source()" [chosen]="[...value()]" (add)="add($event)" (remove)="remove($event)">Speakers</mv-paged-select>
 */
@Component({
  selector: 'mv-paged-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChipsModule, FormFieldModule, MatAutocompleteModule, MatIcon, PortraitComponent],
  providers: [PagedSelectViewModel],
  templateUrl: './paged-select.component.html',
  styleUrl: './paged-select.component.scss',
  host: { '(click)': 'focusField($event)' },
})
export class PagedSelectComponent<Id> {
  readonly source = input.required<OptionSource<Id>>();
  readonly chosen = input.required<readonly Id[]>();
  /** The next choice replaces the chosen one, which is listed first. */
  readonly isSingle = input(false, { transform: booleanAttribute });
  readonly isDisabled = input(false, { transform: booleanAttribute });
  /** What it means that none is chosen. */
  readonly emptyLabel = input('');
  /** What can be typed, where that is more than a name. */
  readonly placeholder = input('');

  /** What is typed, for a form that must not be sent while somebody was typed and not chosen. */
  readonly text = model('');

  readonly add = output<Id>();
  readonly remove = output<Id>();
  /** The user has left the field. */
  readonly left = output();

  protected readonly viewModel = inject<PagedSelectViewModel<Id>>(PagedSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly removeLabel = (option?: SelectOption<Id>) => $localize`:@@paged_select_lib.remove:Remove ${option?.label ?? ''}:name:`;

  private readonly trigger = viewChild.required(MatAutocompleteTrigger);
  private readonly list = viewChild.required(MatAutocomplete);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly more = viewChild('more', { read: ElementRef<HTMLElement> });
  private readonly injector = inject(Injector);
  private listedText = '';

  constructor() {
    this.viewModel.params.bind(() => ({ source: this.source(), chosen: this.chosen(), isSingle: this.isSingle() }));
    effect(() => this.viewModel.handle({ type: 'TYPE', text: this.text() }));
    afterRenderEffect((onCleanup) => {
      const more = this.more()?.nativeElement;
      if (!more) return;
      const observer = new IntersectionObserver((seen) => seen.some((it) => it.isIntersecting) && this.viewModel.handle({ type: 'MORE' }));
      observer.observe(more);
      onCleanup(() => observer.disconnect());
    });
    afterRenderEffect((onCleanup) => {
      this.view();
      const index = this.activeIndex();
      // Material activates no option after the list has changed.
      const change = timer(0).subscribe(() => this.list()._keyManager.setActiveItem(index));
      onCleanup(() => change.unsubscribe());
    });
  }

  /** The Enter key takes the first match for what is typed. Whoever uses the arrow keys goes on from there when further rows come. */
  private activeIndex(): number {
    const { _keyManager: keys, options } = this.list();
    const text = this.text().trim();
    const isSameList = text === this.listedText;
    this.listedText = text;
    const { activeItem } = keys;
    if (isSameList && (activeItem?.disabled || options.some((it) => it === activeItem))) return keys.activeItemIndex ?? -1;
    return text ? options.toArray().findIndex((it) => !it.disabled) : -1;
  }

  /** A click beside the chips would focus the first one. */
  protected focusField({ target }: Event): void {
    if (!(target as Element).closest('mat-chip-row')) this.field().nativeElement.focus();
  }

  protected open(): void {
    this.viewModel.handle({ type: 'TYPE', text: this.field().nativeElement.value }); // the first letter opens the list
    this.viewModel.handle({ type: 'OPEN', isOpen: true });
  }

  protected drop(id: Id): void {
    const field = this.field().nativeElement;
    field.readOnly = true; // the focus goes there from the last chip, and would open the list
    this.remove.emit(id);
    afterNextRender(() => setTimeout(() => (field.readOnly = false)), { injector: this.injector });
  }

  protected choose({ option }: MatAutocompleteSelectedEvent): void {
    const id = option.value as Id | null;
    if (id === null) {
      this.viewModel.handle({ type: 'MORE' });
      setTimeout(() => this.trigger().openPanel()); // every choice closes the list
      return;
    }
    option.deselect(false);
    if (!this.view()?.options.find((it) => it.id === id)?.isPending) this.text.set('');
    this.field().nativeElement.value = this.text();
    this.add.emit(id);
  }
}
