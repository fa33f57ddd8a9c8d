import { join } from 'node:path';
import type { AiServerChoice } from '../../cloud/ai/aiServer';
import type { RequestHandler } from '../../nodeKit/http';
import { BookAi } from './bookAi';
import { BookIndex } from './bookIndex';
import { answerBookRequest, bookRoutes } from './routes';
import { Vault } from './vault';

/** The backend of the book library, which lives in `books/` of the data folder. */
export interface BookLibrary {
  answer: RequestHandler;
  close(): Promise<void>;
}

export async function openBookLibrary({ data, ai }: { data: string; ai: AiServerChoice }): Promise<BookLibrary> {
  const vault = await Vault.open(join(data, 'books'));
  const index = new BookIndex(vault.store);
  const routes = bookRoutes({ vault, index, ai: new BookAi(ai, index) });
  return {
    answer: (request, response) => answerBookRequest(routes, request, response),
    close: () => vault.close(),
  };
}
