import type { Condo } from '../../models/condo';
import type { ConfirmOptions } from '../../navigation/dialogs';
import type { Post } from './staff';

/** What is said about giving somebody a post, or taking it away. */
export interface StaffChange {
  readonly confirm: ConfirmOptions;
  readonly loading: string;
  readonly failure: string;
  /** Only where the user's own rights change: how the alert begins when the user can't be fetched afterwards. */
  readonly ownChange?: string;
}

/** For each post, those whose holders are not offered it. */
export const EXCLUDED: Record<Post, readonly Post[]> = {
  owner: ['owner'],
  admin: ['owner', 'admin'],
  gatekeeper: ['owner', 'admin', 'gatekeeper'],
  janitor: ['owner', 'admin', 'janitor'],
};

export function appointment(condo: Condo, post: Post, name: string): StaffChange {
  const label = condo.label(post);
  const naming = `de definir ${name} como ${post === 'janitor' ? '' : 'o '}${label} deste(a) ${condo.label('condo')}?`;
  if (post !== 'owner') {
    return {
      confirm: { title: 'Confirmação', message: `Você gostaria realmente ${naming}` },
      loading: `Adicionando ${label}...`,
      failure: `Não foi possível adicionar um ${label}, tente novamente.`,
    };
  }
  const loss = `Você perderá os privilégios e seu perfil será redefinido para ${condo.label('resident')}.`;
  return {
    confirm: { title: 'Atenção', message: `Você realmente gostaria ${naming}\n${loss}` },
    loading: `Alterando ${label}...`,
    failure: `Não foi possível alterar o ${label}, tente novamente.`,
    ownChange: `${condo.label('owner', { capital: true })} alterado`,
  };
}

export function dismissal(condo: Condo, post: Post, name: string, isOneself: boolean): StaffChange {
  const label = condo.label(post);
  const resident = condo.label('resident');
  const isAdmin = post === 'admin';
  const words = {
    loading: 'Removendo privilégios...',
    failure: `Não foi possível remover os privilégios ${isAdmin ? `desse ${resident}` : `de ${label}`}, tente novamente.`,
  };
  if (isAdmin && isOneself) {
    const loss = `Você perderá seus privilégios e terá o perfil redefinido para ${resident}.`;
    const message = `Você gostaria realmente de deixar de ser um ${label}? \n${loss}`;
    return {
      ...words,
      confirm: { title: 'Atenção', message, destructive: true },
      ownChange: 'Perfil alterado',
    };
  }
  const fate = isAdmin ? `redefinido para ${resident}` : `REMOVIDO do(a) ${condo.label('condo')}`;
  const message = `Você gostaria realmente de remover os privilégios de ${label} de ${name}? Este usuário será ${fate}.`;
  return { ...words, confirm: { title: 'Confirmação', message, destructive: true } };
}
