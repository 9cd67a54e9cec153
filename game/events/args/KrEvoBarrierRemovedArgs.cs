/*
 * Names the new stage for receivers of EvoBarrierRemoved.
 */
namespace Kr.Events;

public sealed class KrEvoBarrierRemovedArgs(KrEVOStage newEvoStage) : KrEventArgs
{
    [KrEventParameter(0)] public KrEVOStage newEvoStage = newEvoStage;
}
