/*
 * Maps error codes to Portuguese text, splitting each failure into a short heading and a longer
 * explanation. Headings live under titles, and the explanation for the same code sits at the top
 * level, so one code serves both lookups. The context group holds messages keyed by the task that
 * was under way, such as loading or printing, rather than by a specific cause. The generic entries
 * cover failures whose cause could not be determined. No string has a runtime slot, so error
 * details can't be inserted into them.
 */
import type { Namespace } from '../catalog';

/**
 * For timeout, titles.timeout gives "A resposta expirou" and the top-level timeout gives the
 * explanation with three steps. Not every code has both: print_failed and backup_failed, for
 * example, have no heading of their own, and context is a string under titles but an object at the
 * top level, so a lookup must allow for that. Longer messages use line breaks before a bracketed
 * heading and numbered steps; a display that collapses whitespace would run them together. The
 * print, pdf and save texts under context duplicate print_failed, pdf_export_failed and
 * save_failed, so edit each pair together.
 */
export const errors = {
  title: 'Ocorreu um erro',
  titles: {
    cancelled: 'Solicitação cancelada',
    api_key_missing: 'Chave de API do Google Gemini necessária',
    api_key_invalid: 'Verifique sua chave API',
    api_key_storage: 'Falha ao salvar a chave de API',
    server_busy: 'Os servidores de IA do Google estão ocupados',
    rate_limit: 'Limite de solicitações excedido',
    safety_filter: 'Bloqueado pelo filtro de segurança IA',
    model_not_found: 'Mecanismo de IA selecionado não encontrado',
    bad_request: 'Verifique seu pedido',
    network: 'Verifique sua conexão com a internet',
    timeout: 'A resposta expirou',
    ai_empty_response: 'IA retornou uma resposta vazia',
    ai_parse_failed: 'Não foi possível analisar a resposta da IA',
    ai_content_failed: 'IA não conseguiu gerar conteúdo',
    billing_required: 'Faturamento do Google Cloud obrigatório',
    permission_denied: 'Permissão de API negada',
    import_empty: 'O arquivo de backup não contém itens',
    import_invalid_json: 'Formato de arquivo de backup inválido',
    import_failed: 'Falha na restauração do backup',
    pdf_export_failed: 'Falha na exportação de PDF',
    pdf_target_missing: 'Nada para imprimir',
    print_frame_unavailable: 'Não foi possível abrir a janela de impressão',
    db_storage_failed: 'Problema de armazenamento de dados',
    bible_data_missing: 'Faltam dados bíblicos',
    load_item_failed: 'Não foi possível carregar o item',
    save_failed: 'Falha ao salvar',
    context: 'A tarefa não pôde ser concluída',
    context_ai: 'Não foi possível recuperar a resposta da IA',
    context_load: 'Não foi possível carregar o item',
    generic: 'Ocorreu um erro',
  },
  cancelled: 'A solicitação foi cancelada.',
  generic:
    'Não foi possível determinar automaticamente a causa exata.\n\n[O que fazer]\n1. Verifique sua conexão com a internet, a chave de API e o mecanismo de IA em Configurações.\n2. Reinicie o aplicativo e tente novamente.\n3. Se continuar, use um resultado anterior da Biblioteca ou encurte a pergunta.',
  server_busy:
    'Os servidores de IA do Google estão muito ocupados no momento. Aguarde de 10 a 20 segundos e tente novamente.',
  rate_limit:
    'Muitas solicitações foram enviadas em pouco tempo. Aguarde cerca de um minuto e tente novamente lentamente.',
  api_key_invalid:
    'A chave de API do Google Gemini registrada é inválida ou não tem permissão.\n\n[O que fazer]\n1. Digite a chave novamente em Configurações → Chaves de API, sem espaços extras.\n2. No Google AI Studio, confirme que a chave está ativa e que a API Generative Language está habilitada.\n3. Gere uma nova chave, substitua a antiga e teste-a com Carregar mecanismos.',
  api_key_missing:
    'Nenhuma chave de API do Google Gemini está registrada.\n\n[O que fazer]\n1. Abra Configurações → Chaves de API.\n2. Digite uma chave do Google AI Studio e salve-a.\n3. Clique em Carregar mecanismos e confirme que a lista de modelos aparece.\n\nOs recursos de IA precisam de uma chave de API. Os resultados anteriores ainda podem ser abertos pela Biblioteca.',
  api_key_storage:
    'Não foi possível salvar a chave de API com segurança neste PC.\n\n[O que fazer]\n1. Feche o aplicativo por completo e inicie-o novamente.\n2. Digite e salve a chave novamente em Configurações → Chaves de API.\n3. Verifique se um antivírus ou programa de segurança bloqueia a pasta Halvenmoor Web.',
  bad_request:
    'Não foi possível processar a solicitação por causa da passagem, da pergunta ou das configurações do mecanismo de IA.\n\n[O que fazer]\n1. Verifique se a passagem ou a pergunta não está vazia nem longa demais.\n2. Em Configurações → Chaves de API, volte ao mecanismo de IA padrão ou escolha outro modelo compatível.\n3. Encurte e esclareça a pergunta e tente novamente.',
  safety_filter:
    'A resposta foi bloqueada pelas políticas de segurança da IA do Google.\n\n[O que fazer]\n1. Reformule a pergunta em tom acadêmico ou teológico.\n2. Remova as expressões sensíveis.\n3. Tente outro mecanismo de IA.',
  network:
    'Não foi possível conectar aos servidores de IA do Google.\n\n[O que fazer]\n1. Verifique sua conexão com a internet.\n2. Confirme que nenhum firewall bloqueia os servidores do provedor de IA.\n3. Desative qualquer VPN ou proxy e tente novamente.',
  model_not_found:
    'O Google não encontrou o mecanismo de IA (modelo) selecionado.\n\n[O que fazer]\n1. Clique em Carregar mecanismos em Configurações → Chaves de API.\n2. Escolha um modelo da lista.\n3. Se houver um nome de modelo desatualizado salvo (por exemplo, gemini-2.x), volte ao padrão.',
  timeout:
    'O servidor de IA não respondeu dentro do tempo limite.\n\n[O que fazer]\n1. Verifique sua conexão com a internet.\n2. Encurte a passagem ou a pergunta.\n3. Aguarde 1 a 2 minutos caso o servidor esteja ocupado.',
  ai_empty_response:
    'A IA retornou uma resposta vazia.\n\n[O que fazer]\n1. Pergunte novamente daqui a pouco.\n2. Escolha outro mecanismo de IA.\n3. Torne a pergunta mais específica.',
  ai_parse_failed:
    'O aplicativo não conseguiu interpretar o formato da resposta da IA.\n\n[O que fazer]\n1. Execute o recurso mais uma vez.\n2. Mude para o mecanismo de IA padrão.\n3. Divida a pergunta em perguntas menores.',
  ai_content_failed:
    'A IA não conseguiu produzir a análise solicitada.\n\n[O que fazer]\n1. Escreva a passagem ou a pergunta com clareza.\n2. Acrescente uma frase de contexto.\n3. Tente outro mecanismo de IA.',
  billing_required:
    'Este recurso de IA exige faturamento. Ative o faturamento da sua chave de API no console do Google e tente novamente.',
  permission_denied:
    'Esta chave de API não pode usar o recurso de IA solicitado.\n\n[O que fazer]\n1. Confirme no Google Cloud que a API Generative Language está habilitada.\n2. Verifique as restrições da chave por referenciador HTTP ou endereço IP.\n3. Gere uma nova chave e registre-a.',
  import_empty: 'O arquivo selecionado não possui itens para restaurar. Escolha um arquivo de backup diferente.',
  import_invalid_json:
    'O formato do arquivo de backup não é válido. Certifique-se de que seja um arquivo de backup JSON e tente outro arquivo.',
  import_failed:
    'O arquivo de backup não pôde ser restaurado. Verifique se o arquivo está danificado e tente novamente.',
  export_word_failed:
    'O documento do Word não pôde ser criado. Tente novamente mais tarde ou reduza a quantidade de conteúdo.',
  print_failed: 'Ocorreu um problema durante a preparação para impressão. Atualize a tela e tente novamente.',
  pdf_export_failed: 'Ocorreu um problema ao salvar o PDF. Verifique o espaço livre em disco e tente novamente.',
  pdf_target_missing:
    'O conteúdo a ser impresso não foi encontrado. Aguarde até que a tela de resultados seja totalmente exibida e tente novamente.',
  print_frame_unavailable:
    'A janela de impressão não pôde ser aberta. Desative o bloqueio de pop-ups ou reinicie o aplicativo.',
  load_item_failed:
    'O item da biblioteca não pôde ser carregado. Ele pode estar danificado – tente outro item ou exclua-o da Biblioteca.',
  save_failed: 'Falha ao salvar. Verifique o espaço livre em disco e as permissões e tente novamente.',
  dedup_failed: 'A limpeza de duplicados não pôde ser concluída. Por favor, tente novamente mais tarde.',
  legacy_purge_failed: 'A limpeza do item legado não pôde ser concluída. Por favor, tente novamente mais tarde.',
  backup_failed: 'O arquivo de backup não pôde ser criado. Verifique o local de salvamento e tente novamente.',
  db_load_failed: 'A biblioteca não pôde ser carregada. Reinicie o aplicativo ou mude para o armazenamento padrão.',
  db_storage_failed:
    'Ocorreu um problema ao salvar os dados do texto bíblico. Reinicie o aplicativo e tente Ler passagem novamente.',
  bible_data_missing: 'Arquivos de dados bíblicos estão faltando nesta instalação. Reinstale a versão mais recente.',
  boundary: 'Um problema inesperado impediu a exibição da tela. Clique em Reiniciar programa abaixo para recuperar.',
  context: {
    ai: 'Não foi possível obter a resposta da IA.\n\n[O que fazer]\n1. Em Configurações → Chaves API, confirme que a chave está registrada e é válida.\n2. Clique em Carregar mecanismos e confirme que a lista de modelos aparece.\n3. Verifique sua conexão com a internet e tente uma pergunta mais curta.',
    library: 'A tarefa da biblioteca não pôde ser concluída. Por favor, tente novamente mais tarde.',
    import: 'O arquivo de backup não pôde ser carregado. Verifique o formato do arquivo e tente novamente.',
    export: 'A exportação não pôde ser concluída. Por favor, tente novamente mais tarde.',
    print: 'Ocorreu um problema durante a preparação para impressão. Atualize a tela e tente novamente.',
    pdf: 'Ocorreu um problema ao salvar o PDF. Verifique o espaço livre em disco e tente novamente.',
    settings: 'Ocorreu um problema ao verificar as configurações. Verifique sua chave de API e tente novamente.',
    load: 'O item não pôde ser carregado. Escolha outro item ou exclua-o da Biblioteca.',
    save: 'Falha ao salvar. Verifique o espaço livre em disco e as permissões e tente novamente.',
  },
} satisfies Namespace<'errors'>;
