import { inject } from '@angular/core';
import type { Mutation } from '@core/store/mutation';
import { ViewState } from '@core/view-model/view-state';
import { lastValueFrom, type Observable } from 'rxjs';
import { ErrorNotificationService } from '../error-notification/error-notification.service';

/** What the highest score shows as: the backend has them from 0 to 1. */
export const maxStars = 5;

/** The stars that the user gives to people or exhibitors. They count at once, and are taken back if they cannot be saved. */
export class StarChoices<Id> {
  private readonly errors = inject(ErrorNotificationService);
  private readonly state = new ViewState<{ readonly unsaved: ReadonlyMap<Id, number> }>({ unsaved: new Map() });

  /** Those that the backend has not responded to yet. */
  readonly unsaved = this.state.select('unsaved');

  constructor(private readonly send: (id: Id, score: number) => Observable<Mutation>) {}

  choose(id: Id, stars: number): void {
    const isSaving = this.state.value.unsaved.has(id);
    this.state.update({ unsaved: new Map(this.state.value.unsaved).set(id, stars) });
    if (!isSaving) void this.save(id);
  }

  /** One call at a time for each, so that the last choice wins. */
  private async save(id: Id): Promise<void> {
    const stars = this.state.value.unsaved.get(id)!;
    const { status } = await lastValueFrom(this.send(id, stars / maxStars));
    if (this.state.value.unsaved.get(id) !== stars) return this.save(id);

    this.state.update({ unsaved: new Map([...this.state.value.unsaved].filter(([other]) => other !== id)) });
    if (status === 'ERROR')
      await this.errors.showErrorPopup($localize`:@@rating_lib.error.not_saved:Your rating could not be saved. Please try again.`);
  }
}
