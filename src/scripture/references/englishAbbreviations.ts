/**
 * Every usual abbreviation of the English names, and slips of the hand. Some are words as well ("Is", "Am", "He"), so
 * running text is searched for the shorter list of the book table.
 */
const TABLE = `
Genesis: Gen, Ge, Gn
Exodus: Exod, Ex, Exo
Leviticus: Lev, Le, Lv
Numbers: Num, Nu, Nm, Nb
Deuteronomy: Deut, Dt, Deu, Dtn, Deuter
Joshua: Josh, Jos, Jsh, Josue
Judges: Judg, Jdg, Jg, Jgs, Jdgs
Ruth: Ru, Rth
1 Samuel: 1 Sam, 1Sam, 1 Sa, 1Sa, I Sam, ISam, 1 Sm, 1 Saml
2 Samuel: 2 Sam, 2Sam, 2 Sa, 2Sa, II Sam, IISam, 2 Sm, 2 Saml
1 Kings: 1 Kgs, 1Kgs, 1 Ki, 1Ki, 1 Kin, 1Kin, I Kgs, IKgs, 1 Kngs, 1 Kg
2 Kings: 2 Kgs, 2Kgs, 2 Ki, 2Ki, 2 Kin, 2Kin, II Kgs, IIKgs, 2 Kngs, 2 Kg
1 Chronicles: 1 Chr, 1Chr, 1 Ch, 1Ch, I Chr, IChr, 1 Chron, 1 Chro
2 Chronicles: 2 Chr, 2Chr, 2 Ch, 2Ch, II Chr, IIChr, 2 Chron, 2 Chro
Ezra: Ezr, Ez
Nehemiah: Neh, Ne, Nehem
Esther: Est, Es, Esth
Job: Jb
Psalms: Psalm, Ps, Psa, Psm, Pss, Pslm, Psal, Pslam, Pslams
Proverbs: Prov, Pr, Pro, Prv, Prover
Ecclesiastes: Eccl, Ec, Qoh, Ecc, Ecl, Eccles
Song of Solomon: Song, SOS, SS, SoS, Cant, Canticles, Sng, Sgs, Song of Sol, Song of Songs, Canticle of Canticles, SofS, Sol
Isaiah: Isa, Is, Isai, Isiah, Isaih
Jeremiah: Jer, Je, Jr, Jerem
Lamentations: Lam, La, Lm, Lament
Ezekiel: Ezek, Eze, Ezk, Ezech
Daniel: Dan, Dn, Da, Dnl
Hosea: Hos, Ho
Joel: Jl, Joe
Amos: Am, Amo
Obadiah: Obad, Ob, Oba, Obd, Obadi
Jonah: Jnh, Jon, Jnah
Micah: Mic, Mc, Mich
Nahum: Nah, Na, Nam
Habakkuk: Hab, Hb, Habak
Zephaniah: Zeph, Zep, Zp, Zph
Haggai: Hag, Hg, Hagg
Zechariah: Zech, Zec, Zc, Zch, Zecha, Zach, Zac
Malachi: Mal, Ml
Matthew: Matt, Mt, Mat, Matth
Mark: Mk, Mr, Mrk, Mar
Luke: Lk, Lu, Luk
John: Jn, Joh, Jhn, Jonh, Jhon
Acts: Ac, Act, Acts of the Apostles
Romans: Rom, Ro, Rm, Rms
1 Corinthians: 1 Cor, 1Cor, 1 Co, 1Co, I Cor, ICor, 1 Corinth
2 Corinthians: 2 Cor, 2Cor, 2 Co, 2Co, II Cor, IICor, 2 Corinth
Galatians: Gal, Ga, Galat
Ephesians: Eph, Ephes
Philippians: Phil, Php, Phlp, Phl, Phillipians, Phillippians, Phi
Colossians: Col, Co, Colos, Coloss
1 Thessalonians: 1 Thess, 1Thess, 1 Th, 1Th, I Thess, IThess, 1 Thes, 1 Ths
2 Thessalonians: 2 Thess, 2Thess, 2 Th, 2Th, II Thess, IIThess, 2 Thes, 2 Ths
1 Timothy: 1 Tim, 1Tim, 1 Ti, 1Ti, I Tim, ITim, 1 Tm
2 Timothy: 2 Tim, 2Tim, 2 Ti, 2Ti, II Tim, IITim, 2 Tm
Titus: Tit, Ti
Philemon: Phlm, Phm, Philem, Philm, Phmn, Phile, Plm
Hebrews: Heb, He, Hebr
James: Jas, Jm, Jam, Jms
1 Peter: 1 Pet, 1Pet, 1 Pe, 1Pe, 1 Pt, 1Pt, I Pet, IPet, 1 Ptr
2 Peter: 2 Pet, 2Pet, 2 Pe, 2Pe, 2 Pt, 2Pt, II Pet, IIPet, 2 Ptr
1 John: 1 Jn, 1Jn, 1 Joh, 1Joh, I Jn, IJn, 1 Jhn, 1 Jo
2 John: 2 Jn, 2Jn, 2 Joh, 2Joh, II Jn, IIJn, 2 Jhn, 2 Jo
3 John: 3 Jn, 3Jn, 3 Joh, 3Joh, III Jn, IIIJn, 3 Jhn, 3 Jo
Jude: Jud, Jd, Jde
Revelation: Rev, Re, Apoc, Rv, Revel, Revelations, Apocalypse, Revelation of John
`;

/** "II Kings", "2 Kings" and "2kings" are one name. */
export const englishKey = (text: string): string =>
  text
    .replace(/^(i{1,3})\s+/i, (_, roman: string) => String(roman.length))
    .toLowerCase()
    .replace(/[.\s]/g, '');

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
