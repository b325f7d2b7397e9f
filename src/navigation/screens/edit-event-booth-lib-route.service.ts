/*
 * Opens the screens on which an exhibitor's meetings at the booth are managed: the list, its
 * settings and a single meeting. The first two are addressed by the exhibitor, the last by the
 * meeting, and the event's id is passed ahead of either. Phones have a separate step for the
 * settings, which shapes how the service treats the two devices.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { boothEventTypes, EventType } from '@repositories/organization/event-type';
import { orgRouteState, plainArguments } from '../states/route-kind';
import { OrgEventRouteState, OrgVendorRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

export const editableEventTypes = boothEventTypes;

/** On a desktop, `eventType` is the kind of meeting to plan. A phone lists all kinds. */
class BoothAdminRouteState extends orgRouteState(plainArguments('orgId', 'vendorId', 'eventType'), {}) {}

const booth = { ...inOrg, title: $localize`:@@screens.booth_meetings:Meetings at the booth` };

export const editEventBoothScreens = {
  list: new Screen(BoothAdminRouteState, 'edit-event-booth-lib.list', '/booth-meetings/list/:vendorId?eventType', booth),
  settings: new Screen(OrgVendorRouteState, 'edit-event-booth-lib.settings', '/booth-meetings/settings/:vendorId', booth),
  edit: new Screen(OrgEventRouteState, 'edit-event-booth-lib.edit', '/booth-meetings/edit/:eventId', booth),
};

@Injectable({ providedIn: 'root' })
export class EditEventBoothLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);

  gotoAdmin({ orgId, vendorId }: OrgVendorId, eventType: EventType): Promise<void> {
    // The route takes plain strings, so the type is converted to its JSON form, which ends up in
    // the query.
    return this.screens.open(editEventBoothScreens.list, orgId, vendorId, EventType.toJson(eventType));
  }

  /** On a desktop the settings are part of the dialog that `gotoAdmin` opens. */
  async gotoSettings({ orgId, vendorId }: OrgVendorId): Promise<void> {
    // On a desktop nothing happens and the promise still resolves, so callers need not check the
    // device themselves.
    if (this.device.isPhone) await this.screens.go(editEventBoothScreens.settings.phone, orgId, vendorId);
  }

  gotoEditEvent({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.open(editEventBoothScreens.edit, orgId, eventId);
  }
}
