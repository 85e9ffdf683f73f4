import type { Comment, Condo, Notification, Occurrence, User } from './records.ts';
import type { SignedInCall } from './router.ts';

export type NotificationFields = Pick<Notification, 'type' | 'heading' | 'message' | 'condo'> &
  Partial<Notification>;

/** Notifies people of something that the signed-in user did, except the user. */
export function notify({ store, me }: SignedInCall, people: User[], notification: NotificationFields) {
  for (const { _id } of new Set(people)) {
    if (_id !== me._id) store.add('notifications', { ...notification, user: _id, createdBy: me._id });
  }
}

export const fullName = ({ firstName = '', lastName = '' }: User) => `${firstName} ${lastName}`.trim();

/** By the subtype of the occurrence or, where that has none, by the type. */
const occurrenceHeadings: Record<string, string> = {
  ADVICE: 'Novo aviso',
  VOTING: 'Nova enquete',
  PRIVATE: 'Nova ocorrência',
  PUBLIC: 'Nova ocorrência pública',
  DELIVERY: 'Nova encomenda',
  ACCESS: 'Nova liberação de acesso',
  NOISE: 'Excesso de barulho',
};

const notificationSubTypes: Record<string, string> = {
  DELIVERY: 'NEW-DELIVERY-OCCURRENCE',
  ACCESS: 'NEW-ACCESS-OCCURRENCE',
};

export function occurrenceNotification(occurrence: Occurrence): NotificationFields {
  const { _id, condo, type, title } = occurrence;
  const subType = occurrence.subType ?? '';
  return {
    type: 'OCCURRENCE-NEW',
    heading: occurrenceHeadings[subType] ?? occurrenceHeadings[type] ?? 'Nova ocorrência',
    message: title,
    condo,
    occurrence: _id,
    ...(notificationSubTypes[subType] && { subType: notificationSubTypes[subType] }),
  };
}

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

/** The app takes the person's name from the message: it is the text before "está". */
export const joinRequestNotification = ({ _id, name }: Condo, person: User): NotificationFields => ({
  type: 'USER-NEW-CONDO-REQUESTER',
  heading: name,
  message: `${fullName(person)} está solicitando acesso ao condomínio`,
  condo: _id,
  condoUser: person._id,
});
