import { InjectionToken } from '@angular/core';
import type { MarkableId } from './favorite-note.api';

/** Tells users what becomes of their note about something whose star they have taken away. */
export const KEPT_NOTE = new InjectionToken<(id: MarkableId) => void>('KEPT_NOTE');
