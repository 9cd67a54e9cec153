namespace Kr;

/// <summary>The way to a desktop store. No scene of this version has one, so nothing is ever initialized.</summary>
public sealed class KrSteamManager : KrBehaviour
{
    [Unused] public int appID = 480;
    public bool initialized, debugSteam;

    public static KrSteamManager? Instance { get; private set; }

    [Unused] public static bool Initialized => Instance && Instance!.initialized;

    [Unused]
    public static bool DebugSteam
    {
        get => Instance && Instance!.debugSteam;
        set
        {
            if (Instance) Instance!.debugSteam = value;
        }
    }
}
