export {
  helpEntryForKey,
  /** @public */ helpEntryOrGenerated,
} from './controlHelp';
export type { HelpKey } from './controlHelpTexts';
