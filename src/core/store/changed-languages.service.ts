import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** Emits the id of an event that has other languages now, so that its readers may get its texts in another one. */
@Injectable({ providedIn: 'root' })
export class ChangedLanguagesService extends Subject<string> {}
