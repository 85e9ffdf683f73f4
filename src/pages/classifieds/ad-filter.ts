import type { Query } from '../../services/http/query';
import { matching, nameAt, pictureAt, unitAt } from '../../services/queries';
import { widenVowels } from '../../util/accents';
import type { AdCategory, AdCondition } from './advertise';

export interface AdFilterValues {
  term: string;
  category: AdCategory | '';
  $sort: '-createdAt' | 'price' | '-price';
  adType: 'MY_CONDO_ADS' | 'MY_ADS' | 'PUBLIC_ADS';
  /** Narrows only the public ads. */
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

const like = (text: string) => matching(widenVowels(text));
const holding = (conditions: readonly (Query | '' | false)[]) => conditions.filter(condition => !!condition);

export function adsQuery(
  { term, category, $sort, adType, city, state }: AdFilterValues,
  user: string,
): Query {
  const ofCategory = category && { category };
  const inState = state && { state };
  const worded = term && { $or: [{ title: like(term) }, { description: like(term) }] };
  return adType === 'PUBLIC_ADS'
    ? { $and: holding([ofCategory, worded, city && { $or: [{ city: like(city) }] }, inState]), $sort }
    : {
        $populate,
        $and: holding([adType === 'MY_ADS' && { createdBy: user }, ofCategory, inState, worded]),
        $sort,
      };
}
