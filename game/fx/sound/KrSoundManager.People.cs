namespace Kr.Sound;

public partial class KrSoundManager
{
    /// <summary>People near the camera.</summary>
    private static float PeopleNearby => 0;
}
