namespace Kr;

/// <summary>The way to a desktop store. No scene of this version has one, so nothing is ever initialized.</summary>
[Unused]
public sealed class KrSteamManager : KrBehaviour
{
    public int appID = 480;
    public bool initialized, debugSteam;

    public static KrSteamManager? Instance { get; private set; }

    public static bool Initialized => Instance && Instance!.initialized;

    public static bool DebugSteam
    {
        get => Instance && Instance!.debugSteam;
        set
        {
            if (Instance) Instance!.debugSteam = value;
        }
    }
}
