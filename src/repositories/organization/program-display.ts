import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { LectureConfig } from './lecture-config';

/** The views of the programme. */
export const ProgramDisplay = stringEnum('ProgramDisplay', ['LIST_VIEW', 'LINEUP_VIEW', 'TABLE_VIEW']);
export type ProgramDisplay = EnumValue<typeof ProgramDisplay>;

/** The programme opens with the first of these views. Phones have no space for the line-up. */
export function offeredProgramDisplays({ programDisplaySet }: LectureConfig, isPhone: boolean): readonly ProgramDisplay[] {
  const { LIST_VIEW, LINEUP_VIEW, TABLE_VIEW } = ProgramDisplay;
  return [LIST_VIEW, ...(isPhone ? [] : [LINEUP_VIEW]), TABLE_VIEW].filter((display) => programDisplaySet.contains(display));
}
