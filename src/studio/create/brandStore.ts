// The church's look and its two pictures, stored as one: all three or none.
import { type BrandKit, normalizeBrandKit } from '../../deck';
import { errorMessage, isPlainObject, parseJsonLoose, textOf } from '../../platform';

export interface BrandState {
  kit: BrandKit;
  logoDark: string | null;
  backgroundImage: string | null;
}

/** The look that a deck keeps. The usual logo has a store of its own. */
export interface DeckBrand extends BrandState {
  logo: string | null;
  /** Its colour, where it has no ground of its own. */
  logoInk?: string;
}

const pictureIn = (value: unknown) => (typeof value === 'string' && value.startsWith('data:image/') ? value : null);

export function normalizeDeckBrand(value: unknown): DeckBrand {
  const { kit, logo, logoInk, logoDark, backgroundImage } = isPlainObject(value) ? value : {};
  return {
    kit: normalizeBrandKit(kit),
    logo: pictureIn(logo),
    ...(/^[\dA-F]{6}$/.test(textOf(logoInk)) && { logoInk: textOf(logoInk) }),
    logoDark: pictureIn(logoDark),
    backgroundImage: pictureIn(backgroundImage),
  };
}

const KIT_KEY = 'halvenmoor.pptStudio.brand.v1';
const LOGO = { key: 'halvenmoor.pptStudio.brandLogoDark.v1', most: 360_000 };
const BACKGROUND = { key: 'halvenmoor.pptStudio.brandBackground.v1', most: 960_000 };

export class BrandStoreError extends Error {
  override name = 'BrandStoreError';
  readonly code: 'write' | 'quota' | 'invalid_image';
  constructor(code: BrandStoreError['code'], message: string = code) {
    super(message);
    this.code = code;
  }
}

const isImageDataUrl = (text: string, most: number) =>
  text.length <= most && /^data:image\/(?:png|jpeg);base64,[A-Za-z0-9+/]+={0,2}$/.test(text);

function isQuotaError(error: unknown): boolean {
  const { name, code } = Object(error);
  return code === 22 || code === 1014 || /quota/i.test(`${name} ${errorMessage(error)}`);
}

type Store = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;

export function loadBrandState(given?: Store): BrandState {
  try {
    const store = given ?? localStorage;
    const picture = ({ key, most }: typeof LOGO) => {
      const text = store.getItem(key);
      return text && isImageDataUrl(text, most) ? text : null;
    };
    return {
      kit: normalizeBrandKit(parseJsonLoose(store.getItem(KIT_KEY))),
      logoDark: picture(LOGO),
      backgroundImage: picture(BACKGROUND),
    };
  } catch {
    return { kit: normalizeBrandKit({}), logoDark: null, backgroundImage: null };
  }
}

export function saveBrandState({ kit, logoDark, backgroundImage }: BrandState, store: Store = localStorage): void {
  if (logoDark && !isImageDataUrl(logoDark, LOGO.most)) throw new BrandStoreError('invalid_image', 'logoDark');
  if (backgroundImage && !isImageDataUrl(backgroundImage, BACKGROUND.most))
    throw new BrandStoreError('invalid_image', 'background');
  const put = (key: string, text: string | null) => (text === null ? store.removeItem(key) : store.setItem(key, text));
  const texts = {
    [LOGO.key]: logoDark,
    [BACKGROUND.key]: backgroundImage,
    [KIT_KEY]: JSON.stringify(normalizeBrandKit(kit)),
  };
  const replaced: [string, string | null][] = [];
  try {
    for (const [key, text] of Object.entries(texts)) {
      const before = store.getItem(key);
      put(key, text);
      replaced.unshift([key, before]);
    }
  } catch (error) {
    try {
      for (const [key, before] of replaced) put(key, before);
    } catch {
      // The first failure is the one to tell.
    }
    throw new BrandStoreError(isQuotaError(error) ? 'quota' : 'write', errorMessage(error));
  }
}

export const resolvedBrandKit = ({ kit, logoDark, backgroundImage }: BrandState) => ({
  ...kit,
  hasLogoDark: !!logoDark,
  hasBackgroundImage: !!backgroundImage,
});
