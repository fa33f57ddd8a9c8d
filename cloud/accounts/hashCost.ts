/** Makes each guess at a password take about a third of a second and 128 MiB. Tests set it lower. */
export const HASH_COST = 2 ** 17;
