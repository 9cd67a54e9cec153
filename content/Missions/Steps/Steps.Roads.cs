using Kr.Content.Machines;
using Kr.Content.Roads;
using Kr.Mission;
using Kr.Roads;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

// Steps that are done with road machines.
internal static partial class Steps
{
    /// <summary>The share of a lane that is enough: two passes leave a thin strip between them, for which nobody comes back.</summary>
    private const float MOST_OF_A_LANE = 0.86f;

    /// <summary>Take the old surface off.</summary>
    /// <param name="rank">Of the machine that is needed, here and below.</param>
    public static Step Mill(Lane lane, KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1) =>
        Road("Mill", lane, 2.5f + lane.Area / 120, KrConditionRoadWorks.RoadWorksType.Milling, rank, condition =>
        {
            condition.startRoadState = KrRoadVertexState.Compacted;
            condition.targetRoadState = KrRoadVertexState.Sand;
            condition.stateCompactedColor = RoadTemplates.Old;
        });

    /// <summary>Lay hot asphalt on the bed.</summary>
    public static Step Pave(Lane lane, KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1) =>
        Road("Pave", lane, 5 + lane.Area / 120, KrConditionRoadWorks.RoadWorksType.Paving, rank, condition =>
        {
            condition.startRoadState = KrRoadVertexState.Sand;
            condition.targetRoadState = KrRoadVertexState.Paved;
        });

    /// <summary>Roll it. Then the road gets its markings.</summary>
    public static Step Smooth(Lane lane, KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1) =>
        Road("Smooth", lane, 1.5f + lane.Area / 200, KrConditionRoadWorks.RoadWorksType.Rolling, rank, condition =>
        {
            condition.startRoadState = KrRoadVertexState.Paved;
            condition.targetRoadState = KrRoadVertexState.Compacted;
            condition.optimizedRoadPath = RoadTemplates.Finished(lane.Width, lane.Length);
        });

    private static Step Road(string name, Lane lane, float minutes, KrConditionRoadWorks.RoadWorksType work, KrMachineCategoryRank rank,
        Action<KrConditionRoadWorks> set) =>
        Step.Of<KrConditionRoadWorks>(name, minutes, condition =>
        {
            condition.type = work;
            condition.rank = rank;
            condition.guid = lane.Name;
            condition.targetFullfillState = MOST_OF_A_LANE;
            condition.templatePath = RoadTemplates.Section(lane.Width, lane.Length);
            condition.areaMarker = lane.Corners;
            condition.localOffset = new(lane.Middle + new Vector3(0, RoadTemplates.Rise, 0), Turn.Euler(0, lane.Turn, 0));
            set(condition);
        }, work == KrConditionRoadWorks.RoadWorksType.Paving ? Materials.Of(GroundType.ASPHALT_HOT_CARGO, VolumeOfAsphalt(lane)) : null);

    private static float VolumeOfAsphalt(Lane lane)
    {
        const float Thickness = 0.05f;
        return lane.Area * Thickness * KrRoadParent.HOPPER_SHARE * Paver.HopperVolume;
    }
}
