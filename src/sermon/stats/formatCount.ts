/** In thousands with commas, in both languages. */
export const formatCount = (count: number): string => count.toLocaleString('en-US');
