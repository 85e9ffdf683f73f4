import { Injector } from '@angular/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ApiConnectionError, ApiResponseError } from '../models/api-error';
import { User } from '../models/user';
import { Credentials } from '../services/http/credentials';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';
import { Dialogs } from './dialogs';
import { PageNavigator } from './page-navigator';
import { SessionFlow } from './session-flow';

// An effect needs a whole application.
vi.mock('@angular/core', async original => ({ ...(await original<object>()), effect: vi.fn() }));

const ana = new User({
  ...{ firstName: 'Ana', lastName: 'Reis', birthDate: '1990-05-01T00:00:00.000Z' },
  ...{ ids: [{ type: 'CPF', number: '1' }], phones: ['11987654321'], condos: ['c'], defaultCondo: 'c' },
});

const session = {
  user: vi.fn<() => User | null>(),
  setUser: vi.fn(),
  setToken: vi.fn(),
  forgetOnDevice: async () => undefined,
  clearSession: vi.fn(),
};
const pages = { setRoot: vi.fn<() => Promise<void>>(), openAddress: async () => true };
const users = { getNewToken: vi.fn<() => Promise<string>>(), isChangingPassword: false };
const dialogs = { alert: vi.fn() };
let flow: SessionFlow;
let credentials: Credentials;

beforeEach(() => {
  vi.resetAllMocks();
  users.isChangingPassword = false;
  const injector = Injector.create({
    providers: [
      SessionFlow,
      Credentials,
      { provide: SessionService, useValue: session },
      { provide: PushNotificationService, useValue: { deletePushTags: vi.fn(), sendPushTags: vi.fn() } },
      { provide: UserService, useValue: users },
      { provide: PageNavigator, useValue: pages },
      { provide: Dialogs, useValue: dialogs },
    ],
  });
  flow = injector.get(SessionFlow);
  credentials = injector.get(Credentials);
});

/** The log-in page opens when the returned function is called. */
function holdLoginPage() {
  let show!: () => void;
  pages.setRoot.mockReturnValue(new Promise(resolve => (show = resolve)));
  return () => show();
}

it('a reply that arrives during the log-out logs nobody in again', async () => {
  const showLoginPage = holdLoginPage();
  const loggedOut = flow.logOut();
  await flow.openApp(ana);
  showLoginPage();
  await loggedOut;
  expect(session.setUser).not.toHaveBeenCalled();
  expect(pages.setRoot.mock.calls).toEqual([['LoginPage']]);
});

describe('a token that is no longer accepted', () => {
  const refusal = () => new ApiResponseError({ error: 'INVALID_CREDENTIALS: no' }, 401);

  beforeEach(() => session.user.mockReturnValue(ana));

  it('is replaced once for all requests that were refused', async () => {
    users.getNewToken.mockResolvedValue('new');
    expect(await Promise.all([credentials.renew(), credentials.renew()])).toEqual([true, true]);
    expect(session.setToken.mock.calls).toEqual([['new']]);
    expect(users.getNewToken).toHaveBeenCalledOnce();
  });

  it.each([
    ['logs the user out if the stored password is refused too', () => undefined, refusal(), 1],
    ['changes nothing without a connection', () => undefined, new ApiConnectionError(), 0],
    [
      'changes nothing at the start of the app',
      () => (session.user.mockReturnValue(null), (credentials.token = 'old')),
      refusal(),
      0,
    ],
    ['changes nothing during a log-in', () => session.user.mockReturnValue(null), refusal(), 0],
    ['changes nothing during a change of password', () => (users.isChangingPassword = true), refusal(), 0],
  ])('%s', async (_, arrange, error, logOuts) => {
    arrange();
    users.getNewToken.mockRejectedValue(error);
    expect(await credentials.renew()).toBe(false);
    expect(session.clearSession).toHaveBeenCalledTimes(logOuts);
    expect(dialogs.alert).toHaveBeenCalledTimes(logOuts);
  });

  it('logs out only once if the user is logging out at the same time', async () => {
    const showLoginPage = holdLoginPage();
    users.getNewToken.mockRejectedValue(refusal());
    const renewed = credentials.renew();
    const loggedOut = flow.logOut();
    await renewed;
    showLoginPage();
    await loggedOut;
    expect(session.clearSession).toHaveBeenCalledOnce();
    expect(dialogs.alert).not.toHaveBeenCalled();
  });
});
