/*
 * Registers the room API with the entity handling, which gets `room` by destructuring.
 */
import { roomApi } from '../../src/repositories/room/room.api';
import { onEntity } from '../entities';

onEntity(roomApi, ({ room }) => room);
