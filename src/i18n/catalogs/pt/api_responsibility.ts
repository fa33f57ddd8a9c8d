/*
 * Provides the Brazilian Portuguese notice telling users that they register their own Gemini API
 * key and bear its costs. The same message comes in several lengths: a banner, a full panel with
 * numbered legal sections, and a compact form. A second group lists what works without a key and
 * what requires one. Unlike the Korean and English pairs, each leaf here is a single string, and
 * some entries are arrays meant to be walked in order. The Namespace type ties the object's shape
 * to the api_responsibility part of the catalog, so an entry that doesn't fit fails at compile
 * time.
 */
import type { Namespace } from '../catalog';

/**
 * The legal section numbers are typed into the titles, so inserting or moving a section means
 * renumbering by hand. Order matters for meaning as well: section 1 defines the collective term
 * "Desenvolvedores", which sections 2 and 3 then rely on. The figure of 272 translations is
 * repeated in compact_no_key, no_key_features, no_key_hint and no_key_help_features, so all four
 * must change together. Section 3 and the second entry of points both tell users where the key is
 * kept and that it isn't sent to the developers' servers; a change in key storage would require
 * rewording both.
 */
export const api_responsibility = {
  banner_title: 'Você se registra e usa sua própria chave de API do Google – você paga todas as taxas de uso',
  banner_body:
    'Todas as cobranças, cotas e o faturamento da API do Google Gemini cabem somente ao titular da chave de API (você, o usuário). Os desenvolvedores e distribuidores do Halvenmoor não cobram as taxas da API nem as pagam por você.',
  panel_title: 'Aviso sobre o uso da chave API',
  panel_lead:
    'Antes de registrar, armazenar ou usar uma chave API neste programa, você deve ler e compreender o seguinte.',
  legal_sections_title: 'Aviso legal',
  legal_sections: [
    {
      title: '1. Custos e cobrança',
      body: 'Os números de uso e as estimativas de custo exibidos por este programa são apenas para referência. A cobrança, o faturamento e a liquidação reais seguem o seu contrato com o provedor da API da chave registrada (por exemplo, o Google) e os preços desse provedor. Os desenvolvedores, distribuidores e operadores deste programa (em conjunto, os “Desenvolvedores”) e o próprio programa não devem cobrança, recebimento, liquidação, garantia nem reembolso pelo uso da API; esses assuntos ficam exclusivamente entre você e o provedor.',
    },
    {
      title: '2. Responsabilidade do usuário',
      body: 'Somente você é responsável por obter, registrar, gerenciar, armazenar, usar e proteger a chave, por impedir sua exposição ou vazamento e por definir limites de uso e de cobrança. Qualquer dano, perda, cobrança, disputa de faturamento, medida administrativa ou sanção legal decorrente de mau uso, uso não autorizado, má gestão, desconhecimento das políticas de cobrança ou mau uso por terceiros é de sua responsabilidade e corre por sua conta. Os Desenvolvedores se isentam de responsabilidade na medida permitida por lei.',
    },
    {
      title: '3. Armazenamento e transmissão da chave',
      body: 'A chave registrada é armazenada e processada somente no seu dispositivo (armazenamento local, armazenamento seguro do sistema operacional e similares). Ela não é enviada a servidores que os Desenvolvedores operem ou administrem, nem a servidores intermediários externos, nem é armazenada neles ou fornecida por eles. Quando o programa verifica a chave ou traduz, o seu dispositivo pode se comunicar diretamente com o provedor de IA (por exemplo, a API Generative Language do Google), e a chave pode ser usada com esse provedor conforme as suas ações.',
    },
    {
      title: '4. Reconhecimento e consentimento',
      body: 'Ao inserir, registrar, armazenar ou usar uma chave de API, você confirma que leu e compreendeu todo este aviso e aceita os seus termos.',
    },
  ],
  panel_billing:
    'Em todos os recursos de IA (pesquisa, análise, comentário, narração do Gemini etc.), as taxas do Google, incluindo excedentes do nível gratuito, planos pagos e limites de cota, são pagas integralmente (100%) por você, o titular da chave. Os desenvolvedores e distribuidores do Halvenmoor não são parte no faturamento da API do Google e não cobram nenhuma taxa do programa pelo uso da API.',
  compact_title: 'Todas as taxas de uso são suas',
  compact_body:
    'Você mesmo obtém e registra a chave de API. Todas as cobranças do Gemini seguem o seu acordo com o Google e não têm relação com os desenvolvedores ou distribuidores do Halvenmoor.',
  compact_no_key:
    'Sem uma chave, você pode pesquisar em mais de 272 traduções da Bíblia, ler passagens, usar o Strong e a voz do sistema, criar documentos de voz e abrir itens salvos na biblioteca.',
  no_key_features_title: 'Disponível sem uma chave API',
  no_key_features: [
    'Pesquisa e leitura da Bíblia — Korean Revised Version (KRV), KJV, hebraico e grego incluídos; instale mais de 272 traduções e idiomas na loja de módulos e depois pesquise versículos e compare-os lado a lado',
    'Análise de palavras do idioma original · consulta ao Strong em textos marcados',
    'Narração de passagens e da biblioteca com a voz do sistema — por tradução, por versículo ou do texto selecionado ao arrastar (não a narração do Gemini AI)',
    'Documentos de voz — gravação com o microfone e transcrição com Web Speech',
    'Enciclopédia e dicionário do idioma original — dados locais do STEPBible',
    'Biblioteca — abra, imprima, exporte para o Word e faça backup dos resultados salvos',
  ],
  points: [
    'Obtenha a chave diretamente no Google AI Studio com a sua própria conta do Google.',
    'A chave de API é criptografada e armazenada neste PC. Ela não é enviada aos servidores dos desenvolvedores nem armazenada neles.',
    'Consulte o uso, as cotas e o faturamento nos consoles do Google Cloud e do AI Studio.',
    'Os limites do teste gratuito, os níveis pagos e as cobranças inesperadas são de sua responsabilidade.',
    'As doações voluntárias e a distribuição gratuita deste programa não têm relação com os custos da API do Google.',
  ],
  no_key_hint:
    'Sem uma chave de API, você pode pesquisar em mais de 272 traduções da Bíblia, ler e comparar passagens, consultar o Strong, usar a voz do sistema e os documentos de voz, e abrir, imprimir ou exportar itens salvos na biblioteca. Registre uma chave em Configurações para novas pesquisas de IA e a narração do Gemini.',
  no_key_help_title: 'Disponível sem chave',
  no_key_help_features: [
    'Narração do texto selecionado ao arrastar — passagens, análises, biblioteca, documento de voz',
    'Pesquisa e leitura da Bíblia — KRV, KJV e textos originais incluídos; mais de 272 traduções e idiomas para pesquisar versículos e ler lado a lado',
    'Importação do usuário na Biblioteca de Escrituras — converte arquivos SQL, USFM, TXT, JSON e similares para o banco de dados local sem IA',
    'Análise de palavras originais e consulta ao Strong em passagens marcadas',
    'Narração com a voz do sistema — por tradução, por versículo ou por seleção, com melhor leitura das referências coreanas compostas (não a narração de IA)',
    'Documentos de voz — gravação com o microfone, reconhecimento com Web Speech, edição e histórico',
    'Pesquisa local na enciclopédia bíblica e no dicionário do idioma original',
    'Biblioteca — abrir, pesquisar, filtrar e restaurar',
    'Exportação para o Word e impressão dos resultados salvos',
    'Backup e importação do banco de dados (JSON); limpeza de duplicados, dados legados e importações com defeito',
  ],
  no_key_requires_title: 'Requer uma chave de API',
  no_key_requires_features: [
    'Novas pesquisas de IA (estudo, análise profunda, enciclopédia, dicionário original, explorador de cosmovisão)',
    'Narração do Gemini AI de passagens e palavras do idioma original',
    'Carregamento da lista de mecanismos pela API',
  ],
  dismiss_guidance: 'Dispensar avisos',
  dismiss_guidance_and_start: 'Ignorar avisos e iniciar',
  dismiss_guidance_hint: 'Os avisos de chave de API não aparecerão mais.',
} satisfies Namespace<'api_responsibility'>;
