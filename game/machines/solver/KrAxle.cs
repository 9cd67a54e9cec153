namespace Kr.MachineSystem;

/// <summary>Two wheels side by side, as the template describes them.</summary>
public sealed class KrAxle(Wheel left, Wheel right)
{
    /// <summary>Two fifths of the damper that lets a wheel's load sink back without swinging.</summary>
    private const float Damping = 0.26f;

    public readonly Wheel left = left, right = right;

    /// <summary>What the player sees of the wheels.</summary>
    public Transform? leftShown, rightShown;

    public bool isDriven, isSteered;

    /// <summary>kN that the anti-roll bar moves from one wheel to the other for each metre of difference in their travel.</summary>
    public float antiRoll;

    /// <summary>
    /// Makes an axle's wheels below a body whose origin lies on the ground. Each wheel carries `load` kN at rest, by which its spring gives
    /// way by `sag` metres.
    /// </summary>
    /// <param name="place">Middle of the right wheel.</param>
    public static KrAxle Create(SceneObject chassis, Vector3 place, float radius, float load, float sag = 0.1f, float travel = 0.25f)
    {
        return new KrAxle(Make("Left", -1), Make("Right", 1));

        Wheel Make(string side, int sign)
        {
            var mount = new SceneObject($"Wheel{side}", chassis) { Layer = (int)KrLayer.M_Wheel };
            mount.Transform.LocalPosition = new(place.X * sign, place.Y + travel - sag, place.Z);
            return mount.Add<Wheel>(wheel =>
            {
                wheel.Radius = radius;
                wheel.SuspensionDistance = travel;
                wheel.Mass = MathF.Max(0.05f, 0.25f * radius * radius);
                wheel.SpringRate = load / sag;
                wheel.DamperRate = Damping * load / MathF.Sqrt(sag);
            });
        }
    }

    /// <summary>The wheels of all axles: left, right, left, right from the first axle on.</summary>
    internal static KrWheelState[] WheelsOf(KrAxle[] axles, float weight)
    {
        var wheels = new KrWheelState[axles.Length * 2];
        for (int i = 0; i < wheels.Length; i++)
        {
            KrAxle axle = axles[i / 2];
            Wheel wheel = i % 2 == 0 ? axle.left : axle.right;
            Transform? shown = i % 2 == 0 ? axle.leftShown : axle.rightShown;
            wheels[i] = new KrWheelState(wheel) { shown = shown, staticLoad = weight / wheels.Length };
            if (shown is not null) wheels[i].shownAside = wheel.Transform.ToLocalPoint(shown.Position).X;
        }
        return wheels;
    }

    internal void SetAntiRoll()
    {
        float force = (left.Compression - right.Compression) * antiRoll;
        left.AddedSpringForce = force;
        right.AddedSpringForce = -force;
    }
}
