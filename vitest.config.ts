import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['src/**/*.test.ts', 'mock-server/**/*.test.ts'],
    // Classes with Angular's decorators are compiled while the tests run.
    setupFiles: ['@angular/compiler'],
  },
});
