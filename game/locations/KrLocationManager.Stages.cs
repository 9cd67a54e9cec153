using Kr.Persistence;

namespace Kr;

// The map opens in stages, each a region with its own home base.
public partial class KrLocationManager
{
    /// <summary>The regions of the map. Content places them.</summary>
    public KrEvoBounds[] evoBounds = [];

    /// <summary>None outside all regions.</summary>
    public KrEVOStage GetStageOfPoint(Vector3 pos)
    {
        foreach (KrEvoBounds region in evoBounds) if (KrMath.PointInPolygon(region.bounds, pos)) return region.stage;
        return KrEVOStage.None;
    }

    /// <summary>Where the player's machine is.</summary>
    public KrEVOStage GetCurrentStage() =>
        MachineSystem.KrMachineManager.CurrentMachine is { } machine && machine ? GetStageOfPoint(machine.GetPosition()) : KrEVOStage.None;

    /// <summary>Opens the roads up to a stage.</summary>
    public void SetEvoStageBarriers(KrEVOStage stage, bool updateProfile)
    {
        if (updateProfile) KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers = stage;
        KrEvents.EvoBarrierRemoved.Fire(this, new KrEvoBarrierRemovedArgs(stage));
    }
}
