/*
 * Shows a toggle between the official version and a proposal, labelled with who edited the
 * proposal and when. The version shown is held by the versions input: the toggle reads it from
 * there and reports a choice back as a boolean. The editor's contact is looked up whenever the
 * organization or the proposal changes, and the label follows. With a proposal on display and a
 * reject action given, a button asks for confirmation, and the parent hears of it once the
 * proposal is rejected.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgAccountId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import type { Run } from '@core/view-model/user-action';
import { ContactService } from '@repositories/contact/contact.service';
import { OrgContactService } from '@repositories/contact/org-contact.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { of, switchMap } from 'rxjs';
import type { FormVersions } from './form-versions';
import { refusedChange } from './refused-change';

/** Switches a long form between the official version of a record and what somebody else has proposed. Its content stands below. */
@Component({
  selector: 'kiv-version-select-tab-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, MatButton],
  template: `
    <mat-button-toggle-group
      [vertical]="isPhone"
      i18n-aria-label="@@org_admin.lecture_form.version"
      aria-label="Version"
      [value]="versions().showsProposal()"
      (change)="versions().show($event.value)"
    >
      <mat-button-toggle [value]="false" i18n="@@org_admin.lecture_form.official">Official version</mat-button-toggle>
      <mat-button-toggle [value]="true">{{ label() }}</mat-button-toggle>
    </mat-button-toggle-group>
    @if (versions().showsProposal() && reject()) {
      <button matButton type="button" (click)="ask()">
        <ng-container i18n="@@org_admin.vendor_form.reject">Reject</ng-container>
      </button>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2) var(--mv-4);
      align-items: center;
      padding: var(--mv-3) 28px;
      border-bottom: 1px solid var(--mv-line);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    :host-context(.mv-full-screen) {
      padding: var(--mv-3) var(--mv-4);

      /* Who edited it, and when, is longer than a phone is wide. */
      ::ng-deep .mat-button-toggle-label-content {
        padding-block: var(--mv-2);
        line-height: 20px;
        white-space: normal;
      }
    }
  `,
})
export class VersionSelectComponent {
  private readonly contacts = inject(ContactService);
  private readonly orgContacts = inject(OrgContactService);
  private readonly clock = inject(ClockService).here;
  private readonly deletion = inject(DeletionService);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  /** Absent where an agency edits its events: it knows the editor from its own contacts. */
  readonly orgId = input<string>();
  /**
   * Only these three members are needed, so forms with any types of values fit.
   */
  readonly versions = input.required<Pick<FormVersions<unknown, unknown>, 'proposal' | 'showsProposal' | 'show'>>();
  /** Drops what was submitted. */
  readonly reject = input<Run>();
  /**
   * Emitted after the rejection has gone through, not when the button is clicked.
   */
  readonly rejected = output();

  /**
   * Switching drops the lookup for the previous editor, so a late answer cannot put the wrong name
   * on a newer proposal.
   */
  private readonly contact = toSignal(
    toObservable(computed(() => [this.orgId(), this.versions().proposal()?.editor] as const)).pipe(
      switchMap(([orgId, editor]) => {
        // Emitting undefined, rather than nothing, clears the name of an earlier editor.
        if (!editor) return of(undefined);
        return orgId ? this.orgContacts.orgContactModel(OrgAccountId.make(orgId, editor), true) : this.contacts.contactModel(editor, true);
      }),
    ),
  );
  protected readonly label = computed(() => {
    // Without a proposal there is no time, and the fallback gives the clock a date to format all
    // the same.
    const { time = new Date(0) } = this.versions().proposal() ?? {};
    const [name, date] = [this.contact()?.nameOrEmail, this.clock.dateAndTime(time)];
    // The name is missing while the contact loads, or if there is no editor. The label then gives
    // the date alone and is replaced as soon as a name arrives.
    return name
      ? $localize`:@@org_admin.lecture_form.last_edit:Last edited by ${name}:editorName: on ${date}:editDate:`
      : $localize`:@@org_admin.version.last_edit:Last edited on ${date}:editDate:`;
  });

  protected async ask(): Promise<void> {
    // The dialog receives the action itself and resolves once the matter is decided. The action is
    // read at the click, and the template offers the button only while there is one.
    const isRejected = await this.deletion.ask({
      title: $localize`:@@org_admin.version.reject.title:Reject these changes?`,
      text: $localize`:@@org_admin.version.reject.text:Everything that was entered there is lost. This cannot be undone.`,
      run: this.reject(),
      refused: refusedChange,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@org_admin.vendor_form.reject:Reject`],
    });
    // After a cancelled question nothing is emitted, so the parent keeps the proposal as it is.
    if (isRejected) this.rejected.emit();
  }
}
