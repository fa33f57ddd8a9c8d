// Apart from the other rooms, since workers read those, and no style sheet can be loaded there.
export { loadReadingFaces } from './readingFaces';
