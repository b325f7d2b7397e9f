/*
 * Lists the built-in e-mails that the event sends, and keeps track of which one is selected and
 * which have been opened. The event and its invite configuration arrive independently, and the
 * list follows both. Selecting sets chosen, from which selected and then opened are derived, so
 * there is nothing else to update by hand.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { absenceBefore } from '@core/store/absence';
import type { CustomEmail } from '@repositories/custom-email/custom-email.api';
import { InviteConfigService } from '@repositories/invite/invite-config.service';
import { filter } from 'rxjs';
import { AbsenceComponent } from '../../card/absence.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { builtInEmails } from './built-in-emails';
import { EmailEditorComponent } from './email-editor.component';

/** The e-mails that the system sends by itself, with the texts of the event. */
@Component({
  selector: 'kiv-email-configurations',
  imports: [AbsenceComponent, EmailEditorComponent, MatButton],
  templateUrl: './built-in-emails-page.component.html',
  styleUrl: './built-in-emails-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuiltInEmailsPageComponent {
  protected readonly event = adminEvent();
  private readonly configs = inject(InviteConfigService);
  private readonly orgId = adminOrgId();
  private readonly stored = this.configs.inviteConfigModel(this.orgId, true);
  /**
   * Lets just normal models through, so the last good one stays in place while the stored model is
   * in another state.
   */
  private readonly config = toSignal(this.stored.pipe(filter((it) => !!it?.isNormal())));
  protected readonly absence = toSignal(absenceBefore(this.stored), { initialValue: 'LOADING' });
  /**
   * Empty until both the event and the configuration are there, as the conditions of the e-mails
   * need both.
   */
  protected readonly emails = computed(() => {
    const [event, config] = [this.event(), this.config()];
    return event && config ? builtInEmails(event, config.isTicketEmbedded) : [];
  });

  private readonly chosen = signal<CustomEmail | undefined>(undefined);
  /**
   * Falls back to the first e-mail, both before a choice and when the chosen one drops out of the
   * list, say because its feature was switched off.
   */
  protected readonly selected = computed(() => this.emails().find(({ kind }) => kind === this.chosen()) ?? this.emails()[0]);
  /** Those that were selected before keep what was typed in them. */
  protected readonly opened = linkedSignal<CustomEmail | undefined, ReadonlySet<CustomEmail>>({
    source: () => this.selected()?.kind,
    // Adds to the earlier set and takes nothing away: selecting the first, the second and the
    // first again gives one kind, then two, and still two. It makes a new set each time, since a
    // signal that gave back the same object would not notify its readers.
    computation: (kind, previous) => new Set([...(previous?.value ?? []), ...(kind ? [kind] : [])]),
  });

  protected retry(): void {
    this.configs.reload([this.orgId]);
  }

  protected select(kind: CustomEmail): void {
    this.chosen.set(kind);
  }
}
