import { ScreenHead } from '../../shell/ui';
import { BookManager } from './BookManager';

export default function BookScreen() {
  return (
    <div className="hv-screen">
      <ScreenHead screenId="books" />
      <BookManager />
    </div>
  );
}
