import {
  BellRing,
  CircleQuestionMark,
  CircleUserRound,
  DatabaseBackup,
  Monitor,
  RefreshCw,
  Settings,
} from 'lucide-react';
import { getIpcRenderer, isPhoneShellApp } from '../platform';
import { features } from '../shell';

features.add(
  { kind: 'overlay', id: 'settings', load: () => import('./SettingsOverlay') },
  {
    kind: 'screen',
    views: ['settings-display', 'settings-data', 'settings-update'],
    load: () => import('./SettingsPage'),
    menu: [
      {
        id: 'settings-data',
        section: 'system',
        order: 170,
        label: { ko: '보관·불러오기', en: 'Backup & restore' },
        description: { ko: '내 자료 보관·불러오기', en: 'Back up and restore my data' },
        icon: DatabaseBackup,
        keywords: [
          ...['백업', '복원', '보관', '불러오기', '데이터', '저장', '동기화', '기기 맞추기'],
          ...['backup', 'restore', 'save', 'sync'],
        ],
        aliases: ['data'],
        phone: { page: 'materials', at: 5 },
      },
      {
        id: 'settings',
        section: 'system',
        order: 200,
        label: { ko: '설정', en: 'Settings' },
        description: { ko: '화면·업데이트 설정', en: 'Display and update settings' },
        icon: Settings,
        keywords: ['환경설정', '옵션', 'preferences', 'options'],
        aliases: ['settings-open'],
        rail: 'foot',
        phone: { page: 'materials', at: 1 },
      },
      {
        id: 'settings-display',
        section: 'system',
        order: 240,
        label: { ko: '화면', en: 'Display' },
        description: { ko: '언어·글자 크기·밝기', en: 'Language, text size and brightness' },
        icon: Monitor,
        keywords: ['언어', '글자 크기', '밝기', 'language', 'text size'],
        unlisted: true,
        phone: { page: 'settings', at: 1 },
      },
      {
        id: 'settings-update',
        section: 'system',
        order: 250,
        label: { ko: '업그레이드', en: 'Upgrade' },
        description: { ko: '새 버전 확인', en: 'Look for a new version' },
        icon: RefreshCw,
        keywords: ['업데이트', '버전', 'update', 'version'],
        unlisted: true,
        phone: { page: 'settings', at: 2 },
      },
      {
        id: 'account',
        section: 'system',
        order: 225,
        label: { ko: '내 계정', en: 'My account' },
        description: { ko: '로그인·기기·고객 지원', en: 'Sign-in, devices and support' },
        icon: CircleUserRound,
        keywords: [
          ...['계정', '로그인', '로그아웃', '회원가입', '가입', '비밀번호', '문의', '고객 지원'],
          ...['account', 'sign in', 'login', 'log in', 'sign out', 'sign up', 'password', 'support'],
        ],
        unlisted: true,
      },
      {
        id: 'notices',
        section: 'system',
        order: 230,
        label: { ko: '공지', en: 'Notices' },
        description: { ko: '새 소식', en: 'New notices' },
        icon: BellRing,
        keywords: ['알림', '소식', 'news'],
        unlisted: true,
        phone: { page: 'home', at: 2 },
      },
    ],
  },
  {
    kind: 'screen',
    views: ['help'],
    load: () => import('./help/HelpCenter'),
    menu: [
      {
        id: 'help',
        section: 'system',
        order: 180,
        label: { ko: '도움말', en: 'Help' },
        description: { ko: '사용 방법 보기', en: 'See how to use the app' },
        icon: CircleQuestionMark,
        keywords: ['안내', '사용법', '설명서', '질문', 'guide', 'manual', 'faq'],
        rail: 'foot',
        phone: { page: 'home', at: 3 },
      },
    ],
  },
  { kind: 'companion', id: 'bell', place: 'header', load: () => import('./notices/NoticePanel') },
  { kind: 'overlay', id: 'notices', load: () => import('./notices/MobileUpdateSheet') },
  { kind: 'companion', id: 'new notices', place: 'background', load: () => import('./notices/StartNotices') },
  {
    kind: 'companion',
    id: 'new version',
    place: 'background',
    load: () => import('./updates/CommandHostUpdateNotice'),
  },
);

if (getIpcRenderer() || isPhoneShellApp())
  features.add({
    kind: 'companion',
    id: 'installing updates',
    place: 'background',
    load: () => import('./updates/UpdateDialogs'),
  });
