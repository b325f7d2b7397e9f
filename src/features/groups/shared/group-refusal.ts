import { DestroyRef, inject } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';

interface Refusal {
  readonly reason?: string;
  readonly message?: string;
}

/** Why a group could not be changed, in words. */
export function groupRefusal(refusal: Refusal): string {
  switch (refusal.reason?.split('.')[1]) {
    case 'GROUP_ADMIN_REQUIRED':
      return $localize`:@@group_lib.refused.not_admin:Only the group's administrators can change it.`;
    case 'ADMIN_REQUIRED':
      return $localize`:@@group_lib.refused.last_admin:A group needs an administrator. Make somebody else administrator first.`;
    default:
      return linkErrorText(refusal);
  }
}

/** The same for a form, which the user may have closed meanwhile: then a popup says it. Needs an injection context. */
export function groupFormRefusal(): (refusal: Refusal) => string {
  const [errors, destroyRef] = [inject(ErrorNotificationService), inject(DestroyRef)];
  return (refusal) => {
    const text = groupRefusal(refusal);
    if (destroyRef.destroyed) void errors.showErrorPopup(text);
    return text;
  };
}
