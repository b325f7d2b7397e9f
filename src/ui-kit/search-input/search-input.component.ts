import { CdkConnectedOverlay } from '@angular/cdk/overlay';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { isBack } from '@core/leaving/back.service';
import { ValueAccessor } from '../controls/value-accessor';
import { FormFieldModule } from '../material/form-field';

let count = 0;

/**
 * A search field, as a control of a form or alone: `<kiv-search-input [value]="text()" (searchInput)="text.set($event)" />`.
 *
 * Results can show at the field while it is in use. They hold links and buttons; choosing one closes them.
 *
 *     <kiv-search-input formControlName="search" [resultsTemplate]="hints().length ? results : null" />
 *     <ng-template #results>
 *       <mat-action-list>@for (hint of hints(); track hint.id) { <button mat-list-item>…</button> }</mat-action-list>
 *     </ng-template>
 */
@Component({
  selector: 'kiv-search-input',
  imports: [CdkConnectedOverlay, FormFieldModule, MatIcon, MatIconButton, NgTemplateOutlet],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => SearchInputComponent), multi: true }],
  templateUrl: './search-input.component.html',
  styleUrl: './search-input.component.scss',
  host: {
    class: 'mv-passing',
    '[attr.id]': 'null', // the id goes on the text input
    '(focusout)': 'blur($event)',
    '(document:click)': 'click($event)',
    '(keydown.arrowdown)': 'moveFocus($event, 1)',
    '(keydown.arrowup)': 'moveFocus($event, -1)',
    '(keydown.escape)': 'escape($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchInputComponent extends ValueAccessor<string> {
  readonly id = input('');
  readonly placeHolder = input($localize`:@@common_lib.search_input.search:Search`);
  readonly autocomplete = input<AutoFill>('off');
  readonly value = input('');
  readonly focusOnCreate = input(false);
  readonly showSearchIcon = input(true);
  readonly showClearIcon = input(true);
  /** How many results the list below shows, for screen readers; undefined while that is not certain. */
  readonly found = input<number>();
  /** Others were found, too, which the list leaves out. */
  readonly hasMore = input(false);
  /** Draws the results; null while there are none. */
  readonly resultsTemplate = input<TemplateRef<unknown> | null>();

  /** The text at every change. */
  readonly searchInput = output<string>();
  /** The text once it is complete: after Enter, and when the user leaves or clears the field. */
  readonly searchChange = output<string>();
  /** Emitted after the field has been cleared. */
  readonly clearIconClick = output();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');
  private readonly results = viewChild<ElementRef<HTMLElement>>('results');

  private readonly device = inject(DeviceDetectService);
  protected readonly sizeCategory = toSignal(this.device.sizeCategory, { requireSync: true });
  protected readonly resultsId = `search-results-${count++}`;
  protected readonly text = linkedSignal(this.value);
  protected readonly isInUse = signal(false);
  protected readonly isBack = isBack;
  protected readonly isOpen = computed(() => this.isInUse() && !!this.resultsTemplate());

  constructor() {
    super();
    afterNextRender(() => this.focusOnCreate() && this.focus());
  }

  focus(): void {
    this.input().nativeElement.focus();
  }

  writeValue(text: string | null): void {
    this.text.set(text ?? '');
  }

  protected edit(text: string): void {
    this.isInUse.set(true);
    this.text.set(text);
    this.onChange?.(text);
    this.searchInput.emit(text);
  }

  protected clear(): void {
    this.focus();
    this.edit('');
    this.searchChange.emit('');
    this.clearIconClick.emit();
  }

  protected click({ target }: Event): void {
    const isChoice = this.results()?.nativeElement.contains((target as Element).closest('a, button'));
    if (!isChoice) return this.leaveFor(target);
    if (!this.device.hasScreenKeyboard) this.focus();
    this.isInUse.set(false);
  }

  protected escape(event: Event): void {
    if (!this.isOpen()) return;
    event.preventDefault();
    event.stopPropagation(); // keeps a surrounding dialog open
    this.focus();
    this.isInUse.set(false);
  }

  /** Where the results are part of the page, what is below them would move up from under the press that takes the focus: the click closes them. */
  protected blur({ relatedTarget }: FocusEvent): void {
    if (!this.sizeCategory().isPhone) this.leaveFor(relatedTarget);
  }

  private leaveFor(target: EventTarget | null): void {
    // In browsers without popovers, the results are elsewhere in the DOM.
    const isInside = [this.element, this.results()?.nativeElement].some((element) => element?.contains(target as Node));
    if (target && !isInside) this.isInUse.set(false);
  }

  /** From the field through the results, and back. */
  protected moveFocus(event: Event, step: 1 | -1): void {
    if (!this.resultsTemplate()) return;
    event.preventDefault();
    this.isInUse.set(true);
    const results = this.results()?.nativeElement.querySelectorAll<HTMLElement>('a[href], button:enabled') ?? [];
    const stops = [this.input().nativeElement, ...results];
    stops[stops.indexOf(document.activeElement as HTMLElement) + step]?.focus();
  }
}
