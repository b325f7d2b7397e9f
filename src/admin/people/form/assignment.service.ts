import { inject, Injectable } from '@angular/core';
import type { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, defer, filter, first, firstValueFrom, lastValueFrom, map, type Observable, take, tap } from 'rxjs';
import type { Assignments } from './person-fields';

/** Which sessions a person speaks in, and which exhibitors they work for. Both are kept in the records of the sessions and exhibitors. */
@Injectable({ providedIn: 'root' })
export class AssignmentService {
  private readonly lectures = inject(EventLectureService);
  private readonly vendors = inject(VendorService);
  private readonly queries = inject(VendorQueryService);

  /** The exhibitors that the person works for now; undefined if they could not be read. Emits once. */
  associatedVendors({ orgId, profileId }: OrgProfileId): Observable<ReadonlySet<OrgVendorId> | undefined> {
    return defer(() => {
      const search = this.queries.queryBuilder(orgId, `assignments ${profileId}`);
      search.restart();
      return search.start({ staff: profileId }).pipe(tap(({ isStatusPartial }) => isStatusPartial && search.more()));
    }).pipe(
      filter(({ isLoading }) => !isLoading),
      take(1),
      map(({ array, status }) => (status === 'ERROR' ? undefined : new Set(array.map(({ orgVendorId }) => orgVendorId)))),
    );
  }

  /**
   * Changes those sessions and exhibitors that are in only one of `before` and `after`, one after the other. A failure does not keep the
   * others from being changed.
   */
  async assign({ profileId }: OrgProfileId, before: Assignments, after: Assignments) {
    /** The names of the sessions and exhibitors that could not be changed. */
    const failed: string[] = [];
    const vendors = new Set(before.vendors);
    for (const [id, isAdded] of differences(before.lectures, after.lectures)) {
      const { name, isDone } = await this.setSpeaker(id, profileId, isAdded);
      if (!isDone) failed.push(name);
    }
    for (const [id, isAdded] of differences(before.vendors, after.vendors)) {
      const { name, isDone } = await this.setStaff(id, profileId, isAdded);
      if (!isDone) failed.push(name);
      else if (isAdded) vendors.add(id);
      else vendors.delete(id);
    }
    return { failed, vendors };
  }

  /** Those who stay keep their roles. */
  private async setSpeaker(id: OrgEventId, profileId: string, isAdded: boolean) {
    const lecture = await firstValueFrom(this.lectures.lectureModel(id, true).pipe(first((it) => !!it)));
    const { name, speakerRoles, speakers: before } = lecture!;
    if (!lecture!.isNormal()) return { name, isDone: lecture!.isSpecialExists() }; // a deleted session has no speakers
    const speakers = withMember(before, profileId, isAdded);
    if (speakers === before) return { name, isDone: true };
    const moderators = speakerRoles.filter(speakers, SpeakerRole.MODERATOR);
    const { status } = await lastValueFrom(this.lectures.update(id, { speakers, moderators }));
    return { name, isDone: status === 'SUCCESS' };
  }

  private async setStaff(id: OrgVendorId, profileId: string, isAdded: boolean) {
    // The source never comes from the device's cache, and the model is at least as new.
    const vendor = await firstValueFrom(
      combineLatest([this.vendors.vendorSource(id, true), this.vendors.vendorModel(id, true)]).pipe(
        map(([source, model]) => (source?.isNormal() ? model : source)),
        first((it) => !!it),
      ),
    );
    const { name, staff: before } = vendor!;
    if (!vendor!.isNormal()) return { name, isDone: vendor!.isSpecialExists() };
    const staff = withMember(before, profileId, isAdded);
    if (staff === before) return { name, isDone: true };
    const { status } = await lastValueFrom(this.vendors.updateAsOrganiser(id, { staff }));
    return { name, isDone: status === 'SUCCESS' };
  }
}

/** Each id that only one of the sets has, the added ones first, with whether it was added. */
function differences<Id>(before: ReadonlySet<Id>, after: ReadonlySet<Id>): readonly (readonly [Id, boolean])[] {
  const added = [...after].filter((id) => !before.has(id));
  const removed = [...before].filter((id) => !after.has(id));
  return [...added.map((id) => [id, true] as const), ...removed.map((id) => [id, false] as const)];
}

/** The same list if nothing changes. */
function withMember(list: readonly string[], member: string, isWanted: boolean): readonly string[] {
  if (list.includes(member) === isWanted) return list;
  return isWanted ? [...list, member] : list.filter((it) => it !== member);
}
