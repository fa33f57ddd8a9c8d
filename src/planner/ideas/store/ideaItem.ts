import { isPlainObject, loadPhonePlugin, storedValue, textOf } from '../../../platform';
import { readDashboardUserName } from '../../../shell';

/** As they are stored, in whatever language the app runs. */
export const UNTITLED = '제목 없음';
export const VOICE_MEMO = '음성 메모';

export const newIdeaId = (prefix: string): string =>
  `${prefix}_${Date.now()}_${Math.random().toString(36).slice(2, 9)}`;

/** No other path is ever read, written or deleted: notes come from files too. */
export const isIdeaMediaPath = (path: unknown): path is string =>
  typeof path === 'string' && /^idea-bank\/(images|videos|audio)\/[\p{L}\p{N}_-][\p{L}\p{N}_. -]*$/u.test(path);

type Fields = Record<string, unknown>;
const text = (value: unknown, fallback = '') => (typeof value === 'string' && value) || fallback;
const number = (value: unknown, fallback = 0) =>
  typeof value === 'number' && Number.isFinite(value) ? value : fallback;
const texts = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((each) => typeof each === 'string') : [];
const records = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isPlainObject) : []);
const preview = (value: unknown) => (text(value).startsWith('data:image/') ? text(value) : '');

const medium = (fields: Fields, prefix: string) => ({
  ...fields,
  id: textOf(fields.id) || newIdeaId(prefix),
  filePath: isIdeaMediaPath(fields.filePath) ? fields.filePath : '',
  /** Where older releases kept the bytes. */
  blobId: text(fields.blobId),
});

export const ideaImage = (fields: Fields) => ({
  ...medium(fields, 'img'),
  mime: text(fields.mime, 'image/jpeg'),
  caption: text(fields.caption),
  tags: texts(fields.tags),
  thumbDataUrl: preview(fields.thumbDataUrl),
  widthPct: Math.min(100, Math.max(28, Number(fields.widthPct) || 100)),
});

export const ideaAudio = (fields: Fields) => ({
  ...medium(fields, 'aud'),
  title: text(fields.title, VOICE_MEMO),
  durationMs: number(fields.durationMs),
  fileSize: number(fields.fileSize),
  recordedAt: text(fields.recordedAt),
});

export const ideaVideo = (fields: Fields) => ({
  ...medium(fields, 'vid'),
  title: text(fields.title),
  url: text(fields.url),
  description: text(fields.description),
  tags: texts(fields.tags),
  mime: text(fields.mime),
  thumbDataUrl: preview(fields.thumbDataUrl),
});

export type IdeaMedium = ReturnType<typeof medium>;
export type IdeaImage = ReturnType<typeof ideaImage>;
export type IdeaAudio = ReturnType<typeof ideaAudio>;
export type IdeaVideo = ReturnType<typeof ideaVideo>;
export type IdeaItem = ReturnType<typeof normalizeIdeaItem>;

export const stampNow = (at = new Date()) => ({
  createdAt: at.toISOString(),
  updatedAt: at.toISOString(),
  year: at.getFullYear(),
  month: at.getMonth() + 1,
  day: at.getDate(),
  weekday: '일월화수목금토'.charAt(at.getDay()),
  time: at.toTimeString().slice(0, 8),
});

/** A field of a wrong type gets its default; fields that we don't know stay. */
export function normalizeIdeaItem(fields: Fields) {
  const created = new Date(text(fields.createdAt));
  const stamp = stampNow(Number.isNaN(created.getTime()) ? undefined : created);
  return {
    ...fields,
    id: textOf(fields.id) || newIdeaId('idea'),
    title: text(fields.title),
    body: text(fields.body),
    summary: text(fields.summary),
    notes: text(fields.notes),
    kind: text(fields.kind, 'idea'),
    stage: text(fields.stage, 'idea'),
    tags: texts(fields.tags),
    favorite: fields.favorite === true,
    pinned: fields.pinned === true,
    linkedSermonIds: texts(fields.linkedSermonIds),
    linkedSermonTitles: texts(fields.linkedSermonTitles),
    images: records(fields.images).map(ideaImage),
    videos: records(fields.videos).map(ideaVideo),
    audios: records(fields.audios).map(ideaAudio),
    device: text(fields.device),
    author: text(fields.author),
    deletedAt: text(fields.deletedAt),
    createdAt: stamp.createdAt,
    updatedAt: text(fields.updatedAt, stamp.updatedAt),
    year: number(fields.year, stamp.year),
    month: number(fields.month, stamp.month),
    day: number(fields.day, stamp.day),
    weekday: text(fields.weekday, stamp.weekday),
    time: text(fields.time, stamp.time),
  };
}

const profileName = storedValue({ key: 'halvenmoor.profileName', read: (name) => name, fallback: '' });
export const defaultIdeaAuthor = (): string => profileName.get() || readDashboardUserName('');

export const emptyIdeaItem = (fields: Partial<IdeaItem> = {}): IdeaItem =>
  normalizeIdeaItem({ author: defaultIdeaAuthor(), ...fields });

export const titleToStore = ({ title }: Pick<IdeaItem, 'title'>): string => title.trim() || UNTITLED;

/** What the user writes beside the title. A field that isn't here is not saved alone, and no copy keeps it. */
const CONTENT = ['body', 'summary', 'notes', 'tags', 'images', 'audios', 'videos'] as const;

export const isBlankIdea = (item: IdeaItem): boolean =>
  [item.title, ...CONTENT.map((field) => item[field])].every((value) =>
    typeof value === 'string' ? !value.trim() : !value.length,
  );

/** What a note says and shows. It is the same before and after the note is stored. */
export const ideaContent = (item: IdeaItem): string =>
  JSON.stringify([titleToStore(item), ...CONTENT.map((field) => item[field])]);

export const mediaOf = (item: IdeaItem): IdeaMedium[] => [...item.images, ...item.audios, ...item.videos];

export async function detectIdeaDevice(): Promise<string> {
  const info = await loadPhonePlugin('Device')
    ?.getInfo?.()
    .catch(() => null);
  if (info) return [info.manufacturer, info.model, info.platform].filter(Boolean).join(' ') || 'device';
  const known = [
    [/android/i, 'Android'],
    [/iphone|ipad/i, 'iOS'],
    [/windows/i, 'Windows'],
  ] as const;
  return known.find(([pattern]) => pattern.test(navigator.userAgent))?.[1] ?? 'Web';
}
