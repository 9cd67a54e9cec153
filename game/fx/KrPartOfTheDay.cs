/*
 * Numbers skip 2, so don't use them as a gapless index.
 */
namespace Kr.VisualFx;

public enum KrPartOfTheDay { Dawn = 0, Noon = 1, Dusk = 3, Twilight = 4 }
