const EMAIL_NAME = /([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*|".+")/;
const EMAIL_DOMAIN = /(\[\d{1,3}(\.\d{1,3}){3}\]|([a-z\d-]+\.)+[a-z]{2,})/;
const EMAIL = new RegExp(`^${EMAIL_NAME.source}@${EMAIL_DOMAIN.source}$`, 'i');

export function validEmail(text: string) {
  return EMAIL.test(text);
}

/** Whether a "YYYY-MM-DD" text is a plausible birth date. */
export function validBirthDate(text: string) {
  const day = new Date(`${text}T00:00:00Z`);
  const isRealDay = /^\d{4}-\d\d-\d\d$/.test(text) && !isNaN(+day) && day.toISOString().startsWith(text);
  const oldest = new Date();
  oldest.setFullYear(oldest.getFullYear() - 110);
  return isRealDay && day > oldest && day < new Date();
}

export function hasFirstAndLastName(text: string) {
  return text.split(' ').filter(Boolean).length > 1;
}
