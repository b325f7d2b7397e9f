import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogContent, MatDialogTitle } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import { type IncomingCallParams, IncomingCallViewModel } from './incoming-call.view-model';
import { RingtonePlayerService } from './ringtone-player.service';

/** Of what the dialog says beside the caller's name. */
export const CALL_KIND_ID = 'incoming-call-kind';

/** Says who calls, and rings. */
@Component({
  selector: 'kiv-phone-overlay-lib-incoming-call-screen',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatDialogActions, MatDialogContent, MatDialogTitle, MatIcon, PortraitComponent],
  providers: [IncomingCallViewModel, RingtonePlayerService],
  template: `
    @let caller = view();
    <mat-dialog-content>
      <mv-portrait size="96" [photo]="caller?.photo" />
      <h2 mat-dialog-title>{{ caller?.name || unknown }}</h2>
      <p [id]="kindId" i18n="@@phone_lib.ring.video_call">Video call</p>
      @if (caller?.place; as place) {
        <p>{{ place }}</p>
      }
    </mat-dialog-content>
    <mat-dialog-actions>
      <button matButton="outlined" type="button" i18n="@@phone_lib.ring.decline" (click)="viewModel.handle({ type: 'DECLINE' })">
        Decline
      </button>
      <button matButton="filled" type="button" (click)="viewModel.handle({ type: 'ACCEPT' })">
        <mat-icon svgIcon="kiv-videocam" /><ng-container i18n="@@phone_lib.ring.accept">Accept</ng-container>
      </button>
    </mat-dialog-actions>
  `,
  styles: `
    @use '../../../styles/low-window';

    mat-dialog-content:first-child {
      display: grid;
      justify-items: center;
      padding-top: 28px;
      text-align: center;
    }

    h2 {
      max-width: 100%;
      padding: var(--mv-4) 0 var(--mv-1);
      overflow-wrap: anywhere;

      &::before {
        display: none;
      }
    }

    p {
      color: var(--mv-muted);
    }

    mat-dialog-actions {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--mv-3);
    }

    /* The name has to be in sight. */
    @include low-window.lowest {
      mv-portrait {
        display: none;
      }

      mat-dialog-content:first-child {
        padding-top: 0;
      }
    }
  `,
})
export class IncomingCallComponent {
  protected readonly viewModel = inject(IncomingCallViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly kindId = CALL_KIND_ID;
  protected readonly unknown = $localize`:@@phone_lib.ring.unknown:Incoming call`;

  constructor() {
    this.viewModel.params.set(inject<IncomingCallParams>(MAT_DIALOG_DATA));
    inject(RingtonePlayerService).start();
  }
}
