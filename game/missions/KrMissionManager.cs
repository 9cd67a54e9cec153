using System.Collections;
using Kr.Persistence;

namespace Kr.Mission;

/// <summary>Knows the mission that is played.</summary>
public partial class KrMissionManager : KrManager<KrMissionManager>
{
    public const string VEHICLE_MAINTENANCE_ID = "Tutorial_VehicleMaintenance";

    /// <summary>One of the tutorials is running with which every company begins.</summary>
    public static bool isStartTutorialActive, isStartTutorial2Active, isStartTutorial3Active;

    public KrMission? currentMission;

    public static KrMission? CurrentMission => Instance ? Instance.currentMission : null;

    public static bool IsMissionActive => CurrentMission is { } mission && mission && mission.State == KrMissionState.Active;

    /// <summary>The player has learned how machines are repaired.</summary>
    public static bool IsMaintenanceTutorialSeen
    {
        get => KrProfileManager.ActiveProfile.Data.PlayerStats.MissionIsSeen(VEHICLE_MAINTENANCE_ID);
        set
        {
            KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
            if (value) stats.AddSeenMission(VEHICLE_MAINTENANCE_ID);
            else stats.RemoveSeenMission(VEHICLE_MAINTENANCE_ID);
        }
    }

    /// <summary>Tells the player again what is to be done.</summary>
    public static void ShowCurrentObjective() => KrEvents.UIEvent.Fire(null, new(KrUIEventArgs.KrUIEventType.MissionObjective));

    /// <summary>Offers to explain how machines are repaired.</summary>
    public static void ShowMaintenanceTutorial() { }

    public override IEnumerator Init()
    {
        yield return null;
    }
}
