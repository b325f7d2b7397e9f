/*
 * Finds the heading of a question: a form of the event brings its own title, and a built-in
 * question looks its kind up in a table of localized texts.
 */
import type { OnboardStep } from './onboard-step';

const titles: Partial<Record<OnboardStep['kind'], string>> = {
  NAME: $localize`:@@onboard_lib.step_name.title:What is your name?`,
  BIO: $localize`:@@onboard_lib.step_speaker_bio.title:Introduce yourself to your audience`,
  VENDOR_STAFF: $localize`:@@onboard_lib.step_vendor_staff.title:Do you work for an exhibitor?`,
  WORK: $localize`:@@onboard_lib.step_work.title:What do you do?`,
  SPEAKER: $localize`:@@onboard_lib.step_speaker.title:Are you this speaker?`,
  PHOTO: $localize`:@@onboard_lib.step_photo.title:Add a photo of yourself`,
};

/** The heading of a question that somebody can come back to. */
export function titleOf(step: OnboardStep): string {
  // A kind without an entry, such as VIDEO, gets an empty heading.
  return 'form' in step ? step.form.title : (titles[step.kind] ?? '');
}
