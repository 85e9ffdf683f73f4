// The development service and the app together, rebuilt at each change.
import { spawn } from 'node:child_process';
import { demoPeople } from '../service/seed.ts';
import { startService } from '../service/server.ts';

const client = process.argv[2] ?? 'verdanil';
const app = '.angular/app';
const build = spawn('ng', ['build', '--configuration=development', '--watch', `--output-path=${app}`], {
  stdio: ['ignore', 'pipe', 'inherit'],
  shell: process.platform === 'win32',
});
build.on('exit', code => process.exit(code ?? 1));

const built = new Promise<void>(done => {
  build.stdout.on('data', (text: Buffer) => {
    process.stdout.write(text);
    if (text.includes('Output location')) done();
  });
});
await built;
const service = await startService({ port: Number(process.env['PORT'] ?? 4200), app, client, live: true });

console.log(`\nLotmira is open at ${service.url}\n`);
console.table(demoPeople.map(({ role, name, email, password }) => ({ role, name, email, password })));
