using Kr.Mission;

namespace Kr.VisualFx;

/// <summary>A tile whose light map has to be painted anew, because what stands there has changed.</summary>
public sealed class KrRuntimeLightMapBakeJob
{
    private readonly WeakReference<KrMission?> running = new(null);

    public Int2 tileCoord;

    /// <summary>The texels of this area are replaced: x and z of the world.</summary>
    public Rect topViewRect;

    /// <summary>What it has put up stands there, too. A waiting job does not keep a mission in memory that is over.</summary>
    public KrMission? mission
    {
        get => running.TryGetTarget(out KrMission? found) ? found : null;
        set => running.SetTarget(value);
    }

    /// <summary>For whoever looks for faults: what has asked for it.</summary>
    public string bakeTriggers = "";

    /// <summary>Makes the job ready for another tile.</summary>
    public void Pool()
    {
        mission = null;
        bakeTriggers = "";
    }

    public void AddBakeTrigger(string trigger) => bakeTriggers += bakeTriggers.Length > 0 ? ", " + trigger : trigger;

    /// <summary>Widens the area until it holds the other one, too.</summary>
    public void Enclose(Rect other)
    {
        float west = Math.Min(topViewRect.X, other.X);
        float south = Math.Min(topViewRect.Y, other.Y);
        float east = Math.Max(topViewRect.X + topViewRect.Width, other.X + other.Width);
        float north = Math.Max(topViewRect.Y + topViewRect.Height, other.Y + other.Height);
        topViewRect = new Rect(west, south, east - west, north - south);
    }
}
