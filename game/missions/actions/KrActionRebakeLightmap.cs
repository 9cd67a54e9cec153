using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Lets the ground far away show the shadows of what the mission has built.</summary>
public sealed class KrActionRebakeLightmap : KrMissionAction
{
    /// <summary>The tile of the mission's site; otherwise the given ones.</summary>
    public bool useSiteCoord = true;

    [Unused] public Int2[] customCoords = [];

    public override IEnumerator DoAction()
    {
        if (useSiteCoord && !Mission.site)
            Log.Error("[KrActionRebakeLightmap] No MissionSite set. Please use custom tile coordinates.", Object);
        else if (!KrVisualFxSystem.Instance)
            Log.Error("[KrActionRebakeLightmap] Instance for KrVisualFxSystem is not set. Can't rebake tile.", Object);
        else
            foreach (Int2 tile in useSiteCoord ? [Mission.site!.tileCoordinates] : customCoords)
                KrVisualFxSystem.Instance.QueueLightmapForRebakeMission(tile, Mission);
        yield break;
    }
}
