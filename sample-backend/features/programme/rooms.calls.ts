import { roomApi } from '../../../src/repositories/room/room.api';
import { onEntity } from '../../records/entities';

onEntity(roomApi, ({ room }) => room);
