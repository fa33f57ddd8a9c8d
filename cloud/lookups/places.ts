import { type Call, Refusal, type Routes } from '../calls';
import { fieldsOf, type LookupSetting, lookupSource } from './lookups';

const text = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

/** The hits in Korea among the features that Photon gives. */
function readHits({ features }: Record<string, unknown>) {
  if (!Array.isArray(features)) return null;
  return features.flatMap((feature) => {
    const { name, countrycode, state, city, district, street, housenumber, postcode } = fieldsOf(
      fieldsOf(feature).properties,
    );
    if (countrycode !== 'KR') return [];
    const { coordinates } = fieldsOf(fieldsOf(feature).geometry);
    const [x = '', y = ''] =
      Array.isArray(coordinates) && coordinates.every(Number.isFinite) ? coordinates.map(String) : [];
    const roadAddress = [...new Set([state, city, district, street, housenumber].map(text))].filter(Boolean).join(' ');
    return [{ name: text(name), street: text(street), postcode: text(postcode), roadAddress, x, y }];
  });
}

function pageOfHits<T>(hits: readonly T[], { query }: Call, size: number) {
  const asked = Number(query.get('page'));
  const page = Number.isInteger(asked) && asked > 0 ? asked : 1;
  return {
    items: hits.slice((page - 1) * size, page * size),
    total: hits.length,
    page,
    isEnd: page * size >= hits.length,
  };
}

export function placeRoutes(setting: LookupSetting): Routes {
  const ask = lookupSource(setting, 'places', readHits);
  function search({ query }: Call) {
    const q = text(query.get('keyword'));
    if (q.length < 2 || q.length > 80)
      throw new Refusal(422, 'VALIDATION_ERROR', '검색어는 2~80자입니다.', 'A keyword has 2 to 80 characters.');
    return ask({ q, limit: '50', bbox: '124,33,132,39' });
  }
  return {
    async 'GET place/search'(call) {
      const named = (await search(call)).filter(({ name }) => name);
      return pageOfHits(
        named.map(({ name, roadAddress, x, y }) => ({ name, roadAddress, x, y })),
        call,
        15,
      );
    },
    async 'GET address/search'(call) {
      const addressed = (await search(call)).filter(({ street, postcode }) => street && /^\d{5}$/.test(postcode));
      const hits = addressed.map(({ postcode, roadAddress, name }) => ({ postcode, roadAddress, buildingName: name }));
      return pageOfHits(hits, call, 10);
    },
  };
}
