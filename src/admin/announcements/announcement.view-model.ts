import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { OrgAnnouncementService } from '@repositories/announcement/org-announcement.service';
import { ContactService } from '@repositories/contact/contact.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { refusedChange } from '../card/refused-change';
import { adminOrgId } from '../frame/admin-org-id';

export interface AnnouncementView {
  /** The name under which announcements are sent; missing until it is loaded. */
  readonly sender?: string;
  /** How the last announcement from this page stands. */
  readonly status?: 'SENDING' | 'SENT';
  /** Its text. */
  readonly sentText?: string;
  readonly inProgress: boolean;
  readonly error?: string;
}

export interface AnnouncementEvent {
  readonly type: 'SEND';
  readonly text: string;
}

@Injectable()
export class AnnouncementViewModel {
  private readonly announcements = inject(OrgAnnouncementService);
  private readonly login = inject(LoginService);
  private readonly orgId = adminOrgId();
  private readonly sending = new UserAction();
  private readonly state = new ViewState<{ readonly blurbId?: string; readonly sentText?: string }>({});

  readonly view: Observable<AnnouncementView> = combineLatest([
    inject(ContactService).contactModel(this.login.accountId() ?? '', true),
    this.state.select('blurbId').pipe(switchMap((blurbId) => this.status(blurbId))),
    this.state.select('sentText'),
    this.sending.state,
  ]).pipe(
    map(([sender, status, sentText, action]) => ({
      ...action,
      sentText,
      sender: sender && (sender.isNormal() ? sender.nameOrEmail : this.login.email()),
      status,
    })),
  );

  handle({ text }: AnnouncementEvent): void {
    this.sending.run(() => this.announcements.add(this.orgId, text), {
      done: ({ blurbId }) => this.state.update({ blurbId, sentText: text }),
      refused: refusedChange,
      unsure: $localize`:@@org_admin.announce.no_answer:It is not certain whether the announcement was sent. Please look into your chats before you send it again.`,
    });
  }

  private status(blurbId: string | undefined): Observable<AnnouncementView['status']> {
    if (!blurbId) return of(undefined);
    return this.announcements.progress(this.orgId, blurbId).pipe(
      map(({ isComplete }) => (isComplete ? ('SENT' as const) : ('SENDING' as const))),
      startWith('SENDING' as const),
    );
  }
}
