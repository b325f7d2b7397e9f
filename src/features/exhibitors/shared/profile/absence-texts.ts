/** Why an exhibitor is not shown. */
export const absenceTexts = {
  MISSING: {
    heading: $localize`:@@vendor_detail_lib.missing.title:This exhibitor does not exist`,
    text: $localize`:@@vendor_detail_lib.missing.text:It may no longer take part in the event.`,
  },
  FORBIDDEN: {
    heading: $localize`:@@vendor_detail_lib.forbidden.title:You do not have access to this exhibitor`,
    text: $localize`:@@vendor_detail_lib.forbidden.text:Some exhibitors are not visible to everybody.`,
  },
};
