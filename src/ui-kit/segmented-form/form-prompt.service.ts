import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GenericDialogService } from '../dialogs/generic-dialog.service';

/** `RETURN` goes back to the form; it is also the result when the user dismisses the question. */
export type UnpublishedPromptResult = 'SAVE' | 'SAVE_PUBLISH' | 'RETURN';

/** What to ask before a form is saved. */
@Injectable({ providedIn: 'root' })
export class FormPromptService {
  private readonly dialogs = inject(GenericDialogService);

  /** `text` says who sees the item while it is not published. Without it, that is nobody else. */
  async maybeDisplayUnpublishedPrompt(
    isNew: boolean,
    isPublished: boolean,
    text = $localize`:@@org_admin.unpublished_prompt.message:You are creating a new item, but have not published it yet. Thus it will not be visible to other event participants.`,
  ): Promise<UnpublishedPromptResult> {
    if (!isNew || isPublished) return 'SAVE';
    const result = this.dialogs.open<UnpublishedPromptResult>({
      title: $localize`:@@org_admin.unpublished_prompt.title:Publish before saving?`,
      text,
      closeButton: true,
      cancelButton: { label: $localize`:@@save:Save`, action: 'SAVE' },
      submitButton: { label: $localize`:@@org_admin.unpublished_prompt.publish:Publish and Save`, action: 'SAVE_PUBLISH' },
    });
    return (await firstValueFrom(result)) || 'RETURN';
  }
}
