// biome-ignore format: reads as a list
import {
  Anchor, Apple, ArrowUpRight, Award, Baby, BadgeCheck, Ban, Bell, BellRing, Bird, Book, BookMarked, Bookmark, BookOpen,
  BookOpenCheck, Building2, CalendarDays, Camera, Castle, Cherry, Church, CircleAlert, CircleCheck,
  CircleHelp, CircleX, Clock, Cloud, CloudLightning, CloudRain, CloudSun, Coins, Compass, Cross, Crosshair, Crown,
  DoorOpen, Droplet, Droplets, Drum, Ear, Eye, EyeOff, Feather, FingerprintPattern, Fish, Flag, Flame, FlameKindling,
  Flower, Flower2, Footprints, Frown, Gem, Gift, Globe, GraduationCap, Grape, Guitar, Hand, HandCoins, HandHeart,
  HandHelping, HandMetal, Handshake, Headphones, Heart, HeartHandshake, HeartPulse, History, Hourglass, House,
  HouseHeart, Image as ImageIcon, Infinity as InfinityIcon, Info, Key, KeyRound, Landmark, Languages, Laugh, Leaf,
  Library, LifeBuoy, Lightbulb, ListChecks, Lock, LockOpen, Map as MapIcon, MapPin, Megaphone, MessageCircle,
  MessageSquareQuote, Mic, MicVocal, Milestone, Moon, Mountain, MountainSnow, Music, Music2, Navigation, NotebookPen,
  Paintbrush, Palette, PartyPopper, Pencil, PenLine, Piano, Quote, Radio, Rainbow, RefreshCw, Repeat, RotateCcw,
  Route, Sailboat, Scale, Scroll, ScrollText, Shield, ShieldCheck, Ship, Signpost, Smile, Sparkle, Sparkles, Sprout,
  Star, Sun, Sunrise, Sunset, Sword, Swords, Target, Telescope, Tent, TextQuote, ThumbsUp, TreeDeciduous, TreePine,
  TrendingUp, TriangleAlert, Trophy, User, UserCheck, UserPlus, UserRound, Users, UsersRound, Utensils, Volume2,
  WandSparkles, Waves, Wheat, Wine, Zap,
} from 'lucide';

// The names are stored in decks: they stay when the library renames a drawing.

// biome-ignore format: reads as a list
export const CORE_DRAWINGS = {
  'book-open': BookOpen, 'book-marked': BookMarked, 'scroll-text': ScrollText, cross: Cross, church: Church,
  heart: Heart, 'heart-handshake': HeartHandshake, 'hand-heart': HandHeart, 'hand-helping': HandHelping,
  handshake: Handshake, users: Users, user: User, 'user-round': UserRound, baby: Baby, house: House,
  'door-open': DoorOpen, key: Key, 'lock-open': LockOpen, shield: Shield, 'shield-check': ShieldCheck, anchor: Anchor,
  mountain: Mountain, sunrise: Sunrise, sun: Sun, moon: Moon, star: Star, sparkles: Sparkles, flame: Flame,
  droplet: Droplet, droplets: Droplets, wheat: Wheat, grape: Grape, sprout: Sprout, leaf: Leaf, 'tree-pine': TreePine,
  fish: Fish, ship: Ship, footprints: Footprints, route: Route, signpost: Signpost, compass: Compass, map: MapIcon,
  milestone: Milestone, lightbulb: Lightbulb, 'message-circle': MessageCircle,
  'message-square-quote': MessageSquareQuote, quote: Quote, mic: Mic, megaphone: Megaphone, ear: Ear, eye: Eye,
  music: Music, bell: Bell, gift: Gift, crown: Crown, scale: Scale, hourglass: Hourglass, clock: Clock,
  'calendar-days': CalendarDays, 'circle-check': CircleCheck, 'list-checks': ListChecks, target: Target, flag: Flag,
  trophy: Trophy, infinity: InfinityIcon, globe: Globe, feather: Feather, bird: Bird, 'cloud-rain': CloudRain,
  rainbow: Rainbow, tent: Tent, waves: Waves,
};

// biome-ignore format: reads as a list
export const EXTRA_DRAWINGS = {
  book: Book, 'book-open-check': BookOpenCheck, bookmark: Bookmark, library: Library, scroll: Scroll,
  'pen-line': PenLine, pencil: Pencil, 'notebook-pen': NotebookPen, 'graduation-cap': GraduationCap,
  languages: Languages, 'text-quote': TextQuote, hand: Hand, 'hand-metal': HandMetal, 'thumbs-up': ThumbsUp,
  smile: Smile, laugh: Laugh, frown: Frown, 'music-2': Music2, 'mic-vocal': MicVocal, guitar: Guitar, piano: Piano,
  drum: Drum, headphones: Headphones, radio: Radio, 'volume-2': Volume2, cloud: Cloud, 'cloud-sun': CloudSun,
  'cloud-lightning': CloudLightning, 'mountain-snow': MountainSnow, 'tree-deciduous': TreeDeciduous, flower: Flower,
  'flower-2': Flower2, apple: Apple, cherry: Cherry, wine: Wine, utensils: Utensils, sunset: Sunset,
  'flame-kindling': FlameKindling, zap: Zap, image: ImageIcon, camera: Camera, 'users-round': UsersRound,
  'user-check': UserCheck, 'user-plus': UserPlus, 'heart-pulse': HeartPulse, 'house-heart': HouseHeart,
  'hand-coins': HandCoins, coins: Coins, 'map-pin': MapPin, navigation: Navigation, telescope: Telescope,
  'arrow-up-right': ArrowUpRight, 'trending-up': TrendingUp, repeat: Repeat, 'refresh-cw': RefreshCw,
  'rotate-ccw': RotateCcw, history: History, swords: Swords, sword: Sword, crosshair: Crosshair, castle: Castle,
  landmark: Landmark, 'building-2': Building2, sailboat: Sailboat, 'life-buoy': LifeBuoy,
  'triangle-alert': TriangleAlert, 'circle-alert': CircleAlert, 'circle-help': CircleHelp, info: Info,
  'circle-x': CircleX, ban: Ban, 'bell-ring': BellRing, award: Award, 'badge-check': BadgeCheck, gem: Gem,
  'party-popper': PartyPopper, 'eye-off': EyeOff, lock: Lock, 'key-round': KeyRound,
  'fingerprint-pattern': FingerprintPattern, sparkle: Sparkle, 'wand-sparkles': WandSparkles, palette: Palette,
  paintbrush: Paintbrush,
};
