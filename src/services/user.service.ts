import { inject, Injectable } from '@angular/core';
import { reply, text } from '../models/read';
import { User } from '../models/user';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf, one } from './http/replies';
import { resource } from './http/resource';
import { currentStep } from './http/timeout';
import { SessionService } from './session.service';

const user = (raw: unknown) => new User(raw);

const withPictures = (path: string) => ({ path, populate: { path: 'pictures' } });

/** Loads the user with everything about the user's condominiums and units in one request. */
const STANDARD: Query = {
  $populate: [
    withPictures('defaultCondo'),
    'defaultResidence',
    {
      path: 'residencesUser',
      select: 'identification condo block identification number requesters users voter params',
    },
    'residencesVoter',
    'picture',
    withPictures('condosAdmin'),
    withPictures('condosGatekeeper'),
    withPictures('condosOwner'),
    withPictures('condosJanitor'),
    withPictures('condos'),
    withPictures('condosRequester'),
    { path: 'residencesRequester', select: 'condo' },
  ],
};

/** Users' accounts and log-in. */
@Injectable({ providedIn: 'root' })
export class UserService {
  private readonly http = inject(HttpService);
  private readonly session = inject(SessionService);
  private readonly users = resource(this.http, v1`users/`, user);

  /** The user that the credentials belong to. The record has the session's token. */
  readonly getMe = () => this.users.get('me', STANDARD);

  /** The token that the stored password gives when the current one is no longer accepted. */
  readonly getNewToken = async () => text(reply(await this.http.getByPassword(v1`users/me`)).token);

  /** Fetches the current user again and updates the session. Does nothing if the user logged out meanwhile. */
  async refreshUser(): Promise<User | null> {
    const step = currentStep();
    const shown = this.session.user();
    const fresh = await this.getMe();
    const now = this.session.user();
    if (now?._id !== fresh._id) return null;
    // The session's user was changed during the request, so the reply may be outdated: fetch again.
    if (now !== shown) return step(() => this.refreshUser());
    this.session.setUser(fresh);
    return this.session.user();
  }

  /** Logs in with the provider's identity token. */
  readonly loginWithSocial = async (provider: 'google' | 'apple', token: string) =>
    one(
      await this.http.getUnauthorized(v1`auth/${provider}/token`, { access_token: token, ...STANDARD }),
      user,
    );
  readonly logout = () => this.http.get(v1`auth/logout/`);
  readonly createUser = async (body: object) => one(await this.users.create(body), user);
  readonly updateUser = (id: string, body: object) => this.users.update(id, body);
  readonly deleteMe = () => this.users.remove('me');
  readonly changeUserDefaultCondo = (id: string, condo: string) =>
    this.http.put(v1`users/${id}/defaultCondo/${condo}`, {});
  /** The key comes from the link in the confirmation e-mail. */
  readonly activateUserWithToken = (activationKey: string) =>
    this.http.put(v1`users/activate`, {}, { query: { activationKey } });
  /** The key comes from the link in the reset e-mail. */
  readonly changeUserPassword = (password: string, activationKey: string) =>
    this.http.put(v1`users/activate`, { password }, { query: { activationKey } });

  /** The service may have stored the new password already, while the session still has the old one. */
  isChangingPassword = false;

  /** Resolves with the session's new token. */
  async changePassword(body: { newPassword: string; oldPassword: string; confirmPassword: string }) {
    this.isChangingPassword = true;
    const end = () => (this.isChangingPassword = false);
    // The reply may never come, and meanwhile no token is renewed.
    const limit = setTimeout(end, 30_000);
    try {
      return text(reply(await this.http.put(v1`users/me/password`, body)).token);
    } finally {
      clearTimeout(limit);
      end();
    }
  }

  /** Sends the e-mail with the link for a new password. */
  readonly resetUserPassword = (email: string) => this.http.get(v1`users/${email}/reset/`);
  readonly sendActivationEmail = (email: string) => this.http.getUnauthorized(v1`users/${email}/reactivate/`);

  // No page uses these yet.
  readonly getAllUsers = itemsOf(this.users.list);
  readonly deleteUser = this.users.remove;
  readonly activateUser = (id: string) => this.http.put(v1`users/${id}/activate/`, {});
  readonly login = async (query = STANDARD) => one(await this.http.get(v1`auth/basic`, query), user);
}
