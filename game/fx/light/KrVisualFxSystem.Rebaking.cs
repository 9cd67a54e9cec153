using Kr.Mission;

namespace Kr.VisualFx;

// Light maps follow what is built: a finished house throws a shadow, a cleared site has lost those of its scaffold.
public partial class KrVisualFxSystem
{
    /// <summary>Degrees: from where the sun shines in all light maps.</summary>
    public static readonly Vector3 bakingLightRotation = new(50, -30, 0);

    /// <summary>Without it the ground far away shows the world as it was at the beginning.</summary>
    public bool toggleLightmapRebaking = true;

    private readonly List<KrRuntimeLightMapBakeJob> lmsToRebake = [];
    private readonly Stack<KrRuntimeLightMapBakeJob> bakePool = [];

    /// <summary>Sites that look otherwise than at the beginning, by the tiles that they change.</summary>
    private readonly Dictionary<Int2, List<KrConstructionSite>> lightmapDependencies = [];

    private readonly KrRuntimeLightMapBakeExecutor rebakeExe = new();

    /// <summary>For a tile on which a mission has changed something. One without a site changes no light.</summary>
    public void QueueLightmapForRebakeMission(Int2 tile, KrMission mission)
    {
        if (!toggleLightmapRebaking || !mission.site) return;
        KrRuntimeLightMapBakeJob job = Queue(tile, mission.site);
        job.mission = mission;
        if (lightmapDependencies.TryGetValue(tile, out List<KrConstructionSite>? sites)) QueueLightmapDependencies(job, sites);
    }

    /// <summary>For a tile in which a site has changed its look.</summary>
    public void QueueLightmapForRebakeSite(Int2 tile, KrConstructionSite site)
    {
        if (!toggleLightmapRebaking) return;
        Queue(tile, site);
        if (!lightmapDependencies.TryGetValue(tile, out List<KrConstructionSite>? sites)) lightmapDependencies[tile] = sites = [];
        sites.AddIfNotContained(site);
    }

    /// <summary>Gives the job that waits for the tile, or a new one; true when there was one.</summary>
    public bool GetOrAddLightmapBakeJob(Int2 tile, out KrRuntimeLightMapBakeJob job)
    {
        if (lmsToRebake.Find(waiting => waiting.tileCoord == tile) is { } known)
        {
            job = known;
            return true;
        }
        job = bakePool.TryPop(out KrRuntimeLightMapBakeJob? idle) ? idle : new KrRuntimeLightMapBakeJob();
        job.tileCoord = tile;
        lmsToRebake.Add(job);
        return false;
    }

    public static void QueueLightmapDependencies(KrRuntimeLightMapBakeJob job, List<KrConstructionSite> sites)
    {
        foreach (KrConstructionSite site in sites) job.Enclose(site.ExtendedTopViewLightBakingBounds);
    }

    /// <summary>A mission puts up and takes away things when it begins and with each of its steps. When it ends, its site tells.</summary>
    private void QueueTilesOf(KrMission? mission)
    {
        if (!mission || !mission.site) return;
        foreach (Int2 tile in mission.site.additionalTileCoordinates.Prepend(mission.site.tileCoordinates))
            QueueLightmapForRebakeMission(tile, mission);
    }

    private void OnMissionStateChanged(KrMissionStateChangeArgs args)
    {
        if (args.newState == KrMissionState.Active) QueueTilesOf(args.mission);
    }

    private void OnSubmissionStateChanged(KrSubmissionStateChangeArgs args)
    {
        if (args.newState == KrSubmissionState.Active) QueueTilesOf(KrMissionManager.CurrentMission);
    }

    private KrRuntimeLightMapBakeJob Queue(Int2 tile, KrConstructionSite site)
    {
        Rect area = site.ExtendedTopViewLightBakingBounds;
        if (GetOrAddLightmapBakeJob(tile, out KrRuntimeLightMapBakeJob job)) job.Enclose(area);
        else job.topViewRect = area;
        job.AddBakeTrigger(site.siteID);
        return job;
    }

    /// <summary>The delivered map shows the world as it was at the beginning.</summary>
    private void RebakeAfterLoading(Int2 tile)
    {
        if (KrMissionManager.CurrentMission is { } mission && mission && mission.State == KrMissionState.Active && mission.site
            && mission.site.IsLightmapAffected(tile))
        {
            QueueTilesOf(mission);
            return;
        }
        if (!toggleLightmapRebaking || !lightmapDependencies.TryGetValue(tile, out List<KrConstructionSite>? sites)) return;
        foreach (KrConstructionSite site in sites) Queue(tile, site);
    }

    /// <summary>One at a time, and none while a delivered map is on its way.</summary>
    private void RebakeNextLightMap()
    {
        if (lmsToRebake.Count == 0 || loadingLightMapsJobs.Count > 0 || rebakeExe.IsBusy) return;
        KrRuntimeLightMapBakeJob job = lmsToRebake[0];
        lmsToRebake.RemoveAt(0);
        rebakeExe.BakeLightMap(job, LampsIn);
        job.Pool();
        bakePool.Push(job);
    }

    /// <summary>Lamps that burn at night, of tiles and of sites.</summary>
    private IEnumerable<KrStreetLampData> LampsIn(Rect area) =>
        tileEffects.Values.Concat(constructionSiteEffects.Values).SelectMany(static effects => effects.OnAtNightFlares)
            .Select(static lamp => lamp.Data).Where(lamp => area.Contains(new(lamp.posRot.position.X, lamp.posRot.position.Z)));
}
