/*
 * Turns an organisation and its current programme display into what the toggle draws, with the
 * offered displays in the order in which `offeredProgramDisplays` returns them.
 */
import { offeredProgramDisplays, ProgramDisplay } from '@repositories/organization/program-display';
import type { OrganizationModel } from '@repositories/organization/organization.service';

export interface ProgramDisplayToggleView {
  readonly orgId: string;
  readonly selection: ProgramDisplay;
  readonly isToggleShown: boolean;
  readonly displayButtons: readonly { readonly display: ProgramDisplay; readonly label: string; readonly icon: string }[];
}

/**
 * Keyed by what `ProgramDisplay.toJson` returns; a display without an entry here would have
 * neither label nor icon.
 */
const buttons = {
  LIST_VIEW: { label: $localize`:@@program_filter_lib.display_toggle.list_view:List View`, icon: 'kiv-listing' },
  LINEUP_VIEW: { label: $localize`:@@program_filter_lib.display_toggle.line_up_view:Line Up View`, icon: 'kiv-line-up' },
  TABLE_VIEW: { label: $localize`:@@program_filter_lib.display_toggle.grid_view:Grid View`, icon: 'kiv-table' },
};

export function programDisplayToggleView(org: OrganizationModel, current: ProgramDisplay, isPhone: boolean): ProgramDisplayToggleView {
  const displayButtons = offeredProgramDisplays(org.lectures, isPhone).map((display) => ({
    display,
    ...buttons[ProgramDisplay.toJson(display)],
  }));
  // A single display leaves nothing to switch, so the toggle shows from two on.
  return { orgId: org.orgId, selection: current, isToggleShown: displayButtons.length > 1, displayButtons };
}
