/*
 * Shows the figures of the subscription counter in two ways: the counts per screen are copied once
 * when the page is created, and the running total is polled while it stays open.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SECOND } from '@core/time/time-units';
import { map, timer } from 'rxjs';
import { SubscriptionCounter } from './subscription-counter';

/** Shows which screens leave subscriptions behind. */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <main>
      <h1>Subscriptions</h1>
      <p>
        {{ running() }} are running, of those that began after this page was opened first. Visit a screen several times, and come back: if
        its number grows with each visit, it leaves subscriptions behind.
      </p>
      <dl>
        @for (screen of screens; track screen[0]) {
          <dt>{{ screen[0] }}</dt>
          <dd>{{ screen[1].join(', ') }}</dd>
        }
      </dl>
    </main>
  `,
  styles: `
    main {
      max-width: 1060px;
      margin: 0 auto;
      padding: var(--mv-5) var(--mv-4) var(--mv-8);
    }

    h1 {
      margin-bottom: var(--mv-4);
      font: var(--mv-title-l);
    }

    dt {
      margin-top: var(--mv-3);
      color: var(--mv-muted);
      overflow-wrap: anywhere;
    }

    dd {
      margin: 0;
    }
  `,
})
export class CheckComponent {
  private readonly counter = inject(SubscriptionCounter);
  /**
   * The field above has to be initialised first. Dropped are this page itself and the nameless
   * state from which the first transition starts.
   */
  protected readonly screens = [...this.counter.visits].filter(([name]) => name && name !== 'ngx-debug.check');
  /**
   * The count is a plain field that notifies nobody, hence the timer. Its own subscription is part
   * of the number shown.
   */
  protected readonly running = toSignal(timer(0, SECOND).pipe(map(() => this.counter.running)));
}
