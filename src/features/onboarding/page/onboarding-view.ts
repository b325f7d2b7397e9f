import type { OnboardStep, StepEvent, StepView } from '../flow/onboard-step';

/** One step with its view, in a form that a template can tell apart by `kind`. */
export type CurrentStep = { [K in OnboardStep['kind']]: { readonly kind: K; readonly step: StepView<K> } }[OnboardStep['kind']];

export interface OnboardingView {
  /** What the user joins: the event, once it is known, or the branded edition, or Mivora itself. */
  readonly event?: {
    readonly name: string;
    readonly dates?: string;
    readonly logo?: string;
    readonly background?: string;
    readonly colors?: { readonly background: string; readonly text: string };
  };
  /** Whose answers these are. Missing for those who change their profile from inside the app. */
  readonly email?: string;
  /** The user can do without the event, and close its questions. */
  readonly isOptional?: boolean;
  /** Missing while the flow loads, and if it cannot start. */
  readonly current?: CurrentStep;
  /** Why the flow cannot start, or why somebody who is asked nothing cannot join. */
  readonly error?: string;
}

export type OnboardingEvent = StepEvent | { readonly type: 'TRY_AGAIN' | 'GO_HOME' | 'LOG_OUT' };
