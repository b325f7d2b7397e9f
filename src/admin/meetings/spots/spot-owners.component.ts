/*
 * Edits the list of owners as one form value, with a `SpotOwnerComponent` for each. Every change
 * hands a new array to `replace`; the old one is not altered. The key of an owner holds this
 * together: the template tracks it, and `edit` and `remove` find the owner by it.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import type { EventSource } from '../../frame/console-page';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { StaysInPlaceDirective } from '@ui-kit/layout/stays-in-place.directive';
import { type EditedOwner, nextOwner } from './spot-fields';
import { SpotOwnerComponent } from './spot-owner.component';

/** Those who hold a meeting spot, one after the other. */
@Component({
  selector: 'mv-spot-owners',
  imports: [DeleteButtonComponent, FormsModule, MatButton, MatIcon, SpotOwnerComponent, StaysInPlaceDirective],
  providers: provideComposite(() => SpotOwnersComponent),
  template: `
    <ol>
      @for (owner of value(); track owner.key) {
        <li>
          <kiv-meeting-spot-owner [event]="event()" [ngModel]="owner" (ngModelChange)="edit($event)" />
          <mv-delete-button [name]="$index + 1" (buttonClick)="remove(owner)" />
        </li>
      }
    </ol>
    <button #addButton mvStaysInPlace matButton="outlined" type="button" (click)="add()">
      <mat-icon svgIcon="kiv-plus" />
      <ng-container i18n="@@org_admin.spots.add_owner">Add owner</ng-container>
    </button>
  `,
  styleUrl: './spot-owners.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotOwnersComponent extends CompositeControl<readonly EditedOwner[]> {
  readonly event = input.required<EventSource>();

  private readonly time = inject(CurrentTimeFacade);
  /**
   * `read` asks for the element, because the reference would otherwise give the button component
   * of Material.
   */
  private readonly addButton = viewChild.required('addButton', { read: ElementRef<HTMLElement> });

  protected add(): void {
    // The new owner goes to the end, as `nextOwner` continues from the last one in the list. The
    // clock is read at the click and matters only if there is neither an owner nor a period of the
    // event.
    this.replace([...this.value()!, nextOwner(this.event(), this.value()!, this.time.now)]);
  }

  protected edit(owner: EditedOwner): void {
    // An edited owner is a new object, so it is found by its key. It keeps its place in the list.
    this.replace(this.value()!.map((it) => (it.key === owner.key ? owner : it)));
  }

  protected remove(owner: EditedOwner): void {
    // The others keep their times. If the middle one of three owners until 10:20, 10:40 and 11:00
    // goes, the gap stays, and the next new owner starts at 11:00.
    this.replace(this.value()!.filter((it) => it.key !== owner.key));
    this.addButton().nativeElement.focus(); // the focused button is gone
  }
}
