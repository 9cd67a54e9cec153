using Kr.Mission;
using Kr.Persistence;

namespace Kr;

// What the player's maps show of the location.
public partial class KrLocation
{
    private const string FirstHomebase = "HomebaseEVO1";

    /// <summary>The player is being led here.</summary>
    public bool IsActiveWaypoint { get; set; }

    /// <summary>A mission waits until the player has the way here shown, who may never have been here.</summary>
    public bool IsAskedFor { get; set; }

    /// <summary>The place on it to which a hint sends the player, who may never have been here.</summary>
    public Vector3? HintedAt { get; set; }

    public bool VisibleOnMap => Discovered || IsActiveWaypoint || IsAskedFor || HintedAt is not null || type == KrLocationType.CheckPoint
        || type == KrLocationType.Homebase && evoStage <= KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers;

    /// <summary>Building sites wait until the first lesson has led the player home.</summary>
    public bool IsHidden => type == KrLocationType.MissionLocation && KrMissionManager.isStartTutorialActive
        && KrLocationManager.Instance.GetLocation(FirstHomebase) is not { Discovered: true };
}
