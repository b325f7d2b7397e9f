import { inject } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { ViewState } from '@core/view-model/view-state';
import type { Observable } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';

const notSaved = $localize`:@@rating_lib.error.not_saved:Your rating could not be saved. Please try again.`;

/** What the highest score shows as: the backend has them from 0 to 1. */
export const maxStars = 5;

/** The stars that the user gives to people or exhibitors. They count at once, and are taken back if they cannot be saved. */
export class StarChoices<Id> {
  private readonly errors = inject(ErrorNotificationService);
  private readonly state = new ViewState<{ readonly unsaved: ReadonlyMap<Id, number> }>({ unsaved: new Map() });

  /** Those that the backend has not responded to yet. */
  readonly unsaved = this.state.select('unsaved');

  constructor(private readonly send: (id: Id, score: number) => Observable<Mutation>) {}

  /** Those for one person or exhibitor reach the backend one after the other, so the last choice wins. */
  async choose(id: Id, stars: number): Promise<void> {
    this.state.update({ unsaved: new Map(this.state.value.unsaved).set(id, stars) });
    await this.errors.follow(this.send(id, stars / maxStars), () => notSaved);
    const { unsaved } = this.state.value;
    if (unsaved.get(id) === stars) this.state.update({ unsaved: new Map([...unsaved].filter(([other]) => other !== id)) });
  }
}
