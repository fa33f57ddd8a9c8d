/** For the signs from U+2E80 on, which Unicode turns into no letters. */
const LETTERS = Array.from(
  '　厂乛乚乙亻冂𠘨刀刂卜㔾小小兀尣尢𡯂巳幺彑彐忄心扌攵　旡日月歺母民氵氺灬爫爫丬牛犭王𤴔目示礻𥫗糹纟罓罒㓁冗𦉫羊𦍌𦍋耂肀聿肉𦥑艹艹艹虎衤覀西见角𧢲讠贝𧾷车辶辶辶邑钅長镸长门𨸏阝雨青韦页风飞食𩙿飠饣𩠐马骨鬼鱼鸟卤麦黄黾斉齐歯齿竜龙龜亀龟',
);

/** A PDF that a browser printed names 人 by the sign of its radical, ⼈, and no search finds it so. */
export const withLettersForRadicals = (text: string): string =>
  text.replace(/[\u2E80-\u2FDF]/g, (sign) => LETTERS[sign.charCodeAt(0) - 0x2e80]?.trim() || sign.normalize('NFKC'));
