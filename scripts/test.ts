// `npm test`: runs all checks and tests, and prints how many tests passed and failed.
import type { JSONReport } from '@playwright/test/reporter';
import { spawn } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { browser } from './chromium.ts';
import { secondTries } from './second-tries.ts';

/** Runs a command, and prints its output only if it fails. Resolves to whether it succeeded. */
function runStep(name: string, command: string): Promise<boolean> {
  const started = Date.now();
  const { promise, resolve } = Promise.withResolvers<boolean>();
  const child = spawn(command, { shell: true, env: { ...process.env, CI: 'true' } });
  const output: Buffer[] = [];
  child.stdout.on('data', part => output.push(part));
  child.stderr.on('data', part => output.push(part));
  child.on('close', code => {
    const seconds = ((Date.now() - started) / 1000).toFixed(0);
    if (code) process.stdout.write(Buffer.concat(output));
    console.log(`${code ? 'FAILED' : 'ok    '} ${name} (${seconds} s)`);
    resolve(code === 0);
  });
  return promise;
}

interface Counts {
  passed: number;
  failed: number;
  /** The tests that passed only at their second try. */
  secondTries?: string[];
}

/** Reads the report that a test runner has written as JSON. */
function readReport(file: string, countsOf: (report: never) => Counts): Counts {
  try {
    return countsOf(JSON.parse(readFileSync(`test-results/${file}`, 'utf8')) as never);
  } catch {
    // Without a report, the test runner itself has failed.
    return { passed: 0, failed: 1 };
  }
}

rmSync('test-results', { recursive: true, force: true });
// Installs a browser if there is none: that must not count as the tests' time.
browser();

const checks = Promise.all([
  runStep('types', 'tsc -p tsconfig.json && tsc -p tsconfig.node.json'),
  runStep('lint', 'eslint . --max-warnings 0'),
  runStep('format', 'prettier --check .'),
  runStep(
    'unit tests',
    'vitest run --reporter=default --reporter=json --outputFile.json=test-results/unit.json',
  ),
]);
const built = (await runStep('build', 'ng build')) && (await runStep('native shells', 'cap sync'));
const results = [...(await checks), built, built && (await runStep('app', 'playwright test'))];

const unit = readReport('unit.json', (report: { numPassedTests: number; numFailedTests: number }) => ({
  passed: report.numPassedTests,
  failed: report.numFailedTests,
}));
const app = readReport('app.json', ({ stats, suites }: JSONReport) => ({
  passed: stats.expected + stats.flaky,
  failed: stats.unexpected,
  secondTries: secondTries(suites),
}));
for (const test of app.secondTries ?? []) {
  console.log(`\nPassed only at the second try, and needs to be fixed: ${test}\n`);
}
const failed = unit.failed + app.failed;
process.exitCode = results.every(Boolean) && !failed ? 0 : 1;
console.log(`${unit.passed + app.passed} passed, ${failed} failed`);
