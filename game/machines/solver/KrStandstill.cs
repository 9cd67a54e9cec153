namespace Kr.MachineSystem;

/// <summary>Notices that a vehicle pulls and yet stays where it is, and whether something stands in its way.</summary>
internal sealed class KrStandstill
{
    /// <summary>Seconds without pull after which a new try begins. Whoever shunts to and fro in a pit is still trying.</summary>
    private const float Pause = 1.5f;

    /// <summary>Seconds for which a touch counts: what is pushed against bounces off now and then.</summary>
    private const float TouchLasts = 0.8f;

    /// <summary>A surface that is steeper than this bars the way; what is flatter can be driven on.</summary>
    private const float SteepestWay = 0.5f;

    /// <summary>On the map: loose earth that moves below a machine throws it up and down.</summary>
    private Vector2 from;
    private double since, lastPull = double.NegativeInfinity, lastTouch = double.NegativeInfinity;

    public bool IsStuck { get; private set; }

    /// <summary>A wall, fence or post touches the vehicle's body or tool, or a low edge its wheels. A bank of earth is none.</summary>
    public bool IsBarred => Clock.Now - lastTouch < TouchLasts;

    /// <param name="leastWay">Metres within the patience, in seconds, that a free vehicle makes in any case.</param>
    public void Watch(Vector3 place, bool pulls, float leastWay, float patience)
    {
        Vector2 onMap = new(place.X, place.Z);
        if (pulls) lastPull = Clock.Now;
        if (Clock.Now - lastPull > Pause || Vector2.Distance(from, onMap) > leastWay)
        {
            from = onMap;
            since = Clock.Now;
        }
        IsStuck = pulls && Clock.Now - since > patience;
    }

    /// <summary>What the vehicle's body has touched last.</summary>
    public Collider? Obstacle { get; private set; }

    /// <summary>Where that was.</summary>
    public Vector3 PlaceOfTouch { get; private set; }

    public void Touch(Collider obstacle, ContactPoint touch)
    {
        if (obstacle is GroundCollider || MathF.Abs(touch.Normal.Y) >= SteepestWay) return;
        Touch(touch.Point);
        Obstacle = obstacle;
    }

    /// <summary>A wheel leans on a low edge.</summary>
    public void Touch(Vector3 place)
    {
        PlaceOfTouch = place;
        lastTouch = Clock.Now;
        Obstacle = null;
    }
}
