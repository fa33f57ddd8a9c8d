export { subscribeOverrides } from './edits/editNews';
