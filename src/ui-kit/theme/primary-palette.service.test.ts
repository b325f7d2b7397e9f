import { TestBed } from '@angular/core/testing';
import { PrimaryPaletteService } from './primary-palette.service';

it('refuses what is no hex colour', async () => {
  const palette = TestBed.inject(PrimaryPaletteService);
  await expect(palette.overridePrimaryColorPaletteWith('red')).rejects.toThrow('Not a hex colour: "red"');
});
