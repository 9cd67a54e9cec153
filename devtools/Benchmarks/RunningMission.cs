/*
 * Measures the frame cost of a mission whose conditions keep having something to check. SetUp
 * starts the managers, opens a construction site, waits for its terrains and then starts a mission
 * that Create assembles from one submission with three conditions. Each Run alters one spot of the
 * pit, updates the mission and plays a frame. The order in SetUp matters, since the mission takes
 * its position, site and location from the place that was loaded before.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Groundwork.Benchmarks;

/// <summary>What a running mission costs in each frame: a large pit is being dug, and there is a place to drive to.</summary>
internal sealed class RunningMission : Benchmark
{
    private static readonly List<Vector3> corners = [new(-20, 0, -20), new(-20, 0, 20), new(20, 0, 20), new(20, 0, -20)];

    private KrMission mission = null!;
    private int texel;

    public override string Name => "mission";

    public override void SetUp()
    {
        Add<KrLayerManager>();
        Add<KrMachineManager>();
        Add<KrLocationManager>();
        Add<KrCargoManager>();
        Add<KrTerrainManager>();
        Add<KrMissionManager>();
        // This function only describes the site; it runs when the manager calls it with a parent.
        Add<KrConstructionSiteManager>().build = static parent => new SceneObject("Site", parent).Add<KrConstructionSite>(static site =>
        {
            site.Transform.Position = new(125, 10, 125);
            site.xLength = 50;
            site.zLength = 50;
        });
        // Managers get their start from running frames; the wait ends after 100 of them at the
        // latest.
        for (int i = 0; i < 100 && !KrManagerBase.AllManagersInitialized; i++) Frame();
        KrConstructionSite place = KrConstructionSiteManager.GetSite("Site000", includeLockedSites: false)!;
        place.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        while (!place.terrainsLoaded) Frame();
        mission = Create(place);
        mission.StartRoutine(mission.StartMission(null));
        for (int i = 0; i < 60; i++) Measure();
        // Create adds three conditions, for digging, debugging and the machine's area. With fewer
        // active, the figures would leave out part of the work.
        if (mission.ActiveSubmission!.ActiveConditions.Count != 3) throw new InvalidOperationException("The mission does not run.");
    }

    private static T Add<T>() where T : KrManagerBase, new() => new SceneObject(typeof(T).Name).Add<T>();

    private static KrMission Create(KrConstructionSite place)
    {
        var root = new SceneObject("Mission");
        root.Transform.Position = place.Transform.Position;
        return root.Add<KrMission>(mission =>
        {
            mission.metaData = new() { missionID = "Benchmark", evoStages = [KrEVOStage.EVO1] };
            mission.submissions.Add(new SceneObject("Step", root).Add<KrSubmission>(step => step.conditions.AddRange(
            [
                Task<KrConditionDigging>(step, static task => task.terrainFractions =
                    [.. Enumerable.Range(0, 4).Select(static _ => new KrTerrainConditionFraction(null) { conditionIndices = Pit() })]),
                Task<KrConditionDebug>(step, static _ => { }),
                Task<KrConditionMachineTrigger>(step, static task =>
                {
                    task.areaType = KrMissionAreaType.Area;
                    task.markerPoints = corners;
                }),
            ])));
            mission.UpdateMetaData();
            mission.site = place;
            mission.location = place.location;
        });
    }

    /// <summary>
    /// Puts the condition on an object of its own below the step and lets the caller fill in its
    /// fields.
    /// </summary>
    private static T Task<T>(KrSubmission step, Action<T> set) where T : KrMissionCondition, new() =>
        new SceneObject(typeof(T).Name, step.Object).Add(set);

    /// <summary>
    /// Indices of a square of 79 by 79 texels, 21 to 99 on both axes, in a terrain of 128 by 128:
    /// 6,241 of 16,384.
    /// </summary>
    private static int[] Pit() =>
        [.. Enumerable.Range(0, 128 * 128).Where(static i => i % 128 is > 20 and < 100 && i / 128 is > 20 and < 100)];

    /// <summary>Somebody digs meanwhile.</summary>
    protected override void Run()
    {
        // Goes through 60 texels and four terrains in turn, within the pit's square. Even texels
        // are lowered and odd ones raised: texel 7 raises column 37 of terrain 3 by 0.01.
        texel = (texel + 1) % 60;
        KrTerrain ground = mission.Terrains[texel % 4].TopTerrain;
        ground.SetHeightDeltaAtTextureIndex(30 + texel, 60, texel % 2 == 0 ? -0.01f : 0.01f, GroundType.SOIL, ignoreMinHeights: false);
        mission.UpdateMission();
        Frame();
    }
}
