import { inject, Injectable } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { GenericDialogService } from '../dialogs/generic-dialog.service';

/** `RETURN` goes back to the form; it is also the result when the user dismisses the question. */
export type UnsavedPromptResult = 'SAVE' | 'DISCARD' | 'RETURN';
export type UnpublishedPromptResult = 'SAVE' | 'SAVE_PUBLISH' | 'RETURN';

/** What to ask before a form closes or is saved. */
@Injectable({ providedIn: 'root' })
export class FormPromptService {
  private readonly dialogs = inject(GenericDialogService);

  async maybeDisplayUnsavedPrompt({ pristine, valid }: AbstractControl): Promise<UnsavedPromptResult> {
    if (pristine) return 'DISCARD';
    const result = this.dialogs.openTemplate<UnsavedPromptResult>(
      {
        title: $localize`:@@org_admin.unsaved_prompt.title:You have changed content of this form`,
        closeButton: true,
        cancelButton: { label: $localize`:@@org_admin.unsaved_prompt.discard:Discard`, action: 'DISCARD' },
        ...(valid
          ? {
              text: $localize`:@@org_admin.unsaved_prompt.valid.message:Do you want to save your changes before leaving?`,
              submitButton: { label: $localize`:@@org_admin.unsaved_prompt.save:Save`, action: 'SAVE' },
            }
          : {
              text: $localize`:@@org_admin.unsaved_prompt.invalid.message:Your changes cannot be saved due to form errors. Would you like to continue editing or discard your entry?`,
              textTone: 'warning',
              submitButton: { label: $localize`:@@org_admin.unsaved_prompt.edit:Edit`, action: 'RETURN' },
            }),
      },
      { autoFocus: '[type=submit]', closeOnNavigation: false },
    );
    return (await firstValueFrom(result)) || 'RETURN';
  }

  async maybeDisplayUnpublishedPrompt(isNew: boolean, isPublished: boolean): Promise<UnpublishedPromptResult> {
    if (!isNew || isPublished) return 'SAVE';
    const result = this.dialogs.open<UnpublishedPromptResult>({
      title: $localize`:@@org_admin.unpublished_prompt.title:Publish before saving?`,
      text: $localize`:@@org_admin.unpublished_prompt.message:You are creating a new item, but have not published it yet. Thus it will not be visible to other event participants.`,
      closeButton: true,
      cancelButton: { label: $localize`:@@save:Save`, action: 'SAVE' },
      submitButton: { label: $localize`:@@org_admin.unpublished_prompt.publish:Publish and Save`, action: 'SAVE_PUBLISH' },
    });
    return (await firstValueFrom(result)) || 'RETURN';
  }
}
