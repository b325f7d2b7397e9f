import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { UserAction, type ActionState } from '@core/view-model/user-action';
import { WidgetParams } from '@core/view-model/widget-params';
import type { SearchRelevance } from '@repositories/search/search-relevance.api';
import { SearchRelevanceService, type VendorRelevance } from '@repositories/search/search-relevance.service';
import { combineLatest, map, type Observable, startWith, Subject, switchMap, tap } from 'rxjs';

export interface RelevanceView {
  /** What the user has said before. Undefined while it is loading. */
  readonly found?: VendorRelevance;
  readonly hasFailed: boolean;
  readonly saving: ActionState;
}

export type RelevanceEvent =
  | { readonly type: 'SAVE'; readonly relevance: SearchRelevance; readonly reason: string; readonly done: () => void }
  | { readonly type: 'RETRY' };

@Injectable()
export class RelevanceViewModel {
  private readonly judgements = inject(SearchRelevanceService);
  private readonly saving = new UserAction();
  private readonly retries = new Subject<void>();
  private found?: VendorRelevance;

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId; readonly searchText: string }>();

  readonly view: Observable<RelevanceView> = combineLatest([
    combineLatest([this.params.changes, this.retries.pipe(startWith(undefined))]).pipe(
      switchMap(([{ orgVendorId, searchText }]) => this.judgements.vendor(orgVendorId, searchText).pipe(startWith(undefined))),
      map((reply) => ({ found: reply?.success ? reply.found : undefined, hasFailed: reply?.success === false })),
      tap(({ found }) => (this.found = found)),
    ),
    this.saving.state,
  ]).pipe(map(([judgement, saving]) => ({ ...judgement, saving })));

  handle(event: RelevanceEvent): void {
    switch (event.type) {
      case 'SAVE': {
        const { relevance, reason, done } = event;
        const { found } = this;
        return found && this.saving.run(() => this.judgements.save({ ...found, relevance, reason }), { done });
      }
      case 'RETRY':
        return this.retries.next();
    }
  }
}
