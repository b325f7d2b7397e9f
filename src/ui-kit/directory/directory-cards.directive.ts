import { Directive, inject, input, TemplateRef } from '@angular/core';

interface CardContext<T> {
  /** Undefined for a card that is still loading. */
  readonly $implicit: T | undefined;
  /** The user is jumping through the list. A card may skip expensive content meanwhile. */
  readonly isPassing: boolean;
}

/** Draws a card of a `mv-directory-list`. */
@Directive({ selector: '[mvDirectoryCards]' })
export class DirectoryCardsDirective<T> {
  readonly of = input.required<readonly T[]>({ alias: 'mvDirectoryCardsOf' });
  /** Returns a record's unique id. */
  readonly trackBy = input.required<(record: T) => unknown>({ alias: 'mvDirectoryCardsTrackBy' });

  readonly template = inject<TemplateRef<CardContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_directive: DirectoryCardsDirective<T>, _context: unknown): _context is CardContext<T> {
    return true;
  }
}
