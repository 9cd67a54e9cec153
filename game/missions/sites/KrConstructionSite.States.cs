namespace Kr.Mission;

// From waste land to a building.
public partial class KrConstructionSite
{
    /// <summary>Metres above the site within which machines and cargo count as being on it.</summary>
    private const float CheckHeight = 10;

    /// <summary>Changes the site with all that belongs to it: ground, look, location and roads.</summary>
    /// <param name="overrideUnlockedCheck">A locked site is locked anew.</param>
    /// <param name="isRestore">A saved game is loaded; nothing of it may be deleted.</param>
    public void SetState(KrConstructionSiteState targetState, bool overrideUnlockedCheck, bool isRestore)
    {
        if (IsLocked && targetState == KrConstructionSiteState.Locked && !overrideUnlockedCheck) return;
        bool isEntering = targetState == KrConstructionSiteState.Construction;
        SetGround(isEntering, isDone: targetState == KrConstructionSiteState.Final && !isRestore);
        if (isEntering) Enter();
        else Leave();
        UnloadState(state);
        if (!isEntering) OpenGround(false);
        state = targetState;
        ToggleTrafficBlocker();
        if (targetState == KrConstructionSiteState.Final && UnlocksConstructionSites)
        {
            UnlockConstructionSites(isRestore: false);
            if (disableOnUnlock) return;
        }
        if (IsTileLoaded) AddNodesToPooling(state);
        if (targetState == KrConstructionSiteState.Final && KrAdministration.GameRunning && IsTileActive) LoadAdditionalFinalStatePrefab();
    }

    /// <summary>Opens the sites that follow this one.</summary>
    public void UnlockConstructionSites(bool isRestore)
    {
        if (!UnlocksConstructionSites) return;
        if (disableOnUnlock) Enabled = false;
        foreach (string id in unlockConstructionSites)
        {
            KrConstructionSite? next = KrConstructionSiteManager.GetSite(id, includeLockedSites: true);
            if (next && next.IsLocked) next.Unlock(isRestore);
        }
    }

    /// <summary>Takes over what a saved game says. A site under construction waits for its mission, which is restored later.</summary>
    public void Restore(KrConstructionSitePersistence record)
    {
        finishedMissionId = record.finishedMissionId;
        if (record.state != KrConstructionSiteState.Construction) state = record.state;
        if (state != KrConstructionSiteState.Construction) SetState(state, overrideUnlockedCheck: false, isRestore: true);
        ToggleTrafficBlocker();
    }

    /// <summary>Makes a locked site one that can be used.</summary>
    internal void Unlock(bool isRestore)
    {
        Manager.RegisterConstructionSite(this);
        Enabled = true;
        SetState(KrConstructionSiteState.Pre, overrideUnlockedCheck: true, isRestore);
    }

    private void SetGround(bool isEntering, bool isDone)
    {
        if (hasTerrains) HandleTerrains(isEntering, deleteFromProfile: isDone, save: false);
        terrainsLoaded = isEntering && !hasTerrains;
        if (hasTerrains && isEntering) RegisterForUpdate(Manager);
        else UnregisterFromUpdate();
    }

    private void Enter()
    {
        Manager.activeSites.AddIfNotContained(this);
        Vector2 size = WorldSize;
        location = KrLocationManager.RegisterLocation(siteID, KrLocationType.MissionLocation, Transform.Position, (int)size.X / Cell,
            (int)size.Y / Cell, machineJumpPoints, KrLocation.CheckForTypes.Everything, checkForHeight: false, CheckHeight,
            enterOnCompleteOverlap: false);
        if (location is null || location.HasCargoSpawnPoints) return;
        location.cargoSpawnPoints = [.. cargoSpawnAreas.Where(static area => area.bounds.Length > 0)
            .SelectMany(area => location.SampleCargoSpawnPoints(area.bounds))];
    }

    private void Leave()
    {
        KrLocationManager.UnregisterLocation(location?.uid ?? siteID);
        location = null;
        Manager.activeSites.Remove(this);
    }
}
