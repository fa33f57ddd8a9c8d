/*
 * Holds the Korean and English texts for choosing whether Chrome or Edge opens the main window.
 * Each key pairs Korean at index 0 with English at index 1. The texts follow the course of the
 * choice: showing the current state, picking a browser, saving or applying it, and reporting the
 * outcome.
 */
import type { TextTree } from '../../textTable';

/**
 * Both halves of a pair must contain the same slots: with preferred Auto and active Chrome, the
 * English summary reads Preferred: Auto · Running: Chrome. Product names are repeated in both
 * positions because the pair needs a value for each language. save_next_launch and switch_now
 * differ in timing, and so do their messages: switch_pending covers the wait while the window
 * reopens, and switch_already the case where nothing has to change. auto_hint states the order of
 * choice, Chrome first and Edge as the fallback, so it must match the rule that picks the browser.
 */
export const browser_host = {
  section_title: ['메인 브라우저 (Chrome / Edge)', 'Main browser (Chrome / Edge)'],
  summary_loading: ['브라우저 설정 불러오는 중…', 'Loading browser settings…'],
  summary: ['선택: {{preferred}} · 현재 실행: {{active}}', 'Preferred: {{preferred}} · Running: {{active}}'],
  description: [
    'Halvenmoor 메인 화면을 여는 브라우저를 선택합니다. 설치형 앱을 다시 실행할 때 선택이 적용됩니다.',
    'Choose which browser opens the Halvenmoor main window. Your choice applies on the next app launch.',
  ],
  profile_note: [
    '빠른 시작을 위해 Chrome과 Edge는 프로필을 따로 사용합니다. Edge로 처음 바꿀 때 Chrome 프로필에서 꼭 필요한 설정을 복사합니다.',
    'Chrome and Edge use separate profiles for faster startup. The first switch to Edge copies essential saved settings from your Chrome profile.',
  ],
  preference_label: ['사용할 브라우저', 'Preferred browser'],
  auto: ['자동', 'Auto'],
  auto_hint: ['Chrome이 있으면 Chrome, 없으면 Edge', 'Chrome if installed, otherwise Edge'],
  chrome: ['Google Chrome', 'Google Chrome'],
  chrome_hint: ['Google 클라우드 음성에 더 알맞은 경우가 많습니다', 'Often better for Google cloud voices'],
  edge: ['Microsoft Edge', 'Microsoft Edge'],
  edge_hint: ['Windows에 기본으로 설치된 경우가 많습니다', 'Often preinstalled on Windows'],
  unknown: ['알 수 없음', 'Unknown'],
  current_active: ['현재 실행 중', 'Running now'],
  refresh: ['새로고침', 'Refresh'],
  save_next_launch: ['다음 실행에 저장', 'Save for next launch'],
  switch_now: ['지금 적용', 'Apply now'],
  save_success: ['다음 실행부터 선택한 브라우저로 열립니다.', 'Your browser choice will apply on the next launch.'],
  switch_success: ['브라우저를 전환했습니다.', 'Browser switched.'],
  switch_already: ['이미 선택한 브라우저로 실행 중입니다.', 'Already running in the selected browser.'],
  switch_pending: [
    '메인 창을 다시 여는 중입니다. 잠시 기다려 주세요.',
    'Reopening the main window. Please wait a moment.',
  ],
  error_unsupported: [
    '이 환경에서는 브라우저 선택을 지원하지 않습니다.',
    'Browser selection is not supported in this environment.',
  ],
  error_network: ['호스트 프로그램에 연결하지 못했습니다.', 'Could not reach the host process.'],
  error_browser_missing: [
    '선택한 브라우저를 찾을 수 없습니다. Chrome 또는 Edge를 설치해 주세요.',
    'Selected browser not found. Install Chrome or Edge.',
  ],
  error_browser_launch_failed: ['브라우저 창을 열지 못했습니다.', 'Could not open the browser window.'],
  error_unknown: ['브라우저 설정을 저장하지 못했습니다.', 'Could not save browser settings.'],
} satisfies TextTree;
