import { FormattedText } from '@core/values/formatted-text';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { SenderView } from '../chat-view';

/** Who has written a message, and how it starts, for those who do not see it. `otherwise` stands for what is no text. */
export function spokenMessage({ name }: SenderView, blurb: BlurbModel, otherwise = ''): string {
  return [name, startOf(blurb) || otherwise].filter(Boolean).join(': ');
}

function startOf(blurb: BlurbModel): string {
  if (!('preview' in blurb)) return '';
  return blurb.blurbType === BlurbType.EMAIL ? FormattedText.fromHtml(blurb.preview).plain : blurb.preview;
}
