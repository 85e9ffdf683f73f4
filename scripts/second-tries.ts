import type { JSONReportSuite } from '@playwright/test/reporter';

/** Names the tests that passed only at their second try, each with what went wrong at the first. */
export function secondTries(suites: readonly JSONReportSuite[] = []): string[] {
  return suites.flatMap(suite => [
    ...suite.specs.flatMap(({ file, line, title, tests }) =>
      tests
        .filter(({ status }) => status === 'flaky')
        .map(({ results }) => `${file}:${line} ${title}\n${results[0]?.error?.message ?? ''}`),
    ),
    ...secondTries(suite.suites),
  ]);
}
