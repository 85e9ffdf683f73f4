/*
 * Links the icon names stored with keys to the pictures and labels that the app shows for them.
 */
import { bicycle, car, cart, key, man, people, person } from 'ionicons/icons';
import { motorcycle, truck } from '../../components/ui/more-icons';

/** The icons that a key can have. The service stores their names. */
export const KEY_ICONS = [
  { name: 'male', label: 'Pedestre', icon: man },
  { name: 'user', label: 'Pessoa', icon: person },
  { name: 'users', label: 'Grupo', icon: people },
  { name: 'car', label: 'Carro', icon: car },
  { name: 'motorcycle', label: 'Moto', icon: motorcycle },
  { name: 'truck', label: 'Caminhão', icon: truck },
  { name: 'bicycle', label: 'Bicicleta', icon: bicycle },
  { name: 'shopping-cart', label: 'Carrinho de compras', icon: cart },
];

/**
 * A name that isn't in the list, such as the empty one of a new key, gets the general key icon, so
 * callers needn't handle a missing icon.
 */
export const iconOf = (storedName: string) => KEY_ICONS.find(({ name }) => name === storedName)?.icon ?? key;
