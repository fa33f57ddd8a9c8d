import { textTable } from '../textTable';

/** Setting up a model on the computer that runs the backend. */
export const aiWizardTexts = textTable({
  title: ['AI 설정 마법사', 'AI setup wizard'],
  scanTitle: ['PC 사양 분석', 'Hardware scan'],
  scanDesc: [
    'CPU, RAM, GPU, VRAM, CUDA/ROCm/Metal을 자동 분석합니다.',
    'Automatically analyzes CPU, RAM, GPU, VRAM, and CUDA/ROCm/Metal.',
  ],
  recommendTitle: ['추천 모델', 'Recommended models'],
  chatModel: ['채팅 모델', 'Chat model'],
  embedModel: ['임베딩 모델', 'Embedding model'],
  downloadSize: ['예상 다운로드 용량', 'Estimated download size'],
  installOllama: ['Ollama 설치', 'Install Ollama'],
  installing: ['설치 중…', 'Installing…'],
  downloadModels: ['모델 다운로드', 'Download models'],
  downloading: ['다운로드 중…', 'Downloading…'],
  progress: ['진행률', 'Progress'],
  speed: ['속도', 'Speed'],
  eta: ['남은 시간', 'ETA'],
  complete: ['설정 완료', 'Finish setup'],
  skip: ['나중에', 'Later'],
  next: ['다음', 'Next'],
  back: ['이전', 'Back'],
  cpu: ['CPU', 'CPU'],
  ram: ['RAM', 'RAM'],
  gpu: ['GPU', 'GPU'],
  vram: ['VRAM', 'VRAM'],
  os: ['운영체제', 'OS'],
  backends: ['가속', 'Backend'],
  cpuOnly: ['CPU Only', 'CPU only'],
  installFailed: [
    'Ollama 자동 설치에 실패했습니다. 수동 설치 안내를 확인하세요.',
    'Automatic Ollama install failed. See manual setup guide.',
  ],
  pullFailed: ['모델 다운로드에 실패했습니다.', 'Model download failed.'],
});
