/*
 * Resolves short tokens, join codes and the names of deep links to hyperlinks, without a login.
 * All three end in `found`, which refuses when there is no link.
 */
import { hyperlinkApi } from '../../src/core/hyperlinks/hyperlink-calls.api';
import { deepLink, joinLink } from '../link-pages';
import { on, refuse } from '../protocol';

const found = (hyperlink: string | undefined) => (hyperlink ? { hyperlink } : refuse('NOT_FOUND'));

on(hyperlinkApi.unshorten, ['NONE'], ({ shortToken }, { backend }) => found(backend.links.unshorten(shortToken)));
on(hyperlinkApi.joinLink, ['NONE'], ({ code = '' }, { backend }) => found(joinLink(backend, code)));
on(hyperlinkApi.deepLink, ['NONE'], ({ name = '' }, { backend }) => found(deepLink(backend, name)));
