import { setTimeout as wait } from 'node:timers/promises';
import { SECOND } from '../../../src/core/time/time-units';
import type { InviteTaskJson } from '../../../src/repositories/invite/invite.api';
import { newId } from '../../records/entities';
import type { Caller } from '../../server/protocol';
import type { InviteTask } from './invitations.data';

/** Each task is done in so many parts, with a pause before each. */
const PARTS = 3;
const PAUSE = SECOND;

/** Adds a task to the queue of an event, which carries out one after the other. `carryOut` gets each of the items. */
export function enqueue<T>(
  caller: Caller,
  orgId: string,
  operation: InviteTask['operation'],
  items: readonly T[],
  carryOut: (item: T) => void,
): InviteTaskJson {
  const { inviteQueue } = caller.world;
  const size = Math.ceil(items.length / PARTS);
  const parts = Array.from({ length: size && Math.ceil(items.length / size) }, (_, i) => items.slice(i * size, (i + 1) * size));
  const task = { taskId: newId(), operation, parts: parts.map((part) => () => part.forEach(carryOut)) };
  const { tasks = [] } = inviteQueue.get(orgId) ?? {};
  inviteQueue.set(orgId, { id: orgId, tasks: [...tasks, task] });
  if (!tasks.length) void work(caller, orgId);
  return { taskId: task.taskId };
}

async function work({ backend, world }: Caller, orgId: string): Promise<void> {
  for (;;) {
    const { tasks: [task] = [], ...queue } = world.inviteQueue.get(orgId)!;
    if (!task) return;
    for (const carryOut of task.parts) {
      await wait(PAUSE, undefined, { ref: false });
      if (backend.world !== world) return; // it was reset
      carryOut();
    }
    world.inviteQueue.set(orgId, { ...queue, tasks: world.inviteQueue.get(orgId)!.tasks.slice(1) });
  }
}
