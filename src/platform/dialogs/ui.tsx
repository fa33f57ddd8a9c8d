export { ConfirmDialogHost } from './ConfirmDialogHost';
export { Dialog, ModalFrame } from './Dialog';
