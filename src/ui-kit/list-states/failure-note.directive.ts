import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FailedReadsService } from '@core/requests/failed-reads.service';

/** For an element that says what could not be loaded: the frame does not say it again meanwhile. */
@Directive({ selector: '[mvFailureNote]' })
export class FailureNoteDirective {
  constructor() {
    inject(FailedReadsService).told.pipe(takeUntilDestroyed()).subscribe();
  }
}
