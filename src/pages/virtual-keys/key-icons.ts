import { bicycle, car, cart, key, man, people, person } from 'ionicons/icons';
import { motorcycle, truck } from '../../components/ui/more-icons';

/** The icons that a key can have, by the names that the service keeps. */
export const KEY_ICONS = [
  { name: 'male', label: 'Pedestre', drawing: man },
  { name: 'user', label: 'Pessoa', drawing: person },
  { name: 'users', label: 'Grupo', drawing: people },
  { name: 'car', label: 'Carro', drawing: car },
  { name: 'motorcycle', label: 'Moto', drawing: motorcycle },
  { name: 'truck', label: 'Caminhão', drawing: truck },
  { name: 'bicycle', label: 'Bicicleta', drawing: bicycle },
  { name: 'shopping-cart', label: 'Carrinho de compras', drawing: cart },
];

export const drawingOf = (icon: string) => KEY_ICONS.find(({ name }) => name === icon)?.drawing ?? key;
