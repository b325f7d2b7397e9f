import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { PassageComponent } from '../passage/passage.component';
import { QuestionService } from './question';

/** A passage that can ask the user something. */
@Component({
  selector: 'mv-link-passage',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, PassageComponent],
  template: `
    @if (questions.current(); as question) {
      <h1>{{ question.title }}</h1>
      @if (question.text) {
        <p>{{ question.text }}</p>
      }
      @for (answer of question.answers; track $index) {
        @if (answer.note) {
          <p>{{ answer.note }}</p>
        }
        <button [matButton]="$first ? 'filled' : 'outlined'" [attr.title]="answer.title" (click)="question.choose(answer.value)">
          {{ answer.label }}
        </button>
      }
    }
    <kiv-home-lib-passage [way]="way()" [style.display]="questions.current() ? 'none' : null">
      <p class="waiting" i18n="@@old_link.redirecting">redirecting...</p>
    </kiv-home-lib-passage>
  `,
  styleUrl: '../passage/passage.component.scss',
})
export class LinkPassageComponent {
  readonly way = input.required<Promise<void>>();
  protected readonly questions = inject(QuestionService);
}
