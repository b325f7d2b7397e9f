import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { EventViewModel } from './event.view-model';

/** An event at a glance: picture, name, when and where. */
@Component({
  selector: 'kiv-event',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  providers: [EventViewModel],
  templateUrl: './event.component.html',
  styleUrl: './event.component.scss',
})
export class EventComponent {
  protected readonly view = toSignal(inject(EventViewModel).view, { initialValue: { status: 'LOADING' } as const });
}
