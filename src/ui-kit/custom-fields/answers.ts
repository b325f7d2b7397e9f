/*
 * Turns stored answers into label and text pairs for display, in the order of the questions. Each
 * kind of question has its own wording, and a missing answer becomes an empty string.
 */
import { plainFileName } from '@core/files/file-name';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import type { CustomField } from '@repositories/organization/custom-field/custom-field';
import type { Fact } from '../layout/facts.component';

/** What somebody has answered to the organisers' own questions, in words; empty where there is no answer. */
export function answersTo(questions: readonly CustomField[], answers: CustomDataCollection): readonly Fact[] {
  return questions.map((question) => ({ label: question.label, text: answerTo(question, answers) }));
}

function answerTo(question: CustomField, answers: CustomDataCollection): string {
  const { value, filename } = answers.forField(question) ?? {};
  switch (question.kind) {
    case 'checkbox':
      // Keeps a checkbox that was never answered apart from one answered with false, which reads
      // No.
      if (value === undefined) return '';
      return value ? $localize`:@@common_lib.dialog_actions.yes:Yes` : $localize`:@@common_lib.dialog_actions.no:No`;
    case 'select':
      return question.getOption(String(value)) ?? '';
    case 'file':
      return plainFileName(filename);
    default:
      // Just null and undefined become empty, so an answer of 0 is shown as 0.
      return String(value ?? '');
  }
}
