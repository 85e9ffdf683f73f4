import { watch } from 'node:fs';
import { mkdir, readFile } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.map': 'application/json',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.wasm': 'application/wasm',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
};

const livePath = '/live-reload';
// Files of their own: the app's page runs no script that stands in it.
const liveFile = `${livePath}.js`;
const liveScript = `new EventSource('${livePath}').onmessage = () => location.reload();`;
const notBuiltYet = '<!doctype html><title>Lotmira</title><p>The app is being built.</p>';

interface AppOptions {
  folder: string;
  client: string;
  live: boolean;
}

/** Serves the built app: any address that is no file of it is one of its pages. */
export async function createAppServer({ folder, client, live }: AppOptions) {
  const root = resolve(folder);
  const windows = new Set<ServerResponse>();
  const stopWatching = live
    ? await watchFolder(root, () => windows.forEach(one => one.write('data: built\n\n')))
    : undefined;

  async function page(origin: string): Promise<string> {
    const html = await readFile(join(root, 'index.html'), 'utf8').catch(() => notBuiltYet);
    // Its own host name, because the app opens no link to itself.
    const site = origin.replace('//localhost', '//www.localhost');
    const build = {
      client,
      apiUrl: origin,
      socketUrl: origin.replace(/^http/, 'ws'),
      cepUrl: origin,
      qrCodeUrl: new URL(origin).host,
      websiteUrl: site,
      useTermsUrl: `${site}/termos`,
      privacyPolicyUrl: `${site}/privacidade`,
      appDownloadUrl: `${site}/baixar`,
      supportEmail: 'suporte@lotmira.test',
    };
    const stamp = JSON.stringify(build).replaceAll('<', '\\u003c');
    const [, builtFor = ''] = /"client": "(\w+)"/.exec(html) ?? [];
    const stamped = html
      .replaceAll(`img/${builtFor}/`, `img/${client}/`)
      .replace(
        /(<script id="build" type="application\/json">)[^]*?(<\/script>)/,
        (_, open: string, close: string) => open + stamp + close,
      );
    return live ? `${stamped}<script src="${liveFile}"></script>` : stamped;
  }

  async function serve(path: string, origin: string, response: ServerResponse) {
    if (live && path === livePath) {
      response
        .writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' })
        .write('\n');
      windows.add(response);
      response.on('close', () => windows.delete(response));
      return;
    }
    if (live && path === liveFile) {
      return void response.writeHead(200, { 'Content-Type': types['.js'] }).end(liveScript);
    }
    const file = resolve(join(root, path));
    const extension = extname(path);
    const content =
      extension && path !== '/index.html' && file.startsWith(root + sep)
        ? await readFile(file).catch(() => undefined)
        : undefined;
    if (content) {
      const type = types[extension.toLowerCase()] ?? 'application/octet-stream';
      response.writeHead(200, { 'Content-Type': type, 'Cache-Control': 'no-cache' }).end(content);
    } else if (extension && path !== '/index.html') {
      response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Not found');
    } else {
      const headers = { 'Content-Type': types['.html'], 'Cache-Control': 'no-store' };
      response.writeHead(200, headers).end(await page(origin));
    }
  }

  return { serve, stop: () => stopWatching?.() };
}

/** A build writes many files: tells once, when they have come to rest. */
async function watchFolder(folder: string, changed: () => void) {
  await mkdir(folder, { recursive: true });
  let timer: NodeJS.Timeout | undefined;
  const watcher = watch(folder, () => {
    clearTimeout(timer);
    timer = setTimeout(changed, 300);
  });
  return () => {
    clearTimeout(timer);
    watcher.close();
  };
}
