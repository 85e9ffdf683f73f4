import {
  balloonOutline,
  bedOutline,
  briefcaseOutline,
  carOutline,
  ellipsisHorizontal,
  footballOutline,
  homeOutline,
  laptopOutline,
  pawOutline,
  restaurantOutline,
  womanOutline,
} from 'ionicons/icons';
import { File } from '../../models/file';
import { flag, idOf, nested, nestedList, number, reply, text, word } from '../../models/read';
import { User } from '../../models/user';

export const AdCategoryLabel = {
  FOOD: 'Alimentos',
  PET: 'Animais e acessórios',
  CHILD: 'Bebês e crianças',
  ELECTRONIC: 'Eletrônicos',
  JOB_SERVICE: 'Empregos e serviços',
  SPORTS: 'Esportes',
  REALTY: 'Imóveis',
  FASHION_BEAUTY: 'Moda e beleza',
  FURNITURE: 'Móveis e eletrodomésticos',
  VEHICLE: 'Veículos',
  OTHER: 'Outros',
};
export type AdCategory = keyof typeof AdCategoryLabel;

export const AdCategoryIcon: Readonly<Record<AdCategory, string>> = {
  FOOD: restaurantOutline,
  PET: pawOutline,
  CHILD: balloonOutline,
  ELECTRONIC: laptopOutline,
  JOB_SERVICE: briefcaseOutline,
  SPORTS: footballOutline,
  REALTY: homeOutline,
  FASHION_BEAUTY: womanOutline,
  FURNITURE: bedOutline,
  VEHICLE: carOutline,
  OTHER: ellipsisHorizontal,
};

export const AdConditionLabel = { NEW: 'Novo', USED: 'Usado' };
export type AdCondition = keyof typeof AdConditionLabel;

/** Something that a resident offers to the neighbours, or, if it is public, also to other condominiums. */
export type Advertise = Readonly<ReturnType<typeof readAdvertise>>;

/** In the public list, the service may send only the identifiers of the pictures and of the author. */
export function readAdvertise(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    title: text(sent.title),
    description: text(sent.description),
    price: number(sent.price, null),
    phone: text(sent.phone),
    state: word<AdCondition>(sent.state),
    category: word<AdCategory>(sent.category),
    residence: { _id: idOf(sent.residence), identification: text(reply(sent.residence).identification) },
    public: flag(sent.public),
    pictures: nestedList(File, sent.pictures),
    city: text(sent.city),
    createdBy: nested(User, sent.createdBy),
    createdAt: text(sent.createdAt),
  };
}

export type AdValues = Omit<Advertise, '_id' | 'residence' | 'city' | 'createdBy' | 'createdAt'>;

/** The body of a request, with an empty price or empty pictures too: an edit may have to clear the stored ones. */
export function toAdvertisePayload({ pictures, ...values }: AdValues, residence: unknown) {
  return { ...values, residence: idOf(residence) || undefined, pictures: pictures.map(idOf) };
}
