/*
 * Sends the edited links to the backend one by one and reports how each has ended. The card starts
 * a save and gets one overall outcome, while the detailed results go through a shared subject to
 * the table that shows the links. The service therefore has to be provided once for both, and
 * apart from other cards, since it also remembers the records of new rows.
 */
import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import type { Mutation } from '@core/store/mutation';
import type { AnonConfigFields } from '@repositories/anon-config/anon-config.api';
import { AnonConfigService, type OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import { concatMap, from, last, map, type Observable, of, Subject, toArray } from 'rxjs';
import { refusedChange } from '../card/refused-change';
import { changesOf, isUnsaved, type SavedLink, type VisitorLink, visitorLink, visitorLinkFields } from './visitor-links';

type NewLink = NewRecord<AnonConfigFields, OrgAnonConfigModel>;

/** Saves the links of one card. */
@Injectable()
export class VisitorLinksService {
  private readonly configs = inject(AnonConfigService);
  /** Those that are not stored yet, by the keys of their rows. */
  private readonly newLinks = new Map<string, NewLink>();
  private readonly results = new Subject<readonly SavedLink[]>();

  /** Emits at the end of every save. */
  readonly saved: Observable<readonly SavedLink[]> = this.results;

  /** Creates, changes and deletes one link after the other. A failure does not keep the others from being saved. */
  save(orgId: string, links: readonly VisitorLink[]): Observable<Mutation> {
    // Nothing is sent before somebody subscribes, and each further subscription would save again.
    // Links without changes pass through as they are, so their result is the very object that was
    // sent.
    return from(links).pipe(
      concatMap((sent) => (isUnsaved(sent) ? this.saveOne(orgId, sent) : of(sent)).pipe(map((now) => ({ sent, now })))),
      toArray(),
      map((results): Mutation => {
        // The results go out before the outcome is returned, so the form already holds the stored
        // links when the card learns of the end. A deleted link has no result and counts as a
        // success, as does an empty list.
        this.results.next(results);
        return results.some(({ now }) => now?.error)
          ? {
              status: 'ERROR',
              message: $localize`:@@org_admin.config_lib.non_registered_access.not_all_saved:Not everything could be saved.`,
            }
          : { status: 'SUCCESS', model: undefined };
      }),
    );
  }

  /**
   * A row that is saved again under the same key gets the same record, not a second one. The event
   * is taken from the first call for that key.
   */
  private newLink(orgId: string, key: string): NewLink {
    const link = this.newLinks.get(key) ?? this.makeLink(orgId);
    this.newLinks.set(key, link);
    return link;
  }

  private makeLink(orgId: string): NewLink {
    return new NewRecord({
      create: (fields, progressId) => this.configs.create({ orgId, ...fields }, progressId),
      change: (made, changes) => this.configs.update(made.getId(), changes),
    });
  }

  /** Undefined once the link is deleted. */
  private saveOne(orgId: string, link: VisitorLink): Observable<VisitorLink | undefined> {
    // Expects only stored links to be marked as removed, as the table drops new ones itself.
    const id = link.stored?.getId();
    if (id && link.isRemoved)
      return this.configs.remove(id).pipe(
        last(),
        map((end) => (end.status === 'ERROR' ? { ...link, isRemoved: false, error: refusedChange(end) } : undefined)),
      );
    const change: Observable<Mutation<OrgAnonConfigModel>> = id
      ? this.configs.update(id, changesOf(link))
      : this.newLink(orgId, link.key).save(visitorLinkFields(link));
    // Only the final state of the request counts. After a success the row is rebuilt from the
    // stored model and takes its id as the key; otherwise it keeps the user's input and gets the
    // error.
    return change.pipe(
      last(),
      map((end) => {
        if (end.status === 'SUCCESS') return visitorLink(end.model);
        return { ...link, error: refusedChange(end.status === 'ERROR' ? end : {}) };
      }),
    );
  }
}
