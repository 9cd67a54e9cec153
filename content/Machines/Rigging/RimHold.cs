namespace Kr.Content.Machines;

/// <summary>
/// A hand on the rim of a steering wheel. It goes round with the wheel as far as an arm likes to, then takes hold again further back, where
/// no spoke is.
/// </summary>
/// <param name="radius">Metres from the hub to the rim.</param>
/// <param name="inHand">From the rim's frame, whose z points away from the hub, to that of the hand.</param>
internal sealed class RimHold(KrMachineInteriorSteeringWheel wheel, bool isLeft, float radius, Quaternion inHand)
{
    /// <summary>Metres by which a hand is lifted off the rim, and the seconds that it takes to move on.</summary>
    private const float Lift = 0.045f, Seconds = 0.28f;

    /// <summary>Degrees by which the wheel has to turn past a border before the hand moves on.</summary>
    private const float Slack = 6;

    /// <summary>Degrees from the top of the rim to where the right hand holds it while the machine drives straight on.</summary>
    public const float Usual = 62;

    /// <summary>
    /// From so many degrees of the wheel on, the right hand holds at a place of the rim, in degrees from its top. The left hand mirrors it.
    /// </summary>
    private static readonly (float From, float Place)[] holds =
        [(float.MinValue, 225), (-130, 180), (-76, 125), (-16, Usual), (38, -15), (113, -62), (162, -115), (float.MaxValue, 0)];

    private const int AtRest = 3;

    private readonly Vector3 hub = wheel.Transform.LocalPosition;
    private readonly Quaternion straight = wheel.Transform.LocalRotation;
    private int held = AtRest;
    private float lastPlace = Usual, place = Usual, moved = 1;

    public void Move(Transform grip)
    {
        float turned = isLeft ? -wheel.Degrees : wheel.Degrees;
        if (turned < holds[held].From - Slack || turned > holds[held + 1].From + Slack) TakeHold(turned);
        moved = MathF.Min(1, moved + Clock.Delta / Seconds);
        place = float.Lerp(lastPlace, holds[held].Place, KrMath.SmoothStep(moved));
        float angle = turned + place;
        Quaternion round = straight * Turn.Euler(0, isLeft ? -angle : angle, 0);
        float up = Lift * MathF.Sin(moved * MathF.PI);
        grip.SetLocalPose(hub + Vector3.Transform(new Vector3(0, up, radius), round), round * inHand);
    }

    private void TakeHold(float turned)
    {
        lastPlace = place;
        moved = 0;
        held = 0;
        while (turned > holds[held + 1].From) held++;
    }
}
