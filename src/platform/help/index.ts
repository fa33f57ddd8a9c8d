export {
  /** @public */ helpEntryOrGenerated,
} from './controlHelp';
