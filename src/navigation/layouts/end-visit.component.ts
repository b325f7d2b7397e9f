import { booleanAttribute, ChangeDetectionStrategy, Component, inject, Injector, input } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { LeaveGuardService } from '../history/leave-guard.service';

const label = $localize`:@@visit.end:End visit`;

/** For visitors without an account, in place of "Log out": others may use the device after them. */
@Component({
  selector: 'kiv-end-visit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton],
  template: `
    @if (isVisitor) {
      @if (iconOnly()) {
        <button matIconButton type="button" [attr.aria-label]="label" (click)="end()"><mat-icon svgIcon="kiv-logout" /></button>
      } @else {
        <button matButton type="button" (click)="end()">{{ label }}</button>
      }
    }
  `,
})
export class EndVisitComponent {
  readonly iconOnly = input(false, { transform: booleanAttribute });

  private readonly injector = inject(Injector);
  private readonly logout = inject(LogoutActionService);
  private readonly guard = inject(LeaveGuardService);
  protected readonly isVisitor = inject(LoginService).jwt instanceof OrgAnonJwt;
  protected readonly label = label;

  protected async end(): Promise<void> {
    const { DeletionService } = await import('@ui-kit/dialogs/deletion.service');
    const isSure = await this.injector.get(DeletionService).ask({
      title: $localize`:@@visit.end.title:End your visit?`,
      text: $localize`:@@visit.end.text:This device then forgets your favourites, notes and chats, and what you have not sent or ordered yet.`,
      answers: [$localize`:@@cancel:Cancel`, label],
    });
    if (isSure && (await this.guard.mayLeavePage())) this.logout.logout();
  }
}
