using Kr.TrafficSystem;

namespace Kr.Sound;

public partial class KrSoundManager
{
    /// <summary>People near the camera, who are heard as a crowd.</summary>
    private static float PeopleNearby => KrAgentManager.ActiveSpawner?.InCloseRangeCount ?? 0;
}
