/** What organisers choose for the layout of their e-mails, in pixels. An empty field counts as 0. */
export interface EmailLayout {
  readonly sectionGap: number | null;
  readonly sectionBorderRadius: number | null;
}

/** The space below one of the blocks of an e-mail, and its corners, as CSS. */
export interface BlockStyle {
  readonly marginBottom: string;
  readonly borderRadius: string;
}

/** With a gap between them, all blocks have round corners. Without one they form a single sheet, and only its own corners are round. */
export function blockStyle({ sectionGap, sectionBorderRadius }: EmailLayout, isFirst: boolean, isLast: boolean): BlockStyle {
  const [gap, radius] = [sectionGap ?? 0, sectionBorderRadius ?? 0];
  const [top, bottom] = [isFirst, isLast].map((isOuter) => (isOuter || gap > 0 ? `${radius}px` : '0px'));
  return { marginBottom: isLast ? '0px' : `${gap}px`, borderRadius: `${top} ${top} ${bottom} ${bottom}` };
}
