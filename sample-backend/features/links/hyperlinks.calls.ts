import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { deepLink, helpLink, joinLink } from './link-pages';
import { on, refuse } from '../../server/protocol';

const found = (hyperlink: string | undefined) => (hyperlink ? { hyperlink } : refuse('NOT_FOUND'));

on(hyperlinkApi.unshorten, ['NONE'], ({ shortToken }, { backend }) => found(backend.links.unshorten(shortToken)));
on(hyperlinkApi.ofAddress, ['NONE'], ({ name = '' }, { backend }) => found(deepLink(backend, name)));
on({ ...hyperlinkApi.ofAddress, url: '/go/help/:name/admin/:target' }, ['NONE'], (request, { backend }) =>
  found(helpLink(backend, request)),
);
on({ ...hyperlinkApi.ofAddress, url: '/join/:name' }, ['NONE'], ({ name = '' }, { backend }) => found(joinLink(backend, name)));
