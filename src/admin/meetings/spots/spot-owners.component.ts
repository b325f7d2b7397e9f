import { ChangeDetectionStrategy, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { EventSource } from '../../frame/console-page';
import { CompositeControl, provideComposite } from '../../lectures/form/composite-control';
import { type EditedOwner, nextOwner } from './spot-fields';
import { SpotOwnerComponent } from './spot-owner.component';

/** In milliseconds. */
const DRAWN_AFTER = 100;

/** Those who hold a meeting spot, one after the other. */
@Component({
  selector: 'mv-spot-owners',
  imports: [FormsModule, MatButton, MatIcon, MatIconButton, SpotOwnerComponent],
  providers: provideComposite(() => SpotOwnersComponent),
  template: `
    <ol>
      @for (owner of value(); track owner.key) {
        <li>
          <kiv-meeting-spot-owner [event]="event()" [ngModel]="owner" (ngModelChange)="edit($event)" />
          <button
            matIconButton
            type="button"
            aria-label="Remove owner"
            i18n-aria-label="@@org_admin.spots.remove_owner"
            (click)="remove(owner)"
          >
            <mat-icon svgIcon="kiv-delete" />
          </button>
        </li>
      }
    </ol>
    <button #addButton matButton="outlined" type="button" (click)="add()">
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
  private readonly addButton = viewChild.required('addButton', { read: ElementRef<HTMLElement> });

  protected add(): void {
    this.replace([...this.value()!, nextOwner(this.event(), this.value()!, this.time.now)]);
    // The fields of the new owner are drawn after the next step of the form.
    setTimeout(() => this.addButton().nativeElement.scrollIntoView({ block: 'nearest' }), DRAWN_AFTER);
  }

  protected edit(owner: EditedOwner): void {
    this.replace(this.value()!.map((it) => (it.key === owner.key ? owner : it)));
  }

  protected remove(owner: EditedOwner): void {
    this.replace(this.value()!.filter((it) => it.key !== owner.key));
    this.addButton().nativeElement.focus(); // the focused button is gone
  }
}
