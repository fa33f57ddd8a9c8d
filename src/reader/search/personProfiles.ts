/** Korean and English. */
type Pair = readonly [korean: string, english: string];

/**
 * One episode of a person's life, holding the passages that tell it and the words by which a page
 * is matched to it. The tests show how this works for David: a page whose snippet names both 다윗
 * and 골리앗 is listed under "골리앗을 이김", while a page with only 골리앗 is not, because the person must be
 * named too. A keyword may therefore be ambiguous by itself. In Ruth's entry 이삭 stands for the
 * ears of grain she gleans, though it is also the Korean name of Isaac.
 */
export interface PersonProfileEvent {
  /**
   * The heading of the episode in both languages. It is no key for the whole table, since
   * different people share titles: "부르심" heads an event of Abraham and one of Jeremiah, and "십자가
   * 곁에서" one of Mary and one of John. Code that looks up an event by its title has to know whose
   * event it is.
   */
  title: Pair;
  /** Passages, such as "창세기 12:1-3, 7; 15:6". */
  refs: string;
  /** Words by which pages of a book speak of it. */
  keywords: readonly string[];
}

/**
 * Everything written by hand about one person; the verses and chapters that name him are counted
 * from the Bible text when a profile is built. The homonyms keep those counts right. With the
 * tests' Bible, 노아 occurs in 히브리서 11:7 and 민수기 26:33, but the second is listed for the daughter of
 * Zelophehad, so Noah gets a verseCount of 1 and her verse appears under her own label. A name
 * that others share, or that is also an ordinary word, needs homonyms, or their verses would be
 * counted as his.
 */
export interface BiblePersonProfileEntry {
  /** The Korean name is the one that the Korean Bible uses. */
  name: Pair;
  /**
   * Other names for the same person, as one flat list in which Korean and English stand side by
   * side, such as 아브람 and Abram; unlike the name, they are not pairs. Spellings with and without a
   * space are listed separately, as in 세례요한 and 침례 요한. A new alias can bring in new false matches
   * that need a homonym: 이브 is also the start of 이브느야, and 게바 is also a town, which is why Peter's
   * entry lists books from 여호수아 to 스가랴 for that town.
   */
  aliases?: readonly string[];
  /**
   * A few words that say who the person is. The Korean must come first, here and in the other
   * pairs: both halves are strings, so the compiler accepts them swapped, and the wrong language
   * would then be shown without an error.
   */
  role: Pair;
  /**
   * One Korean sentence and one English sentence. They tell the same story but are not
   * word-for-word translations, so a change of fact in one has to be made in the other by hand.
   * For Daniel, the Korean says that he prayed three times a day, and the English that he kept
   * praying.
   */
  summary: Pair;
  /**
   * The episodes, which also label the chapters of a profile where their passages fall. In the
   * tests 다윗 is named in verses 3 and 9 of 사무엘상 16; that chapter is given as "사무엘상 16:3-9" and
   * carries the event "기름 부음을 받음", whose own passage is 16:1-13. A test takes the passages of
   * every event in the table and fails on one that cannot be parsed as a reference. It does not
   * look at the references of homonyms, so those need more care when edited.
   */
  events: readonly PersonProfileEvent[];
  /**
   * Each item tells what the other person is to this one: Eve is 아내 in Adam's entry, and Adam is
   * 남편 in hers. Nothing here derives one side from the other, so both are written out where both
   * people have entries. The name is plain text, and it may belong to someone without an entry,
   * such as Cain, or to a namesake of someone who has one: 요셉 in Mary's entry is her husband,
   * while the entry called 요셉 is about the ruler over Egypt.
   */
  relations?: readonly (readonly [name: Pair, relation: Pair])[];
  /**
   * Themes that go with the person, as shared constants or as pairs written in place; Joshua's
   * list has one of each, OBEDIENCE and 가나안. A topic is a label and has no entry of its own in the
   * table. In the tests, a question about faith gets a profile with curated false, drawn from the
   * verses that have the word.
   */
  topics?: readonly Pair[];
  /** Others of the same name: the words or passages that tell them apart. */
  homonyms?: readonly { label: Pair; context?: readonly string[]; refs?: readonly string[] }[];
}

/**
 * Shortens the table by gathering what follows the passages into the keywords. The event "모세의 대변인"
 * thus gets the refs "출애굽기 4:14-16, 27-31" and the keywords ['대변']. The order of arguments
 * matters: if the passages were left out, the first keyword would take their place and still pass
 * the compiler, because both are strings. An event without keywords also compiles and gets an
 * empty list. The passages are stored as written and not checked here; parseEventRefs splits them
 * later and completes each piece with the book, and where needed the chapter, named before it.
 */
const event = (title: Pair, refs: string, ...keywords: string[]): PersonProfileEvent => ({ title, refs, keywords });

/**
 * The topics that follow are constants so that entries sharing a theme show the same wording; a
 * change here reaches each entry that uses it, in this case Abraham, Elijah, Elisha, Daniel, Mary
 * and Timothy. The type has to be written out: without it TypeScript would infer string[], which
 * does not fit the two-part tuple that the entries ask for.
 */
const FAITH: Pair = ['믿음', 'Faith'];
/**
 * Changing this label does not change how pages are found. The events of Abraham and David carry
 * 언약 and covenant as keywords of their own, written as plain strings, and these would have to be
 * edited separately.
 */
const COVENANT: Pair = ['언약', 'Covenant'];
/**
 * A topic names a theme and does not praise the person. Saul has this one too, although his entry
 * tells how he was rejected for not obeying, so it should not be read as a quality of everyone who
 * carries it.
 */
const OBEDIENCE: Pair = ['순종', 'Obedience'];
/**
 * Covers both those who preach repentance, as Jeremiah and John the Baptist do in their summaries,
 * and Peter, who denied Jesus and was restored. The label alone does not tell which of the two is
 * meant; the summary and the events do.
 */
const REPENTANCE: Pair = ['회개', 'Repentance'];
/**
 * Shared by Joseph, Jeremiah and Paul. Their events show what it refers to, such as the pit and
 * the prison for Joseph and the cistern for Jeremiah.
 */
const SUFFERING: Pair = ['고난', 'Suffering'];
/**
 * Used by the entry of Jesus alone, so rewording it affects no other profile.
 */
const SALVATION: Pair = ['구원', 'Salvation'];
/**
 * Joins people whose stories turn out for the good of others, such as Joseph, who saves many from
 * famine, and Esther, who saves her people. Jacob and Ruth carry it as well, so new wording has to
 * suit all four.
 */
const PROVIDENCE: Pair = ['섭리', 'Providence'];
/**
 * Shared by Samuel, Elijah, Daniel and Nehemiah. Only the label is shared: where prayer is an
 * episode, as in "미스바의 기도" for Samuel, the event has its own title and keywords.
 */
const PRAYER: Pair = ['기도', 'Prayer'];
/**
 * Like SALVATION, this belongs to the entry of Jesus alone. The event "부활과 승천" there does not draw
 * on it: its title and its keywords 부활 and resurrection are separate strings, so the topic can be
 * reworded without changing which pages the event finds.
 */
const RESURRECTION: Pair = ['부활', 'Resurrection'];

/**
 * The relations that follow are read from the entry that holds them: the person listed is the son
 * of the person described. Isaac is therefore SON in Abraham's entry, and Abraham is FATHER in
 * Isaac's. Swapping the two constants would compile and turn the family around.
 */
const SON: Pair = ['아들', 'son'];
/**
 * The other side of SON. A correction to a father and son who both have entries, such as David and
 * Solomon, has to be made in two places, since neither entry is computed from the other.
 */
const FATHER: Pair = ['아버지', 'father'];
/**
 * Used from the child's side, as for Hannah in Samuel's entry. Mary is MOTHER in the entry of
 * Jesus, and he is SON in hers, because SON serves for both parents.
 */
const MOTHER: Pair = ['어머니', 'mother'];
/**
 * May occur more than once in an entry: Jacob lists both Rachel and Leah. Code that reads
 * relations must not expect one person for each label.
 */
const WIFE: Pair = ['아내', 'wife'];
/**
 * The other side of WIFE. It stands in the entries of Eve, Ruth and Mary. Boaz has no entry of his
 * own, so for that marriage only Ruth's side is written.
 */
const HUSBAND: Pair = ['남편', 'husband'];
/**
 * The same word serves in both directions: Moses and Aaron each list the other with it. It is for
 * men only; Miriam is given her own pair, 누이 and sister, in place in the entry of Moses.
 */
const BROTHER: Pair = ['형제', 'brother'];
/**
 * For people who stand side by side, so Paul and Barnabas each list the other with it, as do Peter
 * and John. Where the two sides differ, the entries write their own pairs instead: Elisha is 후계자
 * to Elijah, who is 스승 to him, and Timothy is "son in the faith" to Paul, who is his mentor.
 */
const FELLOW_WORKER: Pair = ['동역자', 'fellow worker'];

/**
 * The references of homonyms name a whole book ('학개'), a chapter ('창세기 41') or a single verse
 * ('마태복음 27:59'), each with its book written out, unlike the passages of events. No ranges are
 * used: in the tests referenceCoversVerse finds 창세기 3:4 covered by '창세기 3' but not by '창세기 3:1-9'.
 * Neighbouring verses are therefore listed one by one, as for Joseph of Arimathea. A person
 * without an entry is no error: 기드온 still gets a profile, with curated false, when the Bible names
 * him more than once.
 */
export const BIBLE_PERSON_PROFILES: readonly BiblePersonProfileEntry[] = [
  {
    name: ['아담', 'Adam'],
    role: ['첫 사람', 'The first man'],
    summary: [
      '하나님의 형상으로 지음 받아 에덴동산을 맡았으나, 금하신 열매를 먹고 동산에서 나왔습니다.',
      'Made in the image of God and placed in Eden, he ate the forbidden fruit and had to leave the garden.',
    ],
    events: [
      event(['창조와 에덴동산', 'Creation and Eden'], '창세기 1:26-31; 2:7-25', '에덴', 'Eden'),
      event(['타락', 'The fall'], '창세기 3:1-24', '선악', '타락', 'serpent'),
      event(
        ['아담과 그리스도', 'Adam and Christ'],
        '로마서 5:12-21; 고린도전서 15:21-22, 45',
        '둘째 아담',
        '마지막 아담',
      ),
    ],
    relations: [
      [['하와', 'Eve'], WIFE],
      [['가인', 'Cain'], SON],
      [['아벨', 'Abel'], SON],
      [['셋', 'Seth'], SON],
    ],
    topics: [
      ['창조', 'Creation'],
      ['죄', 'Sin'],
    ],
    homonyms: [{ label: ['요단 강가의 성읍', 'A town on the Jordan'], refs: ['여호수아 3:16'] }],
  },
  {
    name: ['하와', 'Eve'],
    aliases: ['이브'],
    role: ['모든 산 자의 어머니', 'Mother of all the living'],
    summary: [
      '아담의 돕는 배필로 지음 받은 첫 여인으로, 뱀의 말을 듣고 금하신 열매를 먹었습니다.',
      'The first woman, made as a helper for Adam; she listened to the serpent and ate the forbidden fruit.',
    ],
    events: [
      event(['지음 받음', 'Her creation'], '창세기 2:18-25', '갈빗대', '배필', 'rib'),
      event(['뱀의 유혹', 'The temptation'], '창세기 3:1-20', '유혹', '선악', 'serpent'),
    ],
    relations: [[['아담', 'Adam'], HUSBAND]],
    topics: [['창조', 'Creation']],
    homonyms: [{ label: ['이브느야', 'Ibneiah'], context: ['이브느야'] }],
  },
  {
    name: ['노아', 'Noah'],
    role: ['방주를 지은 의인', 'The righteous man who built the ark'],
    summary: [
      '하나님의 말씀대로 방주를 지어 가족과 짐승들과 함께 홍수에서 건짐을 받았습니다.',
      'He built the ark as God told him and was saved from the flood with his family and the animals.',
    ],
    events: [
      event(['방주를 지음', 'Building the ark'], '창세기 6:9-22', '방주', 'ark'),
      event(['홍수', 'The flood'], '창세기 7:1-24; 8:1-22', '홍수', 'flood'),
      event(['무지개 언약', 'The covenant of the rainbow'], '창세기 9:8-17', '무지개', 'rainbow'),
    ],
    relations: [
      [['셈', 'Shem'], SON],
      [['함', 'Ham'], SON],
      [['야벳', 'Japheth'], SON],
    ],
    topics: [COVENANT, OBEDIENCE],
    homonyms: [
      {
        label: ['슬로브핫의 딸 노아', 'Noah, daughter of Zelophehad'],
        context: ['슬로브핫'],
        refs: ['민수기 26:33', '민수기 27:1', '민수기 36:11', '여호수아 17:3'],
      },
    ],
  },
  {
    name: ['아브라함', 'Abraham'],
    aliases: ['아브람', 'Abram'],
    role: ['믿음의 조상', 'Father of all who believe'],
    summary: [
      '부르심을 받아 갈 바를 알지 못하고 떠났고, 자손과 땅의 약속을 믿어 의롭다 여기심을 받았습니다.',
      'Called to leave his country, he believed the promise of descendants and land, and was counted righteous.',
    ],
    events: [
      event(['부르심', 'His calling'], '창세기 12:1-9', '부르심', '하란', 'Haran'),
      event(['하나님의 언약', 'God’s covenant'], '창세기 15:1-21; 17:1-27', '언약', '할례', 'covenant'),
      event(['이삭을 드림', 'The offering of Isaac'], '창세기 22:1-19', '모리아', '번제', 'Moriah'),
      event(['믿음의 본', 'An example of faith'], '로마서 4:1-25; 히브리서 11:8-19', '이신칭의', '믿음의 조상'),
    ],
    relations: [
      [['사라', 'Sarah'], WIFE],
      [['이삭', 'Isaac'], SON],
      [['이스마엘', 'Ishmael'], SON],
      [
        ['롯', 'Lot'],
        ['조카', 'nephew'],
      ],
    ],
    topics: [FAITH, COVENANT, OBEDIENCE],
  },
  {
    name: ['이삭', 'Isaac'],
    role: ['약속의 아들', 'The son of the promise'],
    summary: [
      '아브라함과 사라가 늙어서 얻은 약속의 아들로, 야곱과 에서의 아버지입니다.',
      'Born to Abraham and Sarah in their old age as God had promised; the father of Jacob and Esau.',
    ],
    events: [
      event(['출생', 'His birth'], '창세기 21:1-7', '웃음', 'laughter'),
      event(['리브가와 혼인', 'Marriage to Rebekah'], '창세기 24:1-67', '리브가', 'Rebekah'),
      event(['야곱을 축복함', 'The blessing of Jacob'], '창세기 27:1-40', '축복', '별미'),
    ],
    relations: [
      [['아브라함', 'Abraham'], FATHER],
      [['리브가', 'Rebekah'], WIFE],
      [['야곱', 'Jacob'], SON],
      [['에서', 'Esau'], SON],
    ],
    topics: [COVENANT],
    homonyms: [
      {
        label: ['곡식의 이삭', 'Ears of grain'],
        context: ['곡식 이삭', '이삭 줍듯', '이삭을 자르', '이삭을 잘라'],
        refs: [
          ...['창세기 41', '출애굽기 9:31', '레위기 2', '레위기 19', '레위기 23', '신명기 23:25', '룻기'],
          ...['이사야 17:5', '호세아 8:7', '마가복음 4:28'],
        ],
      },
    ],
  },
  {
    name: ['야곱', 'Jacob'],
    role: ['이스라엘 열두 지파의 아버지', 'Father of the twelve tribes of Israel'],
    summary: [
      '형의 축복을 가로채고 도망했으나 벧엘에서 하나님을 만났고, 얍복 나루에서 이스라엘이라는 이름을 받았습니다.',
      'He took his brother’s blessing and fled, met God at Bethel, and received the name Israel at the Jabbok.',
    ],
    events: [
      event(
        ['장자의 명분과 축복', 'Birthright and blessing'],
        '창세기 25:27-34; 27:1-40',
        '장자',
        '팥죽',
        'birthright',
      ),
      event(['벧엘의 꿈', 'The dream at Bethel'], '창세기 28:10-22', '벧엘', '사닥다리', 'Bethel'),
      event(['얍복 나루의 씨름', 'Wrestling at the Jabbok'], '창세기 32:22-32', '얍복', '브니엘', 'Jabbok'),
      event(['애굽으로 내려감', 'Going down to Egypt'], '창세기 46:1-34', '애굽', '고센', 'Goshen'),
    ],
    relations: [
      [['이삭', 'Isaac'], FATHER],
      [['에서', 'Esau'], BROTHER],
      [['라헬', 'Rachel'], WIFE],
      [['레아', 'Leah'], WIFE],
      [['요셉', 'Joseph'], SON],
    ],
    topics: [COVENANT, PROVIDENCE],
    homonyms: [
      {
        label: ['마리아의 남편 요셉의 아버지', 'Father of Joseph, Mary’s husband'],
        refs: ['마태복음 1:15', '마태복음 1:16'],
      },
    ],
  },
  {
    name: ['요셉', 'Joseph'],
    role: ['애굽의 총리', 'Ruler over Egypt under Pharaoh'],
    summary: [
      '형들에게 팔려 종과 죄수가 되었으나, 하나님이 함께하셔서 총리가 되어 가족과 여러 나라를 기근에서 살렸습니다.',
      'Sold by his brothers, he became a slave and a prisoner; God was with him, and he saved many from famine.',
    ],
    events: [
      event(['팔려 감', 'Sold into Egypt'], '창세기 37:1-36', '채색옷', '구덩이', 'coat'),
      event(['보디발의 집과 감옥', 'Potiphar’s house and prison'], '창세기 39:1-23; 40:1-23', '보디발', 'Potiphar'),
      event(['총리가 됨', 'Raised to power'], '창세기 41:1-57', '바로', '흉년', 'famine'),
      event(['형제들과 화해', 'Reconciled with his brothers'], '창세기 45:1-15; 50:15-21', '형제', '화해', 'brothers'),
    ],
    relations: [
      [['야곱', 'Jacob'], FATHER],
      [['베냐민', 'Benjamin'], BROTHER],
      [['므낫세', 'Manasseh'], SON],
      [['에브라임', 'Ephraim'], SON],
    ],
    topics: [PROVIDENCE, SUFFERING],
    homonyms: [
      {
        label: ['마리아의 남편 요셉', 'Joseph, husband of Mary'],
        refs: [
          ...['마태복음 1', '마태복음 2', '누가복음 1', '누가복음 2', '누가복음 3:23', '누가복음 4:22'],
          ...['요한복음 1:45', '요한복음 6:42'],
        ],
      },
      {
        label: ['아리마대 사람 요셉', 'Joseph of Arimathea'],
        context: ['아리마대'],
        refs: ['마태복음 27:59', '마가복음 15:45', '마가복음 15:46', '누가복음 23:50'],
      },
      { label: ['바나바라 하는 요셉', 'Joseph called Barnabas'], refs: ['사도행전 4:36'] },
      {
        label: ['그 밖의 요셉', 'Others named Joseph'],
        refs: [
          ...['민수기 13:7', '역대상 25:2', '역대상 25:9', '에스라 10:42', '느헤미야 12:14', '마태복음 13:55'],
          ...['마태복음 27:56', '마가복음 6:3', '누가복음 3:24', '누가복음 3:30', '사도행전 1:23'],
        ],
      },
    ],
  },
  {
    name: ['모세', 'Moses'],
    role: ['출애굽의 지도자', 'Leader of the exodus'],
    summary: [
      '떨기나무 가운데서 부르심을 받아 이스라엘을 애굽에서 이끌어 내고 시내산에서 율법을 받았습니다.',
      'Called from the burning bush, he led Israel out of Egypt and received the law at Sinai.',
    ],
    events: [
      event(['갈대 상자', 'The basket on the Nile'], '출애굽기 2:1-10', '갈대', '나일', 'Nile'),
      event(['떨기나무의 부르심', 'The burning bush'], '출애굽기 3:1-22; 4:1-17', '떨기나무', '호렙', 'burning bush'),
      event(['홍해를 건넘', 'Crossing the Red Sea'], '출애굽기 14:1-31', '홍해', 'Red Sea'),
      event(['십계명', 'The Ten Commandments'], '출애굽기 20:1-21; 신명기 5:1-22', '십계명', '시내산', 'Sinai'),
      event(['느보산에서 죽음', 'Death on Mount Nebo'], '신명기 34:1-12', '느보', '비스가', 'Nebo'),
    ],
    relations: [
      [['아론', 'Aaron'], BROTHER],
      [
        ['미리암', 'Miriam'],
        ['누이', 'sister'],
      ],
      [['십보라', 'Zipporah'], WIFE],
      [
        ['여호수아', 'Joshua'],
        ['후계자', 'successor'],
      ],
    ],
    topics: [['율법', 'Law'], COVENANT, ['출애굽', 'Exodus']],
  },
  {
    name: ['아론', 'Aaron'],
    role: ['첫 대제사장', 'The first high priest'],
    summary: [
      '형제 모세의 대변인이었고, 그와 그의 아들들이 제사장으로 세움을 받았습니다.',
      'He spoke for his brother Moses; he and his sons were made priests.',
    ],
    events: [
      event(['모세의 대변인', 'Speaking for Moses'], '출애굽기 4:14-16, 27-31', '대변'),
      event(['금송아지', 'The golden calf'], '출애굽기 32:1-35', '금송아지', 'golden calf'),
      event(['제사장 위임', 'Made priest'], '레위기 8:1-36', '위임', '제사장', 'priest'),
      event(['싹 난 지팡이', 'The staff that budded'], '민수기 17:1-13', '지팡이', '살구', 'staff'),
    ],
    relations: [
      [['모세', 'Moses'], BROTHER],
      [['엘르아살', 'Eleazar'], SON],
    ],
    topics: [['제사장', 'Priesthood']],
  },
  {
    name: ['여호수아', 'Joshua'],
    role: ['모세의 후계자', 'Successor of Moses'],
    summary: [
      '이스라엘을 이끌고 요단강을 건너 가나안 땅에 들어가 지파마다 땅을 나누었습니다.',
      'He led Israel across the Jordan into Canaan and divided the land among the tribes.',
    ],
    events: [
      event(['강하고 담대하라', 'Be strong and courageous'], '여호수아 1:1-9', '담대', 'courageous'),
      event(['요단강을 건넘', 'Crossing the Jordan'], '여호수아 3:1-17', '요단', 'Jordan'),
      event(['여리고 성', 'The fall of Jericho'], '여호수아 6:1-27', '여리고', 'Jericho'),
      event(['세겜의 언약', 'The covenant at Shechem'], '여호수아 24:1-28', '세겜', 'Shechem'),
    ],
    relations: [
      [
        ['모세', 'Moses'],
        ['스승', 'mentor'],
      ],
      [['갈렙', 'Caleb'], FELLOW_WORKER],
    ],
    topics: [OBEDIENCE, ['가나안', 'Canaan']],
    homonyms: [
      { label: ['대제사장 여호수아', 'Joshua the high priest'], refs: ['학개', '스가랴'] },
      { label: ['그 밖의 여호수아', 'Others named Joshua'], refs: ['사무엘상 6', '열왕기하 23:8'] },
    ],
  },
  {
    name: ['룻', 'Ruth'],
    role: ['다윗의 증조모', 'Great-grandmother of David'],
    summary: [
      '모압 여인으로 시어머니 나오미를 따라 베들레헴에 와서 보아스와 혼인했습니다.',
      'A woman of Moab who followed her mother-in-law Naomi to Bethlehem and married Boaz.',
    ],
    events: [
      event(['나오미를 따름', 'Following Naomi'], '룻기 1:1-22', '나오미', '모압', 'Naomi'),
      event(['보아스의 밭', 'In the field of Boaz'], '룻기 2:1-23', '이삭', '보아스', 'Boaz'),
      event(['보아스와 혼인', 'Marriage to Boaz'], '룻기 4:1-17', '기업', '고엘', 'redeemer'),
    ],
    relations: [
      [
        ['나오미', 'Naomi'],
        ['시어머니', 'mother-in-law'],
      ],
      [['보아스', 'Boaz'], HUSBAND],
    ],
    topics: [['인애', 'Loving kindness'], PROVIDENCE],
    homonyms: [
      {
        label: ['룻 족속', 'The people of Lud'],
        refs: ['창세기 10:22', '역대상 1:17', '이사야 66:19', '에스겔 27:10', '에스겔 30:5'],
      },
    ],
  },
  {
    name: ['사무엘', 'Samuel'],
    role: ['선지자이며 마지막 사사', 'Prophet and last of the judges'],
    summary: [
      '한나의 기도로 태어나 성전에서 자랐고, 사울과 다윗에게 기름을 부었습니다.',
      'Born in answer to Hannah’s prayer and raised at the temple, he anointed Saul and David.',
    ],
    events: [
      event(['한나의 기도', 'Hannah’s prayer'], '사무엘상 1:1-28', '한나', 'Hannah'),
      event(['하나님이 부르심', 'God calls him'], '사무엘상 3:1-21', '엘리', '부르심', 'Eli'),
      event(['미스바의 기도', 'Prayer at Mizpah'], '사무엘상 7:3-14', '미스바', '에벤에셀', 'Mizpah'),
    ],
    relations: [
      [['한나', 'Hannah'], MOTHER],
      [
        ['엘리', 'Eli'],
        ['스승', 'mentor'],
      ],
    ],
    topics: [PRAYER, OBEDIENCE],
  },
  {
    name: ['사울', 'Saul'],
    role: ['이스라엘의 첫 왕', 'First king of Israel'],
    summary: [
      '백성의 요구로 왕이 되었으나 말씀에 순종하지 않아 버림을 받고 길보아산에서 죽었습니다.',
      'Made king at the people’s wish, he did not obey, was rejected, and died on Mount Gilboa.',
    ],
    events: [
      event(['왕이 됨', 'Becoming king'], '사무엘상 9:1-27; 10:1-27', '기름', '왕으로'),
      event(['불순종', 'His disobedience'], '사무엘상 13:8-14; 15:1-35', '아말렉', '순종', 'Amalek'),
      event(['길보아산의 죽음', 'Death on Gilboa'], '사무엘상 31:1-13', '길보아', 'Gilboa'),
    ],
    relations: [
      [['요나단', 'Jonathan'], SON],
      [
        ['다윗', 'David'],
        ['후임 왕', 'the next king'],
      ],
    ],
    topics: [OBEDIENCE],
    homonyms: [
      {
        label: ['사도 바울', 'The apostle Paul'],
        refs: [
          ...['사도행전 7', '사도행전 8', '사도행전 9', '사도행전 11', '사도행전 12', '사도행전 13:1'],
          ...['사도행전 13:2', '사도행전 13:7', '사도행전 13:9', '사도행전 22', '사도행전 26'],
        ],
      },
      {
        label: ['그 밖의 사울', 'Others named Saul'],
        refs: ['창세기', '출애굽기', '민수기', '역대상 1', '역대상 4', '역대상 6'],
      },
    ],
  },
  {
    name: ['다윗', 'David'],
    role: ['이스라엘의 둘째 왕', 'Second king of Israel'],
    summary: [
      '목동으로 기름 부음을 받아 온 이스라엘을 다스렸고, 하나님이 그의 왕위를 영원히 견고하게 하리라 약속하셨습니다.',
      'A shepherd anointed to rule all Israel; God promised to make his throne firm for ever.',
    ],
    events: [
      event(['기름 부음을 받음', 'Anointed by Samuel'], '사무엘상 16:1-13', '기름', '이새', 'Jesse'),
      event(['골리앗을 이김', 'Victory over Goliath'], '사무엘상 17:1-58', '골리앗', 'Goliath'),
      event(['온 이스라엘의 왕', 'King of all Israel'], '사무엘하 5:1-12', '예루살렘', '시온', 'Zion'),
      event(['다윗 언약', 'God’s promise to David'], '사무엘하 7:1-29', '언약', '왕위', 'covenant'),
      event(
        ['밧세바와 나단', 'Bathsheba and Nathan'],
        '사무엘하 11:1-27; 12:1-25; 시편 51:1-19',
        '밧세바',
        '나단',
        'Bathsheba',
      ),
    ],
    relations: [
      [['이새', 'Jesse'], FATHER],
      [
        ['요나단', 'Jonathan'],
        ['친구', 'friend'],
      ],
      [['밧세바', 'Bathsheba'], WIFE],
      [['솔로몬', 'Solomon'], SON],
      [['압살롬', 'Absalom'], SON],
    ],
    topics: [COVENANT, REPENTANCE, ['시편', 'Psalms']],
  },
  {
    name: ['솔로몬', 'Solomon'],
    role: ['성전을 지은 왕', 'The king who built the temple'],
    summary: [
      '지혜를 구하여 받았고 성전을 지었으나, 노년에 마음이 다른 신들에게로 돌아섰습니다.',
      'He asked for wisdom and built the temple; in old age his heart turned to other gods.',
    ],
    events: [
      event(['지혜를 구함', 'Asking for wisdom'], '열왕기상 3:1-28', '지혜', '기브온', 'wisdom'),
      event(['성전 건축과 봉헌', 'Building the temple'], '열왕기상 6:1-38; 8:1-66', '성전', 'temple'),
      event(['스바 여왕', 'The queen of Sheba'], '열왕기상 10:1-13', '스바', 'Sheba'),
      event(['마음이 돌아섬', 'His heart turns away'], '열왕기상 11:1-13', '우상', '후궁'),
    ],
    relations: [
      [['다윗', 'David'], FATHER],
      [['밧세바', 'Bathsheba'], MOTHER],
      [['르호보암', 'Rehoboam'], SON],
    ],
    topics: [
      ['지혜', 'Wisdom'],
      ['성전', 'Temple'],
    ],
  },
  {
    name: ['엘리야', 'Elijah'],
    role: ['북이스라엘의 선지자', 'Prophet in the northern kingdom'],
    summary: [
      '아합 시대에 갈멜산에서 바알 선지자들과 맞섰고, 회오리바람을 타고 하늘로 올라갔습니다.',
      'In the days of Ahab he stood against the prophets of Baal on Carmel, and was taken up in a whirlwind.',
    ],
    events: [
      event(['그릿 시내와 사르밧', 'Cherith and Zarephath'], '열왕기상 17:1-24', '사르밧', '까마귀', 'Zarephath'),
      event(['갈멜산', 'Mount Carmel'], '열왕기상 18:1-46', '갈멜', '바알', 'Carmel'),
      event(['호렙의 세미한 소리', 'The still small voice'], '열왕기상 19:1-18', '호렙', '로뎀', 'Horeb'),
      event(['승천', 'Taken up to heaven'], '열왕기하 2:1-12', '회오리', '불수레', '불병거', 'whirlwind'),
    ],
    relations: [
      [
        ['엘리사', 'Elisha'],
        ['후계자', 'successor'],
      ],
    ],
    topics: [PRAYER, FAITH],
    homonyms: [{ label: ['그 밖의 엘리야', 'Others named Elijah'], refs: ['역대상 8:27', '에스라'] }],
  },
  {
    name: ['엘리사', 'Elisha'],
    role: ['엘리야의 뒤를 이은 선지자', 'The prophet who followed Elijah'],
    summary: [
      '엘리야의 겉옷을 받아 이어 일했고, 많은 이적으로 가난한 이들과 나아만을 도왔습니다.',
      'He took up Elijah’s cloak and helped the poor, and Naaman, by many miracles.',
    ],
    events: [
      event(['부르심과 겉옷', 'His calling and the cloak'], '열왕기상 19:19-21; 열왕기하 2:9-15', '겉옷', 'cloak'),
      event(['과부의 기름', 'The widow’s oil'], '열왕기하 4:1-7', '과부', 'widow'),
      event(['나아만을 고침', 'The healing of Naaman'], '열왕기하 5:1-19', '나아만', 'Naaman'),
    ],
    relations: [
      [
        ['엘리야', 'Elijah'],
        ['스승', 'mentor'],
      ],
    ],
    topics: [FAITH],
    homonyms: [{ label: ['엘리사 섬', 'The coasts of Elishah'], refs: ['창세기 10:4', '역대상 1:7', '에스겔 27:7'] }],
  },
  {
    name: ['에스더', 'Esther'],
    role: ['바사의 왕후', 'Queen of Persia'],
    summary: [
      '유다 사람으로 왕후가 되어, 목숨을 걸고 왕 앞에 나아가 동족을 구했습니다.',
      'A Jewish woman who became queen and risked her life before the king to save her people.',
    ],
    events: [
      event(['왕후가 됨', 'Becoming queen'], '에스더 2:1-18', '왕후', 'queen'),
      event(['죽으면 죽으리이다', 'If I perish, I perish'], '에스더 4:1-17', '모르드개', 'Mordecai'),
      event(['하만의 몰락', 'The fall of Haman'], '에스더 7:1-10', '하만', 'Haman'),
      event(['부림절', 'The feast of Purim'], '에스더 9:20-32', '부림', 'Purim'),
    ],
    relations: [
      [
        ['모르드개', 'Mordecai'],
        ['사촌이며 양부', 'cousin and guardian'],
      ],
    ],
    topics: [PROVIDENCE],
  },
  {
    name: ['예레미야', 'Jeremiah'],
    role: ['눈물의 선지자', 'The weeping prophet'],
    summary: [
      '예루살렘이 무너질 때까지 회개를 외쳤고, 마음에 새길 새 언약을 전했습니다.',
      'He called for repentance until Jerusalem fell, and announced a new covenant written on the heart.',
    ],
    events: [
      event(['부르심', 'His calling'], '예레미야 1:1-19', '살구', '부르심'),
      event(['새 언약', 'The new covenant'], '예레미야 31:31-34', '새 언약', 'new covenant'),
      event(['불태워진 두루마리', 'The burned scroll'], '예레미야 36:1-32', '두루마리', '바룩', 'scroll'),
      event(['구덩이에 갇힘', 'In the cistern'], '예레미야 38:1-13', '구덩이', 'cistern'),
    ],
    relations: [
      [
        ['바룩', 'Baruch'],
        ['서기관', 'scribe'],
      ],
    ],
    topics: [REPENTANCE, COVENANT, SUFFERING],
    homonyms: [
      {
        label: ['그 밖의 예레미야', 'Others named Jeremiah'],
        context: ['립나'],
        refs: ['역대상', '느헤미야', '예레미야 35:3'],
      },
    ],
  },
  {
    name: ['다니엘', 'Daniel'],
    role: ['바벨론 궁정의 선지자', 'Prophet at the court of Babylon'],
    summary: [
      '포로로 끌려가 왕들을 섬기면서도 하루 세 번 기도했고, 하나님이 사자 굴에서 건지셨습니다.',
      'Taken captive to serve foreign kings, he kept praying, and God saved him from the lions.',
    ],
    events: [
      event(['뜻을 정함', 'His resolve'], '다니엘 1:1-21', '진미', '채식'),
      event(['느부갓네살의 꿈', 'Nebuchadnezzar’s dream'], '다니엘 2:1-49', '신상', '느부갓네살', 'Nebuchadnezzar'),
      event(['벽에 쓴 글씨', 'The writing on the wall'], '다니엘 5:1-31', '벨사살', '메네', 'Belshazzar'),
      event(['사자 굴', 'The lions’ den'], '다니엘 6:1-28', '사자', 'lions'),
    ],
    relations: [
      [
        ['사드락', 'Shadrach'],
        ['친구', 'friend'],
      ],
    ],
    topics: [PRAYER, FAITH],
    homonyms: [
      { label: ['다윗의 아들 다니엘', 'Daniel, son of David'], refs: ['역대상 3:1'] },
      { label: ['제사장 다니엘', 'Daniel the priest'], refs: ['에스라 8:2', '느헤미야 10:6'] },
    ],
  },
  {
    name: ['느헤미야', 'Nehemiah'],
    role: ['예루살렘 성벽을 다시 쌓은 총독', 'Governor who rebuilt the walls of Jerusalem'],
    summary: [
      '바사 왕의 술 관원으로 기도한 뒤 허락을 받아, 쉰이틀 만에 성벽을 다시 쌓았습니다.',
      'Cupbearer to the king of Persia; he prayed, was sent, and rebuilt the walls in fifty-two days.',
    ],
    events: [
      event(['기도와 허락', 'Prayer and permission'], '느헤미야 1:1-11; 2:1-10', '술 관원', 'cupbearer'),
      event(['성벽을 쌓음', 'Building the wall'], '느헤미야 4:1-23; 6:15-19', '성벽', 'wall'),
      event(['율법을 읽음', 'Reading the law'], '느헤미야 8:1-18', '초막절', '에스라', 'Ezra'),
    ],
    relations: [[['에스라', 'Ezra'], FELLOW_WORKER]],
    topics: [PRAYER],
    homonyms: [
      {
        label: ['다른 느헤미야', 'Others named Nehemiah'],
        refs: ['에스라 2:2', '느헤미야 3:16', '느헤미야 7:7'],
      },
    ],
  },
  {
    name: ['예수', 'Jesus'],
    aliases: ['예수님', '그리스도', 'Christ'],
    role: ['하나님의 아들, 그리스도', 'The Christ, the Son of God'],
    summary: [
      '말씀이 육신이 되어 오셔서 하나님 나라를 전하시고, 십자가에 죽으시고 사흘 만에 다시 살아나셨습니다.',
      'The Word made flesh; he proclaimed the kingdom of God, died on the cross, and rose on the third day.',
    ],
    events: [
      event(['탄생', 'His birth'], '마태복음 1:18-25; 누가복음 2:1-20', '탄생', '베들레헴', 'Bethlehem'),
      event(['세례와 시험', 'Baptism and temptation'], '마태복음 3:13-17; 4:1-11', '광야', '시험', 'temptation'),
      event(
        ['산상수훈', 'The Sermon on the Mount'],
        '마태복음 5:1-48; 6:1-34; 7:1-29',
        '산상',
        '팔복',
        'Sermon on the Mount',
      ),
      event(['십자가', 'The cross'], '마가복음 15:1-47; 요한복음 19:1-42', '십자가', '골고다', 'cross'),
      event(
        ['부활과 승천', 'Resurrection and ascension'],
        '누가복음 24:1-53; 사도행전 1:1-11',
        '부활',
        '승천',
        'resurrection',
      ),
    ],
    relations: [[['마리아', 'Mary'], MOTHER]],
    topics: [SALVATION, ['하나님 나라', 'Kingdom of God'], RESURRECTION],
    homonyms: [{ label: ['유스도라 하는 예수', 'Jesus called Justus'], refs: ['골로새서 4:11'] }],
  },
  {
    name: ['마리아', 'Mary'],
    role: ['예수의 어머니', 'Mother of Jesus'],
    summary: [
      '나사렛의 처녀로 천사의 말을 믿고 순종하여 예수를 낳았습니다.',
      'A virgin of Nazareth who believed the angel’s word and gave birth to Jesus.',
    ],
    events: [
      event(['수태고지', 'The annunciation'], '누가복음 1:26-38', '가브리엘', 'Gabriel'),
      event(['마리아의 노래', 'Mary’s song'], '누가복음 1:46-56', '찬가', 'Magnificat'),
      event(['십자가 곁에서', 'At the cross'], '요한복음 19:25-27', '십자가', 'cross'),
    ],
    relations: [
      [['요셉', 'Joseph'], HUSBAND],
      [['예수', 'Jesus'], SON],
      [
        ['엘리사벳', 'Elizabeth'],
        ['친족', 'relative'],
      ],
    ],
    topics: [OBEDIENCE, FAITH],
    homonyms: [
      {
        label: ['막달라 마리아', 'Mary Magdalene'],
        context: ['막달라'],
        refs: ['마가복음 16', '요한복음 20'],
      },
      { label: ['베다니의 마리아', 'Mary of Bethany'], refs: ['누가복음 10', '요한복음 11', '요한복음 12'] },
      { label: ['마가의 어머니 마리아', 'Mary, mother of Mark'], refs: ['사도행전 12'] },
      { label: ['로마 교회의 마리아', 'Mary of the church in Rome'], refs: ['로마서 16:6'] },
    ],
  },
  {
    name: ['세례 요한', 'John the Baptist'],
    aliases: ['세례요한', '침례 요한', '침례요한'],
    role: ['주의 길을 예비한 선지자', 'The prophet who prepared the way'],
    summary: [
      '광야에서 회개의 세례를 전하고 예수께 세례를 베풀었으며, 헤롯에게 죽임을 당했습니다.',
      'He preached a baptism of repentance in the wilderness, baptized Jesus, and was killed by Herod.',
    ],
    events: [
      event(['출생', 'His birth'], '누가복음 1:5-25, 57-80', '사가랴', '엘리사벳', 'Zechariah'),
      event(
        ['광야의 외침', 'Preaching in the wilderness'],
        '마태복음 3:1-17; 마가복음 1:1-11',
        '광야',
        '회개',
        'wilderness',
      ),
      event(['죽음', 'His death'], '마가복음 6:14-29', '헤롯', '헤로디아', 'Herod'),
    ],
    topics: [REPENTANCE],
  },
  {
    name: ['요한', 'John'],
    aliases: ['사도 요한', '사도요한'],
    role: ['예수의 사랑하시는 제자', 'The disciple whom Jesus loved'],
    summary: [
      '세베대의 아들로 그물을 버려두고 예수를 따랐고, 초대 교회의 기둥같이 여김을 받았습니다.',
      'A son of Zebedee who left his nets to follow Jesus; a pillar of the first church.',
    ],
    events: [
      event(['제자로 부르심', 'Called as a disciple'], '마태복음 4:21-22', '세베대', 'Zebedee'),
      event(['십자가 곁에서', 'At the cross'], '요한복음 19:25-27', '십자가', 'cross'),
      event(['밧모섬의 계시', 'The revelation on Patmos'], '요한계시록 1:1-20', '밧모', 'Patmos'),
    ],
    relations: [
      [['야고보', 'James'], BROTHER],
      [['베드로', 'Peter'], FELLOW_WORKER],
    ],
    topics: [
      ['사랑', 'Love'],
      ['계시', 'Revelation'],
    ],
    homonyms: [
      {
        label: ['마가라 하는 요한', 'John called Mark'],
        context: ['마가라'],
        refs: ['사도행전 13:5', '사도행전 13:13'],
      },
      { label: ['베드로의 아버지 요한', 'John, father of Peter'], refs: ['요한복음 1:42', '요한복음 21'] },
      { label: ['대제사장의 문중 요한', 'John of the high priest’s family'], refs: ['사도행전 4:6'] },
      {
        label: ['세례 요한', 'John the Baptist'],
        context: ['세례', '침례', '요한의 제자', '헤롯', '선지자로', '사가랴'],
        refs: [
          ...['마태복음 3', '마태복음 4:12', '마태복음 11', '마태복음 14', '마태복음 21', '마가복음 1:6'],
          ...['마가복음 1:14', '마가복음 6', '누가복음 1', '누가복음 3', '누가복음 7', '누가복음 9:7', '누가복음 11'],
          ...['누가복음 16', '요한복음 1', '요한복음 3', '요한복음 5', '요한복음 10', '사도행전 13:25'],
        ],
      },
    ],
  },
  {
    name: ['베드로', 'Peter'],
    aliases: ['게바', 'Cephas'],
    role: ['열두 사도의 대표', 'First among the twelve apostles'],
    summary: [
      '갈릴리의 어부로 예수를 그리스도라 고백했고, 세 번 부인했으나 다시 세움을 받아 교회를 이끌었습니다.',
      'A fisherman who confessed Jesus as the Christ, denied him three times, was restored, and led the church.',
    ],
    events: [
      event(['제자로 부르심', 'Called as a disciple'], '마태복음 4:18-20; 누가복음 5:1-11', '어부', 'fishermen'),
      event(['그리스도라 고백함', 'His confession'], '마태복음 16:13-20', '가이사랴', '반석', 'Caesarea'),
      event(
        ['부인과 회복', 'Denial and restoration'],
        '누가복음 22:54-62; 요한복음 21:15-19',
        '부인',
        '닭이',
        'denial',
      ),
      event(['오순절 설교', 'The sermon at Pentecost'], '사도행전 2:14-41', '오순절', 'Pentecost'),
      event(['고넬료의 집', 'The house of Cornelius'], '사도행전 10:1-48', '고넬료', 'Cornelius'),
    ],
    relations: [
      [['안드레', 'Andrew'], BROTHER],
      [['요한', 'John'], FELLOW_WORKER],
    ],
    topics: [REPENTANCE, ['교회', 'Church']],
    homonyms: [
      {
        label: ['베냐민의 성읍 게바', 'Geba, a town of Benjamin'],
        refs: [
          ...['여호수아', '사무엘상', '사무엘하', '열왕기상', '열왕기하', '역대상', '역대하', '에스라', '느헤미야'],
          ...['이사야', '스가랴'],
        ],
      },
    ],
  },
  {
    name: ['바울', 'Paul'],
    role: ['이방인의 사도', 'Apostle to the Gentiles'],
    summary: [
      '교회를 박해하다 다메섹 길에서 예수를 만났고, 여러 차례의 여행과 편지로 복음을 전했습니다.',
      'He persecuted the church, met Jesus on the road to Damascus, and spread the gospel by journeys and letters.',
    ],
    events: [
      event(['다메섹 회심', 'The road to Damascus'], '사도행전 9:1-31', '다메섹', '회심', 'Damascus'),
      event(
        ['첫째 선교 여행', 'First missionary journey'],
        '사도행전 13:1-52; 14:1-28',
        '구브로',
        '선교 여행',
        'missionary journey',
      ),
      event(
        ['둘째 선교 여행', 'Second missionary journey'],
        '사도행전 16:1-40; 17:1-34; 18:1-22',
        '빌립보',
        '아덴',
        'Philippi',
      ),
      event(['셋째 선교 여행', 'Third missionary journey'], '사도행전 19:1-41; 20:1-38', '에베소', 'Ephesus'),
      event(['로마로 가는 길', 'The voyage to Rome'], '사도행전 27:1-44; 28:1-31', '로마', '멜리데', 'Rome'),
    ],
    relations: [
      [['바나바', 'Barnabas'], FELLOW_WORKER],
      [['실라', 'Silas'], FELLOW_WORKER],
      [
        ['디모데', 'Timothy'],
        ['믿음의 아들', 'son in the faith'],
      ],
    ],
    topics: [['은혜', 'Grace'], ['칭의', 'Justification'], SUFFERING],
    homonyms: [
      { label: ['총독 서기오 바울', 'Sergius Paulus the proconsul'], context: ['서기오'], refs: ['사도행전 13:7'] },
    ],
  },
  {
    name: ['바나바', 'Barnabas'],
    role: ['위로의 아들', 'Son of encouragement'],
    summary: [
      '밭을 팔아 교회를 도왔고, 바울을 사도들에게 데려가 함께 안디옥과 여러 곳에서 복음을 전했습니다.',
      'He sold a field for the church, brought Paul to the apostles, and worked with him in Antioch and beyond.',
    ],
    events: [
      event(['밭을 판 헌금', 'The field he sold'], '사도행전 4:36-37', '구브로', '헌금'),
      event(['안디옥 교회', 'The church in Antioch'], '사도행전 11:22-30', '안디옥', 'Antioch'),
      event(['바울과 함께한 선교', 'Mission with Paul'], '사도행전 13:1-52; 14:1-28', '선교', 'mission'),
    ],
    relations: [
      [['바울', 'Paul'], FELLOW_WORKER],
      [
        ['마가', 'Mark'],
        ['생질', 'cousin'],
      ],
    ],
    topics: [['위로', 'Encouragement']],
  },
  {
    name: ['디모데', 'Timothy'],
    role: ['바울의 동역자', 'Paul’s fellow worker'],
    summary: [
      '루스드라의 제자로 바울의 둘째 여행부터 함께했고, 에베소 교회를 돌보았습니다.',
      'A disciple from Lystra who traveled with Paul from his second journey on and cared for the church in Ephesus.',
    ],
    events: [
      event(['바울과 함께 떠남', 'Joining Paul'], '사도행전 16:1-5', '루스드라', 'Lystra'),
      event(['거짓 없는 믿음', 'A sincere faith'], '디모데후서 1:3-14', '유니게', '로이스', 'Eunice'),
    ],
    relations: [
      [
        ['바울', 'Paul'],
        ['스승', 'mentor'],
      ],
      [['유니게', 'Eunice'], MOTHER],
    ],
    topics: [FAITH],
  },
];
