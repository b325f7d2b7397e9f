/*
 * Lets the user browse emoji by group or search for them, and emits the one that is picked.
 * `wanted` holds the group and the query; each new value makes `find` ask the database, and
 * `result` carries the answer to the template. Picking also raises the emoji's count in that
 * database, from which the often used ones are read. The keyboard handlers work on the rendered
 * grid and move the focus between its children.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, type ElementRef, inject, output, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatTooltip } from '@angular/material/tooltip';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { languageTag } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import Database from 'emoji-picker-element/database.js';
import type { NativeEmoji } from 'emoji-picker-element/shared';
import { catchError, from, map, of, switchMap } from 'rxjs';

interface Wanted {
  /** A group of `groups`. */
  readonly group: number;
  /**
   * Wins over `group` unless it is empty. The group is kept meanwhile, so clearing the search
   * leads back to it.
   */
  readonly query: string;
}

/**
 * Not a group of the data: `find` answers it with the favourites. It is negative to stay apart
 * from the real groups, which start at 0.
 */
const OFTEN_USED = -1;
/** How many stand in a row. */
const COLUMNS = 10;
/** Emoji of later versions are empty boxes on the devices that people have. */
const LATEST_VERSION = 15;

/**
 * Emoji to choose from. Takes the data of `emoji-picker-element` without its element, whose styles the page's policy forbids.
 * It is heavy: load it with `@defer`.
 */
@Component({
  selector: 'kiv-chat-lib-emoji-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, LoadErrorComponent, MatTooltip],
  templateUrl: './emoji-picker.component.html',
  styleUrl: './emoji-picker.component.scss',
})
export class EmojiPickerComponent {
  readonly emojiPick = output<string>();

  private readonly locale = languageTag(inject(LocaleService).locale);
  private readonly field = viewChild.required<ElementRef<HTMLElement>>('field');
  private readonly grid = viewChild<ElementRef<HTMLElement>>('grid');
  /**
   * The initializer runs `open`, which reads `locale`, so `locale` must be declared above it.
   */
  private database = this.open();

  protected readonly searchLabel = $localize`:@@emoji.search:Search emoji`;
  /**
   * The numbers from 0 up go to `getEmojiByGroup` as they are. They belong to the data and leave
   * out 2, so they must not be renumbered to close the gap.
   */
  protected readonly groups = [
    { group: OFTEN_USED, icon: '🕘', label: $localize`:@@emoji.often_used:Often used` },
    { group: 0, icon: '😀', label: $localize`:@@emoji.smileys:Smileys and feelings` },
    { group: 1, icon: '👋', label: $localize`:@@emoji.people:People` },
    { group: 3, icon: '🐱', label: $localize`:@@emoji.nature:Animals and nature` },
    { group: 4, icon: '🍎', label: $localize`:@@emoji.food:Food and drink` },
    { group: 5, icon: '🏠', label: $localize`:@@emoji.travel:Travel and places` },
    { group: 6, icon: '⚽', label: $localize`:@@emoji.activities:Activities` },
    { group: 7, icon: '💡', label: $localize`:@@emoji.objects:Objects` },
    { group: 8, icon: '❤️', label: $localize`:@@emoji.symbols:Symbols` },
    { group: 9, icon: '🏁', label: $localize`:@@emoji.flags:Flags` },
  ];
  /**
   * A newer value drops the answer still on its way for the older one. Failures are caught inside
   * the inner stream; caught further out, the first one would end `result`, and `retry` would have
   * no effect.
   */
  protected readonly wanted = signal<Wanted>({ group: 0, query: '' });
  /** Undefined while the first ones load. Has null when that has failed. */
  protected readonly result = toSignal(
    toObservable(this.wanted).pipe(
      switchMap((wanted) =>
        from(this.find(wanted)).pipe(
          catchError(() => of(null)),
          map((emojis) => ({ emojis, isSearch: !!wanted.query })),
        ),
      ),
    ),
  );

  constructor() {
    // A required view child cannot be read before the view is rendered, hence the wait. With a
    // keyboard on the screen the field is left alone, as focus can bring that keyboard up.
    if (!inject(DeviceDetectService).hasScreenKeyboard) afterNextRender(() => this.field().nativeElement.focus());
  }

  protected search(query: string): void {
    this.wanted.update(({ group }) => ({ group, query: query.trim() }));
  }

  protected retry(): void {
    this.database = this.open();
    // The copy has the same content but is a new object. A signal compares by identity, so setting
    // the same object again would start no new search.
    this.wanted.update((wanted) => ({ ...wanted }));
  }

  protected pick({ unicode }: NativeEmoji): void {
    // Not awaited: the emoji is emitted without waiting for the count to be stored.
    void this.database.incrementFavoriteEmojiCount(unicode);
    this.emojiPick.emit(unicode);
  }

  /** The arrow keys move in the grid. */
  protected move(event: KeyboardEvent): void {
    const steps: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -COLUMNS, ArrowDown: COLUMNS };
    const step = steps[event.key];
    if (!step) return;
    event.preventDefault();
    const buttons = [...(this.grid()?.nativeElement.children ?? [])] as HTMLElement[];
    // From index 12, the down key leads to 22 and the right key to 13. From 3, the up key gives
    // -7, where there is no button, so the focus stays. At index 9 the right key goes on to 10,
    // the start of the next row.
    buttons[buttons.indexOf(event.target as HTMLElement) + step]?.focus();
  }

  protected pickFirst(event: Event): void {
    event.preventDefault(); // or this Enter would also reach the text in which the emoji lands
    // While the first emoji load, or after a failure, the list is empty and Enter picks nothing.
    const [first] = this.result()?.emojis ?? [];
    if (first) this.pick(first);
  }

  protected enterGrid(event: Event): void {
    event.preventDefault();
    (this.grid()?.nativeElement.firstElementChild as HTMLElement | null)?.focus();
  }

  private open(): Database {
    return new Database({ locale: this.locale, dataSource: `emoji/${this.locale}/cldr-native/data.json` });
  }

  private async find({ group, query }: Wanted): Promise<readonly NativeEmoji[]> {
    const found = query
      ? this.database.getEmojiBySearchQuery(query)
      : group === OFTEN_USED
        ? this.database.getTopFavoriteEmoji(5 * COLUMNS)
        : this.database.getEmojiByGroup(group);
    // Runs after the database has answered, so of the 50 favourites asked for fewer can remain.
    // Version 15 stays, 15.1 goes.
    return ((await found) as readonly NativeEmoji[]).filter(({ version }) => version <= LATEST_VERSION);
  }
}
