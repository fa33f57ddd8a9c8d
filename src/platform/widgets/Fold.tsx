import './Fold.css';
import { ChevronRight } from 'lucide-react';
import { type ReactNode, useState } from 'react';

interface FoldProps {
  title: ReactNode;
  /** Whether it starts open. */
  open?: boolean;
  children: ReactNode;
}

/** A part that opens and closes by its title; what it holds exists only while it is open. */
export function Fold({ title, open = false, children }: FoldProps) {
  const [isOpen, setIsOpen] = useState(open);
  return (
    <details className="hvi-fold" open={isOpen} onToggle={(event) => setIsOpen(event.currentTarget.open)}>
      <summary>
        <ChevronRight className="hvi-flip" size={16} aria-hidden />
        {title}
      </summary>
      {isOpen && <div className="hvi-fold__body">{children}</div>}
    </details>
  );
}
