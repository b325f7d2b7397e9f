import { TestBed } from '@angular/core/testing';
import { DevicePlatform } from '../phone-shell/phone-shell';
import { bytesOf, inFakePhoneShell } from '../phone-shell/phone-shell.testing';
import { NativeFileService } from './native-file.service';
import { NativeTempFileService } from './native-temp-file.service';

describe('the files of the device', () => {
  function setUp(platform?: DevicePlatform) {
    const { service, files: plugin } = inFakePhoneShell(NativeTempFileService, platform);
    return { temp: service, files: TestBed.inject(NativeFileService), plugin };
  }

  it('writes a temporary file, copies it, and reads the copy by its path', async () => {
    const { files, temp, plugin } = setUp();
    const written = await temp.writeTemp('agenda.ics', 'BEGIN');
    const copy = await temp.tempCopy(written);
    expect(written.nativeURL).toMatch(/^file:\/\/\/temporary\/agenda-\w{5}\.ics$/);
    expect(plugin.contents.size).toBe(2);
    expect(plugin.requestFileSystem).toHaveBeenCalledWith('temporary', 5_242_880);

    const { blob, ...file } = await files.getMediaFile(`/temporary/${copy.name}`);
    expect(file).toMatchObject({ name: copy.name, nativeURL: copy.nativeURL, type: 'text/calendar', size: 5 });
    expect([blob.type, new TextDecoder().decode(await bytesOf(blob))]).toEqual(['text/calendar', 'BEGIN']);
  });

  it.each(['../../app/www/main.js', '..\\..\\main.js', '/app/www/main.js'])('keeps %s in the temporary folder', async (name) => {
    expect((await setUp().temp.tempFile(name)).nativeURL).toMatch(/^file:\/\/\/temporary\/main-\w{5}\.js$/);
  });

  it('fails for what is no file, and for a folder that the device does not have', async () => {
    const { files } = setUp('ios');
    await expect(files.getMediaFile('file:///cache/')).rejects.toThrow('expected file');
    await expect(files.getMediaFile('/cache/gone.png')).rejects.toThrow('no such file');
    await expect(files.externalRootDirectory()).rejects.toThrow('this device has no externalRootDirectory');
    expect((await files.applicationDirectory()).nativeURL).toBe('file:///app/');
  });
});
