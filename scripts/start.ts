// `npm start`: builds the app, serves it together with the mock server, and rebuilds it after each change.
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { demoPeople } from '../mock-server/seed.ts';
import { startMockServer } from '../mock-server/server.ts';

const client = process.argv[2] ?? 'verdanil';
const output = '.angular/app';

console.log('Building the app...');
// Prints the build's errors and warnings, but not its list of files.
const build = spawn('ng', ['build', '--configuration=development', '--watch', `--output-path=${output}`], {
  stdio: ['ignore', 'pipe', 'inherit'],
  shell: process.platform === 'win32',
});
build.on('exit', code => process.exit(code ?? 1));
process.on('exit', () => build.kill());
process.on('SIGTERM', () => process.exit());

let isServed = false;
for await (const line of createInterface(build.stdout)) {
  if (!line.includes('Output location')) continue;
  if (isServed) console.log('Built again.');
  else await serve();
  isServed = true;
}

/** On port 4200, or the one that the variable PORT names. If it is taken, on any free port. */
async function serve() {
  const options = { app: `${output}/browser`, client, live: true };
  const port = Number(process.env['PORT'] ?? 4200);
  const server = await startMockServer({ ...options, port }).catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    return startMockServer(options);
  });
  console.log(`\nLotmira is open at ${server.url}\n`);
  console.table(demoPeople, ['role', 'name', 'email', 'password']);
}
