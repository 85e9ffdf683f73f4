// The development service and the app together, rebuilt at each change.
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { demoPeople } from '../mock-server/seed.ts';
import { startMockServer } from '../mock-server/server.ts';

const client = process.argv[2] ?? 'verdanil';
const output = '.angular/app';

console.log('Building the app...');
// Its errors and warnings show; its table of files does not.
const build = spawn('ng', ['build', '--configuration=development', '--watch', `--output-path=${output}`], {
  stdio: ['ignore', 'pipe', 'inherit'],
  shell: process.platform === 'win32',
});
build.on('exit', code => process.exit(code ?? 1));
process.on('exit', () => build.kill());
process.on('SIGTERM', () => process.exit());

let opened = false;
for await (const line of createInterface(build.stdout)) {
  if (!line.includes('Output location')) continue;
  if (opened) console.log('Built anew.');
  else await open();
  opened = true;
}

async function open() {
  const options = { app: `${output}/browser`, client, live: true };
  const port = Number(process.env['PORT'] ?? 4200);
  const server = await startMockServer({ ...options, port }).catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    return startMockServer(options);
  });
  console.log(`\nLotmira is open at ${server.url}\n`);
  console.table(demoPeople, ['role', 'name', 'email', 'password']);
}
