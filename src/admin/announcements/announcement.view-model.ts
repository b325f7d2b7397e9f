/*
 * Sends an announcement to all participants after a question, and follows its progress. A
 * confirmed and successful sending puts its id and text into the state; from there the view
 * derives the status and the last text. The same text is used to recognise a repetition when the
 * next announcement is handled.
 */
import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LoginService } from '@core/session/login.service';
import { ViewState } from '@core/view-model/view-state';
import { OrgAnnouncementService } from '@repositories/announcement/org-announcement.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EmailTargetGroup } from '@repositories/email-template/email-template.api';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { combineLatest, map, type Observable, of, startWith, switchMap, tap } from 'rxjs';
import { refusedChange } from '../card/refused-change';
import { adminOrgId } from '../frame/admin-org-id';
import { RecipientsService } from './recipients.service';

export interface AnnouncementView {
  /** The name under which announcements are sent; missing until it is loaded. */
  readonly sender?: string;
  /** How the last announcement from this page stands. */
  readonly status?: 'SENDING' | 'SENT';
  /** Its text. */
  readonly sentText?: string;
}

export interface AnnouncementEvent {
  readonly type: 'SEND';
  readonly text: string;
}

/**
 * Provided by the page component, so the memory of the last announcement lasts as long as that
 * page.
 */
@Injectable()
export class AnnouncementViewModel {
  private readonly announcements = inject(OrgAnnouncementService);
  private readonly login = inject(LoginService);
  private readonly questions = inject(GenericDialogService);
  private readonly orgId = adminOrgId();
  /**
   * The description starts with a text without a number, so the question can be asked before the
   * count has arrived.
   */
  private readonly recipients = toSignal(inject(RecipientsService).describe(this.orgId, EmailTargetGroup.ORG));
  /**
   * Both fields are empty until the first successful sending and are then set together, so that
   * status and text belong to the same announcement.
   */
  private readonly state = new ViewState<{ readonly blurbId?: string; readonly sentText?: string }>({});

  /**
   * Emits once all three sources have a value. switchMap leaves the progress of an earlier
   * announcement as soon as a new id is set. If the contact is loaded but not in its normal form,
   * the email of the login stands in for the name.
   */
  readonly view: Observable<AnnouncementView> = combineLatest([
    inject(ContactService).contactModel(this.login.accountId() ?? '', true),
    this.state.select('blurbId').pipe(switchMap((blurbId) => this.status(blurbId))),
    this.state.select('sentText'),
  ]).pipe(
    map(([sender, status, sentText]) => ({
      sentText,
      sender: sender && (sender.isNormal() ? sender.nameOrEmail : this.login.email()),
      status,
    })),
  );

  handle({ text }: AnnouncementEvent): void {
    // Blanks at the ends do not matter here. Before the first sending there is no text to compare
    // with, so the result is false.
    const isRepeated = text.trim() === this.state.value.sentText?.trim();
    const warning = $localize`:@@org_admin.announce.repeat.text:You have just sent this text. Everybody would get it a second time.`;
    this.questions.open({
      title: isRepeated
        ? $localize`:@@org_admin.announce.repeat.title:Send the same text again?`
        : $localize`:@@org_admin.announce.question.title:Send this announcement?`,
      text: [this.recipients()?.text, ...(isRepeated ? [warning] : [])].join(' '),
      textTone: isRepeated ? 'warning' : undefined,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@agency_admin.email_template_grid_lib.send.submit:Send now`,
        // The state changes only on a successful reply. After a refusal the earlier announcement
        // stays the last one, and the same text can be sent without the warning about repetition.
        run: () =>
          this.announcements
            .add(this.orgId, text)
            .pipe(tap((reply) => reply.success && this.state.update({ blurbId: reply.blurbId, sentText: text }))),
        refused: refusedChange,
        unsure: $localize`:@@org_admin.announce.no_answer:We could not confirm whether the announcement was sent. Please check your chats before you send it again.`,
      },
    });
  }

  /**
   * Without an id nothing was sent, hence no status. With one, SENDING comes at once, before the
   * first progress arrives; otherwise the view would keep showing SENT of the previous
   * announcement in the meantime.
   */
  private status(blurbId: string | undefined): Observable<AnnouncementView['status']> {
    if (!blurbId) return of(undefined);
    return this.announcements.progress(this.orgId, blurbId).pipe(
      map(({ isComplete }) => (isComplete ? ('SENT' as const) : ('SENDING' as const))),
      startWith('SENDING' as const),
    );
  }
}
