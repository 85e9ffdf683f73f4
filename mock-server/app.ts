import { watch } from 'node:fs';
import { mkdir, readFile } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';

const contentTypes: Record<string, string> = {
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

const liveReloadPath = '/live-reload';
// The script is a file because the app's content security policy forbids inline scripts.
const liveReloadFile = `${liveReloadPath}.js`;
const liveReloadScript = `new EventSource('${liveReloadPath}').onmessage = () => location.reload();`;
const notBuiltYet = '<!doctype html><title>Lotmira</title><p>The app is being built.</p>';

interface AppOptions {
  folder: string;
  client: string;
  /** Reload the open browser windows after each build. */
  live: boolean;
}

/** Serves the built app. A path without a file extension is one of the app's pages, and gets its index.html. */
export async function createAppServer({ folder, client, live }: AppOptions) {
  const root = resolve(folder);
  const openWindows = new Set<ServerResponse>();
  const stopWatching = live
    ? await watchFolder(root, () => openWindows.forEach(response => response.write('data: built\n\n')))
    : undefined;

  /** The app's index.html, with the settings and pictures of the client. */
  async function indexPage(origin: string): Promise<string> {
    const html = await readFile(join(root, 'index.html'), 'utf8').catch(() => notBuiltYet);
    // The website has another host name than the app, because the app opens no link to its own host.
    const site = origin.replace('//localhost', '//www.localhost');
    const settings = {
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
    const settingsJson = JSON.stringify(settings).replaceAll('<', '\\u003c');
    const [, builtFor = ''] = /"client": "(\w+)"/.exec(html) ?? [];
    const page = html
      .replaceAll(`img/${builtFor}/`, `img/${client}/`)
      .replace(
        /(<script id="build" type="application\/json">)[^]*?(<\/script>)/,
        (_, openingTag: string, closingTag: string) => openingTag + settingsJson + closingTag,
      );
    return live ? `${page}<script src="${liveReloadFile}"></script>` : page;
  }

  async function serve(path: string, origin: string, response: ServerResponse) {
    if (live && path === liveReloadPath) {
      response
        .writeHead(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' })
        .write('\n');
      openWindows.add(response);
      response.on('close', () => openWindows.delete(response));
      return;
    }
    if (live && path === liveReloadFile) {
      return void response.writeHead(200, { 'Content-Type': contentTypes['.js'] }).end(liveReloadScript);
    }
    const extension = extname(path);
    if (!extension || path === '/index.html') {
      const headers = { 'Content-Type': contentTypes['.html'], 'Cache-Control': 'no-store' };
      return void response.writeHead(200, headers).end(await indexPage(origin));
    }
    const file = resolve(join(root, path));
    const isInFolder = file.startsWith(root + sep);
    const content = isInFolder ? await readFile(file).catch(() => undefined) : undefined;
    if (!content) return void response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Not found');
    const type = contentTypes[extension.toLowerCase()] ?? 'application/octet-stream';
    response.writeHead(200, { 'Content-Type': type, 'Cache-Control': 'no-cache' }).end(content);
  }

  return { serve, stop: () => stopWatching?.() };
}

/** A build writes many files: `onChange` is called once, when none has been written for a moment. */
async function watchFolder(folder: string, onChange: () => void) {
  await mkdir(folder, { recursive: true });
  let timer: NodeJS.Timeout | undefined;
  const watcher = watch(folder, () => {
    clearTimeout(timer);
    timer = setTimeout(onChange, 300);
  });
  return () => {
    clearTimeout(timer);
    watcher.close();
  };
}
