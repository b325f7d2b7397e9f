/** After a lost answer: nobody can look up a report, but a second one does no harm. */
export const unsureReport = $localize`:@@report.unsure:We could not confirm whether your report has arrived. You can send it again: it does not matter if we get it twice.`;
