import { Vote } from '@repositories/ballot/period-ballot.service';
import type { icons } from '@ui-kit/icons/icons';

export const voteLooks: Readonly<Record<Vote, { readonly label: string; readonly icon?: keyof typeof icons }>> = {
  [Vote.YES]: { label: $localize`:@@agenda_lib.detail.poll.vote.yes:Yes`, icon: 'kiv-check' },
  [Vote.MAYBE]: { label: $localize`:@@agenda_lib.detail.poll.vote.maybe:Maybe`, icon: 'kiv-mivora-question' },
  [Vote.NO]: { label: $localize`:@@agenda_lib.detail.poll.vote.no:No`, icon: 'kiv-close' },
  [Vote.NONE]: { label: $localize`:@@agenda_lib.detail.poll.vote.none:No vote yet` },
};
