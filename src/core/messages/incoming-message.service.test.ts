/*
 * Drives handleReply() with hand-made messages and records in seen what the registered handlers
 * receive. A stubbed ErrorHandler collects what they throw. Handlers are registered before the
 * reply is delivered, because a message is passed on at once and not kept for later ones.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ChannelMessageJson } from '../requests/call';
import { IncomingMessageService } from './incoming-message.service';
import { MessageType } from './message-type.api';

describe('IncomingMessageService', () => {
  const handleError = vi.fn();
  let messages: IncomingMessageService;
  let seen: string[];

  const see = ({ orgId }: { orgId: string }): void => void seen.push(orgId);
  const change = (orgId: string): ChannelMessageJson => ({ type: 'ORG_CHANGE', data: { orgId } });

  beforeEach(() => {
    seen = [];
    handleError.mockReset();
    // The service injects its ErrorHandler when it is created, so the stub must be provided before
    // the inject below.
    TestBed.configureTestingModule({
      providers: [{ provide: ErrorHandler, useValue: { handleError } }],
    });
    messages = TestBed.inject(IncomingMessageService);
  });

  it('delivers each message to everybody who needs its type, in order', () => {
    messages.on(MessageType.ORG_CHANGE, see);
    messages.on(MessageType.ORG_CHANGE, ({ orgId }: { orgId: string }) => see({ orgId: `${orgId} again` }));
    // The outer loop runs over messages and the inner one over handlers, hence both entries for
    // 'a' come before those for 'b'. PING has no handler here and leaves no trace in seen.
    messages.handleReply([change('a'), { type: 'PING', data: {} }, change('b')]);
    messages.handleReply(undefined);
    expect(seen).toEqual(['a', 'a again', 'b', 'b again']);
  });

  it('reads a type with its prefix too, and skips one that it does not know', () => {
    messages.on(MessageType.ORG_CHANGE, see);
    // The cast gets an unknown type past the compiler, as a newer backend could send one at run
    // time.
    messages.handleReply([
      { type: 'NEWER_KIND' as 'PING', data: {} },
      { ...change('a'), type: 'MessageType.ORG_CHANGE' },
    ]);
    expect(seen).toEqual(['a']);
  });

  it('reports a handler that fails, and goes on', () => {
    const error = new Error('broken');
    // Registered first on purpose: see gets its messages only if the error is caught for each
    // handler, not around the whole loop. Two messages make two reports.
    messages.on(MessageType.ORG_CHANGE, () => {
      throw error;
    });
    messages.on(MessageType.ORG_CHANGE, see);
    messages.handleReply([change('a'), change('b')]);
    expect(seen).toEqual(['a', 'b']);
    expect(handleError.mock.calls).toEqual([[error], [error]]);
  });
});
