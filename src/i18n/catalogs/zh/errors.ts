/*
 * Supplies the Chinese error texts in three layers. titles holds short headings by error code, the
 * keys beside it hold the full messages, and context holds messages by the area in which something
 * failed, such as library or print. A code like network is thus used twice, once for the heading
 * and once for the body. The longer bodies share one layout: the cause, a blank line, the line
 * [该怎么办], then numbered steps. Their \n breaks must survive display, or the steps run together.
 */
import type { Namespace } from '../catalog';

/**
 * Headings and bodies do not pair up throughout: dedup_failed and backup_failed have a body but no
 * heading, while titles.context_ai has a heading but no body of that name. context is a string
 * inside titles but an object at the top level. Three key errors are kept apart because the remedy
 * differs: api_key_missing means none is registered, api_key_invalid that it is rejected,
 * api_key_storage that it could not be saved. boundary quotes the restart button, labelled by
 * error_boundary.restart in short.ts, so the two must agree.
 */
export const errors = {
  title: '发生错误',
  titles: {
    cancelled: '请求已取消',
    api_key_missing: '需要 Google Gemini API 密钥',
    api_key_invalid: '请检查您的 API 密钥',
    api_key_storage: '保存 API 密钥失败',
    server_busy: '谷歌人工智能服务器繁忙',
    rate_limit: '超出请求限制',
    safety_filter: '被 AI 安全过滤器阻止',
    model_not_found: '找不到所选的 AI 引擎',
    bad_request: '请检查您的请求',
    network: '请检查网络连接',
    timeout: '响应超时',
    ai_empty_response: 'AI 返回了空响应',
    ai_parse_failed: '无法解析 AI 响应',
    ai_content_failed: 'AI 无法生成内容',
    billing_required: '需要 Google Cloud 结算',
    permission_denied: 'API 权限被拒绝',
    import_empty: '备份文件中没有项目',
    import_invalid_json: '备份文件格式无效',
    import_failed: '恢复备份失败',
    pdf_export_failed: 'PDF 导出失败',
    pdf_target_missing: '没有可打印的内容',
    print_frame_unavailable: '无法打开打印窗口',
    db_storage_failed: '数据存储问题',
    bible_data_missing: '缺少圣经数据',
    load_item_failed: '无法加载项目',
    save_failed: '保存失败',
    context: '任务无法完成',
    context_ai: '无法获取 AI 回答',
    context_load: '无法加载项目',
    generic: '发生错误',
  },
  cancelled: '请求已取消。',
  generic:
    '无法自动确定具体原因。\n\n[该怎么办]\n1. 检查网络连接，以及“设置”中的 API 密钥和 AI 引擎。\n2. 重新启动程序，然后重试。\n3. 使用图书馆中以前的结果，或缩短问题。',
  server_busy: '谷歌人工智能服务器现在非常繁忙。请等待 10-20 秒，然后重试。',
  rate_limit: '短时间内发送的请求过多。请等待约一分钟，然后放慢速度重试。',
  api_key_invalid:
    '您注册的 Google Gemini API 密钥无效或没有权限。\n\n[该怎么办]\n1. 在“设置”→“API 密钥”中重新输入密钥，不要带多余的空格。\n2. 在 Google AI Studio 中确认密钥处于启用状态，并且已启用 Generative Language API。\n3. 申请新密钥，替换旧密钥，并通过“加载引擎”验证。',
  api_key_missing:
    '尚未注册 Google Gemini API 密钥。\n\n[该怎么办]\n1. 打开设置 → API 密钥。\n2. 输入从 Google AI Studio 获得的密钥并保存。\n3. 点击“加载引擎”并确认模型列表。\n\nAI 功能需要 API 密钥。以前的结果仍可从图书馆加载。',
  api_key_storage:
    'API 密钥无法安全地保存在此电脑上。\n\n[该怎么办]\n1. 完全退出并重新启动应用程序。\n2. 在“设置”→“API 密钥”中重新输入并保存密钥。\n3. 检查防病毒软件或安全软件是否阻止访问 Halvenmoor Web 文件夹。',
  bad_request:
    '由于经文、问题或 AI 引擎设置的原因，无法处理该请求。\n\n[该怎么办]\n1. 确认经文或问题不为空，也不过长。\n2. 将 AI 引擎重置为默认值，或选择其他模型。\n3. 缩短问题，然后重试。',
  safety_filter:
    '该回答被 Google AI 安全政策阻止。\n\n[该怎么办]\n1. 用学术或神学的语气改写你的问题。\n2. 删除敏感用语。\n3. 尝试其他 AI 引擎。',
  network:
    '无法连接到 Google AI 服务器。\n\n[该怎么办]\n1. 检查网络连接。\n2. 确认没有防火墙阻止 AI 提供商的服务器。\n3. 关闭 VPN 或代理，然后重试。',
  model_not_found:
    'Google 找不到所选的 AI 引擎（模型）。\n\n[该怎么办]\n1. 在“设置”→“API 密钥”中点击“加载引擎”。\n2. 从列表中选择一个模型。\n3. 如果保存的是过时的模型名称（例如 gemini-2.x），请将其重置为默认值。',
  timeout:
    'AI 服务器未在时限内响应。\n\n[该怎么办]\n1. 检查网络连接。\n2. 缩短经文或问题。\n3. 如果服务器可能繁忙，请等待 1-2 分钟。',
  ai_empty_response:
    'AI 返回了空响应。\n\n[该怎么办]\n1. 稍后再次提出你的问题。\n2. 选择其他 AI 引擎。\n3. 把你的问题写得更具体。',
  ai_parse_failed:
    '应用程序无法解析 AI 响应的格式。\n\n[该怎么办]\n1. 再次运行该功能。\n2. 切换到默认的 AI 引擎。\n3. 把你的问题拆分成几个较小的问题。',
  ai_content_failed:
    'AI 无法生成所请求的分析。\n\n[该怎么办]\n1. 把经文或你的问题写清楚。\n2. 补充一句背景说明。\n3. 尝试其他 AI 引擎。',
  billing_required:
    '此 AI 功能需要 Google Cloud 结算。\n\n[该怎么办]\n1. 在 Google AI Studio 或 Cloud Console 中为您的项目关联结算账号。\n2. 检查免费配额是否已用完。\n3. 申请新的 API 密钥，并在“设置”中注册。',
  permission_denied:
    '此 API 密钥无法使用所请求的 AI 功能。\n\n[该怎么办]\n1. 确认已在 Google Cloud 中启用 Generative Language API。\n2. 检查密钥的 HTTP 引荐来源或 IP 限制。\n3. 申请新密钥并注册。',
  import_empty: '所选文件中没有可恢复的项目。请选择其他备份文件。',
  import_invalid_json: '备份文件格式无效。请确认它是 JSON 备份文件，或尝试其他文件。',
  import_failed: '无法恢复备份文件。请检查文件是否损坏，然后重试。',
  export_word_failed: '无法创建 Word 文档。请稍后重试，或减少内容。',
  print_failed: '准备打印时出现问题。请刷新屏幕，然后重试。',
  pdf_export_failed: '保存 PDF 时出现问题。请检查可用磁盘空间，然后重试。',
  pdf_target_missing: '找不到要打印的内容。请等待结果页面完全显示，然后重试。',
  print_frame_unavailable: '无法打开打印窗口。请停用弹出窗口拦截，或重新启动应用程序。',
  load_item_failed: '无法加载图书馆项目。它可能已损坏，请尝试其他项目，或从图书馆中将其删除。',
  save_failed: '保存失败。请检查可用磁盘空间和权限，然后重试。',
  dedup_failed: '无法完成重复项清理。请稍后重试。',
  legacy_purge_failed: '无法完成旧版项目清理。请稍后重试。',
  backup_failed: '无法创建备份文件。请检查保存位置，然后重试。',
  db_load_failed: '无法加载图书馆。请重新启动应用程序，或切换到默认存储。',
  db_storage_failed: '保存圣经文本数据时出现问题。重新启动应用程序并再次尝试 Read Passage。',
  bible_data_missing: '此安装中缺少圣经数据文件。请重新安装最新版本。',
  boundary: '意外问题导致屏幕无法显示。请点击下方的“重新启动程序”以恢复。',
  context: {
    ai: '无法获取 AI 回答。\n\n[该怎么办]\n1. 在“设置”→“API 密钥”中确认密钥已注册且有效。\n2. 点击“加载引擎”并确认模型列表。\n3. 检查网络连接，并尝试较短的问题。',
    library: '无法完成图书馆任务。请稍后重试。',
    import: '无法加载备份文件。请检查文件格式，然后重试。',
    export: '无法完成导出。请稍后重试。',
    print: '准备打印时出现问题。请刷新屏幕，然后重试。',
    pdf: '保存 PDF 时出现问题。请检查可用磁盘空间，然后重试。',
    settings: '检查设置时出现问题。请验证您的 API 密钥，然后重试。',
    load: '无法加载该项目。请选择其他项目，或从图书馆中将其删除。',
    save: '保存失败。请检查可用磁盘空间和权限，然后重试。',
  },
} satisfies Namespace<'errors'>;
