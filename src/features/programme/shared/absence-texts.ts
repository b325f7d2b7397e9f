/** Why a session is not shown. */
export const absenceTexts = {
  MISSING: {
    heading: $localize`:@@lecture_detail_lib.missing.title:This session does not exist`,
    text: $localize`:@@lecture_detail_lib.missing.text:The organisers may have taken it out of the programme.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@lecture_detail_lib.forbidden.title:You do not have access to this session`,
    text: $localize`:@@lecture_detail_lib.forbidden.reasons:It may need an invitation or another ticket, or the organisers may have taken it out of the programme.`,
  },
};
