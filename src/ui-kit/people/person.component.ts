import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { icons } from '../icons/icons';
import { PortraitComponent } from '../images/portrait.component';
import { MarkedTextComponent } from '../marked-text/marked-text.component';

/** What a list shows of a person. A profile model can be passed as it is. */
export interface PersonView {
  readonly photo?: string;
  readonly fullName: string;
  readonly secondLine?: string;
}

export interface PersonBadge {
  readonly icon: keyof typeof icons;
  readonly label: string;
}

/** A person in a list: portrait, name, job, and the projected content below. Without a person, a loading skeleton. */
@Component({
  selector: 'mv-person',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkedTextComponent, MatIcon, PortraitComponent],
  template: `
    <mv-portrait [photo]="person()?.photo" [class.mv-bone]="!person()" />
    <span class="text">
      @if (person(); as person) {
        <mv-marked-text class="name" [text]="person.fullName" [words]="words()" />
        @if (person.secondLine) {
          <mv-marked-text class="second-line" keepsMatch [title]="person.secondLine" [text]="person.secondLine" [words]="words()" />
        }
      } @else {
        <span class="mv-bone"></span>
        <span class="mv-bone"></span>
      }
      <ng-content />
    </span>
    @if (badge(); as badge) {
      <span class="badge" role="img" [title]="badge.label"><mat-icon [svgIcon]="badge.icon" /></span>
    }
  `,
  styleUrl: './person.component.scss',
})
export class PersonComponent {
  readonly person = input<PersonView>();
  /** Shown on the corner of the portrait. */
  readonly badge = input<PersonBadge>();
  /** What the user searches for. */
  readonly words = input<readonly string[]>([]);
}
