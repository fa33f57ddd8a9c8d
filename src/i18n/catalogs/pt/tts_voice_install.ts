/*
 * Supplies the Portuguese texts that lead a user through adding speech voices. They cover the
 * detection summary, the warning about the user's own language, and separate advice for Windows
 * and for Linux or other platforms. The steps form a loop: install a voice in the system settings,
 * refresh the list, then read the new detection result.
 */
import type { Namespace } from '../catalog';

/**
 * count is the number of languages found and total the number looked for: 3 and 4 give "Algumas
 * vozes ainda não detectadas (3/4)", and all_detected is worded for the case where both are equal.
 * panel_intro and linux_refresh quote the refresh_voices label "Atualizar vozes", so changing it
 * means changing them too. wizard_subtitle and windows_no_passage_lang name the same four
 * languages and must stay in step.
 */
export const tts_voice_install = {
  wizard_title: 'Assistente de instalação de voz TTS',
  wizard_subtitle:
    'As vozes de narração em coreano, inglês, hebraico e grego devem ser instaladas no Windows/macOS ou Chrome. Instale seu idioma primeiro.',
  open_wizard: 'Abra o assistente de instalação por voz',
  panel_title: 'Instalação de voz TTS · detecção',
  panel_intro:
    'Para idiomas ausentes, use os links Executar assistente de instalação ou configurações do sistema operacional e toque em Atualizar vozes.',
  all_detected: 'Todas as vozes de idiomas detectadas ({{count}}/{{total}})',
  partial_detected: 'Algumas vozes ainda não detectadas ({{count}}/{{total}})',
  all_detected_short: 'Vozes TTS detectadas para todos os idiomas registrados.',
  some_missing: 'Algumas vozes de idiomas ainda não foram detectadas. Instale-os abaixo.',
  refresh_voices: 'Atualizar vozes',
  primary_missing_title: 'A voz do seu idioma ainda não está instalada',
  primary_missing_body:
    'Instale vozes {{language}} nas configurações do seu sistema operacional para ouvir passagens e narração de conteúdo em seu idioma.',
  your_language: 'Seu idioma (instale primeiro)',
  os_note:
    'O Halvenmoor não pode incluir as vozes TTS do sistema operacional (licenças Microsoft/Apple). Baixe-as gratuitamente nas configurações do sistema operacional.',
  linux_title: 'Linux e outras plataformas',
  linux_body:
    'Chrome ou Edge usam a API Web Speech. Instale mecanismos de fala do sistema e pacotes de idiomas do navegador e atualize as vozes.',
  linux_chrome: 'Chrome: Configurações → Acessibilidade → Conversão de texto para fala, ou chrome://settings/languages',
  linux_refresh: 'Depois de instalar as vozes, toque em Atualizar vozes aqui várias vezes para atualizar a lista.',
  open_tts_settings: 'Abrir as configurações de TTS de passagens',
  done: 'Feito',
  windows_detected: 'Idioma de exibição do Windows: {{language}} (detectado automaticamente)',
  windows_install_hint:
    'O Windows está configurado para este idioma. Use o botão abaixo para baixar vozes {{language}} TTS.',
  windows_install_cta: 'Baixar voz {{language}}',
  windows_opening_settings: 'Abrindo as configurações do Windows…',
  windows_voice_ready: 'Voz TTS detectada: {{language}}.',
  windows_no_passage_lang:
    'O idioma de exibição do Windows não é coreano, inglês, hebraico ou grego. Instale a voz para o idioma da Bíblia que você lê abaixo.',
} satisfies Namespace<'tts_voice_install'>;
