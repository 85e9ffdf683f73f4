import type { Condo } from '../../models/condo';
import type { ConfirmOptions } from '../../navigation/dialogs';
import type { StaffRole } from './staff';

/** The messages for giving somebody a role, or taking it away. */
export interface StaffChangeTexts {
  readonly confirm: ConfirmOptions;
  readonly loading: string;
  readonly failure: string;
  /**
   * Only if the change may take a role from the user who makes it: that user is then fetched again. This begins the alert that
   * is shown when the fetch fails.
   */
  readonly ownRoleChanged?: string;
}

/** For each role to give, the people who are left out of the picker: those who have one of these roles. */
export const ROLES_TO_HIDE: Record<StaffRole, readonly StaffRole[]> = {
  owner: ['owner'],
  admin: ['owner', 'admin'],
  gatekeeper: ['owner', 'admin', 'gatekeeper'],
  janitor: ['owner', 'admin', 'janitor'],
};

export function assignmentTexts(condo: Condo, role: StaffRole, name: string): StaffChangeTexts {
  const label = condo.label(role);
  const article = role === 'janitor' ? '' : 'o ';
  const question = `de definir ${name} como ${article}${label} deste(a) ${condo.label('condo')}?`;
  if (role !== 'owner') {
    return {
      confirm: { title: 'Confirmação', message: `Você gostaria realmente ${question}` },
      loading: `Adicionando ${label}...`,
      failure: `Não foi possível adicionar um ${label}, tente novamente.`,
    };
  }
  const consequence = `Você perderá os privilégios e seu perfil será redefinido para ${condo.label('resident')}.`;
  return {
    confirm: { title: 'Atenção', message: `Você realmente gostaria ${question}\n${consequence}` },
    loading: `Alterando ${label}...`,
    failure: `Não foi possível alterar o ${label}, tente novamente.`,
    ownRoleChanged: `${condo.label('owner', { capital: true })} alterado`,
  };
}

export function removalTexts(condo: Condo, role: StaffRole, name: string, isSelf: boolean): StaffChangeTexts {
  const label = condo.label(role);
  const resident = condo.label('resident');
  const isAdmin = role === 'admin';
  const from = isAdmin ? `desse ${resident}` : `de ${label}`;
  const common = {
    loading: 'Removendo privilégios...',
    failure: `Não foi possível remover os privilégios ${from}, tente novamente.`,
  };
  if (isAdmin && isSelf) {
    const consequence = `Você perderá seus privilégios e terá o perfil redefinido para ${resident}.`;
    const message = `Você gostaria realmente de deixar de ser um ${label}? \n${consequence}`;
    return {
      ...common,
      confirm: { title: 'Atenção', message, destructive: true },
      ownRoleChanged: 'Perfil alterado',
    };
  }
  const consequence = isAdmin ? `redefinido para ${resident}` : `REMOVIDO do(a) ${condo.label('condo')}`;
  const message = `Você gostaria realmente de remover os privilégios de ${label} de ${name}? Este usuário será ${consequence}.`;
  return { ...common, confirm: { title: 'Confirmação', message, destructive: true } };
}
