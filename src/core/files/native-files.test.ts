/*
 * Checks, in a fake phone shell, that temporary files get a random part in their names and stay in
 * their folder.
 */
import type { DevicePlatform } from '../phone-shell/phone-shell';
import { inFakePhoneShell } from '../phone-shell/phone-shell.testing';
import { NativeTempFileService } from './native-temp-file.service';

describe('the files of the device', () => {
  function setUp(platform?: DevicePlatform) {
    const { service, files: plugin } = inFakePhoneShell(NativeTempFileService, platform);
    return { temp: service, plugin };
  }

  it('writes a temporary file', async () => {
    const { temp, plugin } = setUp();
    const { nativeURL } = await temp.writeTemp('agenda.ics', 'BEGIN');
    // Five random base-36 digits come before the extension, so files of the same name rarely
    // collide.
    expect(nativeURL).toMatch(/^file:\/\/\/temporary\/agenda-\w{5}\.ics$/);
    expect(plugin.requestFileSystem).toHaveBeenCalledWith('temporary', 5_242_880);
    expect([...plugin.contents.keys()]).toEqual([nativeURL]);
  });

  // Only what follows the last slash or backslash is kept, so all three names shrink to "main.js"
  // before the random part is added.
  it.each(['../../app/www/main.js', '..\\..\\main.js', '/app/www/main.js'])('keeps %s in the temporary folder', async (name) => {
    expect((await setUp().temp.tempFile(name)).nativeURL).toMatch(/^file:\/\/\/temporary\/main-\w{5}\.js$/);
  });
});
