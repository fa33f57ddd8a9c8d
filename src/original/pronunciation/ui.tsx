export { OriginalWordListenButton } from './ListenButtons';
