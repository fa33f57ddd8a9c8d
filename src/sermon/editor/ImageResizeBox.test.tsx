/*
 * Checks that a width typed into the box reaches the picture when the next press lands in the
 * text. It builds a real editor view with a picture and a paragraph, renders the box beside it and
 * then sends the events by hand.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { NodeSelection } from 'prosemirror-state';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { ImageResizeBox } from './ImageResizeBox';
import { selectedImage } from './imageResizer';
import { readManuscript } from './manuscriptHtml';
import { createManuscriptView } from './manuscriptView';

// The cleaner needs a real browser, where the journeys try it.
vi.mock('../../platform/widgets/safeHtml', async (original) => ({
  ...(await original<object>()),
  // Only parses the HTML; the rest of the module stays as it is.
  cleanBody: (html: string) => new DOMParser().parseFromString(`<body>${html}`, 'text/html').body,
}));

test('a width that was typed counts also when the user goes on in the text', () => {
  const place = document.body.appendChild(document.createElement('div'));
  const view = createManuscriptView(
    place,
    readManuscript('<p><img src="data:image/png;base64,AA==" width="200" height="100"></p><p>글</p>'),
    () => {},
  );
  // The paragraph opens at position 0, so the picture, its first child, stands at 1.
  view.dispatch(view.state.tr.setSelection(NodeSelection.create(view.state.doc, 1)));
  const image = selectedImage(view) as HTMLImageElement;
  const onClose = vi.fn();
  render(<ImageResizeBox view={view} image={image} onClose={onClose} />, { wrapper: I18nProvider });
  const field = screen.getByRole('spinbutton');
  field.focus();
  // The value is set without Enter or a blur, so it can reach the picture only through the press
  // outside.
  fireEvent.input(field, { target: { value: '320' } });
  fireEvent.pointerDown(screen.getByText('글'));
  expect(onClose).toHaveBeenCalled();
  // Asking the view for its selected picture also shows that the selection survived the change of
  // width.
  expect(selectedImage(view)?.getAttribute('width')).toBe('320');
  view.destroy();
});
