import {
  afterNextRender,
  afterRenderEffect,
  type AfterViewInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  effect,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgControl } from '@angular/forms';
import {
  MatAutocomplete,
  MatAutocompleteModule,
  type MatAutocompleteSelectedEvent,
  MatAutocompleteTrigger,
} from '@angular/material/autocomplete';
import type { MatOption } from '@angular/material/core';
import { MatIcon } from '@angular/material/icon';
import { timer } from 'rxjs';
import { PortraitComponent } from '../../images/portrait.component';
import { ChipsModule } from '../../material/chips';
import { FormFieldModule } from '../../material/form-field';
import { whenTouched } from '../value-accessor';
import { matchingOptions, type OptionSource, type SelectOption } from './option-source';
import { PagedSelectViewModel } from './paged-select.view-model';

/**
 * A field to choose some of many by typing, such as people of an event. The chosen ones are chips, and are not offered again; the list
 * loads further pages as the user scrolls. Its content is the label. In a form control, that control is invalid while something is typed and
 * not chosen. For exhibitors and participants, `shared/select` of their features has it ready.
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
export class PagedSelectComponent<Id> implements AfterViewInit {
  readonly source = input.required<OptionSource<Id>>();
  readonly chosen = input.required<readonly Id[]>();
  /** The next choice replaces the chosen one, which is listed first. */
  readonly isSingle = input(false, { transform: booleanAttribute });
  readonly isDisabled = input(false, { transform: booleanAttribute });
  /** What it means that none is chosen. */
  readonly emptyLabel = input('');
  /** What can be typed, where that is more than a name. */
  readonly placeholder = input('');

  /** What is typed. */
  readonly text = model('');

  readonly add = output<Id>();
  readonly remove = output<Id>();

  protected readonly viewModel = inject<PagedSelectViewModel<Id>>(PagedSelectViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly removeLabel = (option?: SelectOption<Id>) => $localize`:@@paged_select_lib.remove:Remove ${option?.label ?? ''}:name:`;

  /** As a placeholder, so that a press on it opens the list. */
  protected readonly meaning = computed(() => (this.chosen().length ? '' : this.emptyLabel()));

  private readonly trigger = viewChild.required(MatAutocompleteTrigger);
  private readonly list = viewChild.required(MatAutocomplete);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly more = viewChild('more', { read: ElementRef<HTMLElement> });
  private readonly injector = inject(Injector);
  private readonly control = inject(NgControl, { optional: true });
  private readonly isTyped = computed(() => !!this.text().trim());
  private readonly isRefused = linkedSignal({ source: this.text, computation: () => false });
  /** The form could not be sent, as something is typed and not chosen. */
  protected readonly isNotChosen = computed(() => this.isTyped() && this.isRefused());
  private readonly chosenBefore = linkedSignal({ source: this.text, computation: () => untracked(this.chosen) });
  private listedText = '';
  /** Was active last without an arrow key. */
  private firstMatch?: MatOption;

  constructor() {
    this.viewModel.params.bind(() => ({ source: this.source(), chosen: this.chosen(), isSingle: this.isSingle() }));
    effect(() => this.viewModel.handle({ type: 'TYPE', text: this.text() }));
    // What was typed can be chosen elsewhere, as by a button that adds somebody new.
    effect(() => {
      const before = this.chosenBefore();
      const added = this.view()?.chosen.flatMap(({ id, option }) => (option && !before.includes(id) ? [option] : []));
      if (added?.length && this.isTyped() && matchingOptions(added, this.text()).length) this.text.set('');
    });
    effect((onCleanup) => {
      const control = this.control?.control;
      if (!control || !this.isTyped()) return;
      const notChosen = () => ({ text: true });
      const check = () => untracked(() => control.updateValueAndValidity());
      control.addValidators(notChosen);
      control.markAsDirty();
      check();
      onCleanup(() => {
        control.removeValidators(notChosen);
        check();
      });
    });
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

  ngAfterViewInit(): void {
    const control = this.control?.control;
    if (!control) return;
    whenTouched(this.injector).subscribe(() => {
      this.isRefused.set(true);
      control.markAsUntouched({ onlySelf: true }); // so that the next attempt says it again
    });
  }

  /** For hosts without a form control: whether nothing is typed and not chosen. Otherwise the field says so. */
  isSettled(): boolean {
    if (!this.isTyped()) return true;
    this.isRefused.set(true);
    this.field().nativeElement.focus();
    return false;
  }

  /** The Enter key takes the first match for what is typed. Whoever uses the arrow keys goes on from there when further rows come. */
  private activeIndex(): number {
    const { _keyManager: keys, options } = this.list();
    const text = this.text().trim();
    const isSameList = text === this.listedText;
    this.listedText = text;
    const { activeItem } = keys;
    if (isSameList && activeItem !== this.firstMatch && (activeItem?.disabled || options.some((it) => it === activeItem)))
      return keys.activeItemIndex ?? -1;
    const index = text ? options.toArray().findIndex((it) => !it.disabled) : -1;
    this.firstMatch = options.get(index);
    return index;
  }

  /** A click beside the chips would focus the first one. */
  protected focusField({ target }: Event): void {
    if (!(target as Element).closest('mat-chip-row')) this.field().nativeElement.focus();
  }

  protected open(): void {
    this.viewModel.handle({ type: 'TYPE', text: this.field().nativeElement.value }); // the first letter opens the list
    this.viewModel.handle({ type: 'OPEN', isOpen: true });
  }

  /** Material closes a list only once it is drawn: held down, the key would leave it open. */
  protected leave(): void {
    this.trigger().closePanel();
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
