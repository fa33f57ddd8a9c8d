/** How sermon books write Greek and Hebrew words, with the numbers of the entries that they mean. */
export const SPELLINGS = `
로고스 G3056, 레마 G4487, 아가페 G0026, 필리아 G5373, 필레오 G5368, 코이노니아 G2842, 케리그마 G2782, 케뤼그마 G2782,
디다케 G1322, 디아코니아 G1248, 디아코노스 G1249, 파루시아 G3952, 에클레시아 G1577, 카리스 G5485, 카리스마 G5486,
프뉴마 G4151, 프네우마 G4151, 프쉬케 G5590, 프시케 G5590, 소마 G4983, 사르크스 G4561, 싸르크스 G4561, 퀴리오스 G2962,
큐리오스 G2962, 키리오스 G2962, 뒤나미스 G1411, 두나미스 G1411, 디나미스 G1411, 엑수시아 G1849, 소테리아 G4991,
소테르 G4990, 메타노이아 G3341, 피스티스 G4102, 피스튜오 G4100, 엘피스 G1680, 알레테이아 G0225, 조에 G2222,
비오스 G0979, 아이온 G0165, 아이오니오스 G0166, 크로노스 G5550, 카이로스 G2540, 텔로스 G5056, 텔레이오스 G5046,
유앙겔리온 G2098, 바실레이아 G0932, 테오스 G2316, 데오스 G2316, 크리스토스 G5547, 휘오스 G5207, 후이오스 G5207,
파테르 G3962, 아바 G0005, 앙겔로스 G0032, 아포스톨로스 G0652, 마데테스 G3101, 마테테스 G3101, 둘로스 G1401,
오이코스 G3624, 오이코노미아 G3622, 코스모스 G2889, 노모스 G3551, 하마르티아 G0266, 디카이오쉬네 G1343,
디카이오수네 G1343, 디카이오스 G1342, 힐라스테리온 G2435, 아포칼립시스 G0602, 뮈스테리온 G3466, 미스테리온 G3466,
파라클레토스 G3875, 파라칼레오 G3870, 프로스퀴네오 G4352, 프로스쿠네오 G4352, 레이투르기아 G3009, 마르튀스 G3144,
유카리스티아 G2169, 에이레네 G1515, 마카리오스 G3107, 하기오스 G0040, 아나스타시스 G0386, 스타우로스 G4716,
밥티스마 G0908, 밥티조 G0907, 프로페테스 G4396, 프레스뷔테로스 G4245, 에피스코포스 G1985, 포이멘 G4166, 휘포모네 G5281,
후포모네 G5281, 페이라스모스 G3986, 오르게 G3709, 크리시스 G2920, 마라나타 G3134, 게헨나 G1067, 하데스 G0086,
엘로힘 H0430, 아도나이 H0136, 야훼 H3068, 야웨 H3068, 여호와 H3068, 샤다이 H7706, 메시아 G3323|H4899, 마쉬아흐 H4899,
마시아흐 H4899, 토라 H8451, 헤세드 H2617, 샬롬 H7965, 루아흐 H7307, 루아하 H7307, 네페쉬 H5315, 네페시 H5315, 베리트 H1285,
브리트 H1285, 미쉬파트 H4941, 미슈파트 H4941, 체다카 H6666, 쩨다카 H6666, 체데크 H6664, 카보드 H3519, 코데쉬 H6944,
카도쉬 H6918, 카도시 H6918, 에메트 H0571, 에무나 H0530, 아멘 H0543|G0281, 할랄 H1984, 다바르 H1697, 레브 H3820, 레바브 H3824,
샤바트 H7676|H7673, 샤밧 H7676|H7673, 스올 H7585, 쉐올 H7585, 슈브 H7725, 헤벨 H1892|H1893, 야다 H3045, 바라 H1254, 바라크 H1288,
베라카 H1293, 라하밈 H7356, 나비 H5030, 코헨 H3548, 멜렉 H4428, 멜레크 H4428, 에베드 H5650, 에레츠 H0776, 샤마임 H8064,
미드바르 H4057, 미쉬칸 H4908, 미즈베아흐 H4196, 민하 H4503, 하타트 H2403, 가알 H1350, 야샤 H3467, 예슈아 H3444|H3442,
호크마 H2451, 쉐마 H8085|H8088, 샤마 H8085, 아하바 H0160, 올람 H5769, 페사흐 H6453, 사탄 H7854|G4567, 임마누엘 H6005|G1694,
셀라 H5542, 미즈모르 H4210, 나할라 H5159, 세굴라 H5459,
agape G0026, logos G3056, rhema G4487, kyrios G2962, kurios G2962, dynamis G1411, koinonia G2842, kerygma G2782, didache G1322,
diakonia G1248, parousia G3952, ekklesia G1577, ecclesia G1577, charis G5485, pneuma G4151, psyche G5590, soma G4983, sarx G4561,
exousia G1849, soteria G4991, metanoia G3341, pistis G4102, aletheia G0225, zoe G2222, kairos G2540, euangelion G2098,
evangelion G2098, basileia G0932, hyios G5207, hamartia G0266, dikaiosyne G1343, apokalypsis G0602, mysterion G3466,
parakletos G3875, eirene G1515, hesed H2617, chesed H2617, shalom H7965, torah H8451, elohim H0430, adonai H0136, yahweh H3068,
yhwh H3068, jehovah H3068, mashiach H4899, ruach H7307, nephesh H5315, nefesh H5315, berith H1285, berit H1285, mishpat H4941,
tzedakah H6666, tsedaqah H6666, kavod H3519, kabod H3519, kadosh H6918, emunah H0530, davar H1697, dabar H1697, shabbat H7676,
shaddai H7706, hebel H1892|H1893, shema H8085|H8088, olam H5769, chokmah H2451, hokmah H2451, pesach H6453,
카라 G5479|H7121, 누스 G3563, 포스 G5457, 클레마 G2814, 에바다 G2188, 달리다쿰 G5008, 필록세니아 G5381, 케노시스 G2758, 엘샤다이 H7706,
체바오트 H6635, 츠바오트 H6635, 말라크 H4397, 세라핌 H8314, 스랍 H8314, 케루빔 H3742, 아다마 H0127, 키페르 H3722, 셀라밈 H8002, 오헬 H0168,
할렐루야 G0239|H1984, 할렐 H1984, 마샬 H4912, 고엘 H1350, chara G5479, kenosis G2758, adamah H0127, ahava H0160, tohu H8414, chata H2398,
goel H1350, ebed H5650, melech H4428, malak H4397, elshaddai H7706, elelyon H5945, 아폴뤼트로시스 G0629, 마크로튀미아 G3115, 호산나 G5614,
테텔레스타이 G5055, tetelestai G5055, 파르레시아 G3954, splagchnizomai G4697, ichthys G2486, 익투스 G2486, 익두스 G2486, 여호와이레 H3070, 여호와닛시 H3071, 맛짜 H4682, ezer H5828, rapha H7495,
베레쉬트 H7225, bereshit H7225, 고임 H1471, goyim H1471, 아쉬레 H0835, 할라크 H1980, 나비 H5030, skybala G4657,
שלום H7965, אלהים H0430, תורה H8451, חסד H2617, יהוה H3068, משיח H4899, αγαπη G0026, λογος G3056, θεος G2316, ΚΥΡΙΟΣ G2962
`
  .trim()
  .split(/,\s+/)
  .map((row) => {
    // A single space parts a spelling from its numbers, so neither half may hold one: 메시아
    // G3323|H4899 becomes 메시아 and G3323|H4899, while a spelling written as two words would put its
    // second word where the numbers belong. Rows are cut at a comma followed by white space, which
    // is why a line may end after any comma. A comma without that space would glue two entries
    // together, and one after the last entry would stay stuck to its number, since the trim has
    // already taken the newline away. The empty defaults keep both values strings when a part is
    // absent.
    const [spelling = '', numbers = ''] = row.split(' ');
    // The bar lists several entries for one spelling, in the order written: G3323|H4899 gives
    // ['G3323', 'H4899'], and a plain G3056 gives a list of one. The numbers stay strings with
    // their letter and leading zeros, so G0026 must be compared as it stands. A row without a
    // number would give [''], a list with one empty string and not an empty list. Nothing here
    // merges rows: 나비 stands twice in the text and so comes out twice, which matters to whoever
    // counts the entries or builds a map from them.
    return { spelling, numbers: numbers.split('|') };
  });
