/*
 * Checks which texts become an address and which are refused. An accepted link comes back as typed
 * apart from the trimming and what is put in front, so "tel:" keeps its spaces and no slash is
 * added at the end.
 */
import { frameAddress, linkAddress } from './safe-address';

describe('the address of a link', () => {
  it.each([
    ['www.harbour.example/visit?from=https://mivora.test', 'https://www.harbour.example/visit?from=https://mivora.test'],
    [' http://harbour.example ', 'http://harbour.example'],
    ['mailto:anna@harbour.example', 'mailto:anna@harbour.example'],
    ['tel:+49 40 1234', 'tel:+49 40 1234'],
    ['maps:?q=Quay%203', 'maps:?q=Quay%203'],
    ['/go/help/42/admin/ORG_NAME', 'https://mivora.test/go/help/42/admin/ORG_NAME'],
    ['/sample/terms', 'https://mivora.test/sample/terms'],
  ])('completes %j', (link, address) => {
    expect(linkAddress(link, 'https://mivora.test')).toBe(address);
  });

  it.each([
    'javascript:alert(1)',
    'JavaScript://%0aalert(1)',
    'javascript:alert("://")',
    'data:text/html,<script>alert(1)</script>',
    'data://text/html,<script>alert(1)</script>',
    'file:///etc/hosts',
    '',
  ])('refuses %j', (link) => {
    expect(linkAddress(link)).toBeUndefined();
    expect(frameAddress(link)).toBeUndefined();
  });

  it('allows only web pages in frames', () => {
    expect(frameAddress('video.example/embed/7')).toBe('https://video.example/embed/7');
    expect(frameAddress('mailto:anna@harbour.example')).toBeUndefined();
  });
});
