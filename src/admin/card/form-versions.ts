import { computed, effect, linkedSignal, type Signal, signal, untracked } from '@angular/core';
import type { RecordForm, Version } from '@core/forms/record-form';

/** Who has proposed changes of a record, and when. */
export interface Proposal {
  readonly editor?: string;
  readonly time: Date;
}

/**
 * Which version of its record a long form shows: the official one, or what somebody has proposed and nobody has decided on. Needs an injection
 * context.
 */
export class FormVersions {
  readonly showsProposal = signal(true);
  /** While the user edits it, it stays, even if somebody else decides on it. */
  readonly proposal;
  readonly shown = computed((): Version => (this.proposal() && this.showsProposal() ? 'SUBMITTED' : 'OFFICIAL'));

  constructor(
    private readonly form: Pick<RecordForm<unknown, unknown>, 'choose' | 'isTypedIn'>,
    pending: Signal<Proposal | undefined>,
  ) {
    this.proposal = linkedSignal<Proposal | undefined, Proposal | undefined>({
      source: pending,
      computation: (now, before) => now ?? (form.isTypedIn('SUBMITTED') ? before?.value : undefined),
    });
    effect(() => {
      const version = this.shown();
      untracked(() => form.choose(version));
    });
  }

  /** At once: what is typed next belongs to the version that was chosen. */
  show(isProposal: boolean): void {
    this.showsProposal.set(isProposal);
    this.form.choose(this.shown());
  }
}

interface ApprovedForm extends Pick<RecordForm<unknown, unknown>, 'lostByApproval'> {
  readonly fields: Readonly<Record<string, { readonly label: string; readonly heading?: string }>>;
}

/** What the organiser reads before the official version loses something to the proposal that shows; empty if it loses nothing. */
export function lossByApproval({ fields, lostByApproval: lost }: ApprovedForm): string {
  let heading = '';
  const labels = Object.entries(fields).flatMap(([name, field]) => {
    heading = field.heading ?? heading;
    return lost.includes(name) ? field.label || heading : [];
  });
  const names = [...new Set(labels)].join(', ');
  return names
    ? $localize`:@@org_admin.version.loss:The official version has something that this proposal lacks: ${names}:fields:. Approving the proposal removes it. To compare them first, cancel and choose “Official version”.`
    : '';
}
