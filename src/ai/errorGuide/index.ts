export * from './errorGuide'; // What went wrong with an AI request, and what to do about it.
