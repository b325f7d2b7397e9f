import { afterRenderEffect, ChangeDetectionStrategy, Component, type ElementRef, input, output, viewChild } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { PortraitComponent } from '../images/portrait.component';

/** An entry of the address book can be passed as it is. */
export interface ChosenPerson {
  readonly uniqueId: string;
  readonly photo: string;
  readonly firstName: string;
  readonly nameOrEmail: string;
}

/** The people who are chosen from a list, in a row above it, which is as high without them: the list stays in place. A press takes somebody out. */
@Component({
  selector: 'mv-chosen-people',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, PortraitComponent],
  template: `
    @if (people().length) {
      <ul #row aria-label="Selected" i18n-aria-label="@@selected">
        @for (person of people(); track person.uniqueId) {
          <li>
            <button type="button" [attr.aria-label]="removeLabel(person)" [title]="person.nameOrEmail" (click)="removed.emit(person)">
              <mv-portrait [photo]="person.photo" />
              <mat-icon svgIcon="kiv-close" />
              <span>{{ person.firstName || person.nameOrEmail }}</span>
            </button>
          </li>
        }
      </ul>
    } @else {
      <p mvFocusHome i18n="@@contact_lib.picker.nobody_chosen">The people you select appear here.</p>
    }
  `,
  styleUrl: './chosen-people.component.scss',
})
export class ChosenPeopleComponent<P extends ChosenPerson> {
  readonly people = input.required<readonly P[]>();
  readonly removed = output<P>();

  protected readonly removeLabel = ({ nameOrEmail }: P) => $localize`:@@contact_lib.picker.remove:Remove ${nameOrEmail}:name:`;

  private readonly row = viewChild<ElementRef<HTMLElement>>('row');

  constructor() {
    let before = 0;
    afterRenderEffect(() => {
      const [{ length }, row] = [this.people(), this.row()?.nativeElement];
      if (length > before) row?.scrollTo({ left: row.scrollWidth });
      before = length;
    });
  }
}
