import './SortableList.css';
import {
  type Announcements,
  closestCenter,
  DndContext,
  KeyboardSensor,
  type Modifier,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import {
  SortableContext,
  sortableKeyboardCoordinates,
  useSortable,
  verticalListSortingStrategy,
} from '@dnd-kit/sortable';
import { GripVertical } from 'lucide-react';
import type { ReactNode } from 'react';
import { sortingTexts } from '../../i18n';
import { fillTextPlaceholders } from '../language/texts';
import { useTexts } from '../language/useI18n';
import { classNames } from '../widgets/classNames';

interface SortableListProps<Item> {
  items: readonly Item[];
  idOf(item: Item): string;
  /** What a screen reader calls it. */
  nameOf(item: Item): string;
  onMove(from: number, to: number): void;
  label: string;
  className?: string;
  disabled?: boolean;
  children(item: Item, index: number): ReactNode;
}

const upAndDown: Modifier = ({ transform }) => ({ ...transform, x: 0 });

function Row({ id, name, disabled, children }: { id: string; name: string; disabled: boolean; children: ReactNode }) {
  const { handle } = useTexts(sortingTexts);
  const { setNodeRef, setActivatorNodeRef, attributes, listeners, transform, transition, isDragging } = useSortable({
    id,
    disabled,
  });
  return (
    <li
      ref={setNodeRef}
      className={classNames('sortable__row', isDragging && 'is-dragged')}
      style={{ transform: transform ? `translateY(${transform.y}px)` : undefined, transition }}
    >
      <button
        ref={setActivatorNodeRef}
        type="button"
        className="sortable__grip"
        disabled={disabled}
        {...attributes}
        {...listeners}
        aria-label={fillTextPlaceholders(handle, { name })}
      >
        <GripVertical size={16} aria-hidden />
      </button>
      {children}
    </li>
  );
}

/** A list whose rows are moved by their grip: with the mouse, a finger, or Space and the arrow keys. */
export function SortableList<Item>({
  items,
  idOf,
  nameOf,
  onMove,
  disabled = false,
  ...list
}: SortableListProps<Item>) {
  const t = useTexts(sortingTexts);
  const sensors = useSensors(
    useSensor(PointerSensor, { activationConstraint: { distance: 4 } }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  const ids = items.map(idOf);
  const placeOf = (id?: UniqueIdentifier) => ids.indexOf(String(id));
  const say = (text: string, id: UniqueIdentifier, over: UniqueIdentifier = id) => {
    const item = items[placeOf(id)];
    return fillTextPlaceholders(text, {
      name: item === undefined ? '' : nameOf(item),
      place: placeOf(over) + 1,
      count: ids.length,
    });
  };
  const announcements: Announcements = {
    onDragStart: ({ active }) => say(t.picked, active.id),
    onDragOver: ({ active, over }) => say(t.moved, active.id, over?.id),
    onDragEnd: ({ active, over }) => say(t.dropped, active.id, over?.id),
    onDragCancel: ({ active }) => say(t.cancelled, active.id),
  };
  return (
    <DndContext
      sensors={sensors}
      collisionDetection={closestCenter}
      modifiers={[upAndDown]}
      accessibility={{ announcements, screenReaderInstructions: { draggable: t.howTo } }}
      onDragEnd={({ active, over }) => {
        const [from, to] = [placeOf(active.id), placeOf(over?.id)];
        if (to >= 0 && to !== from) onMove(from, to);
      }}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        <ol className={classNames('sortable', list.className)} aria-label={list.label}>
          {items.map((item, index) => (
            <Row key={ids[index]} id={idOf(item)} name={nameOf(item)} disabled={disabled}>
              {list.children(item, index)}
            </Row>
          ))}
        </ol>
      </SortableContext>
    </DndContext>
  );
}

/** The items with the one at `from` moved to `to`. */
export function withMoved<Item>(items: readonly Item[], from: number, to: number): Item[] {
  const rest = items.filter((_, at) => at !== from);
  return [...rest.slice(0, to), ...items.slice(from, from + 1), ...rest.slice(to)];
}
