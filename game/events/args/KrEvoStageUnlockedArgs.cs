/*
 * Names the unlocked stage for receivers of EvoStageUnlocked.
 */
namespace Kr.Events;

public sealed class KrEvoStageUnlockedArgs(KrEVOStage unlockedEvoStage) : KrEventArgs
{
    [KrEventParameter(0)] public KrEVOStage unlockedEvoStage = unlockedEvoStage;
}
