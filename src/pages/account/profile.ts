import { File } from '../../models/file';
import { IdDocument, IdDocumentType } from '../../models/id-document';
import { Body, idOf, pick, withChanges } from '../../models/read';
import { User } from '../../models/user';
import { utcDay } from '../../util/birthdays';
import { DAY, dateToSave } from '../../util/days';
import { onlyDigits } from '../../util/digits';
import { formatPhone } from '../../util/phones';

/** The user's data as the form fields of the profile page hold it. */
export function profileOf(user: User) {
  const [phone = '', phone2 = '', phone3 = ''] = user.phones.map(formatPhone);
  return {
    firstName: user.firstName,
    lastName: user.lastName,
    cpf: user.cpf?.number ?? '',
    cnpj: user.cnpj?.number ?? '',
    rg: user.rg?.number ?? '',
    passport: user.passport?.number ?? '',
    ra: user.ra?.number ?? '',
    phone,
    phone2,
    phone3,
    birthDate: birthDayOf(user.birthDate),
    occupation: user.occupation,
    maritalStatus: user.maritalStatus,
    panicWord: user.panicWord,
    specialNeeds: user.specialNeeds,
    specialNeedsDetails: user.specialNeedsDetails,
  };
}

export type Profile = ReturnType<typeof profileOf>;

/** The user with the changes made on the profile page. What the page doesn't show stays, such as the documents' photos. */
export function withProfile(user: User, profile: Profile, picture: File | null): User {
  const { firstName, lastName, occupation, maritalStatus, panicWord, specialNeeds } = profile;
  const documentNumbers: [IdDocumentType, string][] = [
    ['CPF', profile.cpf],
    ['CNPJ', profile.cnpj],
    ['RG', profile.rg],
    ['PASSPORT', profile.passport],
    ['RA', profile.ra],
  ];
  let withDocuments = user;
  for (const [type, number] of documentNumbers) {
    const pictures = user.ids.find(document => document.type === type)?.pictures;
    withDocuments = withDocuments.withDocument(new IdDocument({ type, number, pictures }));
  }
  return withChanges(withDocuments, {
    firstName,
    lastName,
    phones: [
      ...[profile.phone, profile.phone2, profile.phone3].map(onlyDigits).filter(Boolean),
      ...user.phones.slice(3),
    ],
    birthDate: dateToSave(profile.birthDate, user.birthDate, { shown: birthDayOf, changed: day => day }),
    occupation,
    maritalStatus,
    panicWord,
    specialNeeds,
    specialNeedsDetails: specialNeeds ? profile.specialNeedsDetails : '',
    picture,
  });
}

export function profileBody(user: User): Body {
  return {
    ...pick(user, ['firstName', 'lastName', 'birthDate', 'phones']),
    ids: user.ids.map(document => document.createBackObject()),
    ...pick(user, ['occupation', 'maritalStatus', 'specialNeeds', 'specialNeedsDetails', 'panicWord']),
    picture: user.picture ? idOf(user.picture) : undefined,
  };
}

/**
 * The day of birth. The service keeps a point in time: midnight in UTC, or in the time zone where the day was chosen. The
 * midnight in UTC that is nearest to it is that of the same day.
 */
export const birthDayOf = (date: string) => utcDay(Date.parse(date) + DAY / 2);
