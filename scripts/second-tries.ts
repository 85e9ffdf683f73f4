import type { JSONReportSuite } from '@playwright/test/reporter';

/**
 * Lists the tests that passed only at their second try, each with all errors of the first: that of a timeout doesn't say
 * where the test stood still, but the one after it does.
 */
export function secondTries(suites: readonly JSONReportSuite[] = []): string[] {
  return suites.flatMap(({ specs, suites: innerSuites }) => {
    const found = specs.flatMap(({ file, line, title, tests }) =>
      tests
        .filter(({ status }) => status === 'flaky')
        .map(({ results }) =>
          [`${file}:${line} ${title}`, ...results[0]!.errors.map(({ message }) => message)].join('\n'),
        ),
    );
    return [...found, ...secondTries(innerSuites)];
  });
}
