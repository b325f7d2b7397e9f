/*
 * Edits the subject and the body of one built-in e-mail for an event, and opens a preview of them.
 * The id made of event and kind drives a stream of the stored model. The settings card loads from
 * that stream and saves through the service, while the signal stored keeps the last normal model
 * for saving and for checking variables. That check serves twice: for the faults of a single text,
 * and for the card's warning about names that would go out as typed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import type { FormValues } from '@core/forms/record-form';
import type { TranslatedText } from '@core/locale/translated-text.api';
import {
  type CustomEmailModel,
  CustomEmailService,
  type EmailTexts,
  OrgCustomEmailId,
} from '@repositories/custom-email/custom-email.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { filter, switchMap } from 'rxjs';
import { CardFieldDirective } from '../../card/card-field.directive';
import { ownField, settingsCard } from '../../card/settings-card';
import { SettingsCardComponent } from '../../card/settings-card.component';
import type { EventSource } from '../../frame/console-page';
import { PreviewErrorsComponent } from '../../email-editor/sections/preview-errors.component';
import { errorTexts } from '../../email-editor/sections/section-view';
import { type BuiltInEmail, unknownVariables, variablesOf } from './built-in-emails';
import { CustomEmailPreviewComponent, type CustomEmailPreviewSettings } from './preview/custom-email-preview.component';

/**
 * Subject and body work alike: name is the key of the event's own text, template the key of the
 * built-in one.
 */
function emailText(name: 'subject' | 'body', template: 'templateSubject' | 'templateBody') {
  return ownField<TranslatedText, CustomEmailModel, Partial<EmailTexts>>({
    label: '',
    // Each text falls back by itself. An event with its own subject but no body sees that subject
    // and the built-in body.
    read: (email) => (email[name].isEmpty() ? email[template] : email[name]),
    send: (text) => ({ [name]: text }),
  });
}

/** The texts of one e-mail. The built-in ones are there until the event has its own. */
@Component({
  selector: 'kiv-custom-email',
  imports: [
    CardFieldDirective,
    MatButton,
    PreviewErrorsComponent,
    ReactiveFormsModule,
    SettingsCardComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
  ],
  templateUrl: './email-editor.component.html',
  styles: `
    :host {
      display: block;
    }

    button {
      justify-self: start;
      margin-top: var(--mv-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailEditorComponent {
  /** Must not change. */
  readonly email = input.required<BuiltInEmail>();
  readonly event = input.required<EventSource>();

  protected readonly hint = $localize`:@@org_admin.emails.body.hint:A button with the link appears below the text where one is needed.`;

  private readonly emails = inject(CustomEmailService);
  private readonly dialogs = inject(DialogService);

  private readonly id = computed(() => OrgCustomEmailId.make(this.event().orgId, this.email().kind));
  /**
   * When the id changes, switchMap lets go of the former model, so its later values cannot arrive
   * under the new id.
   */
  private readonly source = toObservable(this.id).pipe(switchMap((id) => this.emails.customEmailModel(id, true)));
  /**
   * Undefined until the first normal model arrives. Saving and unknownIn rely on it, so neither
   * may run before.
   */
  protected readonly stored = toSignal(this.source.pipe(filter((it) => !!it?.isNormal())));
  protected readonly variables = computed(() => variablesOf(this.email()));
  protected readonly card = computed(() =>
    settingsCard<CustomEmailModel, Partial<EmailTexts>>({
      title: this.email().name,
      fields: { subject: emailText('subject', 'templateSubject'), body: emailText('body', 'templateBody') },
      source: () => () => ({
        stored: this.source,
        // The id is read at the time of the call, so a retry concerns the e-mail of that moment.
        retry: () => this.emails.reload([this.id()]),
        readAnew: () => this.emails.readAnew(this.id()),
      }),
      losses:
        () =>
        ({ values }) => {
          // The values are those of the two fields, subject and body. Both are translated texts,
          // hence the cast.
          const unknown = Object.values(values).flatMap((text) => this.unknownIn(text as TranslatedText));
          // The set drops repeats across subject, body and languages: {company} unknown in two
          // places is named once.
          const names = [...new Set(unknown.map(({ variable }) => `{${variable}}`))].join(', ');
          const text = $localize`:@@org_admin.emails.unknown_variables:This email does not know ${names}:variables:. Its readers will see that just as it stands there.`;
          // With nothing unknown, names is empty and so is this entry, instead of a warning that
          // names no variable.
          return [names && text];
        },
      // The changes can hold the subject, the body or both, as each field sends just its own key.
      // The service gets them together with the model that they apply to.
      save: () => (_, changes) => this.emails.change(this.stored()!, changes),
    }),
  );

  protected faults(text: TranslatedText): readonly string[] {
    return errorTexts(this.unknownIn(text));
  }

  private unknownIn(text: TranslatedText) {
    const { templateSubject, templateBody } = this.stored()!;
    // Without the built-in texts, an event that leaves them as they are could get faults for
    // variables that came with them.
    return unknownVariables(text, this.event().locales, this.email(), [templateSubject, templateBody]);
  }

  protected preview(values: FormValues): void {
    // The values come straight from the form, so the preview shows them unsaved. The card has just
    // the fields subject and body, which is what the cast to EmailTexts rests on.
    const data: CustomEmailPreviewSettings = {
      id: this.id(),
      header: this.email().name,
      texts: values as unknown as EmailTexts,
      primaryLocale: this.event().primaryLocale,
      locales: this.event().locales,
    };
    this.dialogs.open(CustomEmailPreviewComponent, { size: 'large', panelClass: 'mv-console', data });
  }
}
