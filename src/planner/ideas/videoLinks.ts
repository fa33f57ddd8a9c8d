export interface VideoLink {
  id: string;
  url: string;
}

/** An address ends where the sentence goes on, or a mark around it closes: "https://youtu.be/…에서", “https://youtu.be/…”. */
const LINK =
  /(?<![\w.-])(https?:\/\/)?(?:(?:(?:www|m|music)\.)?youtube\.com\/(?:watch\?(?:[^\s<>"']*?&)?v=|(?:embed|shorts|live)\/)|youtu\.be\/)([\w-]{11})(?![\w-])[\w/?&=%#.+-]*/gi;

/** The links to videos in these texts, each video once. */
export function findVideoLinks(texts: readonly string[]): VideoLink[] {
  const links = new Map<string, string>();
  for (const [found, scheme, id = ''] of texts.join('\n').matchAll(LINK))
    if (!links.has(id)) links.set(id, `${scheme ? '' : 'https://'}${found.replace(/[^\w-]+$/, '')}`);
  return [...links].map(([id, url]) => ({ id, url }));
}

export const linksOfNote = ({ body, videos }: { body: string; videos: readonly { url: string }[] }): VideoLink[] =>
  findVideoLinks([body, ...videos.map(({ url }) => url)]);

export const embedUrlOf = ({ id }: VideoLink): string =>
  `https://www.youtube.com/embed/${id}?rel=0&modestbranding=1&playsinline=1`;
