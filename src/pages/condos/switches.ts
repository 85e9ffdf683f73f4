import type { Condo } from '../../models/condo';
import type { CondoParams } from '../../models/condo-settings';

type ParamName = keyof CondoParams;

/** One of the condominium's parameters, with the values that it has when its switch is on and off. */
export interface Switch {
  readonly paramName: ParamName;
  readonly label: string;
  readonly description: string;
  readonly on: string;
  readonly off: string;
  /** How the rest of the app reads a parameter without a value. */
  readonly isOnByDefault: boolean;
}

/** Whether each switch is on, by the name of its parameter. */
export type SwitchValues = Record<string, boolean>;

/** Turns a whole feature on and off. */
const feature = (paramName: ParamName, label: string, featureName: string): Switch => ({
  paramName,
  label,
  description: `Habilita ou desabilita ${featureName}`,
  on: 'ENABLED',
  off: 'DISABLED',
  isOnByDefault: true,
});

/** Chooses between two values of a parameter. Only `newUsers` is on by default. */
const rule = <Name extends ParamName>(
  paramName: Name,
  [on, off]: readonly NonNullable<CondoParams[Name]>[],
  label: string,
  description: string,
): Switch => ({ paramName, label, description, on, off, isOnByDefault: paramName === 'newUsers' });

/** All switches in the order of the page, with the condominium's own labels in their texts. */
export function createSwitches(condo: Condo): Switch[] {
  const condoLabel = condo.label('condo');
  const resident = condo.label('resident');
  const residents = condo.label('resident', { plural: true });
  const admins = condo.label('admin', { plural: true });
  return [
    feature(
      'deviceAccessRequest',
      'Solicitações de dispositivos de acesso',
      'o módulo de solicitações de dispositivos de acesso',
    ),
    rule(
      'newUsers',
      ['NEED_REQUEST', 'NO_NEED_REQUEST'],
      'Precisa de aprovação',
      `Quando ativado todos novos ${residents} precisarão ser aceitos pela administração do(a) ${condoLabel}`,
    ),
    rule(
      'privateOccurrencesCreation',
      ['ANYONE', 'ONLY_ADMINS'],
      `Liberar criação de ocorrência privada entre ${residents}`,
      `Quando ativado, ${residents} podem criar ocorrências privadas para outros ${residents}, ` +
        `quando desativado apenas ${admins} podem criar ocorrências privadas para ${residents}`,
    ),
    rule(
      'residentsOccurrencesCreation',
      ['ENABLED', 'DISABLED'],
      `Liberar criação de ocorrências por ${residents}`,
      `Quando ativado, ${residents} podem criar ocorrências`,
    ),
    rule(
      'commentsModeration',
      ['NONE', 'REQUIRED'],
      'Liberar comentários',
      'Quando ativado os comentários serão livres para qualquer usuário',
    ),
    rule(
      'residenceCreation',
      ['PERMITTED', 'PROHIBITED'],
      'Liberar criação de residências',
      'Quando ativado a criação de residência será livre para qualquer usuário',
    ),
    rule(
      'finance',
      ['ANYONE', 'ONLY_ADMINS'],
      `Financeiro disponível para ${residents}`,
      `Se habilitado, o módulo financeiro estará visível para todos ${residents}.`,
    ),
    feature('financeModule', 'Financeiro', 'o módulo Financeiro'),
    feature('accessControl', 'Controle de acesso', 'o módulo de controle de acesso.'),
    feature('accessLiberation', 'Liberação de visitantes', 'o módulo de liberação de visitantes.'),
    feature('deliveries', 'Recebimento de encomendas', 'o módulo de recebimento de encomendas.'),
    feature('keys', 'Painel de chaves', 'o módulo do painel de chaves para a portaria.'),
    feature('voting', 'Enquetes', 'o módulo de enquetes.'),
    feature('reservations', 'Reservas', 'o módulo de reservas.'),
    feature('condoDocuments', 'Documentos', 'o módulo de documentos.'),
    feature('ads', 'Classificados', 'o módulo de classificados.'),
    feature(
      'maintenance',
      'Manutenção',
      'o módulo de controle de manutenção (por enquanto disponível apenas na versão web).',
    ),
    feature('maintenanceTickets', 'Chamados de manutenção', 'o módulo de chamados de manutenção.'),
    rule(
      'maintenanceTicketsVisibility',
      ['ANYONE', 'RESTRICTED'],
      `${condo.label('resident', { capital: true })} poderá visualizar todos os chamados de manutenção`,
      `Quando habilitado, o ${resident} poderá ver todos chamados de manutenção, ` +
        `quando desabilitado, o ${resident} visualizará somente os chamados de manutenção que ele criou.`,
    ),
    feature('lostAndFounds', 'Achados e perdidos', 'o módulo de achados e perdidos.'),
    feature('condoRating', 'Avaliações', `o módulo de avaliações do(a) ${condoLabel}.`),
    feature('condoFaq', 'Perguntas frequentes', `o módulo de perguntas frequentes do(a) ${condoLabel}.`),
    feature('advices', 'Avisos', `o módulo de avisos do(a) ${condoLabel}.`),
    feature('occurrences', 'Ocorrências', `o módulo de ocorrências do(a) ${condoLabel}.`),
    feature('virtualKey', 'Chave virtual', `o uso da chave virtual por ${residents}.`),
    feature(
      'cameras',
      `Câmeras para ${resident}`,
      `a visualização das câmeras liberadas para ${residents} no aplicativo.`,
    ),
    rule(
      'searchable',
      ['ENABLED', 'DISABLED'],
      'Busca para novos usuários',
      `Habilita ou desabilita a visualização do(a) ${condoLabel} quando novos usuários se cadastram.`,
    ),
    feature('pets', 'Pets', 'o módulo de Pets'),
    feature('panicButton', 'Botão de pânico', 'o Botão de Pânico'),
    feature(
      'residenceHardwareEventsHistory',
      'Histórico de acesso de moradores de unidade',
      'o histórico de acesso de moradores de unidade',
    ),
    feature('dependents', 'Dependentes', 'o módulo de Dependentes'),
  ];
}

export function toSwitchValues(switches: readonly Switch[], params: CondoParams): SwitchValues {
  const isOn = ({ paramName, on, isOnByDefault }: Switch) => {
    const value = params[paramName];
    return value ? value === on : isOnByDefault;
  };
  return Object.fromEntries(switches.map(option => [option.paramName, isOn(option)]));
}

/** The parameters to save. All of them are sent, whether their switch was moved or not. */
export function toParams(switches: readonly Switch[], values: Partial<SwitchValues>): CondoParams {
  return Object.fromEntries(
    switches.map(({ paramName, on, off }) => [paramName, values[paramName] ? on : off]),
  );
}
