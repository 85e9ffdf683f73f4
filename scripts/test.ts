// Everything that must hold before a change lands. Ends with the sum of all tests.
import type { JSONReport } from '@playwright/test/reporter';
import { spawn } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { browser } from './chromium.ts';
import { secondTries } from './second-tries.ts';

/** Runs a command; its output shows whole, and only, when it fails. */
function step(name: string, command: string): Promise<boolean> {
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
  late?: string[];
}

function count(file: string, read: (report: never) => Counts): Counts {
  try {
    return read(JSON.parse(readFileSync(`test-results/${file}`, 'utf8')) as never);
  } catch {
    // No report: the runner itself broke.
    return { passed: 0, failed: 1 };
  }
}

rmSync('test-results', { recursive: true, force: true });
// Installed by now, a browser costs the tests no time.
browser();

const checks = Promise.all([
  step('types', 'tsc -p tsconfig.json && tsc -p tsconfig.node.json'),
  step('lint', 'eslint . --max-warnings 0'),
  step('format', 'prettier --check .'),
  step(
    'unit tests',
    'vitest run --reporter=default --reporter=json --outputFile.json=test-results/unit.json',
  ),
]);
const built = (await step('build', 'ng build')) && (await step('native shells', 'cap sync'));
const results = [...(await checks), built, built && (await step('app', 'playwright test'))];

const unit = count('unit.json', (report: { numPassedTests: number; numFailedTests: number }) => ({
  passed: report.numPassedTests,
  failed: report.numFailedTests,
}));
const app = count('app.json', ({ stats, suites }: JSONReport) => ({
  passed: stats.expected + stats.flaky,
  failed: stats.unexpected,
  late: secondTries(suites),
}));
for (const test of app.late ?? [])
  console.log(`\nPassed only at the second try, and wants mending: ${test}\n`);
const failed = unit.failed + app.failed;
process.exitCode = results.every(Boolean) && !failed ? 0 : 1;
console.log(`${unit.passed + app.passed} passed, ${failed} failed`);
