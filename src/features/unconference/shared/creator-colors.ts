/** Hues that are easy to tell apart, in degrees. Neighbours differ most. */
const hues = [195, 300, 50, 250, 145, 345, 95, 20];

/** Gives each person a colour of their own, dark enough for white text. The ninth shares that of the first. */
export class CreatorColors {
  private readonly colors = new Map<string | undefined, string>();

  /** A CSS colour. The same person always gets the same one. */
  color(creatorId: string | undefined): string {
    const known = this.colors.get(creatorId);
    if (known) return known;
    const color = `oklch(41% 0.07 ${hues[this.colors.size % hues.length]})`;
    this.colors.set(creatorId, color);
    return color;
  }
}
