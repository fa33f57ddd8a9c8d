import { joinWorkApart } from '../../platform';

/** Before the first screen: joins the work of this browser that another one has left behind. Hardly any start has some. */
export const joinWork = (onBegin: () => void): Promise<void> =>
  joinWorkApart(async (work) => (await import('./joinFiles')).joinFiles(work), onBegin);
