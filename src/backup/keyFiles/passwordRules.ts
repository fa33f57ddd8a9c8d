import { readTypedKey } from '../keys/keyForm';

const COMMON =
  `password passw0rd p@ssw0rd p@ssword password1 password123 pass1234 letmein welcome welcome1 admin admin123 login master secret
iloveyou trustno1 abc123 abcd1234 changeme default monkey dragon shadow sunshine princess superman batman freedom whatever hello computer internet
qwerty qwertyuiop qwer1234 qwer asdf asdfgh asdfghjkl asdf1234 zxcv zxcvbn zxcvbnm qazwsx 1qaz2wsx 1q2w3e4r 1q2w3e q1w2e3r4 zaq12wsx qweasd qweasdzxc wasd
michael jennifer david daniel john james mary sarah peter paul joseph football baseball soccer basketball spring summer autumn winter flower family happy love money coffee
jesus jesuschrist christ god godislove lord faith hope grace amen hallelujah church pastor bible gospel heaven angel blessed trinity emmanuel psalm genesis sermon prayer
sarang saranghae mideum somang eunhye yesu hananim gyohoe moksa korea hanguk daehanminguk
사랑 사랑해 사랑해요 사랑합니다 믿음 소망 은혜 예수 예수님 하나님 주님 교회 목사 목사님 성경 말씀 기도 설교 아멘 할렐루야 임마누엘 비밀번호 비번 암호 감사 감사합니다 축복 행복 평안 대한민국 사랑해1 예수love 비번1234
ㅂㅈㄷㄱ ㅂㅈㄷㄱㅅㅛ ㅁㄴㅇㄹ ㅁㄴㅇㄹㅎㅗ ㅋㅌㅊㅍ ㅂㅁㅋ ㅂㅈㄷㄱ1234 ㅁㄴㅇㄹ1234 1ㅂ2ㅈ3ㄷ4ㄱ
halvenmoor halvenmoor1 hv hv1234`
    .split(/\s+/)
    .sort((a, b) => b.length - a.length);

export function isCommonBackupPassword(password: string): boolean {
  const text = password.toLowerCase().replace(/\s/g, '');
  const rest = COMMON.reduce((left, word) => left.replaceAll(word, ''), text);
  return text.includes('halvenmoor') || (rest !== text && /^[\p{N}\p{P}\p{S}]*$/u.test(rest));
}

export function isSimpleBackupPassword(password: string): boolean {
  const signs = [...password.replace(/\s/g, '')];
  const follows = (a: string, b: string) => b.codePointAt(0) === (a.codePointAt(0) ?? 0) + 1 || a + b === '90';
  const isRun = (run: string[]) => run.slice(1).every((sign, index) => follows(run[index] ?? '', sign));
  return new Set(signs).size < 4 || isRun(signs) || isRun([...signs].reverse());
}

export const BACKUP_PASSWORD_ISSUE_KEYS = {
  'edge-space': 'errEdgeSpace',
  short: 'errShort',
  long: 'errLong',
  'looks-like-key': 'errLooksKey',
  mismatch: 'errMismatch',
} as const;

type PasswordCheck =
  | { ok: false; issue: keyof typeof BACKUP_PASSWORD_ISSUE_KEYS }
  | { ok: true; weak: boolean; reason: 'common' | 'simple' | null };

/** A weak password is told, not refused. */
export function checkBackupPassword(typed: string, confirmation: string): PasswordCheck {
  const password = typed.normalize('NFC');
  const { length } = [...password];
  if (/^\s|\s$/.test(password)) return { ok: false, issue: 'edge-space' };
  if (length < 8 || length > 128) return { ok: false, issue: length < 8 ? 'short' : 'long' };
  if (readTypedKey(password)) return { ok: false, issue: 'looks-like-key' };
  if (password !== confirmation.normalize('NFC')) return { ok: false, issue: 'mismatch' };
  const reason = isCommonBackupPassword(password) ? 'common' : isSimpleBackupPassword(password) ? 'simple' : null;
  return { ok: true, weak: reason !== null, reason };
}
