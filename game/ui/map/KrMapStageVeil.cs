using Kr.Persistence;

namespace Kr.UI;

/// <summary>Darkens a part of the country on the map until its roads are open.</summary>
public sealed class KrMapStageVeil : Component
{
    public KrEVOStage stage;

    internal void Refresh() => Object.SetActive(stage > KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers);
}
