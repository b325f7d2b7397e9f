/** How e-mails look as long as an event's organisers have chosen nothing else. In pixels. */
export const defaultEmailLayout = { headerVisible: true, sectionGap: 10, sectionBorderRadius: 10 };
