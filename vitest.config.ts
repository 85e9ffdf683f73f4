import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['src/**/*.test.ts', 'mock-server/**/*.test.ts'],
    // Compiles classes with Angular's decorators while the tests run.
    setupFiles: ['@angular/compiler'],
    // The five seconds by default are too short for laying out a PDF on a busy machine.
    testTimeout: 30_000,
  },
});
