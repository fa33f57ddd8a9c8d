import { isPlainObject } from '../../platform';
import { finiteOrNull, type LookupOptions, lookUp } from './lookup';

export const ADDRESS_SEARCH_MAX_PAGE = 50;
export const PLACE_SEARCH_MAX_PAGE = 45;

export interface AddressResult {
  /** Empty for a place. */
  postcode: string;
  roadAddress: string;
  jibunAddress: string;
  buildingName?: string;
  placeName?: string;
  category?: string;
  latitude?: number;
  longitude?: number;
}

export interface SearchPage {
  items: AddressResult[];
  total: number;
  page: number;
  isEnd: boolean;
}

export class AddressSearchError extends Error {
  override readonly name = 'AddressSearchError';
  constructor(readonly code = 'unavailable') {
    super(code);
  }
}

const REFUSED_WORD =
  /(?<![a-z])(or|select|insert|delete|update|create|drop|exec|union|fetch|declare|truncate)(?![a-z])/i;

/** Null for a text that isn't sent. */
export function sanitizeAddressKeyword(value: unknown): string | null {
  if (typeof value !== 'string') return null;
  const keyword = value.replace(/\s+/g, ' ').trim();
  const isRefused = /[%=<>[\]\p{Cc}]/u.test(keyword) || REFUSED_WORD.test(keyword);
  return keyword.length < 2 || keyword.length > 80 || isRefused ? null : keyword;
}

export const sanitizePlainText = (value: unknown): string | null =>
  typeof value === 'string' && value.length <= 300 ? value.replace(/[\p{Cc}\s]+/gu, ' ').trim() : null;

type Fields = Record<string, unknown>;
const optionalText = (value: unknown) => sanitizePlainText(value ?? '');
const coordinate = (value: unknown) => (typeof value === 'string' && value.trim() ? finiteOrNull(Number(value)) : null);

function readAddress(hit: Fields): AddressResult | null {
  const [postcode, roadAddress] = [sanitizePlainText(hit.postcode), sanitizePlainText(hit.roadAddress)];
  const [jibunAddress, buildingName] = [optionalText(hit.jibunAddress), optionalText(hit.buildingName)];
  if (!postcode || roadAddress === null || jibunAddress === null || buildingName === null) return null;
  if (!/^\d{5}$/.test(postcode) || !(roadAddress || jibunAddress)) return null;
  return { postcode, roadAddress, jibunAddress, ...(buildingName && { buildingName }) };
}

function readPlace(hit: Fields): AddressResult | null {
  const [name, category] = [sanitizePlainText(hit.name), optionalText(hit.category)];
  const [roadAddress, jibunAddress] = [optionalText(hit.roadAddress), optionalText(hit.jibunAddress)];
  if (!name || roadAddress === null || jibunAddress === null || category === null) return null;
  const [latitude, longitude] = [coordinate(hit.y), coordinate(hit.x)];
  return {
    postcode: '',
    roadAddress,
    jibunAddress,
    buildingName: name,
    placeName: name,
    ...(category && { category }),
    ...(latitude !== null && longitude !== null && { latitude, longitude }),
  };
}

const isPageNumber = (value: unknown): value is number => Number.isInteger(value) && Number(value) >= 1;

const searchOf =
  (path: string, read: (hit: Fields) => AddressResult | null, { size, lastPage }: { size: number; lastPage: number }) =>
  async (text: string, wanted = 1, options: LookupOptions = {}): Promise<SearchPage> => {
    const keyword = sanitizeAddressKeyword(text);
    if (!keyword) return { items: [], total: 0, page: 1, isEnd: true };
    const page = isPageNumber(wanted) && wanted <= lastPage ? wanted : 1;
    const { body } = await lookUp(path, { keyword, page }, options).catch((error) => {
      throw options.signal?.aborted ? error : new AddressSearchError();
    });
    if (!isPlainObject(body) || !Array.isArray(body.items)) throw new AddressSearchError();
    const items = body.items.slice(0, size).flatMap((hit) => (isPlainObject(hit) && read(hit)) || []);
    const total = finiteOrNull(body.total) ?? -1;
    return {
      items,
      total: total >= 0 ? Math.floor(total) : items.length,
      page: isPageNumber(body.page) ? body.page : page,
      isEnd: body.isEnd !== false,
    };
  };

export const searchAddresses = searchOf('address/search', readAddress, { size: 10, lastPage: ADDRESS_SEARCH_MAX_PAGE });
export const searchPlaces = searchOf('place/search', readPlace, { size: 15, lastPage: PLACE_SEARCH_MAX_PAGE });

const bare = (address: string) => address.replace(/\([^)]*\)|\s/g, '');

/** Empty unless the first hit is that very address: a wrong postcode is worse than none. */
export async function lookupPostcode(road: string, parcel: string, options: LookupOptions = {}): Promise<string> {
  const hit = (await searchAddresses(road || parcel, 1, options).catch(() => null))?.items[0];
  return hit && bare(road ? hit.roadAddress : hit.jibunAddress) === bare(road || parcel) ? hit.postcode : '';
}
