import { get, orgId, talk, wireFormat } from '../wire-format.testing';
import { EventLectureService } from './lecture.service';

wireFormat([
  ['/api/v1/event/read', () => get(EventLectureService).lectureSource(talk, true), { eventIdList: ['talk'], source: true }],
  ['/api/v1/org/lecture/add-csv', () => get(EventLectureService).addCsv(orgId, 'data:,'), { orgId, data: 'data:,' }],
]);
