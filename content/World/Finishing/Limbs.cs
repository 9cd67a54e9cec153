using Kr.Content.World.Traffic;

namespace Kr.Content.World.Finishing;

/// <summary>Bends the joints of somebody until his feet and hands are where a <see cref="Posture"/> wants them.</summary>
internal static class Limbs
{
    /// <summary>Takes a posture. `ground` is the height of the ground in the model's frame.</summary>
    public static void Take(Model model, Posture posture, double ground)
    {
        Part body = model["Body"];
        Pose(body, posture.Hips);
        Pose(model["Chest"], posture.Chest);
        Pose(model["Head"], posture.Head);
        foreach (var (side, name) in new[] { (-1, "Left"), (1, "Right") })
        {
            Step(model, name, side, side < 0 ? posture.LeftFoot : posture.RightFoot, body.Joint, (float)ground);
            Reach(model, name, side, side < 0 ? posture.LeftHand : posture.RightHand, body.Joint);
        }
    }

    private static void Pose(Part part, Tilt tilt)
    {
        part.Lift = -tilt.Forward;
        part.Swing = tilt.Left;
        part.Tilt = tilt.Right;
    }

    private static void Step(Model model, string name, int side, Foot foot, Vector3 hips, float ground)
    {
        const double HighSeat = 0.72, Dangling = 0.56;
        float size = (float)model.Size;
        double low = foot.IsFree ? hips.Y
            : foot.Dangles && hips.Y - ground > HighSeat * size ? hips.Y - Dangling * size : ground;
        Vector3 ankle = new((float)foot.Ahead * size, (float)low + (float)(foot.Up + (foot.IsFree ? 0 : Pedestrian.Ankle)) * size,
            (float)foot.Aside * side * size);
        var knee = new Vector3(1, foot is { IsFree: true, Ahead: < -0.1 } ? -0.4f : 0.35f, side * (float)foot.Knee);
        Bend(model[$"Thigh{name}"], model[$"Shin{name}"], model[$"Foot{name}"], ankle, knee, folds: -1);
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(foot.Out));
        var (rise, level) = Math.SinCos(double.DegreesToRadians(foot.Toes));
        Vector3 toes = new((float)(cos * level), (float)rise, (float)(sin * level * side));
        Vector3 across = Vector3.Normalize(new((float)(-sin * side), 0, (float)cos));
        Orient(model[$"Foot{name}"], toes, Vector3.Cross(across, toes));
    }

    private static void Reach(Model model, string name, int side, Hand hand, Vector3 hips)
    {
        float size = (float)model.Size;
        Vector3 wrist = hips + new Vector3((float)hand.Ahead, (float)hand.Up, side * (float)hand.Aside) * size;
        Point elbow = hand.Elbow ?? (-0.7, -0.7, 0.55);
        Part forearm = model[$"Forearm{name}"];
        Part palm = model[$"Hand{name}"];
        Bend(model[$"Arm{name}"], forearm, palm, wrist, new((float)elbow.X, (float)elbow.Y, side * (float)elbow.Z), folds: 1);
        Vector3 fingers = -Row(forearm.Frame, 2);
        if (hand.Hold == Hold.Nothing)
        {
            palm.Lift = 12;
            palm.Swing = palm.Tilt = 0;
            return;
        }
        Vector3 level = new(fingers.X, hand.Hold == Hold.Upright ? fingers.Y * 0.3f : 0, fingers.Z);
        if (level.LengthSquared() < 0.01f) level = Vector3.UnitX;
        fingers = Vector3.Normalize(level);
        Vector3 thumb = hand.Hold == Hold.Flat
            ? Vector3.Cross(Vector3.UnitY, fingers) * side
            : Vector3.Normalize(Vector3.UnitY - fingers * fingers.Y);
        Orient(palm, thumb, -fingers);
    }

    /// <summary>Two parts and what hangs on them, with the joint between them as near to a direction as it can be.</summary>
    /// <param name="folds">1 if the lower part folds forward, as an arm does, and -1 if it folds backward.</param>
    private static void Bend(Part upper, Part lower, Part end, Vector3 target, Vector3 towards, int folds)
    {
        const float StraightArm = 0.982f, StraightLeg = 0.998f; // no elbow is ever quite straight
        float first = lower.Joint.Length();
        float second = end.Joint.Length();
        Vector3 from = Vector3.Transform(upper.Joint, upper.Parent!.Frame);
        Vector3 way = target - from;
        float farthest = (first + second) * (folds > 0 ? StraightArm : StraightLeg);
        float distance = Math.Clamp(way.Length(), MathF.Abs(first - second) * 1.05f, farthest);
        way = Vector3.Normalize(way);
        Vector3 aside = Vector3.Normalize(towards - way * Vector3.Dot(towards, way));
        float along = (distance * distance + first * first - second * second) / (2 * distance);
        Vector3 joint = from + way * along + aside * MathF.Sqrt(Math.Max(0, first * first - along * along));
        Vector3 ahead = aside * -folds;
        Hang(upper, joint - from, ahead);
        Hang(lower, from + way * distance - joint, ahead);
    }

    /// <summary>Lets a part hang along a direction, with its front as near to another as it can be.</summary>
    private static void Hang(Part part, Vector3 along, Vector3 front)
    {
        Vector3 up = -Vector3.Normalize(along);
        Orient(part, Vector3.Normalize(front - up * Vector3.Dot(front, up)), up);
    }

    /// <summary>Turns a part so that its x and y axes lie along these, in the model's frame.</summary>
    private static void Orient(Part part, Vector3 x, Vector3 y)
    {
        const float Upright = 0.9999f;
        Matrix4x4 parent = part.Parent!.Frame;
        Vector3 ahead = Local(x);
        Vector3 up = Local(y);
        Vector3 right = Vector3.Cross(ahead, up);
        bool isUpright = MathF.Abs(ahead.Y) > Upright;
        part.Lift = Degrees(MathF.Asin(Math.Clamp(ahead.Y, -1, 1)));
        part.Swing = isUpright ? 0 : Degrees(MathF.Atan2(-ahead.Z, ahead.X));
        part.Tilt = isUpright ? Degrees(MathF.Atan2(up.Z, right.Z)) : Degrees(MathF.Atan2(-right.Y, up.Y));

        Vector3 Local(Vector3 axis) => new(Vector3.Dot(axis, Row(parent, 1)), Vector3.Dot(axis, Row(parent, 2)),
            Vector3.Dot(axis, Row(parent, 3)));
    }

    /// <summary>An axis of a frame: x is the first.</summary>
    private static Vector3 Row(Matrix4x4 frame, int axis) => axis switch
    {
        1 => new(frame.M11, frame.M12, frame.M13),
        2 => new(frame.M21, frame.M22, frame.M23),
        _ => new(frame.M31, frame.M32, frame.M33),
    };

    private static double Degrees(float radians) => double.RadiansToDegrees(radians);
}
