import { words } from '../wordList';

export const ENGLISH_SPLIT_WORDS = words(`
information processing introduction acknowledgments acknowledgement scripture scriptures kingdom
document documents library modern program formed corner manner summer chapter foreword preface bible
christ church gospel faith grace prayer worship disciple apostle prophet covenant creation heaven
israel testament passage verse verses commentary dictionary theological theology salvation written
reading readers history culture society people world earth spirit father spiritual believe believers
however therefore because through without within between against another something everything
nothing someone these those their there where which while would could should about after before
under over into from with that this have been were will your is they them what when also only very
just even such each many much more most some than then first second third being other every great
small good word words book books life love lord god jesus holy name time year years day days form
forms made make said says come came know known
`);

/** Words that often stick to the front of the next one. */
export const ENGLISH_LEADING_WORDS = words(`
however therefore because through without within between another something everything introduction
acknowledgments foreword preface chapter scripture information the and for with from into this that
these those when where which while also only very just even each many more most some than then first
second being other every about after before under over upon onto she not
`);

/** Real words that look like two that run together, or like a misread one. */
export const ENGLISH_WHOLE_WORDS = words(`
afterlife clay daytime everyday everywhere holyday lifetime moreover overcame overcome overmuch overtime
someday sometime somewhat somewhere thereabout thereafter therefrom thereinto therewith underworld
whereabout whereafter whereinto wherewith beforetime afterword afterwords andover carne christchurch clays daybook
daybooks godfather goodwill goodyear israelis lovesome makeover overbook overlord overwritten prayerbook prayerbooks
summertime undertime underwritten wherefrom wordbook wordbooks yearbook yearbooks
`);
