import { ChevronRight } from 'lucide-react';
import { type ReactNode, useState } from 'react';

interface FoldProps {
  title: string;
  open?: boolean;
  children: ReactNode;
}

/** A part of the account that opens and closes by its title; what it holds only exists while it is open. */
export function Fold({ title, open = false, children }: FoldProps) {
  const [isOpen, setIsOpen] = useState(open);
  return (
    <details className="hv-account__fold" open={isOpen} onToggle={(event) => setIsOpen(event.currentTarget.open)}>
      <summary>
        <ChevronRight className="hvi-flip" size={16} aria-hidden />
        {title}
      </summary>
      {isOpen && <div className="hv-account__folded">{children}</div>}
    </details>
  );
}
