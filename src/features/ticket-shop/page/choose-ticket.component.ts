/*
 * Lists the ticket categories and shortens long descriptions until the buyer opens them. Amounts
 * are not kept here: changes go out as events, and new categories come in through the input.
 */
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { CategoryView } from './checkout-view';
import type { CheckoutEvent } from './checkout.view-model';

/** The most characters of a description that show at first. */
const SHORT = 140;

/** The kinds of tickets, with how many of each are in the basket. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-choose-ticket',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, TagComponent],
  templateUrl: './choose-ticket.component.html',
  styleUrl: './choose-ticket.component.scss',
})
export class ChooseTicketComponent {
  readonly categories = input.required<readonly CategoryView[]>();
  readonly hasMore = input(false);
  readonly action = output<CheckoutEvent>();

  /**
   * Ids of the categories whose full description shows. Nothing removes one, so a description
   * stays open while the component lives.
   */
  private readonly opened = signal<readonly string[]>([]);

  protected readonly addLabel = (name: string) => $localize`:@@ticket_shop.add_ticket:Add a ticket: ${name}:name:`;
  protected readonly removeLabel = (name: string) => $localize`:@@ticket_shop.remove_ticket:Remove a ticket: ${name}:name:`;

  protected isCut({ id, description }: CategoryView): boolean {
    return description.length > SHORT && !this.opened().includes(id);
  }

  protected descriptionOf(category: CategoryView): string {
    const { description } = category;
    // Cuts at the last space up to index 140, so that no word is split. With spaces at 131, 138
    // and 145, the first 138 characters and an ellipsis remain.
    return this.isCut(category) ? `${description.slice(0, description.lastIndexOf(' ', SHORT))}…` : description;
  }

  protected open({ id }: CategoryView): void {
    // A new array, because a signal ignores an update that returns the same reference.
    this.opened.update((ids) => [...ids, id]);
  }
}
