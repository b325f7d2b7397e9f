import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CardFrameComponent } from '@admin/card/card-frame.component';
import { PeriodCollectionComponent } from '@admin/card/period-collection.component';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { at } from '../samples/events';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardFrameComponent, PeriodCollectionComponent, ReactiveFormsModule, SampleComponent],
  template: `
    <mv-sample caption="A card with the days of an event">
      <mv-admin-card title="Time and date">
        <form-widget-lib-date-time-range-collection suggestedTimeModel="EVENT" timezone="Europe/Berlin" [formControl]="days" />
      </mv-admin-card>
    </mv-sample>
  `,
})
export class AdminFormsSection {
  protected readonly days = new FormControl<readonly Period[]>(
    [1, 2].map((days) => TimedPeriod.fromStartDate(new Date(at(days, 9, 0)), 540)),
  );
}
