/*
 * Runs one HTTP server that answers API calls from a store in memory and also serves cameras,
 * uploaded files and, if asked, a built app. `answer` sorts each request by its path; API requests
 * go on to `answerApi`, which logs them, applies a planned fault or runs the route's handler, and
 * replies in JSON. What either of them throws ends in `sendError`. Store, log and faults are made
 * anew by each call of `startMockServer`, so servers can run side by side, and tests get the same
 * live objects that the requests use.
 */
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { createAppServer } from './app.ts';
import { attachCameras } from './cameras/cameras.ts';
import { attachChatSocket } from './chat-socket.ts';
import { createFaults, type Fault, sendFault, sendJson } from './faults.ts';
import { badRequest, decode, HttpError, notFound } from './http-error.ts';
import { type JsonObject, readQuery } from './query.ts';
import type { Call } from './router.ts';
import { findRoute } from './routes.ts';
import { seed } from './seed.ts';
import { createStore } from './store.ts';

/**
 * `client` and `live` matter only together with `app`.
 */
export interface MockServerOptions {
  /** Any free port by default. */
  port?: number;
  /** The folder of a built app to serve beside the API. */
  app?: string;
  /** The client whose name, brand and settings the served app gets. */
  client?: string;
  /** Reload the app in open browser windows after each build. */
  live?: boolean;
}

/**
 * Logged before faults and routes, so a refused or unknown request is listed too; one whose body
 * is too large or broken JSON is not.
 */
export interface ReceivedRequest {
  method: string;
  /** Below the API base: 'users/me'. */
  path: string;
  version: number;
  query: JsonObject;
  search: string;
  headers: IncomingMessage['headers'];
  /**
   * Undefined if the body is empty or its type is not JSON.
   */
  body: unknown;
}

export type MockServer = Awaited<ReturnType<typeof startMockServer>>;

const largestBody = 100_000_000;

/** Starts a mock server with demo data of its own. What is returned lets tests change the data and see the requests. */
export async function startMockServer({
  port = 0,
  app,
  client = 'verdanil',
  live = false,
}: MockServerOptions = {}) {
  const store = createStore();
  seed(store);
  const requests: ReceivedRequest[] = [];
  const faults = createFaults();
  const appServer = app === undefined ? undefined : await createAppServer({ folder: app, client, live });

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const origin = `http://${request.headers.host ?? 'localhost'}`;
    const address = URL.parse(request.url ?? '/', origin);
    if (!address) throw badRequest('the address cannot be read');
    const { pathname, search } = address;

    // '/api/v1/users/me/' gives version '1' and path 'users/me'; '/ws/01310100/json/' gives no
    // version and the path 'ws/01310100/json'.
    const [, version, path] = /^\/(?:api\/v(\d)\/)?(.*?)\/?$/.exec(pathname) ?? [];
    const isApi = version !== undefined || pathname.startsWith('/ws/');
    const isCamera = pathname.startsWith('/cameras/');
    const media = store.media.get(pathname);
    if (isApi || isCamera || media) allowOtherOrigins(request, response);
    // Answered here, a preflight neither uses up a planned fault nor appears in `requests`.
    if (request.method === 'OPTIONS') return void response.writeHead(204).end();

    if (isApi) {
      return answerApi(request, response, {
        origin,
        search,
        version: Number(version ?? 0),
        path: path ?? '',
      });
    }
    // `cameras` is assigned further down, but before the server listens, so it is set by the time
    // a request arrives.
    if (isCamera) return cameras.answer(request, response);
    if (media) {
      response.setHeader('Content-Type', media.type);
      // An uploaded page would share its origin with the app; this keeps its scripts from running.
      response.setHeader('Content-Security-Policy', "script-src 'none'");
      return void response.end(media.content);
    }
    if (!appServer) throw notFound('page');
    return appServer.serve(decode(pathname), origin, response);
  }

  async function answerApi(
    request: IncomingMessage,
    response: ServerResponse,
    { origin, search, version, path }: { origin: string; search: string; version: number; path: string },
  ) {
    const method = request.method ?? 'GET';
    const contentType = request.headers['content-type'] ?? '';
    const raw = { body: await readBody(request), contentType };
    const body = contentType.includes('json') ? readJson(raw.body) : undefined;
    const query = readQuery(search);
    requests.push({ method, path, version, query, search, headers: request.headers, body });

    // Faults see the path without its version, and each request asks only once, since asking may
    // use up a planned failure.
    const fault = faults.next(method, path);
    if (fault && fault.how !== 'late') return sendFault(fault, response);

    // Versions 0 and 1 use the bare path; version 2 of 'users' is looked up as 'v2/users'.
    const { handle, params } = findRoute(method, version > 1 ? `v${version}/${path}` : path);
    const authorization = request.headers.authorization;
    const call: Call = { store, me: undefined, origin, authorization, params, query, body, raw };
    const reply = (await handle(call)) ?? {};
    // The handler has already run, so a late fault delays the reply but not the change to the
    // data. `ref: false` lets the process end during the wait.
    if (fault) await wait(fault.after ?? 1000, undefined, { ref: false });
    if (call.total !== undefined) response.setHeader('count', String(call.total));
    sendJson(response, 200, JSON.stringify(reply));
  }

  // `answer` is asynchronous: without this `catch`, a thrown error would be an unhandled rejection
  // and end the process.
  const server = createServer((request, response) => {
    answer(request, response).catch((error: unknown) => sendError(response, error));
  });
  const chat = attachChatSocket(server, store);
  const cameras = attachCameras(server);
  server.listen(port, '127.0.0.1');
  // Rejects if the port is taken, because `once` also listens for 'error'.
  await once(server, 'listening');

  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    data: store.data,
    add: store.add,
    mails: store.mails,
    cameras: cameras.state,
    requests,
    chat,
    /** Makes the next matching request fail, or several of them. */
    fail: (fault: Fault) => faults.plan(fault),
    async close() {
      appServer?.stop();
      chat.close();
      cameras.close();
      server.close();
      // `close` alone would wait for open event streams and unanswered requests.
      server.closeAllConnections();
      await once(server, 'close');
    },
  };
}

/** The app may be served from another address, such as a development server's or a phone's. */
function allowOtherOrigins({ headers }: IncomingMessage, response: ServerResponse) {
  if (!headers.origin) return;
  // Browsers refuse `*` together with credentials, so the origin is echoed.
  response.setHeader('Access-Control-Allow-Origin', headers.origin);
  response.setHeader('Vary', 'Origin');
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
  response.setHeader(
    'Access-Control-Allow-Headers',
    'Authorization, Content-Type, Cache-Control, Pragma, Expires',
  );
  response.setHeader('Access-Control-Expose-Headers', 'count');
}

async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > largestBody) throw new HttpError(413, 'TOO_LARGE: body too large');
    chunks.push(chunk);
  }
  // Joined before it is decoded, as a character may be split between two chunks.
  return Buffer.concat(chunks);
}

function readJson(body: Buffer): unknown {
  if (!body.length) return undefined;
  try {
    return JSON.parse(body.toString());
  } catch {
    throw badRequest('the body is no JSON');
  }
}

/** Any error but an `HttpError` is a bug in the mock server: it is printed, and the server goes on. */
function sendError(response: ServerResponse, thrown: unknown) {
  const clientIsGone = response.destroyed;
  if (clientIsGone) return;
  if (!(thrown instanceof HttpError)) console.error(thrown);
  // The status can't be changed any more; cutting the connection shows the client that the reply
  // is incomplete.
  if (response.headersSent) return void response.destroy();
  const { status, error } =
    thrown instanceof HttpError ? thrown : new HttpError(500, 'INTERNAL: see the console');
  sendJson(response, status, JSON.stringify({ error }));
}
