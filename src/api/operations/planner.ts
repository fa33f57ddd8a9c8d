import {
  deleteMobileSermonSeries,
  deleteMobileSermonTodo,
  getMobileSermonSeries,
  getMobileSermonTodos,
  saveMobileSermonSeries,
  saveMobileSermonTodo,
} from '../../storage';
import { del, get, onDeviceOr, post } from '../backend/client';
import { answersOf } from '../localAnswers';

/** What is planned, and how far it is. */
export const plannerOperations = {
  getDashboardSummary: onDeviceOr(answersOf('overview').getDashboardSummary, (year) =>
    get('/dashboard/summary', { year }),
  ),
  getSermonSeriesList: onDeviceOr(getMobileSermonSeries, () => get('/sermon-series')),
  saveSermonSeries: onDeviceOr(saveMobileSermonSeries, (series) => post('/sermon-series', series)),
  deleteSermonSeries: onDeviceOr(deleteMobileSermonSeries, (id) => del(`/sermon-series/${id}`)),
  getSermonTodos: onDeviceOr(getMobileSermonTodos, () => get('/sermon-todos')),
  saveSermonTodo: onDeviceOr(saveMobileSermonTodo, (todo) => post('/sermon-todos', todo)),
  deleteSermonTodo: onDeviceOr(deleteMobileSermonTodo, (id) => del(`/sermon-todos/${id}`)),
  /** Only a backend counts views. */
  logSermonView: onDeviceOr(
    async (_sermonId: string, _workspace?: string) => ({ data: { success: true } }),
    (sermonId, workspace = 'management') => post('/sermon-views', { sermonId, workspace }),
  ),
};
