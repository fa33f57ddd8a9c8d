/*
 * Contains the Portuguese wording for microphone input through the browser's Web Speech API. It
 * covers support status, advice for particular browsers, recognition failures, microphone access
 * failures and a level test with a sensitivity control. The speech_ messages concern the
 * recognition service or its start, while the microphone_ messages concern the device and
 * permission, which lets the user be sent to the right remedy. All entries are flat strings
 * checked against the browser_stt namespace.
 */
import type { Namespace } from '../catalog';

/**
 * Two entries have slots: summary_ready takes lang and mic_sensitivity_value takes value. The
 * percent sign is already in the latter, so a value of 60 gives "Sensibilidade 60%", and passing
 * "60%" would double the sign. Both mic_test_hint and mic_sensitivity_hint describe a green level
 * crossing a red threshold line, so they depend on the meter's colours. The four microphone_
 * failures need different actions: grant access, connect a device, free a busy one, or change
 * browser. The tip_save_library text quotes two button labels in square brackets, which should
 * follow any renaming of those buttons.
 */
export const browser_stt = {
  section_title: 'Entrada de voz (Web Speech)',
  summary_ready: 'Web Speech · {{lang}} · entrada de microfone pronta',
  summary_unsupported: 'A entrada de voz Web Speech não é suportada neste navegador.',
  description: 'Converte a fala do microfone em texto com a API Web Speech do navegador. Google Chrome é recomendado.',
  language_label: 'Linguagem de reconhecimento',
  language_hint: 'Aplica-se à entrada de microfone em campos de pesquisa e documento de voz.',
  optimal_browser: 'Ambiente de navegador ideal. Permita o acesso ao microfone para começar.',
  suboptimal_browser: 'Funciona de forma mais confiável no Google Chrome. (Edge também é compatível.)',
  unsupported_browser: 'O reconhecimento de fala na Web não está disponível. Por favor, use o Google Chrome.',
  speech_network:
    'Não foi possível acessar o serviço de reconhecimento de fala. Verifique sua conexão com a Internet e tente novamente. (Web Speech usa um servidor de fala online.)',
  speech_electron_shell:
    'A entrada de voz não é suportada neste executável (uma versão antiga para desktop). Reinstale a versão mais recente de halvenmoor-web-standalone.exe (iniciador do Chrome).',
  speech_start_failed:
    'Não foi possível iniciar o reconhecimento do microfone. Por favor, tente novamente em alguns instantes.',
  browser_chrome: 'Google Chrome — otimizado para entrada de fala na Web e TTS.',
  browser_edge: 'Microsoft Edge — otimizado para entrada de fala na Web e TTS.',
  browser_safari: 'Safari – os recursos de fala podem ser limitados. Chrome recomendado.',
  browser_firefox: 'Firefox — O reconhecimento de fala na Web pode não estar disponível.',
  browser_other: 'Navegador atual – Google Chrome recomendado.',
  tip_mic_permission: 'A permissão do microfone é necessária para entrada de voz.',
  tip_chrome_edge: 'O TTS natural/neural soa melhor no Google Chrome.',
  tip_save_library: 'Use [Salvar] ou [Histórico] na guia Documento de voz para gerenciar documentos.',
  lang_ko: 'coreano',
  lang_en: 'Inglês',
  microphone_denied:
    'O acesso ao microfone foi negado. Permita o Chrome ou Edge em Configurações do Windows → Privacidade → Microfone e tente novamente.',
  microphone_not_found:
    'Nenhum microfone foi encontrado. Verifique seu dispositivo de entrada em Configurações do Windows → Sistema → Som.',
  microphone_busy:
    'O microfone não está disponível. Outro aplicativo pode estar usando-o ou o dispositivo pode estar desconectado.',
  microphone_unavailable:
    'A API do microfone não está disponível neste ambiente. Use o Chrome ou Edge para executar o Halvenmoor.',
  mic_test_label: 'Teste de entrada de microfone',
  mic_test_hint:
    'Fale e confirme se o nível verde ultrapassa a linha limite vermelha. Use o controle deslizante de sensibilidade para captar uma fala mais baixa.',
  mic_test_start: 'Testar microfone',
  mic_test_stop: 'Parar teste',
  mic_level_label: 'Nível de entrada',
  mic_level_ok: 'OK para reconhecimento',
  mic_level_low: 'Muito silencioso – aumente a sensibilidade ou fale mais perto do microfone',
  mic_sensitivity_label: 'Sensibilidade do microfone',
  mic_sensitivity_hint:
    'Valores mais altos captam uma fala mais baixa. Use o teste do microfone e confirme se o nível verde ultrapassa a linha vermelha do limite.',
  mic_sensitivity_low: 'Baixo',
  mic_sensitivity_high: 'Alto',
  mic_sensitivity_value: 'Sensibilidade {{value}}%',
  mic_too_quiet: 'A entrada está muito silenciosa. Aumente a sensibilidade ou fale mais perto do microfone.',
} satisfies Namespace<'browser_stt'>;
