import { Injector } from '@angular/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ApiError } from '../../models/api-error';
import { BUILD_SETTINGS } from '../build-settings';
import { basicCredential, Credentials } from './credentials';
import { HttpService, OUTDATES_NOTHING } from './http.service';
import { v1, v2 } from './path';
import { encodeQuery } from './query';
import { Step, withTimeout } from './timeout';
import { Writes } from './writes';

const sent = vi.fn<typeof fetch>();
const http = () => {
  const settings = { apiUrl: 'https://api.test', cepUrl: 'https://cep.test' };
  const injector = Injector.create({
    providers: [HttpService, Credentials, Writes, { provide: BUILD_SETTINGS, useValue: settings }],
  });
  return {
    http: injector.get(HttpService),
    credentials: injector.get(Credentials),
    writes: injector.get(Writes),
  };
};
const answer = (body: string, status = 200) => sent.mockResolvedValueOnce(new Response(body, { status }));
const failure = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error: ApiError) => error,
  );

beforeEach(() => {
  vi.stubGlobal('fetch', sent);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  sent.mockReset();
});

describe('an address', () => {
  it('encodes each value once and keeps it inside its segment', () => {
    expect(v1`users/${'ana+b@x.com/..?a=%'}/reset/`.text).toBe(
      '/api/v1/users/ana%2Bb%40x.com%2F..%3Fa%3D%25/reset/',
    );
    expect(() => v1`users/${''}/reset/`).toThrow();
    expect(() => v1`users/${'..'}`).toThrow();
  });

  it.each([
    [
      { $populate: [{ path: 'users', select: 'firstName lastName' }] },
      '$populate[0][path]=users&$populate[0][select]=firstName lastName',
    ],
    [{ status: { $in: ['OPENED', 'CLOSED'] } }, 'status[$in][0]=OPENED&status[$in][1]=CLOSED'],
    [{ name: 'a&b=c#d+e', none: undefined, empty: [], read: false }, 'name=a&b=c#d+e&read=false'],
  ])('writes %j in brackets', (query, text) => {
    const pairs = [...new URLSearchParams(encodeQuery(query))].map(pair => pair.join('='));
    expect(pairs.join('&')).toBe(text);
  });
});

describe('a request', () => {
  it('carries the token before the password, and nothing after a log-out', async () => {
    const { http: client, credentials } = http();
    const header = async () => {
      answer('{}');
      await client.get(v1`users/me`);
      return new Headers(sent.mock.lastCall![1]!.headers).get('Authorization');
    };
    credentials.authorizationHeader = basicCredential('ana@x.com', 'çedilha');
    expect(await header()).toBe('Basic ' + btoa('ana@x.com:çedilha'));
    credentials.token = 'abc';
    expect(await header()).toBe('Bearer abc');
    credentials.token = credentials.authorizationHeader = '';
    expect((await header())!.trim()).toBe('Basic');
  });

  it("that is answered after a log-out has no further step, nor another try, in the next person's name", async () => {
    const { http: client, credentials } = http();
    credentials.token = 'ana';
    answer('{}');
    const write = async () => {
      await client.put(v1`files/${'f'}`, {});
      await client.put(v1`residences/${'r'}`, {});
    };
    const work = failure(withTimeout(write, { retries: 3 }));
    credentials.clear();
    credentials.token = 'bia';
    expect(await work).toMatchObject({ type: 'SIGNED_OUT' });
    expect(sent).toHaveBeenCalledOnce();
  });

  it("that nobody's credentials authorise outlives a log-in", async () => {
    const { http: client, credentials } = http();
    answer('{"terms":1}');
    const terms = client.get(v1`terms`);
    credentials.clear();
    expect(await terms).toEqual({ terms: 1 });
  });

  describe('that is refused as unauthorised', () => {
    const refuse = (code = 'INVALID_CREDENTIALS') => answer(`{"error":"${code}: no"}`, 401);
    const headers = () =>
      sent.mock.calls.map(([, request]) => new Headers(request!.headers).get('Authorization'));
    let client: HttpService;
    let credentials: Credentials;
    const renew = vi.fn<() => Promise<boolean>>();

    beforeEach(() => {
      ({ http: client, credentials } = http());
      credentials.token = 'old';
      credentials.renew = renew.mockReset().mockImplementation(async () => {
        credentials.token = 'new';
        return true;
      });
    });

    it('is sent again with the new token, also when another request has renewed it meanwhile', async () => {
      let refuseLate!: (refusal: Response) => void;
      sent.mockReturnValueOnce(new Promise(resolve => (refuseLate = resolve)));
      const late = client.get(v1`users/me`);
      refuse();
      answer('{}');
      expect(await client.put(v1`users/me`, {})).toEqual({});
      answer('{}');
      refuseLate(new Response('', { status: 401 }));
      expect(await late).toEqual({});
      expect(headers()).toEqual(['Bearer old', 'Bearer old', 'Bearer new', 'Bearer new']);
      expect(renew).toHaveBeenCalledOnce();
    });

    it('stays refused if the token is not renewed, or if only a typed password was wrong', async () => {
      renew.mockResolvedValueOnce(false);
      refuse();
      expect(await failure(client.get(v1`users/me`))).toMatchObject({ type: 'INVALID_CREDENTIALS' });
      refuse('INVALID_PASSWORD');
      const change = client.put(v1`users/me/password`, {});
      expect(await failure(change)).toMatchObject({ type: 'INVALID_PASSWORD' });
      expect(renew).toHaveBeenCalledOnce();
      expect(sent).toHaveBeenCalledTimes(2);
    });

    it("is not sent again in the next user's name", async () => {
      renew.mockImplementationOnce(async () => {
        credentials.clear();
        credentials.token = 'next';
        return true;
      });
      refuse();
      expect(await failure(client.put(v1`users/me`, {}))).toMatchObject({ type: 'SIGNED_OUT' });
      await new Promise(setImmediate);
      expect(sent).toHaveBeenCalledOnce();
    });

    describe('while the new token takes long', () => {
      const answerSlowly = (...answers: Response[]) => {
        for (const response of answers)
          sent.mockImplementationOnce(() => new Promise(resolve => setTimeout(resolve, 900, response)));
      };
      const refusal = () => new Response('', { status: 401 });
      const renewWithin = (delay: number) =>
        renew.mockImplementationOnce(async () => {
          await new Promise(resolve => setTimeout(resolve, delay));
          credentials.token = 'new';
          return true;
        });

      beforeEach(() => void vi.useFakeTimers());

      it.each([
        ['a write', () => client.post(v1`condos/`, {})],
        ['a request for public data', () => client.getPublic(v1`use-terms/active`)],
      ])('%s has the whole time again', async (_, send) => {
        renewWithin(900);
        answerSlowly(refusal(), new Response('{}'));
        const call = withTimeout(send, { timeoutMs: 1000 });
        await vi.advanceTimersByTimeAsync(2700);
        expect(await call).toEqual({});
      });

      it('is not sent again once it was told as failed', async () => {
        renewWithin(1500);
        answerSlowly(refusal());
        const call = failure(withTimeout(() => client.post(v1`condos/`, {}), { timeoutMs: 1000 }));
        await vi.advanceTimersByTimeAsync(5000);
        expect(await call).toMatchObject({ type: 'TIMEOUT_FAILURE' });
        expect(sent).toHaveBeenCalledOnce();
      });

      it('gets the token that was asked for by a page that has been closed since', async () => {
        let renewal: Promise<boolean> | undefined;
        const askForToken = async () => {
          await withTimeout(() => client.getByPassword(v1`users/me`));
          credentials.token = 'new';
          return true;
        };
        renew.mockImplementation(() => (renewal ??= askForToken()));
        answerSlowly(refusal(), refusal(), new Response('{}'), new Response('{}'));
        const page = new AbortController();
        const closed = failure(withTimeout(() => client.get(v1`condos/`), { signal: page.signal }));
        const other = withTimeout(() => client.get(v1`users/me`));
        await vi.advanceTimersByTimeAsync(1000);
        page.abort(new Error('closed'));
        await vi.advanceTimersByTimeAsync(2000);
        expect(await closed).toMatchObject({ message: 'closed' });
        expect(await other).toEqual({});
        expect(headers()).toEqual(['Bearer old', 'Bearer old', 'Bearer old', 'Bearer new']);
      });
    });
  });

  it('asks for fresh replies from version 1 only', async () => {
    const { http: client } = http();
    answer('{}');
    await client.get(v1`condos/`);
    expect(new Headers(sent.mock.lastCall![1]!.headers).get('Pragma')).toBe('no-cache');
    answer('');
    await client.post(v2`panics/${'c1'}`, '');
    expect(new Headers(sent.mock.lastCall![1]!.headers).get('Pragma')).toBeNull();
  });

  it.each([
    [{ name: 'Ana' }, 'application/json', '{"name":"Ana"}'],
    ['', 'text/plain;charset=UTF-8', ''],
  ])('sends %j as %s', async (body, type, text) => {
    answer('');
    await http().http.put(v1`condos/${'c'}/users/${'u'}`, body);
    const request = new Request('https://api.test', sent.mock.lastCall![1]);
    expect([request.headers.get('Content-Type'), await request.text()]).toEqual([type, text]);
  });

  it.each([
    ['<html>', 200, ''],
    ['{"error":"INVALID_CREDENTIALS: no"}', 401, 'Email e/ou senha inválidos'],
    ['', 500, ''],
  ])('fails on the reply %s with status %d', async (body, status, title) => {
    answer(body, status);
    expect(await failure(http().http.get(v1`users/me`))).toMatchObject({ messageTitle: title });
  });

  it.each([
    ['{"logradouro":"Avenida Paulista","uf":"SP"}', 'Avenida Paulista', true],
    ['{"erro":true}', '', false],
  ])('for a postal code answered with %s finds the street %j', async (body, logradouro, known) => {
    answer(body);
    const found = await http().http.consultarCEP('01310100');
    expect(found).toMatchObject({ logradouro, bairro: '' });
    expect(found.hasData()).toBe(known);
    const [address, request] = sent.mock.lastCall!;
    expect(address).toBe('https://cep.test/ws/01310100/json/');
    expect(new Headers(request!.headers).has('Authorization')).toBe(false);
  });

  it('says that there is no connection, and tells the console no person', async () => {
    sent.mockRejectedValueOnce(new TypeError('Failed to fetch'));
    const warned = vi.spyOn(console, 'warn');
    const error = await failure(http().http.get(v1`users/${'ana@x.com'}/reset/`, { token: 'secret' }));
    expect(error).toMatchObject({ messageTitle: 'Conexão não encontrada' });
    expect(warned.mock.calls).toEqual([['GET users/:/reset/: no answer']]);
  });
});

describe('a write', () => {
  it.each([
    ['may have changed records when it succeeds', () => answer('{}'), 1],
    [
      'may come after a change by a colleague when it is refused',
      () => answer('{"error":"KEY_STATUS: lent"}', 409),
      1,
    ],
    ['may have been stored when something else answers', () => answer('<h1>Gateway Timeout</h1>', 504), 1],
    ['may have been stored when nothing answers', () => sent.mockRejectedValueOnce(new TypeError()), 1],
  ])('%s', async (_, arrange, ended) => {
    const { http: client, writes } = http();
    arrange();
    const call = failure(client.put(v1`condos/${'c'}`, {}));
    expect([writes.endedCount, writes.hasPending]).toEqual([0, true]);
    await call;
    expect([writes.endedCount, writes.hasPending]).toEqual([ended, false]);
  });

  it('says where it is sent that no list shows it', async () => {
    const { http: client, writes } = http();
    answer('{}');
    await client.post(v1`condos/${'c'}/log-viewed-data`, {}, OUTDATES_NOTHING);
    expect(writes.endedCount).toBe(0);
  });
});

describe('a limit of time', () => {
  it('gives each attempt its own time, ends the read, and says what happened', async () => {
    vi.useFakeTimers();
    sent.mockImplementation(
      (_, request) =>
        new Promise((_, reject) => {
          request!.signal!.addEventListener('abort', () => reject(request!.signal!.reason));
        }),
    );
    const { http: client } = http();
    const call = failure(withTimeout(() => client.get(v1`users/me`), { timeoutMs: 1000, retries: 2 }));
    await vi.advanceTimersByTimeAsync(3000);
    expect(await call).toMatchObject({ messageTitle: 'Tempo máximo de requisição excedido' });
    expect(sent).toHaveBeenCalledTimes(3);
    expect(sent.mock.calls.every(([, request]) => request!.signal!.aborted)).toBe(true);
  });

  it('repeats nothing that has been given up meanwhile', async () => {
    sent.mockRejectedValue(new TypeError('Failed to fetch'));
    const { http: client } = http();
    const left = new AbortController();
    const call = withTimeout(() => client.consultarCEP('01310100'), { retries: 2, signal: left.signal });
    left.abort(new Error('overtaken'));
    await expect(call).rejects.toThrow('overtaken');
    await new Promise(setImmediate);
    expect(sent).toHaveBeenCalledOnce();
  });

  /** Answers each request after so many milliseconds, unless it is aborted before. */
  const answerAfter = (...delays: number[]) => {
    for (const delay of delays)
      sent.mockImplementationOnce(
        (_, request) =>
          new Promise((resolve, reject) => {
            setTimeout(() => resolve(new Response('{}')), delay);
            request!.signal?.addEventListener('abort', () => reject(request!.signal!.reason));
          }),
      );
  };
  const update = (client: HttpService) => async (step: Step) => {
    await client.get(v1`users/me`);
    await step(() => client.get(v1`condos/`));
    return step(() => client.put(v1`users/me`, {}));
  };
  const methods = () => sent.mock.calls.map(([, request]) => request!.method);

  it('holds for each request, also for those that need the reply of another', async () => {
    vi.useFakeTimers();
    answerAfter(900, 900, 900);
    const call = withTimeout(update(http().http), { timeoutMs: 1000 });
    await vi.advanceTimersByTimeAsync(2700);
    expect(await call).toEqual({});
  });

  it('ends a call at its slow request, whatever else is answered meanwhile', async () => {
    vi.useFakeTimers();
    answerAfter(900, 5000, 400, 400, 400);
    const { http: client } = http();
    const call = failure(withTimeout(update(client), { timeoutMs: 1000 }));
    await vi.advanceTimersByTimeAsync(950);
    const other = withTimeout(update(client), { timeoutMs: 1000 });
    await vi.advanceTimersByTimeAsync(950);
    expect(await call).toMatchObject({ type: 'TIMEOUT_FAILURE' });
    await vi.advanceTimersByTimeAsync(5000);
    expect(await other).toEqual({});
    expect(methods()).toEqual(['GET', 'GET', 'GET', 'GET', 'PUT']);
  });

  it('or a closed page ends every read, and sends no further step', async () => {
    vi.useFakeTimers();
    answerAfter(100, 5000);
    const page = new AbortController();
    const call = withTimeout(update(http().http), { signal: page.signal });
    await vi.advanceTimersByTimeAsync(200);
    page.abort(new Error('closed'));
    await expect(call).rejects.toThrow('closed');
    await vi.advanceTimersByTimeAsync(5000);
    expect(sent.mock.calls.map(([, request]) => request!.signal!.aborted)).toEqual([true, true]);
  });

  it('does not end what its caller sends next', async () => {
    vi.useFakeTimers();
    const { http: client } = http();
    const readTwice = async (pause: number) => {
      await withTimeout(() => client.get(v1`users/me`), { timeoutMs: 1000 }).catch(() => undefined);
      // The caller may go on before or after the given up request has failed.
      for (let passed = 0; passed < pause; passed++) await undefined;
      return withTimeout(() => client.get(v1`condos/`));
    };
    for (const pause of [0, 1, 2, 3, 5, 10]) {
      answerAfter(5000, 100);
      const call = readTwice(pause);
      await vi.advanceTimersByTimeAsync(1500);
      expect(await call).toEqual({});
    }
  });

  it('sends no step after a write that was answered too late', async () => {
    vi.useFakeTimers();
    answerAfter(1500, 100);
    const { http: client } = http();
    const steps = async (step: Step) => {
      await client.post(v1`condos/`, {});
      await step(() => client.put(v1`condos/${'c'}`, {}));
    };
    const call = failure(withTimeout(steps, { timeoutMs: 1000 }));
    await vi.advanceTimersByTimeAsync(2000);
    expect(await call).toMatchObject({ type: 'TIMEOUT_FAILURE' });
    expect(methods()).toEqual(['POST']);
  });

  it('takes no request for that of another call, also when replies come at the same moment', async () => {
    const answers: (() => void)[] = [];
    sent.mockImplementation(() => new Promise(resolve => answers.push(() => resolve(new Response('{}')))));
    const { http: client } = http();
    const pages = [new AbortController(), new AbortController(), new AbortController()];
    const calls = pages.map(({ signal }) => failure(withTimeout(update(client), { signal })));
    for (const answerNow of answers.splice(0)) answerNow();
    await new Promise(setImmediate);
    pages[1].abort(new Error('closed'));
    expect(sent.mock.calls.slice(3).map(([, request]) => request!.signal!.aborted)).toEqual([
      false,
      true,
      false,
    ]);
    for (const answerNow of answers.splice(0)) answerNow();
    await new Promise(setImmediate);
    for (const answerNow of answers.splice(0)) answerNow();
    expect(await Promise.all(calls)).toMatchObject([undefined, { message: 'closed' }, undefined]);
    expect(methods()).toEqual([...Array<string>(6).fill('GET'), 'PUT', 'PUT']);
  });

  it('of a call within another leaves that one the whole time, and ends with it', async () => {
    vi.useFakeTimers();
    answerAfter(900, 5000, 5000);
    const { http: client } = http();
    const page = new AbortController();
    const call = failure(
      withTimeout(
        async step => {
          await client.get(v1`users/me`);
          await step(() => withTimeout(() => client.get(v1`condos/`), { timeoutMs: 1000 })).catch(
            () => undefined,
          );
          await step(() => withTimeout(() => client.get(v1`terms`), { timeoutMs: 1000 }));
        },
        { timeoutMs: 1000, signal: page.signal },
      ),
    );
    await vi.advanceTimersByTimeAsync(2800);
    expect(sent.mock.lastCall![1]!.signal!.aborted).toBe(false);
    page.abort(new Error('closed'));
    expect(await call).toMatchObject({ message: 'closed' });
    expect(sent.mock.calls.map(([, request]) => request!.signal!.aborted)).toEqual([true, true, true]);
  });

  it('lets a write finish', async () => {
    vi.useFakeTimers();
    sent.mockReturnValue(new Promise(() => undefined));
    const { http: client } = http();
    const call = failure(withTimeout(() => client.put(v1`users/me`, {}), { timeoutMs: 1000 }));
    await vi.advanceTimersByTimeAsync(1000);
    expect(await call).toMatchObject({ type: 'TIMEOUT_FAILURE' });
    expect(sent.mock.lastCall![1]!.signal).toBeUndefined();
  });
});
