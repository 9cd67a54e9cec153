namespace Kr.Content.Machines;

/// <summary>One of the driver's own arms in his cockpit: the hand stays where it holds, and the elbow finds its place.</summary>
internal sealed class DriversArm : Component, ILateFrameHook
{
    /// <summary>The right elbow hangs below the arm, and a little outwards.</summary>
    private static readonly Vector3 hangs = new(0.8f, -1, 0);

    public Transform hand = null!, sleeve = null!, upperSleeve = null!;

    /// <summary>Moves with the lever or the wheel, and the hand with it.</summary>
    public Transform grip = null!;

    /// <summary>The hand keeps its direction while a knob goes round below it.</summary>
    public bool isOnKnob;

    /// <summary>Moves the grip along the rim of a steering wheel.</summary>
    public RimHold? rim;

    /// <summary>In the cockpit's frame.</summary>
    public Vector3 shoulder;

    /// <summary>In the hand's frame.</summary>
    public Vector3 wrist;

    /// <summary>1 for the right arm and -1 for the left one.</summary>
    public float side = 1;

    public void OnLateFrame()
    {
        rim?.Move(grip);
        hand.Position = grip.Position;
        if (!isOnKnob) hand.Rotation = grip.Rotation;
        Vector3 to = hand.LocalPosition + Vector3.Transform(wrist, hand.LocalRotation), from = ShoulderNear(to), way = to - from;
        Vector3 pin = Vector3.Normalize(Vector3.Cross(way, hangs with { X = side * hangs.X }));
        Vector3 elbow = Link.Joint(from, to, Hands.UpperArm, Hands.Forearm, pin);
        upperSleeve.SetLocalPose(from, Turn.Look(elbow - from));
        sleeve.SetLocalPose(elbow, Turn.Look(to - elbow));
    }

    /// <summary>Whoever can't reach that far leans forward. Whoever has his levers close sits back, his shoulders out of sight.</summary>
    private Vector3 ShoulderNear(Vector3 place)
    {
        const float Reach = (Hands.UpperArm + Hands.Forearm) * 0.985f, Close = 0.43f;
        Vector3 way = shoulder - place;
        float distance = way.Length();
        if (distance > Reach) return place + way * (Reach / distance);
        if (distance >= Close) return shoulder;
        float aside = new Vector2(way.X, way.Y).LengthSquared();
        return place + way with { Z = -MathF.Sqrt(Close * Close - aside) };
    }
}
