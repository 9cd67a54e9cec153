namespace Kr.UI;

/// <summary>Switches the world into the map view and back.</summary>
public static partial class KrMapManager
{
    public static void EnableMap(bool enable, bool playSound) => KrEvents.MapToggle.Fire(null, new(enable));
}
