using Kr.Mission;

namespace Kr.VisualFx;

/// <summary>Light maps follow what is built: a finished house throws a shadow, a cleared site has lost those of its scaffold.</summary>
internal sealed class LightMapRebaking(KrVisualFxSystem system)
{
    private readonly List<KrRuntimeLightMapBakeJob> waiting = [];
    private readonly Stack<KrRuntimeLightMapBakeJob> idleJobs = [];

    /// <summary>Sites that look otherwise than at the beginning, by the tiles that they change.</summary>
    private readonly Dictionary<Int2, List<KrConstructionSite>> changedSites = [];

    private readonly KrRuntimeLightMapBakeExecutor executor = new();

    public void QueueMission(Int2 tile, KrMission mission)
    {
        if (!system.toggleLightmapRebaking || !mission.site) return;
        KrRuntimeLightMapBakeJob job = Queue(tile, mission.site);
        job.mission = mission;
        if (changedSites.TryGetValue(tile, out List<KrConstructionSite>? sites)) KrVisualFxSystem.QueueLightmapDependencies(job, sites);
    }

    public void QueueSite(Int2 tile, KrConstructionSite site)
    {
        if (!system.toggleLightmapRebaking) return;
        Queue(tile, site);
        if (!changedSites.TryGetValue(tile, out List<KrConstructionSite>? sites)) changedSites[tile] = sites = [];
        sites.AddIfNotContained(site);
    }

    public bool GetOrAddJob(Int2 tile, out KrRuntimeLightMapBakeJob job)
    {
        if (waiting.Find(other => other.tileCoord == tile) is { } known)
        {
            job = known;
            return true;
        }
        job = idleJobs.TryPop(out KrRuntimeLightMapBakeJob? idle) ? idle : new KrRuntimeLightMapBakeJob();
        job.tileCoord = tile;
        waiting.Add(job);
        return false;
    }

    /// <summary>A mission puts up and takes away things when it begins and with each of its steps. When it ends, its site tells.</summary>
    private void QueueTilesOf(KrMission? mission)
    {
        if (!mission || !mission.site) return;
        foreach (Int2 tile in mission.site.additionalTileCoordinates.Prepend(mission.site.tileCoordinates))
            QueueMission(tile, mission);
    }

    public void OnMissionStateChanged(KrMissionStateChangeArgs args)
    {
        if (args.newState == KrMissionState.Active) QueueTilesOf(args.mission);
    }

    public void OnSubmissionStateChanged(KrSubmissionStateChangeArgs args)
    {
        if (args.newState == KrSubmissionState.Active) QueueTilesOf(KrMissionManager.CurrentMission);
    }

    private KrRuntimeLightMapBakeJob Queue(Int2 tile, KrConstructionSite site)
    {
        Rect area = site.ExtendedTopViewLightBakingBounds;
        if (GetOrAddJob(tile, out KrRuntimeLightMapBakeJob job)) job.Enclose(area);
        else job.topViewRect = area;
        job.AddBakeTrigger(site.siteID);
        return job;
    }

    /// <summary>The delivered map shows the world as it was at the beginning.</summary>
    public void OnLoaded(Int2 tile)
    {
        if (KrMissionManager.CurrentMission is { } mission && mission.State == KrMissionState.Active && mission.site
            && mission.site.IsLightmapAffected(tile))
        {
            QueueTilesOf(mission);
            return;
        }
        if (!system.toggleLightmapRebaking || !changedSites.TryGetValue(tile, out List<KrConstructionSite>? sites)) return;
        foreach (KrConstructionSite site in sites) Queue(tile, site);
    }

    public void Stop()
    {
        waiting.Clear();
        changedSites.Clear();
    }

    /// <summary>One at a time, and none while a delivered map is on its way.</summary>
    public void RebakeNext(bool isLoading)
    {
        if (waiting.Count == 0 || isLoading || executor.IsBusy) return;
        KrRuntimeLightMapBakeJob job = waiting[0];
        waiting.RemoveAt(0);
        executor.BakeLightMap(job, system.LampsIn);
        job.Pool();
        idleJobs.Push(job);
    }
}
