import { effect, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import type { SavedAtOnce } from '@core/view-model/saved-at-once';
import type { UploadedFile } from './form-control.component';

/**
 * The control of a picture that is saved as soon as it is uploaded. A new one shows while it is being saved; if that fails, the `stored` one comes
 * back, as others see that. Needs an injection context.
 */
export function savedPicture(stored: () => string | undefined, saving: SavedAtOnce<UploadedFile>): FormControl<UploadedFile> {
  const control = new FormControl<UploadedFile>({}, { nonNullable: true });
  let shown: UploadedFile = {};
  effect(() => {
    shown = (saving.isSaving() && saving.unsaved()) || { url: stored() };
    untracked(() => control.setValue(shown, { emitEvent: false }));
  });
  // It also emits when an upload begins or ends, with the picture that was there before.
  control.valueChanges.pipe(takeUntilDestroyed()).subscribe((file) => {
    if (file !== shown) saving.save((shown = file));
  });
  return control;
}
