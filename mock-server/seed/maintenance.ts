/*
 * Creates the maintenance data of a demo condominium: three plans with scheduled actions and past
 * executions, and seven repair tickets with their status changes. In the plans, identifiers flow
 * downwards: a plan's goes into its actions, an action's into its executions, so parents are
 * stored first. Tickets start as pending and then go through the same status function that the
 * maintenance routes export, which keeps the seeded tickets in line with it.
 */
import type { Condo, User } from '../records.ts';
import { applyStatusChange, nextProtocol } from '../routes/maintenance.ts';
import type { Store } from '../store.ts';
import { ago } from './made-up.ts';
import { addPicture, leak } from './pictures.ts';

type DemoPeople = Record<'admin' | 'janitor' | 'unitOwner' | 'resident' | 'gatekeeper', User>;

/** Maintenance plans with their actions and executions, and the tickets for repairs. */
export function addMaintenance(store: Store, condo: Condo, people: DemoPeople) {
  addPlans(store, condo, people);
  addTickets(store, condo, people);
}

const VALVE = `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="720" viewBox="0 0 240 240">
<rect width="240" height="240" fill="#d8dcdc"/><path d="M0 170h240" stroke="#8a6a4f" stroke-width="34"/>
<path d="M120 160V96" stroke="#77797c" stroke-width="14"/><rect x="84" y="142" width="72" height="56" rx="10" fill="#b98f3e"/>
<circle cx="120" cy="78" r="40" fill="none" stroke="#c0392b" stroke-width="12"/>
<path d="M80 78h80M120 38v80" stroke="#c0392b" stroke-width="8"/></svg>`;

/** The time some days ago, at the start of that hour. */
const hourAgo = (days: number) => ago(days).replace(/:.*/, ':00:00.000Z');

function addPlans(store: Store, { _id: condo }: Condo, { admin, janitor }: DemoPeople) {
  const plan = (name: string, description: string) =>
    store.add('maintenancePlans', { condo, name, description, createdBy: admin._id })._id;
  // The frequency of 0 is a default for actions that are scheduled by a rule. The fields come last
  // and can replace it, as the test of the lights does.
  const action = (maintenancePlan: string, name: string, description: string, fields: object) =>
    store.add('maintenanceActions', { condo, maintenancePlan, name, description, frequency: 0, ...fields })
      ._id;
  // The fields come last here too, so an execution can bring its own executedAt.
  const execute = (maintenanceAction: string, days: number, fields: object) =>
    store.add('maintenanceTasks', {
      condo,
      maintenanceAction,
      executedAt: ago(days),
      createdBy: janitor._id,
      ...fields,
    });

  const pool = plan('Piscina', 'Tratamento da água, filtros e casa de bombas.');
  const checklistItems = ['Aspirar o fundo', 'Limpar as bordas', 'Retrolavar o filtro'];
  const cleaning = action(pool, 'Limpeza da piscina', 'Antes da abertura, com a área isolada.', {
    rrule: { freq: 2, interval: 1, dtstart: hourAgo(24) },
    checklistItems,
    value: 180,
    obs: 'A chave da casa de bombas fica na portaria.',
  });
  // Three cleanings, seven days apart, the first on the day the rule starts. Just the latest one
  // has a problem, on the third item of the checklist.
  for (const days of [24, 17, 10]) {
    const hasProblem = days === 10;
    const items = checklistItems.map((item, index) =>
      hasProblem && index === 2
        ? { item, status: false, obs: 'Registro emperrado.' }
        : { item, status: true, obs: '' },
    );
    // The checklist's status has to agree with its items: one failed item makes the whole a
    // NOT_CONFORMITY. The comment and the picture of the valve are added in that case alone, as
    // spreading false adds nothing.
    execute(cleaning, days, {
      referenceExecutedAt: hourAgo(days),
      value: 180,
      checklist: { items, status: hasProblem ? 'NOT_CONFORMITY' : 'CONFORMITY' },
      ...(hasProblem && { comment: 'Chamei a assistência.', files: [addPicture(store, 'registro', VALVE)] }),
    });
  }
  action(pool, 'Medição de cloro e pH', 'Anotar os valores no comentário.', {
    rrule: { freq: 4, interval: 1, dtstart: hourAgo(0), byhour: [11, 19], byweekday: [0, 2, 4] },
  });

  const safety = plan('Segurança contra incêndio', 'Extintores, hidrantes e luzes de emergência.');
  // The negative number puts the start 40 days ahead, so this action has no execution yet.
  action(safety, 'Recarga dos extintores', 'Por empresa credenciada.', {
    rrule: { freq: 0, interval: 1, dtstart: hourAgo(-40) },
    value: 1250,
  });
  // Repeats by an interval of 14 days in milliseconds instead of a rule. Its one execution lies
  // exactly one interval back, rounded down to the hour.
  const lights = action(safety, 'Teste das luzes de emergência', 'Desligar o disjuntor de cada andar.', {
    frequency: 14 * 86_400_000,
  });
  execute(lights, 14, { executedAt: hourAgo(14), checklist: { items: [], status: 'CONFORMITY' } });

  // A plan without actions, so its identifier isn't needed.
  plan('Jardim', 'Poda, adubação e irrigação.');
}

function addTickets(store: Store, { _id: condo }: Condo, people: DemoPeople) {
  // Author, type, title, description, and the statuses that the ticket has had since.
  const tickets = [
    ['unitOwner', 'INTERCOM', 'Interfone mudo', 'Toca, mas não se ouve a portaria.', 'DOING DONE'],
    ['gatekeeper', 'VEHICLE_GATE', 'Portão da garagem lento', 'Leva quase um minuto para fechar.', 'DONE'],
    ['resident', 'OTHERS', 'Cheiro de gás no hall', 'Senti ontem à noite no segundo andar.', 'CANCELED'],
    ['janitor', 'ROOF', 'Calha entupida no bloco A', 'Transborda sempre que chove forte.', 'WAITING'],
    ['admin', 'CAMERAS', 'Câmera da quadra sem imagem', 'Parou depois da queda de energia.', ''],
    ['unitOwner', 'HYDRAULIC', 'Infiltração na garagem', 'Pinga do teto sobre a vaga 12.', 'WAITING DOING'],
    [
      'resident',
      'ELECTRIC',
      'Lâmpada queimada na escada',
      'Entre o segundo e o terceiro andar do bloco C.',
      '',
    ],
  ] as const;
  // Each status used in the tickets above needs a text here, or its change is stored without a
  // comment.
  const comments: Record<string, string> = {
    WAITING: 'Aguardando o orçamento.',
    DOING: 'O técnico já está no local.',
    DONE: 'Consertado e testado.',
    CANCELED: 'A companhia vistoriou e não achou vazamento.',
  };
  tickets.forEach(([who, type, title, description, statuses], index) => {
    // The tickets are listed from oldest to newest: 19, 16, 13, 10, 7, 4 and 1 days old.
    const days = (tickets.length - index) * 3 - 2;
    // The protocol number is requested before this ticket is stored but after the earlier ones
    // are, so the order of the list matters.
    const ticket = store.add('maintenanceTickets', {
      condo,
      type,
      title,
      description,
      status: 'PENDING',
      protocolSequence: nextProtocol(store, condo),
      files: type === 'HYDRAULIC' ? [addPicture(store, 'garagem', leak)] : [],
      residence: people[who].defaultResidence ?? null,
      createdBy: people[who]._id,
      createdAt: ago(days),
    });
    // Splitting an empty text gives a list with one empty string. The filter removes it, so a
    // ticket without statuses stays pending.
    statuses
      .split(' ')
      .filter(Boolean)
      .forEach((status, step) => {
        // Changes follow one day apart: the ticket of 19 days is DOING 18 days ago and DONE 17
        // days ago. A ticket needs to be older in days than its number of changes, or the last one
        // is dated now or later.
        const change = store.add('ticketChanges', {
          ticket: ticket._id,
          type: status,
          comments: comments[status],
          createdBy: people.janitor._id,
          createdAt: ago(days - step - 1),
        });
        // Works on the stored ticket one change at a time, so the changes must come in the order
        // in which they happened.
        applyStatusChange(ticket, change);
      });
  });
}
