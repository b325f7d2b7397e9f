import type { FastifyInstance } from 'fastify';
import { SECOND } from '../../../src/core/time/time-units';
import type { Backend } from '../../server/backend';
import { saveMeeting } from './meeting-access';
import { stateOf } from './meeting-state';
import { endPoll } from './polls';

/** Lets meetings begin and end, and polls too, while nobody calls. */
export function followMeetings(app: FastifyInstance, backend: Backend): void {
  const timer = setInterval(() => {
    for (const meeting of backend.world.meeting.values()) {
      const state = stateOf(meeting);
      if (state === meeting.eventState) continue;
      if (state === 'OVERDUE') endPoll({ backend }, meeting);
      else saveMeeting({ backend }, meeting, {});
    }
  }, SECOND);
  app.addHook('onClose', () => clearInterval(timer));
}
