/*
 * Checks the order of tasks, the permanent locks and the handling of failures by reading the
 * queue's history as lines such as `slow STARTED`.
 */
import { TestBed } from '@angular/core/testing';
import { log } from '@core/log/logger';
import { type StartupTask, StartupTaskQueueService, type StartupTaskResult } from './startup-task-queue.service';

describe('StartupTaskQueueService', () => {
  let queue: StartupTaskQueueService;
  // Conflicts with both locks, so it is skipped as soon as either is held.
  const task = (name: string, run: () => Promise<StartupTaskResult | void> = () => Promise.resolve()): StartupTask => ({
    name,
    conflicts: ['APP_LINK', 'INITIAL_ROUTE'],
    run,
  });
  const history = () => queue.currentHistory.map((it) => `${it.task.name} ${it.transition}`);

  beforeEach(() => {
    vi.spyOn(log, 'debug').mockReturnValue();
    queue = TestBed.inject(StartupTaskQueueService);
  });
  afterEach(() => vi.restoreAllMocks());

  it('runs one task after the other', async () => {
    // Takes longer than the task after it, which would finish first if the queue did not wait.
    const slow = task('slow', () => new Promise((resolve) => setTimeout(resolve, 10)));
    await Promise.all([queue.enqueue(slow), queue.enqueue(task('last'))]);
    expect(history()).toEqual(['slow STARTED', 'slow FINISHED', 'last STARTED', 'last FINISHED']);
  });

  it('leaves out the first screen once a link has been followed', async () => {
    const first = vi.fn();
    // Not awaited: the lock is set when this task ends, and the next one checks the locks only
    // after that.
    void queue.enqueue({ name: 'link', conflicts: ['APP_LINK'], run: () => Promise.resolve({ permaLock: ['INITIAL_ROUTE'] }) });
    await queue.enqueue(task('first', first));
    expect(first).not.toHaveBeenCalled();
    expect(history().at(-1)).toBe('first SKIPPED');
  });

  it('tells of a failure, and goes on', async () => {
    const error = new Error('no such place');
    await expect(queue.enqueue(task('lost', () => Promise.reject(error)))).rejects.toBe(error);
    await queue.enqueue(task('next'));
    // Entry 0 is `lost STARTED`, so the failure is entry 1.
    expect(queue.currentHistory[1]).toMatchObject({ transition: 'FAILED', error });
    expect(history().at(-1)).toBe('next FINISHED');
  });
});
