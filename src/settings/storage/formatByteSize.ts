import { formatCount } from '../../platform';

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB'];

/** 1,536 bytes are "1.5 KB", 10,240 are "10 KB". */
export function formatByteSize(bytes: number | undefined, locale: string): string {
  let size = bytes || 0;
  let unit = 0;
  for (; size >= 1024 && unit < UNITS.length - 1; unit++) size /= 1024;
  const digits = unit && size < 10 ? 1 : 0;
  return `${formatCount(Number(size.toFixed(digits)), locale)} ${UNITS[unit]}`;
}
