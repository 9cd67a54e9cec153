namespace Kr.Engine;

/// <summary>A rope: the two anchors stay within a length of each other.</summary>
public sealed class DistanceJoint : Joint
{
    private float maxDistance, lastDistance = float.NaN;
    private LimitSpring spring;

    /// <summary>The rope's length in metres. May be changed in every step to wind it in or out.</summary>
    public float MaxDistance
    {
        get => maxDistance;
        set { if (maxDistance != value)
        {
            maxDistance = value;
            Changed();
        } }
    }

    /// <summary>Zero for a rope that does not stretch.</summary>
    public LimitSpring Spring
    {
        get => spring;
        set
        {
            spring = value;
            Changed();
        }
    }

    /// <summary>How far apart the anchors are now.</summary>
    public float Distance => Motion.Position.Length();

    internal override void BeforeStep()
    {
        // Without knowing the speed of winding the rope would lag behind it.
        Settings.LinearLimitSpeed = float.IsNaN(lastDistance) ? 0 : (maxDistance - lastDistance) / Clock.Step;
        lastDistance = maxDistance;
        base.BeforeStep();
    }

    private protected override void Fill(JointSettings s)
    {
        Array.Fill(s.Motions, JointMotion.Free);
        Array.Fill(s.Motions, JointMotion.Limited, 0, 3);
        s.Linear = new() { High = maxDistance, Spring = spring };
    }
}
