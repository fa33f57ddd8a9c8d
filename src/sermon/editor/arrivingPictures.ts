import { type EditorState, Plugin, Selection, type Transaction } from 'prosemirror-state';
import { Decoration, DecorationSet } from 'prosemirror-view';
import { besideSentence } from './paragraphs';

interface Change {
  add?: Decoration;
  remove?: string;
}

/** Shows each photo where it will stand while it is made smaller. None of this is part of the manuscript. */
export const arrivingPictures: Plugin<DecorationSet> = new Plugin<DecorationSet>({
  state: {
    init: () => DecorationSet.empty,
    apply(change, before) {
      const places = before.map(change.mapping, change.doc);
      const { add, remove }: Change = change.getMeta(arrivingPictures) ?? {};
      return add ? places.add(change.doc, [add]) : places.remove(remove ? placesOf(places, remove) : []);
    },
  },
  props: { decorations: (state) => arrivingPictures.getState(state) },
});

const placesOf = (places: DecorationSet, address: string) =>
  places.find(undefined, undefined, (spec) => spec.key === address);

/** The photo takes the place of what is selected. */
export function announcePicture({ tr }: EditorState, address: string): Transaction {
  if (!tr.selection.empty) tr.deleteSelection();
  const place = besideSentence(tr.selection.$from);
  tr.setSelection(Selection.near(tr.doc.resolve(place)));
  const photo = Object.assign(document.createElement('img'), { src: address });
  // What is typed meanwhile stays behind it.
  return tr.setMeta(arrivingPictures, { add: Decoration.widget(place, photo, { key: address, side: -1 }) });
}

/** Where the photo belongs by now; the cursor's place if its paragraph has gone meanwhile. */
export function placeOfPicture(state: EditorState, address: string): number {
  const [place] = placesOf(arrivingPictures.getState(state) ?? DecorationSet.empty, address);
  return place?.from ?? state.selection.from;
}
