export { looksLikeEncyclopediaHandbook } from './handbookTitles';
