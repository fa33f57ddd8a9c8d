/** A module that the user can install. Fields that don't apply are absent. */
export interface RegistryModule {
  code: string;
  name: string;
  /** The title in the text's own language. */
  native_name?: string;
  language: string;
  country?: string;
  category: 'bible' | 'dictionary' | 'commentary';
  license: string;
  license_kind: 'public-domain' | 'cc0' | 'cc-by' | 'cc-by-sa';
  license_url?: string;
  source: string;
  publisher?: string;
  format: 'json';
  /** Installed modules of another version are offered an update. */
  version: string;
  install_source: 'helloao' | 'scrollmapper' | 'bundled';
  helloao_id?: string;
  helloao_commentary_id?: string;
  scrollmapper_file?: string;
  /** Where the module lies among the app's own files. */
  download_url?: string;
  installable: boolean;
  bundled: boolean;
  attribution_required?: boolean;
  description?: string;
  size_bytes?: number;
  checksum_sha256?: string;
  copyright?: string;
  /** The whole credit, in place of one made of the other fields. */
  attribution_notice?: string;
}

const PUBLIC_DOMAIN = { license: 'Public Domain', license_kind: 'public-domain' } as const;
const CC_BY = { license: 'Open License (CC BY)', license_kind: 'cc-by' } as const;
const COMMON = { format: 'json', version: '1', installable: true } as const;
const SHIPPED = { ...COMMON, install_source: 'bundled', bundled: true, language: 'en', country: 'US' } as const;
const OUTSIDE = { ...COMMON, category: 'bible', bundled: false } as const;
const HELLOAO = { ...OUTSIDE, source: 'helloao', install_source: 'helloao', publisher: 'HelloAO' } as const;

const shippedBible = (code: string, name: string, source: string): RegistryModule => ({
  ...SHIPPED,
  ...PUBLIC_DOMAIN,
  code,
  name,
  category: 'bible',
  source,
  download_url: `resources/bibles/${code}.json`,
});

const shippedDictionary = (code: string, name: string): RegistryModule => ({
  ...SHIPPED,
  ...PUBLIC_DOMAIN,
  code,
  name,
  category: 'dictionary',
  source: 'ocd-reference',
  download_url: `resources/dictionaries/${code}.json`,
});

/** Only works whose licence and source are known. Ordered by language, then by name. */
export const REGISTRY_MODULES: readonly RegistryModule[] = [
  {
    ...HELLOAO,
    ...CC_BY,
    code: 'ckb_bib',
    name: 'Central Kurdish (BIB)',
    language: 'ckb',
    helloao_id: 'ckb_bib',
    attribution_required: true,
    description: 'Central Kurdish · BIB',
    size_bytes: 2488240,
  },
  {
    ...HELLOAO,
    ...PUBLIC_DOMAIN,
    code: 'cmn_cu1',
    name: 'Chinese Union Version (simplified)',
    native_name: '新标点和合本',
    language: 'cmn',
    country: 'CN',
    helloao_id: 'cmn_cu1',
    attribution_required: false,
    description: 'Chinese · CU1',
    size_bytes: 2481680,
  },
  {
    ...OUTSIDE,
    ...PUBLIC_DOMAIN,
    code: 'czecsp',
    name: 'Cze CSP',
    language: 'cs',
    country: 'CZ',
    source: 'scrollmapper',
    install_source: 'scrollmapper',
    scrollmapper_file: 'CzeCSP.json',
  },
  // The first version lacked the blanks beside added words.
  { ...shippedBible('asv', 'ASV', 'scrollmapper'), version: '2', scrollmapper_file: 'ASV.json' },
  shippedDictionary('easton', "Easton's Bible Dictionary"),
  shippedDictionary('hitchcock', "Hitchcock's Bible Names Dictionary"),
  {
    ...SHIPPED,
    ...CC_BY,
    code: 'nave',
    name: "Nave's Topical Bible",
    category: 'dictionary',
    source: 'bible-data',
    download_url: 'resources/topical/nave.json',
    attribution_required: true,
    attribution_notice: "Nave's Topical Bible (1896, public domain) · BibleData © Brady Stephenson, CC BY 4.0",
  },
  shippedDictionary('smith', "Smith's Bible Dictionary"),
  shippedBible('web', 'World English Bible', 'ebible'),
  shippedBible('ylt', "Young's Literal Translation", 'scrollmapper'),
];
