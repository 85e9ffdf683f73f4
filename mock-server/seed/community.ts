/*
 * Adds what residents share or look up, with one helper for each kind of content, which loops over
 * a literal list and stores a record per entry. Ads and ratings take their author from units that
 * have users, so units and families must be in the store before this runs. Pictures are stored
 * along the way, and the records refer to them. The position of an entry in its list varies
 * details such as its author, age or colour.
 */
import type { Condo } from '../records.ts';
import { updateRatings } from '../routes/community.ts';
import type { Store } from '../store.ts';
import { addItemPicture } from './item-pictures.ts';
import { ago, phone, pick } from './made-up.ts';
import { addPicture } from './pictures.ts';

/** Ads, lost and found items, ratings, frequent questions and partner companies. */
export function addCommunity(store: Store, acacias: Condo, vilaSolar: Condo) {
  addAds(store, acacias, vilaSolar);
  addLostAndFound(store, acacias);
  addRatings(store, acacias);
  addQuestions(store, acacias);
  addPartners(store);
}

/**
 * Only units with at least one user count, so that `users[0]` exists and can be the author.
 */
const inhabitedUnits = ({ data }: Store, { _id }: Condo) =>
  data.residences.filter(({ condo, users }) => condo === _id && users.length);

function addAds(store: Store, acacias: Condo, vilaSolar: Condo) {
  const ads = [
    {
      condo: acacias,
      title: 'Bicicleta aro 26',
      description: 'Revisada em novembro, 21 marchas.\nAcompanha cadeado.',
      price: 650,
      category: 'SPORTS',
      item: 'bicycle',
    },
    {
      condo: acacias,
      title: 'Bolos caseiros por encomenda',
      description: 'Cenoura, fubá e chocolate. Entrego na porta.',
      price: 38.5,
      category: 'FOOD',
      item: 'cake',
    },
    {
      condo: acacias,
      title: 'Sofá de três lugares',
      description: 'Retrátil, cinza, sem manchas. Retirar no local.',
      price: 1200,
      category: 'FURNITURE',
      item: 'sofa',
    },
    {
      condo: acacias,
      title: 'Aulas de violão',
      description: 'Para crianças e adultos, aos sábados.',
      price: undefined,
      category: 'JOB_SERVICE',
      item: undefined,
    },
    {
      condo: vilaSolar,
      title: 'Notebook 14 polegadas',
      description: 'Dois anos de uso, com carregador.',
      price: 1890,
      category: 'ELECTRONIC',
      item: 'laptop',
    },
  ] as const;
  ads.forEach(({ condo, title, description, price, category, item }, index) => {
    // The five ads ask for positions 0, 3, 6, 9 and 12, each in the list of its own condominium.
    const unit = pick(inhabitedUnits(store, condo), index * 3);
    // The bicycle gets two pictures, with hues 200 and 140. The others have one hue, such as 140
    // for the sofa at index 2, which goes unused when `item` is undefined.
    const hues = index === 0 ? [200, 140] : [index * 70];
    // Even indexes are `USED` and odd ones `NEW`, and only the cakes, at index 1, are not public.
    // The ages run from 1 to 9 days in steps of two.
    store.add('advertises', {
      title,
      description,
      price,
      category,
      condo: condo._id,
      city: condo['city'],
      state: index % 2 ? 'NEW' : 'USED',
      public: index !== 1,
      phone: phone(500 + index),
      pictures: item ? hues.map(hue => addItemPicture(store, item, hue)) : [],
      residence: unit._id,
      createdBy: unit.users[0],
      createdAt: ago(1 + index * 2),
    });
  });
}

function addLostAndFound(store: Store, { _id: condo }: Condo) {
  const found = [
    ['Molho de chaves', 'Garagem, perto do elevador', 'key', 2],
    ['Óculos de grau', 'Borda da piscina', 'glasses', 12],
    ['Guarda-chuva azul', 'Hall do bloco B', 'umbrella', 40],
  ] as const;
  // All three are stored as `PENDING`, and only the third is kept by name, to be closed below. The
  // hue follows from the age: 30 + 40 * 5 = 230 for the umbrella.
  const [, , umbrella] = found.map(([title, local, item, days]) =>
    store.add('lostAndFounds', {
      condo,
      title,
      local,
      status: 'PENDING',
      foundAt: ago(days),
      createdAt: ago(days),
      picture: addItemPicture(store, item, 30 + days * 5),
    }),
  );
  // The withdrawal, 38 days ago, has to lie after the find, 40 days ago.
  Object.assign(umbrella!, { status: 'CLOSED', withdrawBy: 'Sônia Peixoto', withdrawAt: ago(38) });
}

function addRatings(store: Store, acacias: Condo) {
  // Each `stars` list runs parallel to the `items` of its place and needs the same length, or an
  // item ends up with an undefined rating.
  const places = [
    {
      title: 'Portaria',
      description: 'O atendimento de quem chega e de quem mora.',
      items: ['Cordialidade', 'Rapidez'],
      ratings: [
        { stars: [5, 5], comment: 'Equipe nota dez.' },
        { stars: [5, 4], comment: '' },
        { stars: [4, 2], comment: 'À noite a fila das encomendas demora.' },
      ],
    },
    {
      title: 'Academia',
      description: 'Aparelhos e ambiente do térreo do bloco A.',
      items: ['Limpeza', 'Aparelhos', 'Ventilação'],
      ratings: [{ stars: [5, 4, 3], comment: '' }],
    },
    {
      title: 'Salão de festas',
      description: 'Conte como foi a sua festa.',
      items: ['Limpeza', 'Cozinha'],
      ratings: [],
    },
  ];
  places.forEach(({ title, description, items, ratings }, placeIndex) => {
    const place = store.add('ratingLocals', {
      condo: acacias._id,
      title,
      description,
      items,
      createdAt: ago(30 + placeIndex),
    });
    ratings.forEach(({ stars, comment }, index) => {
      // The three ratings of the first place ask for positions 0, 5 and 10, and the single one of
      // the second for position 1.
      const unit = pick(inhabitedUnits(store, acacias), index * 5 + placeIndex);
      store.add('ratings', {
        condo: acacias._id,
        place: place._id,
        residence: unit._id,
        createdBy: unit.users[0],
        description: comment,
        ratings: items.map((item, itemIndex) => ({ item, rating: stars[itemIndex] })),
        createdAt: ago(3 + index * 4),
      });
    });
    // Runs once the ratings of this place are stored, and also for the party hall, which has none.
    updateRatings(store, place);
  });
}

function addQuestions(store: Store, { _id: condo }: Condo) {
  const questions = {
    'Em que horário posso fazer mudança?':
      'De segunda a sexta, das 8h às 17h.\nAos sábados, das 9h às 13h.\nAvise a portaria dois dias antes.',
    'Onde descarto óleo de cozinha e pilhas?': 'Nos coletores ao lado da lixeira do subsolo.',
    'Como peço a segunda via do boleto?': 'No site da administradora: www.administradora.example/boletos',
    'Quando falta água, a quem aviso?': 'Ao zelador, pelo interfone 94, ou à portaria.',
  };
  for (const [question, answer] of Object.entries(questions)) store.add('faqs', { condo, question, answer });
}

function addPartners(store: Store) {
  const partners = [
    [
      'Verde Vivo Jardinagem',
      'verdevivo',
      ['Jardinagem', 'Paisagismo'],
      'Poda, adubação e projetos de jardim para condomínios.',
    ],
    [
      'Sobe Bem Elevadores',
      'sobebem',
      ['Elevadores', 'Plantão 24 horas'],
      'Manutenção preventiva e modernização de elevadores.',
    ],
    ['Água Clara Piscinas', 'aguaclara', ['Piscinas'], 'Tratamento semanal, com laudo da qualidade da água.'],
  ] as const;
  partners.forEach(([name, site, tags, description], order) => {
    // The logo shows the first letter of the name on a square whose hue moves by 45 with each
    // partner: 130, 175, 220.
    const logo = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="hsl(${130 + order * 45} 45% 36%)"/>
<text x="48" y="65" font-family="sans-serif" font-size="48" font-weight="700" text-anchor="middle" fill="#fff">${name[0]}</text></svg>`;
    // `addPicture` returns the id of a file, but `logo` holds a URL, so the file is looked up to
    // get it.
    store.add('partners', {
      name,
      tags,
      description,
      order,
      url: `www.${site}.example`,
      logo: store.find('files', addPicture(store, site, logo))!.url,
      emails: [`contato@${site}.example`],
      phones: [phone(600 + order)],
    });
  });
}
