import {
  afterNextRender,
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { languageTag, type Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { ValueAccessor, whenPristine } from '@ui-kit/controls/value-accessor';
import { SelectKeysDirective } from '@ui-kit/material/select-keys.directive';
import { of } from 'rxjs';
import { adminOwner } from '../frame/admin-owner';
import type { AdminTable, GridPreferenceKey, RowOrder } from '../table/admin-table';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { DeleteButtonComponent } from './delete-button.component';
import { hasLabel, type IconChoice, type LabelEntry, newTag } from './label-entry';

const iconColumn = {
  ...{ id: 'icon', title: $localize`:@@org_admin.label_list.icon:Icon`, width: 170, isSortable: false },
  value: ({ icon }: LabelEntry) => icon,
};

/**
 * A form control for a list whose entries are named, added and removed, and put in order unless that says nothing: a `labelListField`. Its
 * content says what is added.
 *
 *     <mv-label-list tableKey="SPONSOR_CATEGORY" flag="On the landing page" [formControl]="control">Add category</mv-label-list>
 */
@Component({
  selector: 'mv-label-list',
  imports: [
    AdminTableComponent,
    DeleteButtonComponent,
    MatButton,
    MatCheckbox,
    MatIcon,
    MatSelectModule,
    SelectKeysDirective,
    TableCellDirective,
  ],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => LabelListComponent), multi: true }],
  templateUrl: './label-list.component.html',
  styleUrl: './label-list.component.scss',
  host: { '(focusout)': 'onTouched?.()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LabelListComponent extends ValueAccessor<readonly LabelEntry[]> implements AfterViewInit {
  /** Under which the device stores the columns. */
  readonly tableKey = input.required<GridPreferenceKey>();
  /** The title of the column with the names of the entries. */
  readonly label = input($localize`:@@org_admin.label_list.label:Label`);
  /** The title of a column with a check box for `isOn`. */
  readonly flag = input('');
  readonly isOrdered = input(true);
  /** The icons that entries can have. New ones begin with the first. */
  readonly icons = input<readonly IconChoice[]>([]);

  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly owner = adminOwner();
  protected readonly entries = signal<readonly LabelEntry[]>([]);
  private readonly written = signal<readonly LabelEntry[]>([]);
  protected readonly languageTag = languageTag;
  /** Also those of labels that have none of the event's. */
  protected readonly locales = computed(() => {
    const locales = this.owner()?.locales ?? [];
    return [...new Set([...locales, ...this.written().flatMap(({ label }) => label.editedIn(locales))])];
  });
  /** The tag of the entry that is being named for the first time. */
  protected readonly added = signal('');
  /** The message about a missing label must not move the button that is being pressed. */
  protected readonly hasRoom = signal(false);
  protected readonly isLabelMissing = (entry: LabelEntry) => !hasLabel(entry) && entry.tag !== this.added();

  protected readonly table = computed((): AdminTable<LabelEntry> => {
    const title = this.flag();
    return {
      key: this.tableKey(),
      rowId: ({ tag }) => tag,
      ...(this.isOrdered() ? { orderOf: ({ tag }: LabelEntry) => this.entries().findIndex((it) => it.tag === tag) } : { isPaged: false }),
      columns: [
        ...(this.icons().length ? [iconColumn] : []),
        {
          ...{ id: 'label', title: this.label(), width: 280, isTitle: true },
          ...{ isPerLocale: true, isHidden: false, isSortable: false }, // a row would move while its label is typed
          value: ({ label }) => label,
        },
        ...(title ? [{ id: 'isOn', title, width: 180, value: ({ isOn }: LabelEntry) => isOn }] : []),
      ],
    };
  });
  protected readonly rows = inMemory(toObservable(this.entries), { columns: [] });

  protected readonly reorder = (changes: readonly RowOrder<LabelEntry>[]) => {
    const [now, entries] = [this.entries(), [...this.entries()]];
    for (const { row, order } of changes) entries[order] = now.find(({ tag }) => tag === row.tag)!;
    this.update(entries);
    return of(undefined);
  };

  protected iconOf({ icon }: LabelEntry): IconChoice | undefined {
    return this.icons().find(({ value }) => value === icon);
  }

  ngAfterViewInit(): void {
    whenPristine(this.injector).subscribe(() => this.hasRoom.set(false));
  }

  writeValue(entries: readonly LabelEntry[] | null): void {
    this.entries.set(entries ?? []);
    this.written.set(this.entries());
    this.hasRoom.set(false);
  }

  protected rename(tag: string, locale: Locale, text: string): void {
    const { label } = this.entries().find((entry) => entry.tag === tag)!;
    const before = this.written().find((entry) => entry.tag === tag)?.label ?? label;
    this.change(tag, { label: before.withTyped(label.withText(locale, text), this.locales()) });
  }

  /** The row on the screen may be older than the entry: the next letter can come before it is drawn again. */
  protected change(tag: string, fields: Partial<LabelEntry>): void {
    this.update(this.entries().map((entry) => (entry.tag === tag ? { ...entry, ...fields } : entry)));
  }

  protected add(): void {
    const tag = newTag();
    this.added.set(tag);
    this.hasRoom.set(true);
    this.update([...this.entries(), { tag, label: TranslatedText.makeEmpty(), isOn: false, icon: this.icons()[0]?.value }]);
    const focusLabel = () => this.element.querySelector<HTMLElement>('tbody tr:last-child input')?.focus();
    afterNextRender(focusLabel, { injector: this.injector });
  }

  protected remove(tag: string): void {
    this.update(this.entries().filter((entry) => entry.tag !== tag));
  }

  private update(entries: readonly LabelEntry[]): void {
    this.entries.set(entries);
    this.onChange?.(entries);
  }
}
