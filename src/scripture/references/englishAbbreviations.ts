import { englishKey } from './bookNames';

/**
 * Every usual abbreviation of the English names. Some are words as well ("Is", "Am", "He"), so they count only where
 * a reference is sure to stand.
 */
const TABLE = `
Genesis: Gen, Ge, Gn
Exodus: Exod, Ex, Exo
Leviticus: Lev, Le
Numbers: Num, Nu, Nm
Deuteronomy: Deut, Dt, Deu
Joshua: Josh, Jos, Jsh
Judges: Judg, Jdg, Jg
Ruth: Ru, Rth
1 Samuel: 1 Sam, 1Sam, 1 Sa, 1Sa, I Sam, ISam
2 Samuel: 2 Sam, 2Sam, 2 Sa, 2Sa, II Sam, IISam
1 Kings: 1 Kgs, 1Kgs, 1 Ki, 1Ki, 1 Kin, 1Kin, I Kgs, IKgs
2 Kings: 2 Kgs, 2Kgs, 2 Ki, 2Ki, 2 Kin, 2Kin, II Kgs, IIKgs
1 Chronicles: 1 Chr, 1Chr, 1 Ch, 1Ch, I Chr, IChr
2 Chronicles: 2 Chr, 2Chr, 2 Ch, 2Ch, II Chr, IIChr
Ezra: Ezr, Ez
Nehemiah: Neh, Ne
Esther: Est, Es
Job: Jb
Psalms: Psalm, Ps, Psa, Psm, Pss
Proverbs: Prov, Pr, Pro
Ecclesiastes: Eccl, Ec, Qoh
Song of Solomon: Song, SOS, SS, SoS, Cant, Canticles
Isaiah: Isa, Is
Jeremiah: Jer, Je
Lamentations: Lam, La
Ezekiel: Ezek, Eze, Ezk
Daniel: Dan, Dn, Da
Hosea: Hos, Ho
Joel: Jl, Joe
Amos: Am
Obadiah: Obad, Ob
Jonah: Jnh, Jon
Micah: Mic, Mc
Nahum: Nah, Na
Habakkuk: Hab, Hb
Zephaniah: Zeph, Zep, Zp
Haggai: Hag, Hg
Zechariah: Zech, Zec, Zc
Malachi: Mal, Ml
Matthew: Matt, Mt, Mat
Mark: Mk, Mr, Mrk, Mar
Luke: Lk, Lu, Luk
John: Jn, Joh, Jhn
Acts: Ac, Act
Romans: Rom, Ro, Rm
1 Corinthians: 1 Cor, 1Cor, 1 Co, 1Co, I Cor, ICor
2 Corinthians: 2 Cor, 2Cor, 2 Co, 2Co, II Cor, IICor
Galatians: Gal, Ga
Ephesians: Eph, Ephes
Philippians: Phil, Php, Phlp
Colossians: Col, Co
1 Thessalonians: 1 Thess, 1Thess, 1 Th, 1Th, I Thess, IThess
2 Thessalonians: 2 Thess, 2Thess, 2 Th, 2Th, II Thess, IIThess
1 Timothy: 1 Tim, 1Tim, 1 Ti, 1Ti, I Tim, ITim
2 Timothy: 2 Tim, 2Tim, 2 Ti, 2Ti, II Tim, IITim
Titus: Tit, Ti
Philemon: Phlm, Phm, Philem
Hebrews: Heb, He
James: Jas, Jm, Jam
1 Peter: 1 Pet, 1Pet, 1 Pe, 1Pe, 1 Pt, 1Pt, I Pet, IPet
2 Peter: 2 Pet, 2Pet, 2 Pe, 2Pe, 2 Pt, 2Pt, II Pet, IIPet
1 John: 1 Jn, 1Jn, 1 Joh, 1Joh, I Jn, IJn
2 John: 2 Jn, 2Jn, 2 Joh, 2Joh, II Jn, IIJn
3 John: 3 Jn, 3Jn, 3 Joh, 3Joh, III Jn, IIIJn
Jude: Jud, Jd
Revelation: Rev, Re, Apoc
`;

/** English name to its abbreviations, as people write them. */
export const ENGLISH_BOOK_ABBREVIATIONS: ReadonlyMap<string, readonly string[]> = new Map(
  TABLE.trim()
    .split('\n')
    .map((line) => {
      const [name = '', abbreviations = ''] = line.split(': ');
      return [name, abbreviations.split(', ')];
    }),
);

const NAME_BY_KEY = new Map(
  [...ENGLISH_BOOK_ABBREVIATIONS].flatMap(([name, abbreviations]) =>
    [name, ...abbreviations].map((text) => [englishKey(text), name]),
  ),
);

/** The full English name for a name or an abbreviation. */
export const resolveEnglishBookName = (text: string): string | null => NAME_BY_KEY.get(englishKey(text.trim())) ?? null;
