/*
 * Gives the Portuguese labels and messages for choosing which browser opens the main window. The
 * texts follow the setting from loading and choosing, through saving for later or switching at
 * once, to a success or error message.
 */
import type { Namespace } from '../catalog';

/**
 * Only summary takes runtime values: preferred "Auto" and active "Microsoft Edge" give "Preferido:
 * Auto · Em execução: Microsoft Edge". Slot names stay in English because they must match the
 * names supplied by the caller. Keep save_success and switch_success distinct, since the first
 * promises an effect at the next start and the second reports a change already made.
 */
export const browser_host = {
  section_title: 'Navegador principal (Chrome/Edge)',
  summary_loading: 'Carregando configurações do navegador…',
  summary: 'Preferido: {{preferred}} · Em execução: {{active}}',
  description:
    'Escolha qual navegador abre a janela principal do Halvenmoor. Sua escolha se aplica na próxima inicialização do aplicativo.',
  profile_note:
    'O Chrome e o Edge usam perfis separados para iniciar mais rápido. A primeira mudança para o Edge copia as configurações essenciais salvas no seu perfil do Chrome.',
  preference_label: 'Navegador para iniciar',
  auto: 'Auto',
  auto_hint: 'Chrome se instalado, caso contrário, Edge',
  chrome: 'Google Chrome',
  chrome_hint: 'Muitas vezes melhor para vozes na nuvem do Google',
  edge: 'Microsoft Edge',
  edge_hint: 'Muitas vezes pré-instalado no Windows',
  unknown: 'Desconhecido',
  current_active: 'Atualmente em execução',
  refresh: 'Atualizar',
  save_next_launch: 'Salvar para o próximo lançamento',
  switch_now: 'Aplicar agora',
  save_success: 'A sua escolha de navegador será aplicada na próxima inicialização.',
  switch_success: 'Navegador trocado.',
  switch_already: 'Já em execução no navegador selecionado.',
  switch_pending: 'Reabrindo a janela principal. Por favor, espere um momento.',
  error_unsupported: 'A seleção do navegador não é suportada neste ambiente.',
  error_network: 'Não foi possível acessar o processo host.',
  error_browser_missing: 'Navegador selecionado não encontrado. Instale o Chrome ou Edge.',
  error_browser_launch_failed: 'Não foi possível abrir a janela do navegador.',
  error_unknown: 'Não foi possível salvar as configurações do navegador.',
} satisfies Namespace<'browser_host'>;
