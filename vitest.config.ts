import { defineConfig } from 'vitest/config';

// Unit tests reach the airline's services over real HTTP; the set-up starts them once for all files.
export default defineConfig({ test: { globalSetup: ['sandbox/for-tests.ts'] } });
