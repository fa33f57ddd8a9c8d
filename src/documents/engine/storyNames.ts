import { type PassageReference, readPassages } from '../../scripture/references';

/** What preachers call stories and texts, which hardly a Bible does, and where they stand; the fullest account leads. */
const TABLE = `
천지창조, creation of the world | 창 1:1-2:3
인류의 타락, 선악과, fall of man | 창 3:1-24
가인과 아벨, cain and abel | 창 4:1-16
노아의 방주, 노아의 홍수, noah's ark, noah's flood | 창 6:9-9:17
바벨탑, tower of babel | 창 11:1-9
이삭을 바침, 이삭의 번제, sacrifice of isaac, binding of isaac | 창 22:1-19
야곱의 사다리, jacob's ladder | 창 28:10-22
얍복강의 씨름, 야곱의 씨름, jacob wrestling, jacob wrestles with god | 창 32:22-32
불타는 떨기나무, 떨기나무 불꽃, burning bush | 출 3:1-22
열 가지 재앙, 열 재앙, ten plagues | 출 7:14-12:36
홍해의 기적, 홍해를 건넘, crossing of the red sea, parting of the red sea | 출 14:1-31
십계명, ten commandments, decalogue | 출 20:1-17; 신 5:1-21
금송아지, golden calf | 출 32:1-35
아론의 축복, 제사장의 축복, aaronic blessing, priestly blessing | 민 6:22-27
놋뱀, bronze serpent, brazen serpent | 민 21:4-9
발람의 나귀, balaam's donkey, balaam's ass | 민 22:21-35
쉐마, shema | 신 6:4-9
여리고성, 여리고성 함락, fall of jericho, walls of jericho, battle of jericho | 수 6:1-27
기드온의 삼백 용사, 기드온의 300용사, gideon's three hundred, gideon's 300 | 삿 7:1-25
삼손과 들릴라, samson and delilah | 삿 16:4-31
한나의 기도, hannah's prayer | 삼상 2:1-10
다윗과 골리앗, david and goliath | 삼상 17:1-58
다윗과 밧세바, david and bathsheba | 삼하 11:1-27
다윗 언약, davidic covenant | 삼하 7:1-17
솔로몬의 재판, judgment of solomon | 왕상 3:16-28
야베스의 기도, prayer of jabez, jabez's prayer | 대상 4:9-10
갈멜산 대결, 갈멜산의 대결, elijah on mount carmel | 왕상 18:20-40
고난받는 종, suffering servant | 사 52:13-53:12
마른 뼈 환상, 마른 뼈 골짜기, 에스겔 골짜기, valley of dry bones | 겔 37:1-14
풀무불, 풀무불의 세 친구, fiery furnace | 단 3:1-30
다니엘과 사자굴, 사자굴의 다니엘, 사자굴, daniel in the lions' den, lions' den | 단 6:1-28
마리아의 노래, 마리아의 찬가, magnificat, mary's song | 눅 1:46-56
성탄 이야기, 예수님의 탄생, 예수의 탄생, christmas story, nativity, birth of jesus | 눅 2:1-20; 마 1:18-25
동방박사, 동방 박사의 경배, wise men, magi | 마 2:1-12
예수님의 세례, 예수의 세례, baptism of jesus | 마 3:13-17; 막 1:9-11; 눅 3:21-22
광야의 시험, 광야 시험, 예수님의 시험, temptation of jesus, temptation in the wilderness | 마 4:1-11; 막 1:12-13; 눅 4:1-13
산상수훈, 산상설교, 산상보훈, sermon on the mount | 마 5:1-7:29
팔복, beatitudes | 마 5:1-12; 눅 6:20-26
황금률, golden rule | 마 7:12; 눅 6:31
주기도문, 주님이 가르쳐 주신 기도, lord's prayer | 마 6:9-13; 눅 11:2-4
가나의 혼인 잔치, 가나 혼인 잔치, wedding at cana, marriage at cana | 요 2:1-11
사마리아 여인, 수가성 여인, woman at the well, samaritan woman | 요 4:1-42
오병이어, 오천 명을 먹이심, feeding of the five thousand, feeding of the 5000, five loaves and two fish, five loaves and two fishes | 마 14:13-21; 막 6:30-44; 눅 9:10-17; 요 6:1-15
칠병이어, 사천 명을 먹이심, feeding of the four thousand, feeding of the 4000 | 마 15:32-39; 막 8:1-10
물 위를 걸으심, 물 위를 걸으신 예수님, jesus walks on water, walking on water | 마 14:22-33; 막 6:45-52; 요 6:16-21
풍랑을 잔잔하게 하심, calming of the storm, jesus calms the storm | 막 4:35-41; 마 8:23-27; 눅 8:22-25
변화산, 변화산 사건, 산상변모, transfiguration | 마 17:1-13; 막 9:2-13; 눅 9:28-36
씨 뿌리는 자, 씨 뿌리는 비유, parable of the sower, sower | 마 13:1-23; 막 4:1-20; 눅 8:4-15
가라지 비유, 알곡과 가라지, wheat and tares, wheat and the tares, wheat and weeds | 마 13:24-43
겨자씨 비유, parable of the mustard seed, mustard seed | 마 13:31-32; 막 4:30-32; 눅 13:18-19
선한 사마리아인, 착한 사마리아인, 선한 사마리아 사람, 착한 사마리아 사람, good samaritan | 눅 10:25-37
마르다와 마리아, 마리아와 마르다, martha and mary, mary and martha | 눅 10:38-42
어리석은 부자, rich fool | 눅 12:13-21
잃은 양, 잃어버린 양, lost sheep | 눅 15:3-7; 마 18:12-14
잃은 드라크마, 잃어버린 드라크마, lost coin | 눅 15:8-10
탕자, 돌아온 탕자, 잃은 아들, 잃어버린 아들, prodigal son, lost son | 눅 15:11-32
불의한 청지기, unjust steward, dishonest manager, shrewd manager | 눅 16:1-13
부자와 나사로, rich man and lazarus | 눅 16:19-31
바리새인과 세리, pharisee and the publican, pharisee and the tax collector | 눅 18:9-14
부자 청년, 부자 관원, rich young ruler, rich young man | 마 19:16-30; 막 10:17-31; 눅 18:18-30
포도원 품꾼, 포도원 일꾼, workers in the vineyard, laborers in the vineyard, labourers in the vineyard | 마 20:1-16
악한 농부, 포도원 농부, wicked tenants, wicked husbandmen | 마 21:33-46; 막 12:1-12; 눅 20:9-19
혼인 잔치 비유, parable of the wedding feast, parable of the wedding banquet | 마 22:1-14
열 처녀, ten virgins | 마 25:1-13
달란트 비유, parable of the talents | 마 25:14-30
양과 염소, sheep and the goats, sheep and goats | 마 25:31-46
선한 목자, good shepherd | 요 10:1-18
나사로를 살리심, 나사로의 부활, raising of lazarus | 요 11:1-44
간음한 여인, 간음하다 잡힌 여인, 간음 중에 잡힌 여인, woman caught in adultery, woman taken in adultery | 요 8:1-11
혈루증 여인, 혈루병 여인, woman with the issue of blood | 막 5:25-34; 마 9:20-22; 눅 8:43-48
예루살렘 입성, 승리의 입성, 종려주일, triumphal entry, palm sunday | 마 21:1-11; 막 11:1-11; 눅 19:28-44; 요 12:12-19
성전 정화, 성전 청결, cleansing of the temple | 마 21:12-17; 막 11:15-19; 눅 19:45-48; 요 2:13-22
가장 큰 계명, 큰 계명, great commandment, greatest commandment | 마 22:34-40; 막 12:28-34
최후의 만찬, 마지막 만찬, last supper | 마 26:17-30; 막 14:12-26; 눅 22:7-23
세족식, 발을 씻기심, 제자들의 발을 씻기심, washing of the feet, washing of the disciples' feet, foot washing | 요 13:1-17
대제사장적 기도, 대제사장의 기도, high priestly prayer | 요 17:1-26
겟세마네의 기도, 겟세마네 기도, agony in the garden, agony in gethsemane | 마 26:36-46; 막 14:32-42; 눅 22:39-46
베드로의 부인, 베드로의 부인과 통곡, peter's denial, denial of peter | 마 26:69-75; 막 14:66-72; 눅 22:54-62; 요 18:15-27
가상칠언, 십자가상의 칠언, seven last words, seven last words of jesus | 눅 23:34; 눅 23:43; 요 19:26-27; 마 27:46; 요 19:28; 요 19:30; 눅 23:46
엠마오로 가는 길, 엠마오 가는 길, 엠마오 도상, road to emmaus | 눅 24:13-35
대위임령, 지상명령, 지상 대명령, great commission | 마 28:16-20; 막 16:15-18
오순절 성령 강림, 성령 강림, descent of the holy spirit | 행 2:1-13
스데반의 순교, stoning of stephen, martyrdom of stephen | 행 7:54-60
바울의 회심, 사울의 회심, 다메섹 도상, conversion of paul, conversion of saul, road to damascus | 행 9:1-19
예루살렘 회의, 예루살렘 공의회, council of jerusalem, jerusalem council | 행 15:1-35
사랑장, 사랑의 장, love chapter | 고전 13:1-13
부활장, resurrection chapter | 고전 15:1-58
성령의 열매, 성령의 아홉 가지 열매, fruit of the spirit, fruits of the spirit | 갈 5:22-23
전신갑주, 하나님의 전신갑주, armor of god, armour of god, full armor of god, whole armor of god, whole armour of god | 엡 6:10-20
믿음장, 믿음의 장, faith chapter, hall of faith | 히 11:1-40
아시아 일곱 교회, 소아시아 일곱 교회, 일곱 교회, seven churches, seven churches of asia | 계 2:1-3:22
`;

export const STORIES = TABLE.trim()
  .split('\n')
  .map((row) => {
    const [names = '', places = ''] = row.split(' | ');
    return { names: names.split(', '), places };
  });

const folded = (name: string) =>
  name
    .normalize('NFC')
    .toLowerCase()
    .replace(/^the\s/, '')
    .replace(/[^\p{L}\p{N}]/gu, '');

const byName = new Map(STORIES.flatMap((story) => story.names.map((name) => [folded(name), story])));

const KIND = /^(?:the )?(?:parable|story|account) of |\s?(?:의\s)?(?:비유|이야기|기적|사건|본문|말씀)$/giu;

/** "탕자", "탕자의 비유" or "the prodigal son": the story that is called so. Null for anything else. */
export function storyCalled(name: string): { names: readonly string[]; passages: readonly PassageReference[] } | null {
  const story = byName.get(folded(name)) ?? byName.get(folded(name.trim().replace(KIND, '')));
  return story ? { names: story.names, passages: readPassages(story.places).passages } : null;
}
