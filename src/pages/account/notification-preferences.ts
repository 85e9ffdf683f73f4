import { Condo } from '../../models/condo';
import { Role, User, UserParams } from '../../models/user';

export type Preferences = NonNullable<UserParams['notifications']>;
export type Channel = keyof Preferences[string];

/** Groups of roles that get the same kinds of notifications. */
const MANAGERS: readonly Role[] = ['OWNER', 'ADMIN'];
const RESIDENTS: readonly Role[] = [...MANAGERS, 'USER'];
const GATE: readonly Role[] = [...MANAGERS, 'GATEKEEPER'];
const JANITORS: readonly Role[] = [...MANAGERS, 'JANITOR'];
const STAFF: readonly Role[] = [...GATE, 'JANITOR'];
const NOT_JANITORS: readonly Role[] = [...GATE, 'USER'];
const ALL: readonly Role[] = [...NOT_JANITORS, 'JANITOR'];

/** For these kinds, push notifications are off until the user switches them on. For the others, they are on. */
const OFF_BY_DEFAULT = [
  'ADVERTISE-NEW',
  'RESERVATION-CREATED',
  'RESERVATION-CANCELED',
  'RESERVATION-APPROVED',
  'RESERVATION-REJECTED',
];

/** `occasion` says when the notification is sent. */
type Kind = readonly [roles: readonly Role[], label: string, occasion: string];

/** All kinds of notifications by the service's key, in the condominium's own words. */
function kindsIn(currentCondo: Condo | null): Record<string, Kind> {
  const labels = currentCondo ?? new Condo();
  const condo = labels.label('condo');
  const admin = labels.label('admin');
  const admins = labels.label('admin', { plural: true });
  const resident = labels.label('resident');
  const residence = labels.label('residence');
  const owner = labels.label('owner');
  const gatekeeper = labels.label('gatekeeper');
  const dependent = labels.label('dependent', {
    otherwise: labels.isBusinessCondo() ? 'funcionário' : undefined,
  });
  return {
    'NEW-PRIVATE-OCCURRENCE': [
      RESIDENTS,
      'Nova ocorrência',
      'quando houver uma nova ocorrência que você tenha acesso.',
    ],
    'NEW-ADVICE-OCCURRENCE': [ALL, 'Novo aviso', 'quando houver um novo aviso cadastrado.'],
    'NEW-DELIVERY-OCCURRENCE': [
      NOT_JANITORS,
      'Nova encomenda',
      'quando houver uma nova encomenda cadastrada.',
    ],
    'NEW-VOTING-OCCURRENCE': [RESIDENTS, 'Nova enquete', 'quando houver uma nova enquete cadastrada.'],
    'NEW-ACCESS-OCCURRENCE': [
      NOT_JANITORS,
      'Nova liberação de acesso',
      'quando houver uma nova liberação de acesso cadastrada.',
    ],
    'COMMENT-NEW': [
      NOT_JANITORS,
      'Novo comentário',
      'quando houver um novo comentário em alguma ocorrência, aviso, enquete ou encomenda que você tenha acesso',
    ],
    'OCCURRENCE-LIKE': [
      NOT_JANITORS,
      'Novo like',
      'quando houver um novo like em uma enquete ou aviso criado por você',
    ],
    'OCCURRENCE-VOTE': [
      MANAGERS,
      'Novo voto',
      `caso você seja ${admin} de um(a) ${condo} e haja um novo voto em alguma enquete`,
    ],
    'ADVERTISE-NEW': [RESIDENTS, 'Novo classificado', 'quando um classficado é criado'],
    'LOST-AND-FOUND-NEW': [
      NOT_JANITORS,
      'Novo achado e perdido',
      'quando um novo objeto é registrado no achados e perdidos',
    ],
    'USER-NEW-CONDO-REQUESTER': [
      MANAGERS,
      `Solicitação de acesso no(a) ${condo}`,
      `para ${admins} do(a) ${condo} quando um usuário pede acesso no(a) ${condo}`,
    ],
    'USER-NEW-CONDO-USER': [
      NOT_JANITORS,
      `Novo ${resident} no(a) ${condo}`,
      `quando um novo ${resident} é adicionado em seu(sua) ${condo}`,
    ],
    'USER-NEW-CONDO-ADMIN': [
      ALL,
      `Novo ${admin}`,
      `quando um novo ${admin} é adicionado em seu(sua) ${condo}`,
    ],
    'USER-NEW-CONDO-OWNER': [ALL, `Novo ${owner}`, `quando há um novo ${owner} em seu(sua) ${condo}`],
    'USER-NEW-CONDO-GATEKEEPER': [
      ALL,
      `Novo ${gatekeeper}`,
      `quando há um novo ${gatekeeper} em seu(sua) ${condo}`,
    ],
    'USER-NEW-RESIDENCE-REQUESTER': [
      NOT_JANITORS,
      `Solicitação em ${residence}`,
      `quando um ${resident} solicita acesso num(a) ${residence}`,
    ],
    'USER-NEW-RESIDENCE-USER': [
      NOT_JANITORS,
      `Novo ${resident} da(o) ${residence}`,
      `quando um novo ${resident} é adicionado numa ${residence}`,
    ],
    'USER-NEW-RESIDENCE-VOTER': [
      NOT_JANITORS,
      'Novo proprietário',
      `quando o proprietário de um(a) ${residence} é alterada`,
    ],
    'USER-REMOVED': [MANAGERS, 'Usuário removido', `quando um usuário é removido do(a) ${condo}`],
    'USER-REMOVED-CONDO-ADMIN': [
      ALL,
      `Remoção de ${admin}`,
      `quando um ${admin} é removido de seu(sua) ${condo}`,
    ],
    'USER-REMOVED-CONDO-GATEKEEPER': [
      ALL,
      `Remoção de ${gatekeeper}`,
      `quando um ${gatekeeper} é removido de seu(sua) ${condo}`,
    ],
    'USER-APPROVED': [GATE, 'Usuário aprovado', `quando um usuário é aprovado no(a) ${condo}`],
    'RESERVATION-CREATED': [GATE, 'Criação de reserva', 'quando uma reserva é criada'],
    'RESERVATION-CANCELED': [NOT_JANITORS, 'Cancelamento de reserva', 'quando uma reserva é cancelada'],
    'RESERVATION-APPROVED': [NOT_JANITORS, 'Aprovação de reserva', 'quando uma reserva é aprovada'],
    'RESERVATION-REJECTED': [NOT_JANITORS, 'Rejeição de reserva', 'quando uma reserva é rejeitada'],
    'GATE-NOTEBOOK-MESSAGE-NEW': [
      GATE,
      'Registro no livro da portaria',
      'quando um novo registro é adicionado no livro de ocorrências da portaria',
    ],
    'MAINTENANCE-TICKET-NEW': [
      STAFF,
      'Novo chamado de manutenção',
      'quando um novo chamado de manutenção for criado',
    ],
    MAINTENANCE_ACTION_EXECUTION_ALERT: [
      JANITORS,
      'Execução de ação de manutenção próxima',
      'quando houver alguma ação de manutenção a ser realizadas nos próximos dias',
    ],
    'DEPENDENT-NEW': [
      MANAGERS,
      `Novo ${dependent}`,
      `quando um ${resident} cadastra um novo ${dependent} em sua(seu) ${residence}`,
    ],
    'VEHICLE-NEW': [
      MANAGERS,
      'Novo veículo',
      `quando um ${resident} cadastra um novo veículo em sua(seu) ${residence}`,
    ],
    'PET-NEW': [MANAGERS, 'Novo pet', `quando um ${resident} cadastra um novo pet em sua(seu) ${residence}`],
  };
}

/** The kinds of notifications that the user gets in the current condominium. They depend on the highest role there. */
export function kindsFor(user: User) {
  const role = highestRoleOf(user);
  return Object.entries(kindsIn(user.defaultCondo))
    .filter(([, [roles]]) => role && roles.includes(role))
    .map(([key, [, label, occasion]]) => ({ key, label, description: `Notificação enviada ${occasion}` }));
}

function highestRoleOf(user: User): Role | undefined {
  if (user.isOwner()) return 'OWNER';
  if (user.isAdmin()) return 'ADMIN';
  if (user.isGatekeeper()) return 'GATEKEEPER';
  if (user.isJanitor()) return 'JANITOR';
  return user.isUser() ? 'USER' : undefined;
}

/** The user's preferences for every kind, also for those that only other roles get. */
export function preferencesOf({ params, defaultCondo }: User): Preferences {
  const keys = Object.keys(kindsIn(defaultCondo));
  const preferences = keys.map(key => {
    const defaults = { push: !OFF_BY_DEFAULT.includes(key), email: false };
    const { push = false, email = false } = params?.notifications?.[key] ?? defaults;
    return [key, { push, email }];
  });
  return Object.fromEntries(preferences);
}
