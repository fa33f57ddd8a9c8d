import { Plus, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { api } from '../../../api';
import { dashboardTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, notify, useI18n, useTexts } from '../../../platform';
import { formatIsoDate } from '../../../platform/days';
import { Button } from '../../../platform/ui';
import { formatMonthDay } from '../dateLabels';
import { HomeCard } from '../homeParts';
import type { DashboardData } from '../useDashboardData';

interface SermonTodoCardProps {
  title: string;
  className: string;
  data: Pick<DashboardData, 'todos' | 'todosFailed' | 'loadTodos'>;
  openFirst?: boolean;
}

export function SermonTodoCard({ title, className, data, openFirst }: SermonTodoCardProps) {
  const { todos: t, todoLeft } = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const [text, setText] = useState('');
  const [hasFailed, setFailed] = useState(false);
  // Not state: a second Enter may come before the next drawing, and a disabled control would lose the focus.
  const isBusy = useRef(false);
  const todos = (data.todos ?? []).toSorted((a, b) => (openFirst ? Number(a.done ?? 0) - Number(b.done ?? 0) : 0));
  const left = todos.filter(({ done }) => !done).length;

  async function change(write: () => Promise<unknown>): Promise<boolean> {
    if (isBusy.current) return false;
    isBusy.current = true;
    const isStored = await write().then(
      () => true,
      () => false,
    );
    setFailed(!isStored);
    if (isStored) await data.loadTodos();
    isBusy.current = false;
    return isStored;
  }
  async function add() {
    if (!text.trim()) return;
    // At once, or the next one is typed behind it.
    setText('');
    if (!(await change(() => api.saveSermonTodo({ title: text.trim() })))) setText((now) => `${text} ${now}`.trim());
  }
  async function remove(id: string) {
    const todo = todos.find((each) => each.id === id);
    if (!todo || !(await change(() => api.deleteSermonTodo(id)))) return;
    notify({
      type: 'success',
      message: fill(t.deleted, { title: todo.title }),
      actionText: t.undo,
      onAction: () => void change(() => api.saveSermonTodo({ ...todo })),
    });
  }
  const dueLabel = (day: string) =>
    day === formatIsoDate(new Date()) ? t.today : fill(t.due, { date: formatMonthDay(day, locale) });

  return (
    <HomeCard {...{ title, className }} guide={left > 0 && fill(todoLeft, { n: left })}>
      <div className="hv-line mb-2">
        <input
          className="hvi-input"
          placeholder={t.addPlaceholder}
          aria-label={t.addPlaceholder}
          value={text}
          onChange={(event) => setText(event.target.value)}
          onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && add()}
        />
        <Button className="flex-none" variant="secondary" icon aria-label={t.add} onClick={add}>
          <Plus size={16} aria-hidden />
        </Button>
      </div>
      {(hasFailed || data.todosFailed) && (
        <p className="hvi-error" role="alert">
          {hasFailed ? t.saveFailed : t.loadFailed}
        </p>
      )}
      {data.todos?.length === 0 && <p className="hv-cap">{t.empty}</p>}
      <ul className="hvi-list hv-todos">
        {todos.map(({ id, title, done, due_date }) => (
          <li key={id} className="hv-line">
            <label>
              <input
                type="checkbox"
                checked={Boolean(done)}
                onChange={() => change(() => api.saveSermonTodo({ id, title, done: done ? 0 : 1 }))}
              />
              {title}
            </label>
            {due_date && <small className="hv-cap">{dueLabel(due_date.slice(0, 10))}</small>}
            <Button variant="ghost" size="sm" icon aria-label={`${t.delete}: ${title}`} onClick={() => remove(id)}>
              <X size={14} aria-hidden />
            </Button>
          </li>
        ))}
      </ul>
    </HomeCard>
  );
}
