import { textTable } from '../textTable';

/** The lines that tell where the user's slide and the manuscript disagree. */
export const slideMergeTexts = textTable({
  slide: ['장', 'Slide'],
  item: ['항목', 'Item'],
  mine: ['내 값', 'Mine'],
  theirs: ['원고', 'Manuscript'],
  mineDeleted: ['내가 지운 항목을 원고가 바꿨습니다', 'You deleted this item, the manuscript changed it'],
  theirsDeleted: ['원고에서 사라진 항목을 내가 고쳤습니다', 'The manuscript removed an item you edited'],
  fields: {
    heading: ['제목', 'Title'],
    subheading: ['부제', 'Subtitle'],
    reference: ['성경 구절', 'Reference'],
    emphasis: ['강조 낱말', 'Emphasis'],
    notes: ['발표자 메모', 'Speaker notes'],
    layout: ['레이아웃', 'Layout'],
    label: ['라벨', 'label'],
    text: ['글', 'text'],
    icon: ['아이콘', 'icon'],
    value: ['값', 'value'],
    short: ['짧은 말', 'short'],
  },
});
