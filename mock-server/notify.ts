import type { Comment, Condo, Notification, Occurrence, User } from './records.ts';
import type { SignedInCall } from './router.ts';

export type NotificationFields = Pick<Notification, 'type' | 'heading' | 'message' | 'condo'> &
  Partial<Notification>;

/** Tells people what somebody did. Nobody is told of their own doings. */
export function notify({ store, me }: SignedInCall, people: User[], news: NotificationFields) {
  for (const { _id } of new Set(people)) {
    if (_id !== me._id) store.add('notifications', { ...news, user: _id, createdBy: me._id });
  }
}

export const fullName = ({ firstName = '', lastName = '' }: User) => `${firstName} ${lastName}`.trim();

const kinds: Record<string, string> = {
  ADVICE: 'Novo aviso',
  VOTING: 'Nova enquete',
  PRIVATE: 'Nova ocorrência',
  PUBLIC: 'Nova ocorrência pública',
  DELIVERY: 'Nova encomenda',
  ACCESS: 'Nova liberação de acesso',
  NOISE: 'Excesso de barulho',
};

const subTypes: Record<string, string> = {
  DELIVERY: 'NEW-DELIVERY-OCCURRENCE',
  ACCESS: 'NEW-ACCESS-OCCURRENCE',
};

export const occurrenceNotification = ({
  _id,
  condo,
  type,
  subType = '',
  title,
}: Occurrence): NotificationFields => ({
  type: 'OCCURRENCE-NEW',
  heading: kinds[subType] ?? kinds[type] ?? 'Nova ocorrência',
  message: title,
  condo,
  occurrence: _id,
  ...(subTypes[subType] && { subType: subTypes[subType] }),
});

export const commentNotification = (
  occurrence: Occurrence,
  { _id }: Comment,
  author: User,
): NotificationFields => ({
  ...occurrenceNotification(occurrence),
  type: 'COMMENT-NEW',
  heading: `${fullName(author)} comentou`,
  comment: _id,
});

/** The app reads the name out of the message: it is what stands before "está". */
export const joinRequestNotification = ({ _id, name }: Condo, person: User): NotificationFields => ({
  type: 'USER-NEW-CONDO-REQUESTER',
  heading: name,
  message: `${fullName(person)} está solicitando acesso ao condomínio`,
  condo: _id,
  condoUser: person._id,
});
