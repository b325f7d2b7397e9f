import { defineConfig } from 'vitest/config';

// Each file of unit tests gets a page, timers and modules of its own. Angular's default lets those of a worker share them.
export default defineConfig({ test: { isolate: true } });
