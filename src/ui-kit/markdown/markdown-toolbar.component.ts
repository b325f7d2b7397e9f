/*
 * Turns button presses, menu choices and key presses into edits of one text field. They all meet
 * in `edit`, which reads the field's selection, lets a function from `markdown-commands` work out
 * the new text, writes that back and emits the field's value. The field is looked up anew each
 * time, so nothing here holds on to it. Apart from that, the class tracks the list around the
 * caret, for the pressed state of the list buttons, and the button from which the arrow keys
 * continue.
 */
import { FocusKeyManager } from '@angular/cdk/a11y';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatTooltip } from '@angular/material/tooltip';
import { fromEvent } from 'rxjs';
import { labelOf } from '../controls/label-of';
import { MenuModule } from '../material/menu';
import { continueList, format, insertText, listAt, Markdown, quoteAt, type TextareaSelection } from './markdown-commands';
import { selectionOf, type TextField, writeSelection } from './textarea-edit';

/**
 * Looked up with the key in lower case, so the names here must be lower case too.
 */
const shortcuts: Readonly<Record<string, Markdown>> = { b: Markdown.BOLD, i: Markdown.ITALIC, u: Markdown.UNDERLINE };

/** A placeholder that a text can contain, such as the name of an e-mail's recipient. */
export interface MarkdownVariable {
  /** Written into the text in braces. */
  readonly key: string;
  /**
   * What the user picks it by. Only `key` gets into the text.
   */
  readonly label: string;
}

/**
 * Formats the text of a textarea, which is projected or passed as an input, and adds the shortcuts Ctrl+B, I and U, and Enter
 * in lists. An edit reaches the textarea's form control like typing does. In a field of one line, it only inserts variables.
 *
 *     <kiv-markdown-lib-markdown-toolbar>
 *       <mat-form-field><textarea matInput [formControl]="text"></textarea></mat-form-field>
 *     </kiv-markdown-lib-markdown-toolbar>
 */
@Component({
  selector: 'kiv-markdown-lib-markdown-toolbar',
  imports: [MatIcon, MatIconButton, MatTooltip, MenuModule],
  templateUrl: './markdown-toolbar.component.html',
  styleUrl: './markdown-toolbar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MarkdownToolbarComponent {
  /**
   * Takes precedence over a projected field.
   */
  readonly textarea = input<HTMLTextAreaElement>();
  /** The name of the field, on a page with several toolbars. */
  readonly fieldLabel = input('');
  readonly options = input<readonly MarkdownVariable[]>([]);
  /** What it offers, in the toolbar's order. Without it, everything. */
  readonly kinds = input<readonly Markdown[]>();
  /** The textarea's whole text after each command. */
  readonly formatChange = output<string>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Finds the buttons of the toolbar's own template only, not those inside the projected content.
   */
  private readonly items = viewChildren(MatIconButton);
  /**
   * Left, Right, Home and End move between the buttons; Up and Down are left alone. The key
   * manager needs the injector because it gets its items as a signal and has to watch it.
   */
  protected readonly keys = new FocusKeyManager(this.items, inject(Injector))
    .withVerticalOrientation(false)
    .withHorizontalOrientation('ltr')
    .withHomeAndEnd();
  /** The kind of list that the caret is in. */
  protected readonly list = signal<Markdown>(Markdown.NONE);

  /**
   * This order is the one that shows: `formats` only filters it, so the order within `kinds` has
   * no effect.
   */
  private readonly allFormats = [
    { kind: Markdown.BOLD, icon: 'kiv-markdown-bold', label: $localize`:@@markdown_lib.toolbar.bold:Bold` },
    { kind: Markdown.ITALIC, icon: 'kiv-markdown-italic', label: $localize`:@@markdown_lib.toolbar.italic:Italic` },
    { kind: Markdown.UNDERLINE, icon: 'kiv-markdown-underline', label: $localize`:@@markdown_lib.toolbar.underline:Underline` },
    {
      kind: Markdown.STRIKETHROUGH,
      icon: 'kiv-markdown-strikethrough',
      label: $localize`:@@markdown_lib.toolbar.strikethrough:Strikethrough`,
    },
    {
      kind: Markdown.LIST_UNORDERED,
      icon: 'kiv-markdown-bullet-list',
      label: $localize`:@@markdown_lib.toolbar.list_unordered:Bulleted list`,
    },
    {
      kind: Markdown.LIST_ORDERED,
      icon: 'kiv-markdown-ordered-list',
      label: $localize`:@@markdown_lib.toolbar.list_ordered:Numbered list`,
    },
    {
      kind: Markdown.INDENT_DECREASE,
      icon: 'kiv-markdown-decrease-indent',
      label: $localize`:@@markdown_lib.toolbar.indent_decrease:Decrease indent`,
    },
    {
      kind: Markdown.INDENT_INCREASE,
      icon: 'kiv-markdown-increase-indent',
      label: $localize`:@@markdown_lib.toolbar.indent_increase:Increase indent`,
    },
    { kind: Markdown.BLOCKQUOTE_SINGLE, icon: 'kiv-markdown-quote', label: $localize`:@@markdown_lib.toolbar.quote:Quote` },
  ];
  protected readonly formats = computed(() => {
    const kinds = this.kinds();
    // Without `kinds`, `includes` isn't called and `??` lets everything through. An empty list
    // gives false for each format, which `??` keeps, so none is left. `[ITALIC, BOLD]` gives Bold,
    // then Italic.
    return this.allFormats.filter(({ kind }) => kinds?.includes(kind) ?? true);
  });
  protected readonly toolbarLabel = $localize`:@@markdown_lib.toolbar.label:Formatting`;
  protected readonly linkLabel = $localize`:@@markdown_lib.toolbar.link:Link`;
  protected readonly variablesLabel = $localize`:@@markdown_lib.toolbar.variables:Variables`;
  /**
   * Kept apart from `allFormats`, so `formats` does not contain them even if `kinds` names them.
   */
  protected readonly links = [
    { kind: Markdown.EXTERNAL_LINK, icon: 'kiv-globe', label: $localize`:@@markdown_lib.toolbar.link.web:Web address` },
    { kind: Markdown.MAIL_LINK, icon: 'kiv-email', label: $localize`:@@markdown_lib.toolbar.link.email:Email address` },
    { kind: Markdown.PHONE_LINK, icon: 'kiv-call', label: $localize`:@@markdown_lib.toolbar.link.phone:Phone number` },
  ];

  constructor() {
    // Sets where the arrow keys start. Unlike `setActiveItem`, this does not move the focus, which
    // would take it away from whatever the user is doing.
    this.keys.updateActiveItem(0);
    // Listens on the document because the field may be passed in from elsewhere or change later.
    // Every toolbar on a page thus hears every key, and `onKeydown` has to pick out its own.
    // `takeUntilDestroyed` without an argument works only in an injection context such as this
    // constructor.
    fromEvent<KeyboardEvent>(document, 'keydown')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => this.onKeydown(event));
    fromEvent(document, 'selectionchange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        const textarea = this.findTextarea();
        // While the focus is elsewhere, such as on a toolbar button, the last known list stays,
        // and with it the pressed state.
        if (textarea === document.activeElement) this.list.set(listAt(selectionOf(textarea)));
      });
  }

  protected nameOf(label: string): string {
    return this.fieldLabel() ? labelOf(label, this.fieldLabel()) : label;
  }

  protected isPressed(kind: Markdown): boolean | null {
    // Only lists have a state to show. Null, unlike false, says that a button is a plain command
    // and not a switch that is off.
    return kind === Markdown.LIST_UNORDERED || kind === Markdown.LIST_ORDERED ? kind === this.list() : null;
  }

  protected apply(kind: Markdown): void {
    // Only a toolbar without `kinds` chooses between the two quotes: in `one\ntwo`, selecting both
    // rows gives `>> one`, selecting just the second gives `> two`. With `kinds`, even an empty
    // list, it stays the single quote.
    const isLongText = !this.kinds();
    this.edit((selection) => format(selection, isLongText && kind === Markdown.BLOCKQUOTE_SINGLE ? quoteAt(selection) : kind));
  }

  protected insert({ key }: MarkdownVariable): void {
    // The key `name` becomes `{name}`, in place of what is selected.
    this.edit((selection) => insertText(selection, `{${key}}`));
  }

  /** Makes the arrow keys continue from the focused button, however it got the focus. */
  protected follow({ currentTarget, target }: Event): void {
    // The index counts direct child buttons, while the key manager counts `items`. Both must be
    // the same buttons in the same order, or the arrow keys would continue from a wrong one.
    const buttons = (currentTarget as Element).querySelectorAll(':scope > button');
    this.keys.updateActiveItem([...buttons].indexOf(target as Element));
  }

  private onKeydown(event: KeyboardEvent): void {
    // The second condition leaves out fields of one line, where markup and lists have no place.
    const isText = event.target === this.findTextarea() && event.target instanceof HTMLTextAreaElement;
    // During composition, Enter confirms the input method's choice. Alt is left out because AltGr
    // can arrive as Ctrl+Alt, and would otherwise format in place of typing a character.
    if (!isText || event.isComposing || event.altKey || event.shiftKey) return;
    // With Caps Lock on, the key arrives as `B` although Shift is not held.
    const kind = event.ctrlKey || event.metaKey ? shortcuts[event.key.toLowerCase()] : undefined;
    const isEnter = event.key === 'Enter' && !event.ctrlKey && !event.metaKey;
    const isDone = this.edit((selection) => (kind ? format(selection, kind) : isEnter ? continueList(selection) : undefined));
    // Only after an edit. Otherwise the key keeps its usual effect, such as the line break of an
    // Enter for which `continueList` returns nothing.
    if (isDone) event.preventDefault();
  }

  /**
   * Returns whether there was a change to write. If `change` returns undefined, the field stays
   * untouched and nothing is emitted.
   */
  private edit(change: (selection: TextareaSelection) => TextareaSelection | undefined): boolean {
    const textarea = this.findTextarea();
    const changed = change(selectionOf(textarea));
    if (!changed) return false;
    writeSelection(textarea, changed);
    // Read back from the field and not taken from `changed`, so listeners get what the field
    // really holds after the write.
    this.formatChange.emit(textarea.value);
    return true;
  }

  private findTextarea(): TextField {
    // The first field in document order wins if several are projected. The `!` relies on there
    // being one by the time a command runs.
    return this.textarea() ?? this.host.querySelector<TextField>('textarea, input')!;
  }
}
