import { InjectionToken } from '@angular/core';
import type { MarkableId } from './favorite-note.api';

/** Tells users what becomes of their note about something whose star they have taken away. */
export const KEPT_NOTE = new InjectionToken<(id: MarkableId) => void>('KEPT_NOTE');

/** Why a visitor's star or note is refused. */
export const notStored = $localize`:@@favorites.not_stored:This device does not let the app store anything.`;
