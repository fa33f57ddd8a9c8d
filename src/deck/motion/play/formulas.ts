// The formulas of PowerPoint's timing, such as "#ppt_h*sin(2.5*pi*$)".
import { ownEntry } from '../../model/fields';

export type FormulaVariables = Partial<Record<'ppt_x' | 'ppt_y' | 'ppt_w' | 'ppt_h' | '$', number>>;
export type Formula = (variables: FormulaVariables) => number;

const VARIABLES = ['ppt_x', 'ppt_y', 'ppt_w', 'ppt_h', '$'] as const;
const { sin, cos, tan, abs, sqrt, atan, exp, min, max, atan2, pow } = Math;
/** Each takes as many arguments as its `length` says. */
const FUNCTIONS: Record<string, (...values: number[]) => number> = {
  sin,
  cos,
  tan,
  abs,
  sqrt,
  atan,
  exp,
  ln: Math.log,
  log: Math.log10,
  min,
  max,
  atan2,
  pow,
};
const OPERATORS: Record<string, (a: number, b: number) => number> = {
  '+': (a, b) => a + b,
  '-': (a, b) => a - b,
  '*': (a, b) => a * b,
  '/': (a, b) => (b ? a / b : 0),
  '^': pow,
};
const TOKEN = /(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?|#?[a-z_]\w*|[-+*/^(),$]/gi;

export function tokenizeFormula(text: string): string[] {
  if (text.replace(TOKEN, '').trim()) throw new Error(`수식을 읽지 못했습니다: ${text}`);
  return (text.match(TOKEN) ?? []).map((token) => token.replace('#', '').toLowerCase());
}

export function parseFormula(tokens: readonly string[]): Formula {
  let at = 0;
  const take = (...wanted: string[]) => (wanted.includes(tokens[at]!) ? tokens[at++] : undefined);
  const apply =
    (operator: string, a: Formula, b: Formula): Formula =>
    (variables) =>
      OPERATORS[operator]!(a(variables), b(variables));
  const chain = (operand: () => Formula, ...operators: string[]): Formula => {
    let result = operand();
    for (let operator = take(...operators); operator; operator = take(...operators))
      result = apply(operator, result, operand());
    return result;
  };
  const expression = (): Formula => chain(() => chain(unary, '*', '/'), '+', '-');
  const closing = <Inner>(inner: Inner): Inner => {
    if (!take(')')) throw new Error("수식에 ')' 가 없습니다");
    return inner;
  };
  function unary(): Formula {
    const sign = take('-', '+');
    if (sign) return apply(sign, () => 0, unary());
    const base = primary();
    return take('^') ? apply('^', base, unary()) : base;
  }
  function call(name: string): Formula {
    const values = [expression()];
    while (take(',')) values.push(expression());
    const called = closing(ownEntry(FUNCTIONS, name));
    if (called?.length !== values.length) throw new Error(`모르는 함수: ${name}`);
    return (variables) => called(...values.map((value) => value(variables)));
  }
  function primary(): Formula {
    const token = tokens[at++];
    if (!token) throw new Error('수식이 중간에 끝났습니다');
    if (token === '(') return closing(expression());
    if (/^[\d.]/.test(token)) return () => Number(token);
    if (!/^[\w$]/.test(token)) throw new Error(`수식의 '${token}' 위치가 틀렸습니다`);
    if (take('(')) return call(token);
    if (token === 'pi') return () => Math.PI;
    const name = VARIABLES.find((known) => known === token);
    if (!name) throw new Error(`모르는 변수: ${token}`);
    return (variables) => variables[name] ?? 0;
  }
  const formula = expression();
  if (at < tokens.length) throw new Error('수식 끝에 남은 글자가 있습니다');
  return formula;
}

/** What is not a finite number counts as 0. */
export function compileFormula(text: string): Formula {
  const formula = parseFormula(tokenizeFormula(text));
  return (variables) => {
    const value = formula(variables);
    return Number.isFinite(value) ? value : 0;
  };
}

/** A formula that can't be read is as none. */
export function compileFormulaOrNull(text: string | undefined): Formula | null {
  try {
    return text ? compileFormula(text) : null;
  } catch {
    return null;
  }
}
