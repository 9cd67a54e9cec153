using Kr.Persistence;

namespace Kr;

// The map opens in stages, each a region with its own home base.
public partial class KrLocationManager
{
    /// <summary>The regions of the map. Content places them.</summary>
    public KrEvoBounds[] evoBounds = [];

    /// <summary>Where a new stage is celebrated, by the stage's number.</summary>
    public Vector3[] fireWorksPositions = [];

    /// <summary>None outside all regions.</summary>
    public KrEVOStage GetStageOfPoint(Vector3 pos)
    {
        foreach (KrEvoBounds region in evoBounds)
            if (KrMath.PointInPolygon(region.bounds, pos)) return region.stage;
        return KrEVOStage.None;
    }

    /// <summary>All regions that contain the point; only None when there is no such region.</summary>
    public List<KrEVOStage> GetStagesOfPoint(Vector3 pos)
    {
        List<KrEVOStage> stages = [.. evoBounds.Where(region => KrMath.PointInPolygon(region.bounds, pos)).Select(static region => region.stage)];
        if (stages.Count == 0) stages.Add(KrEVOStage.None);
        return stages;
    }

    /// <summary>Where the player's machine is.</summary>
    public KrEVOStage GetCurrentStage() => GetStageOfPoint(activeMachinePosition);

    private void CheckStages() { }

    private void LeaveAllStages()
    {
        for (int i = 0; i < evoBounds.Length; i++) evoBounds[i].active = false;
    }

    /// <summary>The company moves into a new part of the country.</summary>
    public void UnlockEvoStage(KrEVOStage stage)
    {
        KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage = stage;
        KrEvents.EvoStageUnlocked.Fire(this, new KrEvoStageUnlockedArgs(stage));
    }

    /// <summary>Opens the roads up to a stage.</summary>
    public void SetEvoStageBarriers(KrEVOStage stage, bool updateProfile)
    {
        if (updateProfile) KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers = stage;
        KrEvents.EvoBarrierRemoved.Fire(this, new KrEvoBarrierRemovedArgs(stage));
    }

    /// <summary>Shows a banner with a location that the player has found or entered.</summary>
    internal void Celebrate(KrLocation location) { }
}
