/*
 * Edits an ordered list of languages as a form control. The form's value arrives through
 * `writeValue` and lives in the `locales` signal, from which the lists of removed and of other
 * languages are derived. Adding, removing and moving each build a new array and pass it to
 * `change`, which updates the signal and tells the form.
 */
import { moveItemInArray } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, computed, ElementRef, forwardRef, inject, signal, viewChild } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { Locale } from '@core/locale/locale.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { MenuModule } from '@ui-kit/material/menu';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminOwner } from '../frame/admin-owner';
import { MoveButtonsComponent } from '../table/move-buttons.component';

/** The languages in which organisers write, in their order; the first is the main one. One always stays. */
@Component({
  selector: 'kiv-org-admin-config-lib-multi-locale-select',
  imports: [MatButton, MatIcon, MatIconButton, MenuModule, MoveButtonsComponent, TagComponent],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => MultiLocaleSelectComponent), multi: true }],
  templateUrl: './multi-locale-select.component.html',
  styleUrl: './multi-locale-select.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiLocaleSelectComponent extends ValueAccessor<readonly Locale[]> {
  protected readonly names = inject(LocaleNameService);
  protected readonly flags = inject(LocaleFlagService);
  private readonly owner = adminOwner();
  /**
   * Read as an element because `remove` needs something to focus; on a component, the reference
   * would give the component's instance instead.
   */
  private readonly more = viewChild.required('more', { read: ElementRef<HTMLElement> });

  protected readonly locales = signal<readonly Locale[]>([]);
  /**
   * Languages that the owner still has but this list has lost: with German and English at the
   * owner and only English here, that is German. Empty until the owner is there.
   */
  protected readonly removed = computed(() => this.owner()?.locales.filter((locale) => !this.locales().includes(locale)) ?? []);
  protected readonly others = computed(() => Locale.values.filter((locale) => !this.locales().includes(locale)));

  /**
   * The name after the second colon labels the placeholder for translators and is not part of the
   * text shown.
   */
  protected readonly removeLabel = (locale: Locale) =>
    $localize`:@@org_admin.config_lib.remove_language:Remove ${this.names.translated(locale)}:language:`;

  writeValue(locales: readonly Locale[] | null): void {
    // Sets the signal directly and not through `change`, which would report the form's own value
    // back to it as an edit.
    this.locales.set(locales ?? []);
  }

  protected add(locale: Locale): void {
    // Goes to the end, so that the first language of a filled list remains the main one.
    this.change([...this.locales(), locale]);
  }

  protected remove(locale: Locale): void {
    this.change(this.locales().filter((it) => it !== locale));
    // The button that was pressed goes away with its language, so the focus needs a new place or
    // keyboard users would lose theirs.
    this.more().nativeElement.focus();
  }

  protected move(from: number, to: number): void {
    const locales = [...this.locales()];
    // Works in place, hence the copy: the signal's array is readonly, and setting the same array
    // again would notify nobody. Moving from 2 to 0 turns German, English, French into French,
    // German, English.
    moveItemInArray(locales, from, to);
    this.change(locales);
  }

  private change(locales: readonly Locale[]): void {
    this.locales.set(locales);
    this.onChange?.(locales);
    this.onTouched?.();
  }
}
