/**
 * Draws one row of a bar chart: the bar is filled by share, while value is text that the caller
 * has formatted.
 */
interface BarProps {
  name: string;
  /** 0 to 1. */
  share: number;
  value: string;
}

export const Bar = ({ name, share, value }: BarProps) => (
  <li className="hv-stat-bar">
    <span className="hv-stat-bar__name" title={name}>
      {name}
    </span>
    <i className="hv-stat-bar__track" aria-hidden>
      <i className="hv-stat-bar__fill" style={{ inlineSize: `${share * 100}%` }} />
    </i>
    <b>{value}</b>
  </li>
);
