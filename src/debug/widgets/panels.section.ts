import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConnectOverlayDirective, FormFieldModule, MatButton, MatIcon, SampleComponent, TagComponent],
  template: `
    <mv-sample caption="A panel beside its button: on a press, in the middle, and disabled">
      <div class="abreast">
        <button matButton="outlined" [kivConnectOverlay]="{ templateRef: invite, showOn: 'click' }">
          <mat-icon svgIcon="kiv-plus" />Invite
        </button>
        <button matButton="outlined" [kivConnectOverlay]="{ templateRef: invite, showOn: 'click', global: true }">
          Invite, in the middle
        </button>
        <button matButton="outlined" [kivConnectOverlay]="{ templateRef: invite, showOn: 'click', disabled: true }">
          Nobody to invite
        </button>
      </div>
    </mv-sample>
    <mv-sample caption="A look on hovering. Once one is open, the next ones in the group open at once">
      <div #people class="abreast">
        @for (person of persons; track person.name) {
          <button
            matButton="outlined"
            [kivConnectOverlay]="{ templateRef: topics, templateData: person.topics, showOn: 'hover', hoverParent: people }"
          >
            {{ person.name }}
          </button>
        }
      </div>
    </mv-sample>
    <mv-sample caption="Phones: pick one of a few actions">
      <div class="abreast">
        <button matButton="outlined" (click)="create()">Create event</button>
        <button matButton="outlined" (click)="move()">Without title and Cancel</button>
        <button matButton="outlined" aria-haspopup="menu" (click)="choose($event)">A menu, on phones a sheet</button>
      </div>
    </mv-sample>

    <ng-template #invite let-overlay>
      <form class="invite" (submit)="$event.preventDefault(); overlay.close(); toasts.simple('Invited')">
        <mat-form-field>
          <mat-label>Email address</mat-label>
          <input matInput type="email" />
        </mat-form-field>
        <div class="abreast">
          <button matButton="filled">Invite</button>
          <button matButton type="button" (click)="overlay.close()">Cancel</button>
        </div>
      </form>
    </ng-template>
    <ng-template #topics let-topics="data">
      <div class="topics">
        @for (topic of topics; track topic) {
          <mv-tag>{{ topic }}</mv-tag>
        }
      </div>
    </ng-template>
  `,
  styles: `
    .invite {
      display: grid;
      gap: var(--mv-3);
      width: 280px;
      padding: var(--mv-2);
    }

    .topics {
      display: flex;
      flex-wrap: wrap;
      gap: 6px;
      max-width: 240px;
      padding: var(--mv-1);
    }
  `,
})
export class PanelsSection {
  private readonly actionMenus = inject(ActionMenuService);
  private readonly actionSheets = inject(ActionSheetService);
  protected readonly toasts = inject(ToastService);

  protected readonly persons = [
    { name: 'Ingrid Solheim', topics: ['Ports', 'Rail', 'Cargo bikes', 'Cold chain', 'Charging', 'Depots', 'Night logistics'] },
    { name: 'Tomás Rivera', topics: ['Cargo bikes', 'Charging'] },
    { name: 'Amara Okafor', topics: ['Cold chain'] },
  ];

  protected create(): void {
    this.actionSheets.builder
      .title('Create event')
      .addAction({ label: 'New meeting', icon: 'kiv-calendar', event: 'Meeting' })
      .addAction({ label: 'New video call meeting', icon: 'kiv-videocam', event: 'Video call' })
      .addAction({ label: 'Delete', icon: 'kiv-delete', event: 'Delete', isDestructive: true })
      .addCancel('Cancel')
      .open()
      .subscribe((event) => void this.toasts.simple(event));
  }

  protected choose({ currentTarget }: Event): void {
    this.actionMenus
      .open(currentTarget as HTMLElement, 'Parcels by tram', [
        { label: 'Join online', icon: 'kiv-videocam', event: 'Online' },
        { label: 'Leave', icon: 'kiv-close', event: 'Leave', isDestructive: true },
      ])
      .subscribe((event) => void this.toasts.simple(event));
  }

  protected move(): void {
    this.actionSheets.builder
      .addAction({ label: 'Move left', event: 'Left', isHidden: true })
      .addAction({ label: 'Move right', event: 'Right' })
      .addAction({ label: 'Delete', event: 'Delete', isDestructive: true })
      .open()
      .subscribe((event) => void this.toasts.simple(event));
  }
}
