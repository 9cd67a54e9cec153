namespace Kr.Content.Machines;

/// <summary>Wheels that do not steer: those of one side run faster than those of the other, as tracks do.</summary>
internal static class SkiddingWheels
{
    /// <summary>Metres along the machine from the middle of an axle to the two springs that carry each of its wheels.</summary>
    private const float Spread = 0.18f;

    /// <summary>On the model's parts WheelFrontLeft, WheelRearLeft and their right ones.</summary>
    public static KrTrackController AddSkiddingWheels(this Rigging rig, SceneObject main)
    {
        Vector3 front = rig["WheelFrontRight"].Transform.LocalPosition, rear = rig["WheelRearRight"].Transform.LocalPosition;
        KrTrackController drive = rig.AddTrackDrive(main, [Moved(front, Spread), Moved(front, -Spread), Moved(rear, Spread),
            Moved(rear, -Spread)]);
        KrTrackVisuals visuals = main.Get<KrTrackVisuals>()!;
        visuals.left = [Tread(rig, "Left")];
        visuals.right = [Tread(rig, "Right")];
        return drive;
    }

    private static Vector3 Moved(Vector3 place, float ahead) => place + new Vector3(0, 0, ahead);

    private static WheelTread Tread(Rigging rig, string side)
    {
        SceneObject front = rig["WheelFront" + side], rear = rig["WheelRear" + side];
        return front.Add<WheelTread>(tread => tread.Set(front.Transform.LocalPosition.Y, front.Transform, rear.Transform));
    }
}

/// <summary>Turns all wheels of one side as far as these have rolled.</summary>
internal sealed class WheelTread : Component, IKrTread
{
    private Transform[] wheels = [];
    private float radius = 1, travel;

    public void Set(float metres, params Transform[] turning)
    {
        radius = metres;
        wheels = turning;
    }

    public float Travel
    {
        get => travel;
        set
        {
            if (travel == value) return;
            travel = value;
            Quaternion turn = Turn.Euler(float.RadiansToDegrees(travel / radius) % 360, 0, 0);
            foreach (Transform wheel in wheels) wheel.LocalRotation = turn;
        }
    }
}
