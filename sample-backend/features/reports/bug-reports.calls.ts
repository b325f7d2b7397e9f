/*
 * Keeps each bug report from a signed-in caller in world.bugReport under a new id.
 */
import { bugApi, type BugReportJson } from '../../../src/repositories/bug-report/bug.api';
import { newId } from '../../records/entities';
import { on } from '../../server/protocol';

/** Shown at /sample/. */
export interface BugReport extends BugReportJson {
  readonly id: string;
  readonly accountId: string;
}

on(bugApi.report, ['LOGIN'], (report, { account, world }) => {
  const id = newId();
  // id and accountId follow the spread, so values sent in the report cannot replace them.
  world.bugReport.set(id, { ...report, id, accountId: account.id });
  return {};
});
