import { Injector } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { User } from '../models/user';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { PageNavigator } from './page-navigator';
import { SessionFlow } from './session-flow';

// An effect needs a whole application.
vi.mock('@angular/core', async original => ({ ...(await original<object>()), effect: vi.fn() }));

const ana = new User({
  ...{ firstName: 'Ana', lastName: 'Reis', birthDate: '1990-05-01T00:00:00.000Z' },
  ...{ ids: [{ type: 'CPF', number: '1' }], phones: ['11987654321'], condos: ['c'], defaultCondo: 'c' },
});

it('a reply that arrives during the log-out logs nobody in again', async () => {
  const session = {
    user: () => null,
    setUser: vi.fn(),
    forgetOnDevice: async () => undefined,
    clearSession: vi.fn(),
  };
  let showLoginPage: () => void;
  const loginPage = new Promise<void>(resolve => (showLoginPage = resolve));
  const pages = { setRoot: vi.fn(() => loginPage), openAddress: async () => true };
  const injector = Injector.create({
    providers: [
      SessionFlow,
      { provide: SessionService, useValue: session },
      {
        provide: PushNotificationService,
        useValue: { deletePushTags: vi.fn(), sendPushTags: vi.fn() },
      },
      { provide: PageNavigator, useValue: pages },
    ],
  });
  const flow = injector.get(SessionFlow);

  const loggedOut = flow.logOut();
  await flow.openApp(ana);
  showLoginPage!();
  await loggedOut;
  expect(session.setUser).not.toHaveBeenCalled();
  expect(pages.setRoot.mock.calls).toEqual([['LoginPage']]);
});
