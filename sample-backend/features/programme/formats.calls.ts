import { formatApi } from '../../../src/repositories/format/format.api';
import { onEntity } from '../../records/entities';

onEntity(formatApi, ({ format }) => format);
