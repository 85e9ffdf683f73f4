import type { JSONReportSuite } from '@playwright/test/reporter';

/** Lists the tests that passed only at their second try, each with the error of the first. */
export function secondTries(suites: readonly JSONReportSuite[] = []): string[] {
  return suites.flatMap(({ specs, suites: innerSuites }) => {
    const found = specs.flatMap(({ file, line, title, tests }) =>
      tests
        .filter(({ status }) => status === 'flaky')
        .map(({ results }) => `${file}:${line} ${title}\n${results[0]?.error?.message ?? ''}`),
    );
    return [...found, ...secondTries(innerSuites)];
  });
}
