import type { MediaItem } from '@repositories/media/media-list';

/** The name of a gallery's item for screen readers: its title, else "Picture 3". */
export function mediaLabel({ kind, title }: MediaItem, index: number): string {
  const position = index + 1;
  if (title) return title;
  if (kind === 'VIDEO') return $localize`:@@media_lib.gallery.video:Video ${position}:position:`;
  if (kind === 'AUDIO') return $localize`:@@media_lib.gallery.audio:Audio ${position}:position:`;
  return $localize`:@@media_lib.gallery.picture:Picture ${position}:position:`;
}
