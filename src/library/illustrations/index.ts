export * from './illustrationMaterialSelection'; // What the user picked for the next sermon.
