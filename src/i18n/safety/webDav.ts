import { textTable } from '../textTable';

/** What can be wrong with an address, a login or a server's answer. */
export const webDavErrorTexts = textTable({
  noAddress: ['WebDAV 서버 주소를 입력하세요.', 'Enter the WebDAV server address.'],
  httpsOnly: ['WebDAV 연결은 HTTPS만 사용할 수 있습니다.', 'WebDAV connections can only use HTTPS.'],
  addressFormat: ['WebDAV 서버 주소 형식을 확인하세요.', 'Check the WebDAV server address format.'],
  hostOnly: [
    '서버 주소에는 HTTPS 도메인 또는 IP만 입력하고 폴더 경로는 별도 칸에 입력하세요.',
    'Enter only an HTTPS domain or IP in the server address, and enter the folder path in its own field.',
  ],
  port: [
    'WebDAV 포트는 1부터 65535 사이의 정수여야 합니다.',
    'The WebDAV port must be a whole number from 1 to 65535.',
  ],
  twoPorts: [
    '서버 주소의 포트와 포트 입력란이 다릅니다. 같은 포트를 입력하세요.',
    'The port in the server address does not match the port field. Enter the same port.',
  ],
  pathEncoding: ['WebDAV 폴더 경로의 URL 인코딩을 확인하세요.', 'Check the URL encoding of the WebDAV folder path.'],
  forbiddenPath: [
    'WebDAV 폴더 경로에는 쿼리·해시·상위 경로를 넣을 수 없습니다.',
    'The WebDAV folder path cannot include a query, hash or parent path.',
  ],
  folderUrl: [
    'WebDAV 폴더에는 사용자 정보나 쿼리가 없는 HTTPS 주소를 입력하세요.',
    'Enter an HTTPS address without user info or a query for the WebDAV folder.',
  ],
  serviceOrigin: [
    '백업은 계정 서비스와 다른 곳에 두어야 합니다. 다른 주소를 입력하세요.',
    'Backups must lie elsewhere than the account service. Enter another address.',
  ],
  credentials: ['WebDAV 사용자 이름과 비밀번호를 확인하세요.', 'Check the WebDAV username and password.'],
  longCredentials: ['WebDAV 인증 정보가 너무 깁니다.', 'The WebDAV credentials are too long.'],
  /** Also of a cloud drive. */
  emptyResponse: [
    '백업 장소에서 빈 답이 왔습니다. 다시 시도하세요.',
    'The backup place sent an empty answer. Try again.',
  ],
  responseTooLarge: [
    '백업 장소의 답이 너무 커서 읽지 못했습니다.',
    'The answer of the backup place is too large to read.',
  ],
  invalidResponse: ['WebDAV 응답 형식이 올바르지 않습니다.', 'The WebDAV response format is invalid.'],
  unsupportedList: ['지원하지 않는 WebDAV 목록입니다.', 'Unsupported WebDAV list.'],
  listFormat: ['WebDAV 목록 형식을 확인할 수 없습니다.', 'The WebDAV list format could not be verified.'],
  listFailed: [
    'NAS의 폴더를 읽지 못했습니다. ({status}) NAS 연결 정보에서 “연결”을 눌러 확인하세요.',
    'The folder on the NAS could not be read. ({status}) Press “Connect” under “NAS (WebDAV) connection” to see what to do.',
  ],
  cannotSkip: [
    '이 환경에서는 WebDAV 인증서 확인을 건너뛸 수 없습니다.',
    'Certificate verification cannot be skipped in this environment.',
  ],
  connectionFailed: [
    'WebDAV 연결에 실패했습니다. 서버 주소, HTTPS 포트, 인증서와 네트워크를 확인하세요.',
    'WebDAV connection failed. Check the server address, HTTPS port, certificate and network.',
  ],
  browserBlocked: [
    'WebDAV 서버에 연결하지 못했습니다. HTTPS 인증서와 주소를 확인하고, 서버가 이 앱의 origin에서 OPTIONS·PROPFIND·PUT 및 Authorization·Depth·Content-Type·If-None-Match 요청을 허용하는지 확인하세요.',
    'Could not reach WebDAV. Check the HTTPS certificate and address, and allow this app origin to use OPTIONS, PROPFIND and PUT with Authorization, Depth, Content-Type and If-None-Match headers.',
  ],
  failed: ['WebDAV 작업에 실패했습니다.', 'The WebDAV operation failed.'],
});

/** The tree in which the user picks a folder of the NAS. */
export const nasFolderTexts = textTable({
  foreignAddress: ['WebDAV 폴더 요청 주소가 올바르지 않습니다.', 'The WebDAV folder request address is invalid.'],
  listFormat: ['NAS 폴더 목록 형식을 읽을 수 없습니다.', 'The NAS folder list format could not be read.'],
  wrongLogin: ['NAS 아이디나 비밀번호가 맞지 않습니다.', 'The NAS user name or password is incorrect.'],
  mayNotView: ['이 폴더를 볼 권한이 없습니다.', 'You do not have permission to view this folder.'],
  notFound: ['폴더를 찾을 수 없습니다.', 'The folder could not be found.'],
  listFailed: ['NAS 폴더 목록을 읽지 못했습니다.', 'Could not read the NAS folder list.'],
  loadFailed: ['폴더 목록을 불러오지 못했습니다.', 'Could not load the folder list.'],
  noName: ['폴더 이름을 입력하세요.', 'Enter a folder name.'],
  longName: ['폴더 이름은 64자 이하로 입력하세요.', 'Enter a folder name of 64 characters or fewer.'],
  badName: ['폴더 이름에 쓸 수 없는 글자가 있습니다.', 'The folder name contains characters that cannot be used.'],
  exists: ['같은 이름의 폴더가 이미 있습니다.', 'A folder with the same name already exists.'],
  noParent: ['상위 폴더가 없습니다.', 'The parent folder does not exist.'],
  mayNotCreate: ['이 위치에 폴더를 만들 권한이 없습니다.', 'You do not have permission to create folders here.'],
  full: ['NAS 저장 공간이 부족합니다.', 'Not enough storage space on the NAS.'],
  createFailed: ['폴더를 만들지 못했습니다.', 'Could not create the folder.'],
  root: ['NAS 최상위', 'NAS root'],
  loading: ['불러오는 중…', 'Loading…'],
  retry: ['다시 시도', 'Retry'],
  truncated: ['폴더가 많아 앞의 500개만 보입니다.', 'Too many folders; showing the first 500 only.'],
  toggle: ['{name} 펼치기/접기', 'Expand or collapse {name}'],
  selectedPath: ['선택 중인 경로', 'Selected path'],
  tree: ['WebDAV 폴더 트리', 'WebDAV folder tree'],
  newFolder: ['새 폴더', 'New folder'],
  newName: ['새 폴더 이름 (위치: /{path})', 'New folder name (location: /{path})'],
  create: ['만들기', 'Create'],
  creating: ['만드는 중…', 'Creating…'],
  cancel: ['취소', 'Cancel'],
  use: ['이 폴더 사용', 'Use this folder'],
});
