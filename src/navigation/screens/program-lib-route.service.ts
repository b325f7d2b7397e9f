/*
 * Declares the programme screens of an event and opens them for the rest of the app. The settings
 * of the event and the kind of device decide which display `gotoProgram` shows, and
 * `gotoProgramDisplay` turns that choice into a call of one of the other methods. Navigation
 * itself is left to `ScreenService`, which picks the desktop or phone state unless a method hands
 * it a state directly.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgEventId } from '@core/ids/org-ids';
import { offeredProgramDisplays, ProgramDisplay } from '@repositories/organization/program-display';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgEventRouteState, OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

/**
 * Spread into each screen below that belongs to the programme menu entry. `nowLive` starts from
 * `inOrg` instead, because it has a menu state and a title of its own.
 */
const inProgram = { ...inOrg, orgMenuState: OrgMenuState.LECTURES, title: $localize`:@@screens.program:Programme` };

/**
 * `detail` follows `eventId`, so its component stays in place when another lecture is opened and
 * has to handle the change itself. `chat` does not, so a new `eventId` recreates its component.
 */
export const programScreens = {
  list: new Screen(OrgRouteState, 'program-lib.list', '/program/list', inProgram),
  table: new Screen(OrgRouteState, 'program-lib.table', '/program/table', inProgram),
  lineUp: new Screen(OrgRouteState, 'program-lib.line-up', '/program/line-up', inProgram),
  detail: new Screen(OrgEventRouteState, 'program-lib.detail', '/program/lecture/:eventId', { ...inProgram, follows: ['eventId'] }),
  chat: new Screen(OrgEventRouteState, 'program-lib.chat', '/program/chat/:eventId', inProgram),
  nowLive: new Screen(OrgRouteState, 'program-lib.now-live', '/program/now-live', {
    ...inOrg,
    orgMenuState: OrgMenuState.NOW_LIVE,
    title: $localize`:@@screens.now_live:Now live`,
  }),
};

@Injectable({ providedIn: 'root' })
export class ProgramLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);

  /** Opens the programme in the event's default display. */
  async gotoProgram(orgId: string): Promise<void> {
    const organization = await this.screens.organization(orgId);
    // The fallback applies only if no display is offered, as destructuring an empty array gives
    // undefined.
    const [first = ProgramDisplay.LIST_VIEW] = offeredProgramDisplays(organization.lectures, this.device.isPhone);
    return this.gotoProgramDisplay(orgId, first);
  }

  gotoProgramDisplay(orgId: string, display: ProgramDisplay): Promise<void> {
    // There is no default case: in strict mode, a display added to the enum fails to compile until
    // it gets a screen here.
    switch (display) {
      case ProgramDisplay.LIST_VIEW:
        return this.gotoList(orgId);
      case ProgramDisplay.LINEUP_VIEW:
        return this.gotoLineUp(orgId);
      case ProgramDisplay.TABLE_VIEW:
        return this.gotoTable(orgId);
    }
  }

  gotoList(orgId: string): Promise<void> {
    return this.screens.open(programScreens.list, orgId);
  }

  gotoTable(orgId: string): Promise<void> {
    return this.screens.open(programScreens.table, orgId);
  }

  /** Phones have no space for the line-up, and show the list instead. */
  gotoLineUp(orgId: string): Promise<void> {
    // `go` takes a state rather than a screen, so neither the choice of device nor the dialog
    // lookup of `open` takes place.
    return this.device.isPhone ? this.gotoList(orgId) : this.screens.go(programScreens.lineUp.desktop, orgId);
  }

  gotoNowLiveList(orgId: string): Promise<void> {
    // Phones get the desktop state too. `redirectTo` leaves it alone, because it only acts on
    // navigation that comes from a URL.
    return this.screens.go(programScreens.nowLive.desktop, orgId);
  }

  gotoDetail({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.open(programScreens.detail, orgId, eventId);
  }
}
