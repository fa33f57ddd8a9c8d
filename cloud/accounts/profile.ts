import { prefersKorean, Refusal, type Routes } from '../calls';
import { type Accounts, DELETION_DAYS } from './accounts';

export function profileRoutes(accounts: Accounts): Routes {
  return {
    'GET account/profile'(call) {
      const { id, email, display_name, created_at } = accounts.signedIn(call).account;
      return { id, email, display_name, created_at };
    },

    async 'DELETE account/profile'(call) {
      const { account } = accounts.signedIn(call);
      await accounts.change(account, (current) => ({
        ...current,
        deleted_at: new Date().toISOString(),
        sessions: [],
      }));
      return {
        message: prefersKorean(call)
          ? `계정은 ${DELETION_DAYS}일 뒤에 지워집니다. 그 전에 다시 로그인하면 삭제가 취소됩니다.`
          : `Your account will be deleted in ${DELETION_DAYS} days. Sign in before then to keep it.`,
      };
    },

    'GET account/devices': (call) => ({ items: accounts.signedIn(call).account.devices }),

    async 'DELETE account/devices/*'(call) {
      const { account, session } = accounts.signedIn(call);
      const deviceId = call.id.toLowerCase();
      if (deviceId === session.device_id)
        throw new Refusal(
          409,
          'CURRENT_DEVICE_CANNOT_BE_REVOKED',
          '지금 쓰는 기기는 해제할 수 없습니다.',
          'The device in use cannot be removed.',
        );
      if (!account.devices.some((it) => it.device_id === deviceId))
        throw new Refusal(404, 'DEVICE_NOT_FOUND', '등록된 기기가 아닙니다.', 'This device is not registered.');
      await accounts.change(account, (current) => ({
        ...current,
        devices: current.devices.map((it) => (it.device_id === deviceId ? { ...it, status: 'revoked' } : it)),
      }));
    },
  };
}
