/*
 * Checks what the home dashboard gives to different viewers: its sections, tiles, unread badges,
 * the target of a tapped notification and the feature search. Most cases are table rows that state
 * only how they differ from a default viewer, who is listed in `condos`, has one unit and uses a
 * white-label build; `viewer` turns such a row into models. The badge and destination tests first
 * run `sectionsOf` and hand its result on, so a tile that the condominium doesn't offer changes
 * their outcome too. Where names are joined into one string, their order is checked along with
 * their presence.
 */
import { describe, expect, it } from 'vitest';
import { Condo } from '../../models/condo';
import { Notification } from '../../models/notification';
import { User } from '../../models/user';
import type { BuildSettings } from '../../services/build-settings';
import { findFeatures } from './global-search-features';
import { destinationOf, notificationsWithoutTile, unreadByTile } from './tile-notifications';
import { sectionsOf } from './tiles';
import type { Viewer } from './viewer';

/**
 * The default build of `viewer`. It is cast from a partial object, so settings left out here, such
 * as `partnerOffersUrl`, are undefined for the code under test.
 */
const whiteLabel = { whiteLabel: 'w1', whiteLabelName: 'verdanil' } as BuildSettings;
/**
 * For rows that expect the tiles guarded by `isProductBuild`. Both URLs are needed: the offers
 * tile also requires `partnerOffersUrl`, and the tile for sharing requires `appDownloadUrl`.
 */
const product = {
  whiteLabel: '',
  whiteLabelName: 'lotmira',
  partnerOffersUrl: 'https://offers.example',
  appDownloadUrl: 'https://app.example',
} as BuildSettings;

/**
 * Grants the panic button and doesn't mention virtual keys, so by default the residents' section
 * has "Botão de Pânico" but not "Chave virtual". The identifier `u1` is the one that `delivery`
 * names among its viewers.
 */
const unit = { _id: 'u1', condo: 'c1', identification: '12A', params: { residentCanUsePanicEvent: true } };

interface Setting {
  /** The user's lists that hold the condominium. They decide the roles. */
  roles?: string;
  /**
   * Spread over the default condominium member by member: `params` given here replaces the empty
   * default as a whole.
   */
  condo?: object;
  /**
   * Spread last into the user's data, so `residencesUser` given here replaces the default unit
   * instead of adding to it.
   */
  user?: object;
  settings?: BuildSettings;
}

/**
 * Both models are built from the same `own` object, so a parameter set for the condominium is the
 * same in the user's lists and in `condo`.
 */
function viewer({ roles = 'condos', condo = {}, user = {}, settings = whiteLabel }: Setting = {}): Viewer {
  const own = { _id: 'c1', params: {}, ...condo };
  // Puts the condominium into each list named: "condosAdmin condos" becomes `{ condosAdmin: [own],
  // condos: [own] }`, which is a user with two roles.
  const lists = Object.fromEntries(roles.split(' ').map(list => [list, [own]]));
  return {
    user: new User({ _id: 'ana', defaultCondo: own, residencesUser: [unit], ...lists, ...user }),
    condo: new Condo(own),
    settings,
  };
}

/**
 * `off('advices')` gives `{ params: { advices: 'DISABLED' } }`. As it carries a whole `params`,
 * spreading it next to other parameters keeps only the later of the two.
 */
const off = (...features: string[]) => ({
  params: Object.fromEntries(features.map(feature => [feature, 'DISABLED'])),
});

describe('the sections', () => {
  // A manager sees the residents' section without being in `condos`, under the title "Condômino";
  // being in `condos` as well turns that title into "Menu". The last row shows that the settings
  // remain for a user whose role opens no other section.
  it.each([
    ['condosOwner', 'Administração, Portaria, Zeladoria, Condômino, Configurações'],
    ['condosAdmin condos', 'Administração, Portaria, Zeladoria, Menu, Configurações'],
    ['condos', 'Menu, Configurações'],
    ['condosGatekeeper', 'Portaria, Configurações'],
    ['condosJanitor', 'Zeladoria, Configurações'],
    ['condosRequester', 'Configurações'],
  ])('for %s', (roles, titles) => {
    // Hidden sections are returned as well, so they must be filtered out before the titles are
    // compared.
    const shown = Object.values(sectionsOf(viewer({ roles }))).filter(({ isVisible }) => isVisible);
    expect(shown.map(({ title }) => title).join(', ')).toBe(titles);
  });
});

describe('the tiles', () => {
  const noPanic = { ...unit, params: {} };
  // The columns are the viewer's changes, the section, the tile's name and whether it is offered.
  // The section matters because one name can follow different rules: without the panic button,
  // "Mensagens à portaria" stays for residents but leaves the gate, where a `when` asks for that
  // button.
  it.each<[string, Setting, 'residents' | 'admin' | 'gate' | 'config', string, boolean]>([
    ['no unit allows virtual keys', {}, 'residents', 'Chave virtual', false],
    [
      'a unit allows virtual keys',
      { user: { residencesUser: [{ ...unit, params: { residentCanUseVirtualKey: true } }] } },
      'residents',
      'Chave virtual',
      true,
    ],
    [
      'without a unit, virtual keys are offered',
      { user: { residencesUser: [] } },
      'residents',
      'Chave virtual',
      true,
    ],
    ['a unit allows the panic button', {}, 'residents', 'Botão de Pânico', true],
    [
      'no unit allows the panic button',
      { user: { residencesUser: [noPanic] } },
      'residents',
      'Botão de Pânico',
      false,
    ],
    [
      'staff need no unit for the panic button',
      { user: { residencesUser: [] } },
      'admin',
      'Botão de Pânico',
      true,
    ],
    ['notices are switched off', { condo: off('advices') }, 'residents', 'Avisos', false],
    [
      'the chat without the panic button',
      { condo: off('panicButton') },
      'residents',
      'Mensagens à portaria',
      true,
    ],
    [
      'the chat at the gate without the panic button',
      { condo: off('panicButton') },
      'gate',
      'Mensagens à portaria',
      false,
    ],
    ['finances for the management', {}, 'residents', 'Financeiro', false],
    ['finances for all', { condo: { params: { finance: 'ANYONE' } } }, 'residents', 'Financeiro', true],
    ['offers', { condo: { marketplace: true } }, 'residents', 'Promoções e Benefícios', false],
    [
      'offers of the product',
      { condo: { marketplace: true }, settings: product },
      'residents',
      'Promoções e Benefícios',
      true,
    ],
    ['partners', {}, 'admin', 'Parceiros', false],
    ['partners of the product', { settings: product }, 'admin', 'Parceiros', true],
    ['sharing the product', { settings: product }, 'config', 'Compartilhar', true],
    ['the default labels', {}, 'residents', 'Minhas Unidades', true],
    [
      'labels of its own',
      { condo: { customLabels: { residence: { singular: 'casa', plural: 'casas' } } } },
      'residents',
      'Casas',
      true,
    ],
    [
      'a business without a word for dependents',
      { roles: 'condosGatekeeper', condo: { type: 'BUSINESS', customLabels: { dependent: {} } } },
      'gate',
      'Funcionários',
      true,
    ],
  ])('%s', (_, setting, section, name, isOffered) => {
    // Visibility plays no part here. The default viewer isn't a manager, yet the `admin` tiles are
    // worked out, which lets rows test them without setting a role.
    const names = sectionsOf(viewer(setting))[section].tiles.map(tile => tile.name);
    expect(names.includes(name)).toBe(isOffered);
  });
});

/**
 * `more` extends the occurrence, not the notification. A row that needs another notification type
 * therefore spreads the result and overrides it, as in `{ ...about('ADVICE'), type: 'COMMENT-LIKE'
 * }`.
 */
const about = (type: string, more = {}) => ({
  type: 'OCCURRENCE-NEW',
  occurrence: { _id: 'o', type, ...more },
});
/**
 * Meant for the viewer's own unit, unlike `othersDelivery`. The difference shows for a manager:
 * `condosAdmin` gets the residents' badge for this one only, while `condos` gets it even for
 * `othersDelivery`.
 */
const delivery = about('GATE', { subType: 'DELIVERY', viewers: { residences: ['u1'] } });
const othersDelivery = about('GATE', { subType: 'DELIVERY', viewers: { residences: ['u9'] } });

describe('the badges', () => {
  /** Each list of unread notifications holds this one, so that each tile must pick those of its own types. */
  const everyListWith = (notification: Notification) =>
    new Proxy({} as Parameters<typeof unreadByTile>[1], { get: () => () => [notification] });

  // One notification may mark several tiles, and also tiles of hidden sections: a gatekeeper gets
  // "Avisos (residents)". The last row makes sure that an unknown type whose occurrence is a
  // string marks nothing and doesn't throw.
  it.each([
    ['condos', about('PRIVATE'), 'Ocorrências (admin)'],
    ['condosGatekeeper', about('ADVICE'), 'Avisos (residents)'],
    ['condos', about('VOTING'), 'Enquetes (residents)'],
    ['condos', othersDelivery, 'Encomendas (gate), Encomendas (residents)'],
    ['condosAdmin', othersDelivery, 'Encomendas (gate)'],
    ['condosAdmin', delivery, 'Encomendas (gate), Encomendas (residents)'],
    ['condos', about('GATE', { subType: 'NOISE' }), ''],
    ['condosOwner', { type: 'USER-NEW-CONDO-REQUESTER' }, 'Usuários (admin)'],
    ['condosOwner', { type: 'USER-NEW-CONDO-ADMIN' }, 'Meus Condomínios (residents)'],
    ['condosOwner', { type: 'USER-NEW-RESIDENCE-USER' }, 'Unidades (admin), Minhas Unidades (residents)'],
    ['condosOwner', { type: 'RESERVATION-CREATED' }, 'Controle de Reservas (gate)'],
    ['condos', { type: 'RESERVATION-REJECTED' }, 'Reservas (residents)'],
    ['condos', { type: 'ADVERTISE-NEW' }, 'Classificados (residents)'],
    ['condos', { type: 'MAINTENANCE-TICKET-NEW' }, ''],
    ['condos', { type: 'SOME-FUTURE-TYPE', occurrence: 'gone' }, ''],
  ])('%s, %j: %s', (roles, sent, expected) => {
    const seen = viewer({ roles });
    const sections = sectionsOf(seen);
    const lists = everyListWith(new Notification({ _id: 'n', ...sent }));
    // The result is looked up by tile object, and `sectionsOf` creates new objects on each call,
    // so the same `sections` has to serve both steps.
    const unread = unreadByTile(sections, lists, seen.user);
    const marked = Object.entries(sections).flatMap(([section, { tiles }]) =>
      tiles.filter(tile => unread.get(tile)?.length).map(({ name }) => `${name} (${section})`),
    );
    expect(marked.join(', ')).toBe(expected);
  });

  it('finds the notifications about occurrences that have no tile', () => {
    // With votings switched off, `VOTING` has no tile, and `PUBLIC` has none in any section. The
    // gate occurrence `NOISE` has no tile either, but isn't expected in the result.
    const feed = [about('PUBLIC'), about('ADVICE'), about('VOTING'), about('GATE', { subType: 'NOISE' })];
    const unreadable = notificationsWithoutTile(
      sectionsOf(viewer({ condo: off('voting') })),
      feed.map(sent => new Notification(sent)),
    );
    expect(unreadable.map(({ occurrence }) => occurrence?.type)).toEqual(['PUBLIC', 'VOTING']);
  });
});

describe('a tapped notification', () => {
  const noAccess = 'Você não possui acesso ou esta ocorrência não existe';
  const noAction = 'Não existe ação para esta notificação';
  // Meets every condition of the offers tile. With it, `LOST-AND-FOUND-NEW` leads to the offers,
  // whereas the default viewer gets `noAction`.
  const offers = { condo: { marketplace: true }, settings: product };

  // The last column is a page, an action, one of the two messages, or undefined. The role can
  // change the target of the same notification: `delivery` opens `DeliveriesPage` for a resident
  // and `GateDeliveryPage` for a gatekeeper. Switching a feature off gives undefined for
  // reservations but `noAction` for ads.
  it.each<[Setting, object, string | undefined]>([
    [{}, delivery, 'DeliveriesPage'],
    [{ roles: 'condosGatekeeper' }, delivery, 'GateDeliveryPage'],
    [{}, about('GATE', { subType: 'NOISE' }), noAccess],
    [{}, about('PRIVATE'), 'PrivatesPage'],
    [{ condo: off('advices') }, about('ADVICE'), undefined],
    [{}, { type: 'COMMENT-NEW' }, noAccess],
    [{}, { ...about('ADVICE'), type: 'COMMENT-LIKE' }, noAction],
    [{}, { type: 'USER-NEW-RESIDENCE-REQUESTER' }, 'CondoResidencesPage'],
    [{ roles: 'condosOwner' }, { type: 'USER-REMOVED-CONDO-ADMIN' }, 'CondoResidentsPage'],
    [{ roles: 'condosOwner' }, { type: 'USER-APPROVED' }, 'CondoResidentsPage'],
    [{}, { type: 'USER-APPROVED' }, undefined],
    [{}, { type: 'RESERVATION-CREATED' }, 'ReservationHistoryPage'],
    [{}, { type: 'RESERVATION-APPROVED' }, 'MyReservationsPage'],
    [{ condo: off('reservations') }, { type: 'RESERVATION-APPROVED' }, undefined],
    [{}, { type: 'ADVERTISE-NEW' }, 'ClassificadosPage'],
    [{ condo: off('ads') }, { type: 'ADVERTISE-NEW' }, noAction],
    [{}, { type: 'VOTING' }, 'VotingsPage'],
    [{}, { type: 'MAINTENANCE-TICKET-NEW' }, 'MaintenanceTicketPage'],
    [{ condo: off('maintenanceTickets') }, { type: 'MAINTENANCE-TICKET-NEW' }, undefined],
    [{}, { type: 'LOST-AND-FOUND-NEW' }, noAction],
    [offers, { type: 'LOST-AND-FOUND-NEW' }, 'offers'],
  ])('%j, %j: %s', (setting, sent, expected) => {
    const seen = viewer(setting);
    const destination = destinationOf(new Notification(sent), sectionsOf(seen), seen.user);
    // Reduces a destination object to its page or, without one, its action, so that it can be
    // compared with the plain messages and undefined in one column.
    const found = typeof destination === 'object' ? (destination.page ?? destination.action) : destination;
    expect(found).toBe(expected);
  });
});

describe('the search', () => {
  const houses = { customLabels: { residence: { singular: 'casa', plural: 'casas' } } };

  // The search ignores case and knows words that aren't in the name, such as "cftv" for "Cameras".
  // It differs from the tiles for virtual keys: the default unit, which doesn't mention the right,
  // hides the tile but not the search result, which disappears when the right is explicitly false.
  // Two features with the same custom name are both listed, hence "Casas, Casas".
  it.each<[string, Setting, string]>([
    ['criar', {}, ''],
    ['criar', { roles: 'condosAdmin' }, 'Criar aviso, Criar enquete, Criar ocorrência'],
    ['OCORRÊNCIA', {}, 'Ocorrências'],
    ['cftv', {}, 'Cameras'],
    ['cftv', { condo: off('cameras') }, ''],
    ['virtual', {}, 'Chave virtual'],
    ['virtual', { user: { residencesUser: [{ ...unit, params: { residentCanUseVirtualKey: false } }] } }, ''],
    ['virtual', { roles: 'condosAdmin' }, 'Chave virtual'],
    ['virtual', { user: { residencesUser: [] } }, 'Chave virtual'],
    ['dinheiro', {}, ''],
    ['dinheiro', { roles: 'condosAdmin' }, 'Financeiro'],
    ['dinheiro', { condo: { params: { finance: 'ANYONE' } } }, 'Financeiro'],
    ['dinheiro', { condo: { params: { finance: 'ANYONE', financeModule: 'DISABLED' } } }, ''],
    ['dinheiro', { roles: 'condosAdmin', condo: off('financeModule') }, ''],
    ['pacotes anuncios', {}, 'Classificados, Encomendas'],
    ['casas', { roles: 'condosOwner', condo: houses }, 'Casas, Casas'],
    ['parceiro', { roles: 'condosOwner' }, 'Parceiros'],
  ])('"%s" %j finds %s', (typed, setting, expected) => {
    const names = findFeatures(typed, viewer(setting)).map(({ name }) => name);
    expect(names.join(', ')).toBe(expected);
  });

  it('lists everything after a blank', () => {
    // A lower bound instead of an exact count, so that adding a feature doesn't break the test.
    expect(findFeatures(' ', viewer()).length).toBeGreaterThan(10);
  });
});
