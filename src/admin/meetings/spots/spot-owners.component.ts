import { afterNextRender, ChangeDetectionStrategy, Component, ElementRef, inject, Injector, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { EventSource } from '../../frame/console-page';
import { CompositeControl, provideComposite } from '../../lectures/form/composite-control';
import { type EditedOwner, nextOwner } from './spot-fields';
import { SpotOwnerComponent } from './spot-owner.component';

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
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injectorOfView = inject(Injector);

  protected add(): void {
    this.replace([...this.value()!, nextOwner(this.event(), this.value()!, this.time.now)]);
    this.showEnd();
  }

  protected edit(owner: EditedOwner): void {
    this.replace(this.value()!.map((it) => (it.key === owner.key ? owner : it)));
  }

  protected remove(owner: EditedOwner): void {
    this.replace(this.value()!.filter((it) => it.key !== owner.key));
    this.showEnd();
  }

  /** The button that adds a further owner gets the focus, as the one that was pressed may be gone. */
  private showEnd(): void {
    afterNextRender(() => this.element.querySelector<HTMLElement>(':scope > button')?.focus(), { injector: this.injectorOfView });
  }
}
