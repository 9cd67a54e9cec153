namespace Kr.Engine;

/// <summary>A rope: the two anchors stay within a length of each other.</summary>
public sealed class DistanceJoint : Joint
{
    /// <summary>Metres. May be changed in every step to wind the rope in or out.</summary>
    public float MaxDistance { get; set; }

    /// <summary>Zero for a rope that does not stretch.</summary>
    public LimitSpring Spring { get; set; }

    /// <summary>How far apart the anchors are now.</summary>
    public float Distance => throw new NotImplementedException();
}
