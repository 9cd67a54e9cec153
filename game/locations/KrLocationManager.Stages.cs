using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Sound;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

// The map opens in stages, each a region with its own home base.
public partial class KrLocationManager
{
    private const float FireworksTime = 18.5f;

    /// <summary>Metres above the yard: between its lamps and the stars of the rockets.</summary>
    private const float FireworksHeight = 65;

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
    [Unused]
    public List<KrEVOStage> GetStagesOfPoint(Vector3 pos)
    {
        List<KrEVOStage> stages =
            [.. evoBounds.Where(region => KrMath.PointInPolygon(region.bounds, pos)).Select(static region => region.stage)];
        if (stages.Count == 0) stages.Add(KrEVOStage.None);
        return stages;
    }

    /// <summary>Where the player's machine is.</summary>
    public KrEVOStage GetCurrentStage() => GetStageOfPoint(activeMachinePosition);

    /// <summary>
    /// The player will go on where the machine stands. If that is outside the country, the company is at home in its newest region.
    /// </summary>
    internal void BeginAt(KrMachine machine)
    {
        activeMachinePosition = machine.GetPosition();
        if (GetCurrentStage() != KrEVOStage.None) return;
        KrLocation? home = GetLocation(GetHomebaseID(KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage));
        if (home is not null) activeMachinePosition = home.center;
    }

    /// <summary>Tells when the player's machine comes into a region or leaves it.</summary>
    private void CheckStages()
    {
        for (int i = 0; i < evoBounds.Length; i++)
        {
            ref KrEvoBounds region = ref evoBounds[i];
            bool isInside = KrMath.PointInPolygon(region.bounds, activeMachinePosition);
            if (isInside == region.active) continue;
            region.active = isInside;
            KrEvents.EvoStageTriggered.Fire(this, new KrEvoTriggerArgs(region.stage, isInside, KrMachineManager.CurrentMachineID));
        }
    }

    private void LeaveAllStages()
    {
        for (int i = 0; i < evoBounds.Length; i++) evoBounds[i].active = false;
    }

    /// <summary>The company moves into a new part of the country. When it is the next one, that is celebrated.</summary>
    public void UnlockEvoStage(KrEVOStage stage)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        bool isNext = stage == profile.PlayerUnlockedEVOStage + 1;
        KrLocation? homebase = GetLocation(GetHomebaseID(stage));
        profile.PlayerUnlockedEVOStage = stage;
        bool isShown = isNext && KrAdministration.GameStarted && Celebrate(stage, homebase);
        if (!isShown) TellOfUnlock(stage);
        homebase?.Discover(showNotification: isNext);
        CountUnlock(stage);
        KrMissionGenerator.GenerateMissions();
    }

    /// <summary>Tells whether the camera shows the new homebase. Then everybody else learns of the stage when that is over.</summary>
    private bool Celebrate(KrEVOStage stage, KrLocation? homebase)
    {
        if ((int)stage < fireWorksPositions.Length && KrVisualFxSystem.Instance)
            KrVisualFxSystem.Instance.DoFireWorks(fireWorksPositions[(int)stage], FireworksTime);
        if (homebase is null || !homebase.CameraBehaviour) return false;
        KrSoundManager.PlayUISound(KrUISoundId.MISSION_COMPLETE_LONG);
        if (KrSoundManager.Instance) KrSoundManager.Instance.Music.Celebrate(isLong: true);
        KrUIWindowController.ShowAccomplishmentWindow(homebase);
        homebase.CameraBehaviour.discoveryLocaKey = "";
        return homebase.CameraBehaviour.StartCamera(() => WatchFireworks(stage, homebase.CameraBehaviour));
    }

    /// <summary>The rockets rise when the flight is almost over: the camera then looks up to them from where it began.</summary>
    private void WatchFireworks(KrEVOStage stage, KrCameraBehaviour flight)
    {
        var view = new SceneObject("Fireworks", Object).Add<KrCameraBehaviour>(watch =>
        {
            watch.heroPosition = flight.GetCameraPosition(0);
            watch.heroLookAt = fireWorksPositions[(int)stage] + new Vector3(0, FireworksHeight, 0);
            watch.animationTime = FireworksTime - flight.AnimationTimeOverall;
        });
        if (view.StartCamera(End)) KrAdministration.CinematicActive = true; // hints can wait
        else End();

        void End()
        {
            view.Object.Destroy();
            TellOfUnlock(stage);
        }
    }

    private void TellOfUnlock(KrEVOStage stage) => KrEvents.EvoStageUnlocked.Fire(this, new KrEvoStageUnlockedArgs(stage));

    private static void CountUnlock(KrEVOStage stage)
    {
        if (stage is not (KrEVOStage.EVO2 or KrEVOStage.EVO3) || !KrAchievementManager.Instance) return;
        bool hasLevels = KrAchievementManager.Achievements.TryGetValue(KrAchievements.UnlockEvo, out KrAchievement? unlocks);
        if (stage == KrEVOStage.EVO3 && hasLevels && unlocks!.currentLevel <= 1) unlocks.FullfillLevel(1, true);
        KrAchievementManager.IncreaseAchievement(KrAchievements.UnlockEvo, 1);
    }
}
