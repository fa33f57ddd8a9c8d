// The behaviours that PowerPoint's effects are made of. Positions and sizes are shares of the slide; "#ppt_x" is where the shape stands.

/** The part of an effect that a behaviour fills, in milliseconds of the effect's default duration. By default, all of it. */
export interface Span {
  at?: number;
  dur?: number;
  /** Further attributes of its time node. */
  timing?: string;
}

const tag = (name: string, attributes: string, content = ''): string => {
  const opening = `<p:${name}${attributes && ` ${attributes}`}`;
  return content ? `${opening}>${content}</p:${name}>` : `${opening}/>`;
};
const startsAt = (delay: string) => tag('stCondLst', '', tag('cond', `delay="${delay}"`));
const scaled = (ms: number) => `{{S:${ms}}}`;
const TARGET = '<p:tgtEl><p:spTgt spid="{{SP}}"/></p:tgtEl>';
const names = (...list: string[]) =>
  list.length ? tag('attrNameLst', '', list.map((name) => tag('attrName', '', name)).join('')) : '';

function behaviour({ at, dur, timing }: Span, attributes = '', ...animated: string[]): string {
  const node = `id="{{ID}}" dur="${dur ? scaled(dur) : '{{D}}'}"${timing ? ` ${timing}` : ''} fill="hold"`;
  return tag('cBhvr', attributes, tag('cTn', node, at ? startsAt(scaled(at)) : '') + TARGET + names(...animated));
}

const setVisibility = (value: string, delay: string) =>
  tag(
    'set',
    '',
    tag(
      'cBhvr',
      '',
      tag('cTn', 'id="{{ID}}" dur="1" fill="hold"', startsAt(delay)) + TARGET + names('style.visibility'),
    ) + tag('to', '', tag('strVal', `val="${value}"`)),
  );

export const SHOW = setVisibility('visible', '0');
export const HIDE = setVisibility('hidden', '{{D-1}}');

export const filter = (name: string, transition: 'in' | 'out' = 'in', span: Span = {}): string =>
  tag('animEffect', `transition="${transition}" filter="${name}"`, behaviour(span));

/** Fades a little and comes back, as a flash does. */
export const flicker = (): string =>
  tag('animEffect', 'transition="out" filter="fade"', behaviour({ timing: 'tmFilter="0, 0; .2, .5; .8, .5; 1, 0"' }));

type Channel = 'ppt_x' | 'ppt_y' | 'ppt_w' | 'ppt_h' | 'xshear';
type Value = string | number;

function animate(channel: Channel, values: Value[], span: Span, formula?: string): string {
  const points = values.map((value, i) => {
    const time = `tm="${Math.round((100_000 * i) / (values.length - 1))}"${formula && !i ? ` fmla="${formula}"` : ''}`;
    return tag('tav', time, tag('val', '', tag(typeof value === 'number' ? 'fltVal' : 'strVal', `val="${value}"`)));
  });
  return tag(
    'anim',
    'calcmode="lin" valueType="num"',
    behaviour(span, 'additive="base"', channel) + tag('tavLst', '', points.join('')),
  );
}

/** Through evenly spaced values. */
export const move = (channel: Channel, values: Value[], span: Span = {}): string => animate(channel, values, span);

/** From a value to the shape's own. */
export const arrive = (channel: Channel, from: Value, span: Span = {}): string =>
  move(channel, [from, `#${channel}`], span);

/** Along a formula whose "$" runs from 0 to 1. */
export const follow = (channel: Channel, formula: string): string => animate(channel, [0, 1], {}, formula);

export const scale = (percent: number, span: Span = {}): string =>
  tag('animScale', '', behaviour(span) + tag('by', `x="${percent * 1000}" y="${percent * 1000}"`));

export const turn = (degrees: number, span: Span = {}): string =>
  tag('animRot', `by="${degrees * 60_000}"`, behaviour(span, '', 'r'));

/** Of the text, the fill and the outline, by percent of saturation and lightness. */
export const recolour = (saturation: number, lightness: number): string =>
  ['style.color', 'fillcolor', 'stroke.color']
    .map((colour) => {
      const by = tag(
        'by',
        '',
        tag('hsl', `h="0" s="${Math.round(saturation * 1000)}" l="${Math.round(lightness * 1000)}"`),
      );
      return tag(
        'animClr',
        'clrSpc="hsl" dir="cw"',
        behaviour({}, colour === 'style.color' ? 'override="childStyle"' : '', colour) + by,
      );
    })
    .join('');

export const travel = (path: string, span: Span = {}): string =>
  tag(
    'animMotion',
    `origin="layout" path="M 0 0 ${path} E" pathEditMode="relative"`,
    behaviour(span, '', 'ppt_x', 'ppt_y'),
  );

export function effectXml(
  preset: { presetID: number; cls: string; presetSubtype: number },
  behaviours: string,
): string {
  const node = `id="{{ID}}" presetID="${preset.presetID}" presetClass="${preset.cls}" presetSubtype="${preset.presetSubtype}" fill="hold" grpId="0" nodeType="{{NODE}}"`;
  return tag('par', '', tag('cTn', node, startsAt('{{DELAY}}') + tag('childTnLst', '', behaviours)));
}
