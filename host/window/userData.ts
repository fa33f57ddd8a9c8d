import type { RequestHandler } from '../../nodeKit/http';
import { taskQueue } from '../../src/platform/async';

/**
 * One page at a time has the user's data, in whichever browser it is: it holds our answer open until it is gone. Two
 * browsers would else bring each other's changes in all the time, and load again while somebody types.
 */
export function userDataLine(): RequestHandler {
  const inTurn = taskQueue();
  return async (_request, response) => {
    const isGone = new Promise<void>((resolve) => response.on('close', resolve));
    await inTurn(() => {
      if (response.destroyed) return;
      response.writeHead(200, { 'Content-Type': 'text/plain', 'Cache-Control': 'no-store' }).flushHeaders();
      return isGone;
    });
  };
}
