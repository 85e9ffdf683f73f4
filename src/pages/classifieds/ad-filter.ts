import type { Query } from '../../services/http/query';
import { matching, nameAt, pictureAt, unitAt } from '../../services/queries';
import { widenVowels } from '../../util/accents';
import type { AdCategory, AdCondition } from './advertise';

export interface AdFilterValues {
  term: string;
  category: AdCategory | '';
  $sort: '-createdAt' | 'price' | '-price';
  adType: 'MY_CONDO_ADS' | 'MY_ADS' | 'PUBLIC_ADS';
  /** Only for public ads. */
  city: string;
  state: AdCondition | '';
}

export const NO_FILTER: AdFilterValues = {
  term: '',
  category: '',
  $sort: '-createdAt',
  adType: 'MY_CONDO_ADS',
  city: '',
  state: '',
};

const $populate = [pictureAt('pictures'), nameAt('createdBy'), unitAt()];

/** Also finds vowels with an accent: "sofa" finds "Sofá". */
const like = (text: string) => matching(widenVowels(text));

export function adsQuery(filter: AdFilterValues, userId: string): Query {
  const { $sort } = filter;
  const category = filter.category && { category: filter.category };
  const condition = filter.state && { state: filter.state };
  const term = filter.term && { $or: [{ title: like(filter.term) }, { description: like(filter.term) }] };
  if (filter.adType === 'PUBLIC_ADS') {
    const city = filter.city && { $or: [{ city: like(filter.city) }] };
    return { $and: withoutEmpty([category, term, city, condition]), $sort };
  }
  const author = filter.adType === 'MY_ADS' && { createdBy: userId };
  return { $populate, $and: withoutEmpty([author, category, condition, term]), $sort };
}

const withoutEmpty = (conditions: readonly (Query | '' | false)[]) =>
  conditions.filter(condition => !!condition);
