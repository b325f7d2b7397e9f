/*
 * Frames the organisers' questions in a card, as facts that the parent has already prepared, with
 * a hint that the answers stay hidden from visitors. What the parent puts inside this element goes
 * on to the card's beside slot, which ngProjectAs makes the ng-content match.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type Fact, FactsComponent } from '@ui-kit/layout/facts.component';
import { CardComponent } from './card.component';

/** What the organisers ask of an exhibitor, for its admins. */
@Component({
  selector: 'mv-questions-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, FactsComponent],
  template: `
    <mv-vendor-card heading="Questions from the organisers" i18n-heading="@@vendor_display_lib.questions.title">
      <ng-content ngProjectAs="[beside]" />
      <p i18n="@@vendor_display_lib.questions.hint">Visitors do not see your answers.</p>
      <mv-facts [facts]="questions()" />
    </mv-vendor-card>
  `,
  styles: `
    p {
      margin-bottom: var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class QuestionsCardComponent {
  readonly questions = input.required<readonly Fact[]>();
}
