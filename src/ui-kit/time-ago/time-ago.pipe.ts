import { inject, Pipe, type PipeTransform } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import type { ReferenceDate } from '@core/time/reference-date';
import { timeAgo } from '@core/time/time-ago';

/** `{{ post.ctime | timeAgo: referenceDate }}` */
@Pipe({ name: 'timeAgo' })
export class TimeAgoPipe implements PipeTransform {
  private readonly language = inject(LocaleService).acceptLanguage();

  transform(instant: Date, reference: ReferenceDate): string {
    return timeAgo(instant, reference, this.language);
  }
}
