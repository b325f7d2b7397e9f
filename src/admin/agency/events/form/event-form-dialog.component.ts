import { ChangeDetectionStrategy, Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { MimeType } from '@core/values/mime-type';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import type { AgencyEventModel } from '@repositories/agency-event/agency-event.service';
import { TempFileType } from '@repositories/file/temp-file.api';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { FileFormControlComponent } from '@ui-kit/file-upload/form-control.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { tap } from 'rxjs';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ContactMultiselectComponent } from '../../../card/contact-multiselect.component';
import { DeleteButtonComponent } from '../../../card/delete-button.component';
import { FormAbsenceComponent } from '../../../card/form-absence.component';
import { PeriodCollectionComponent } from '../../../card/period-collection.component';
import { refusedChange } from '../../../card/refused-change';
import { VersionSelectComponent } from '../../../card/version-select.component';
import type { Version } from '../../../card/versioned-form';
import { EventForm } from './event-form';
import { type EventFormParams, EventFormViewModel } from './event-form.view-model';

/** The form in which an agency edits one of its events, and decides on what others propose to change. */
@Component({
  selector: 'kiv-agency-lib-org-form-dialog',
  imports: [
    ContactMultiselectComponent,
    DeleteButtonComponent,
    FileFormControlComponent,
    FormAbsenceComponent,
    FormFieldModule,
    FormSegmentComponent,
    HelpTriggerButtonComponent,
    MatButton,
    MatIcon,
    MediaControlComponent,
    OptionsMultiSelectComponent,
    OrgAdminHelpBoxComponent,
    PeriodCollectionComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VersionSelectComponent,
  ],
  providers: [EventFormViewModel],
  templateUrl: './event-form-dialog.component.html',
  styleUrl: './event-form-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventFormDialogComponent {
  private readonly viewModel = inject(EventFormViewModel);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly deletion = inject(DeletionService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly routes = inject(InitialOrgMenuRouteService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly ownId = inject(LoginService).accountId() ?? '';
  private readonly params = inject<EventFormParams>(MAT_DIALOG_DATA);

  protected readonly title = this.params.agencyOrgId
    ? $localize`:@@agency_lib.event_form.edit:Event`
    : $localize`:@@agency_lib.event_form.new:New event`;
  protected readonly labels = {
    save: $localize`:@@save:Save`,
    approve: $localize`:@@org_admin.vendor_form.approve:Approve`,
    open: $localize`:@@feature_agency_lib.org_form_view_model.goto_button_go_text:Open event`,
    saveAndOpen: $localize`:@@feature_agency_lib.org_form_view_model.goto_button_save_text:Save & open event`,
  };
  protected readonly pictures = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };

  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  private readonly event = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.event;
  });
  protected readonly form = new EventForm(this.params.agencyOrgId ? undefined : this.ownId);
  private readonly formEvents = toSignal(this.form.group.events);

  /** Who has proposed changes, and when. While the user edits these, they stay, even if somebody else decides on them. */
  protected readonly edit = linkedSignal<AgencyEventModel | undefined, { readonly editor?: string; readonly time: Date } | undefined>({
    source: this.event,
    computation: (event, before) => {
      if (event?.needsApproval && event.formMtime) return { editor: event.editor, time: event.formMtime };
      return this.form.hasMoreThan('official') ? before?.value : undefined;
    },
  });
  protected readonly showsEdit = signal(true);
  protected readonly version = computed((): Version => (this.edit() && this.showsEdit() ? 'submitted' : 'official'));

  protected readonly name = computed(() => {
    this.formEvents();
    return this.form.value[this.version()].name.getTranslation(this.userLocale);
  });
  protected readonly locales = computed(() => {
    const view = this.view();
    return !view.absence && view.agency.locales.length ? view.agency.locales : [this.userLocale];
  });
  protected readonly tags = computed(() => {
    const view = this.view();
    if (view.absence) return [];
    const labels = view.agency.agencyTagLabels;
    const deleted = view.event?.agencyTags.filter((id) => !labels.has(id)) ?? [];
    return [...[...labels].map(([id, label]) => ({ id, label })), ...deleted.map((id) => ({ id, label: '' }))];
  });
  /** Events take place after they have opened to participants. */
  protected readonly firstDay = computed(() => {
    const opening = this.event()?.openingDate.general;
    return opening?.getTime() ? opening : undefined;
  });
  /** The teaser can only be replaced. */
  protected readonly keepsTeaser = computed(() => {
    this.formEvents();
    const { url, id } = this.form.value.common.teaser;
    return !!this.event()?.teaser && !url && !id;
  });
  /** The way into the event, for its organisers. Changes that somebody has proposed are not approved in passing. */
  protected readonly opener = computed(() => {
    this.formEvents();
    const { dirty, invalid } = this.form.group;
    const isOrganiser = [this.event(), this.form.value.common].every((it) => !it || it.admins.includes(this.ownId));
    const isShown = isOrganiser && (dirty ? this.version() === 'official' : !!this.event());
    return isShown ? { isPending: dirty, isDisabled: invalid } : undefined;
  });

  /** The last save has left out what was typed in the other version. */
  private isPartial = false;
  private opensEvent = false;

  constructor() {
    this.viewModel.params.set(this.params);
    effect(() => {
      const event = this.event();
      untracked(() => event && this.form.show(event));
    });
    effect(() => {
      const version = this.version();
      untracked(() => this.form.choose(version));
    });
    this.dialog.afterClosed().subscribe(() => {
      const orgId = this.viewModel.saved ?? this.params.agencyOrgId?.orgId;
      if (this.opensEvent && orgId) void this.routes.goto(orgId);
    });
  }

  protected readonly hasMore = () => this.isPartial;
  protected readonly save = () => {
    if (!this.event()) return this.viewModel.create(this.form.creation());
    const version = this.version();
    const changes = this.form.changes(version);
    this.isPartial = !!this.edit() && this.form.hasMoreThan(version);
    return this.viewModel
      .update(version === 'submitted' ? { ...changes, discardForm: true } : changes)
      .pipe(tap((error) => error || this.form.settle(version)));
  };

  protected open(form: SegmentedFormComponent): void {
    if (this.form.group.dirty) {
      void form.submit(() => this.save().pipe(tap((error) => (this.opensEvent = !error && !this.isPartial))));
    } else {
      this.opensEvent = true;
      this.dialog.close(false);
    }
  }

  protected readonly reject = () => this.viewModel.update({ discardForm: true });

  /** The form stays open if something else was typed. */
  protected close(): void {
    if (this.form.group.pristine) this.dialog.close(true);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected sendForm({ admins, isFormInvitationSent }: AgencyEventModel): void {
    this.dialogs
      .open({
        title: $localize`:@@agency_lib.event_form.send.title:Send an edit link to the organisers?`,
        text: isFormInvitationSent
          ? $localize`:@@agency_lib.event_form.send.again:They have got one before. With it they can submit changes to this event, on which you decide here.`
          : $localize`:@@agency_lib.event_form.send.text:With it they can submit changes to this event, on which you decide here.`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@org_admin.send:Send`, run: () => this.viewModel.sendForm(admins), refused: refusedChange },
      })
      .subscribe();
  }

  protected async remove({ name }: AgencyEventModel): Promise<void> {
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@agency_lib.event_form.delete.title:Delete ${name}:name:?`,
      text: $localize`:@@agency_lib.event_form.delete.text:The event disappears for everybody, with its programme and its participants. This cannot be undone.`,
      run: () => this.viewModel.remove(),
    });
    if (isDeleted) this.dialog.close(true);
  }
}
