namespace Kr.Content.World.Traffic;

/// <summary>Poses the limbs of people as they walk and work.</summary>
public static class Gait
{
    /// <summary>Metres from the hip to the knee, and on to the sole.</summary>
    public const float Thigh = 0.44f, Shin = 0.49f;

    /// <summary>Metres that somebody of 1.8 m walks in two steps: so many that no foot slips.</summary>
    private const float Stride = 1.3f;

    /// <summary>Metres from the shin's line to the parts of the sole that touch the ground.</summary>
    private const float ToHeel = 0.07f, ToBall = 0.15f;

    /// <summary>Degrees. Arms swing farther forward than back, and whoever walks leans into it.</summary>
    private const float ArmSwing = 22, ArmForward = 4, Lean = 2;

    /// <summary>Degrees by which the hips of somebody who stands sink towards the leg that carries nothing.</summary>
    private const float Ease = 5;

    /// <summary>
    /// Degrees by which a leg's hip is bent forward and its knee backward in twentieths of two steps. They begin as its heel touches the
    /// ground; the foot leaves it after eleven.
    /// </summary>
    private static readonly float[]
        hips = [17.2f, 14.5f, 12.5f, 9.7f, 5.3f, -0.1f, -5.1f, -9.1f, -12, -14.8f, -17.4f, -18.5f, -15.7f, -7.9f, 3.8f, 16.1f, 25, 28.2f,
            26.1f, 21.5f],
        knees = [2.9f, 4.5f, 8.3f, 10.4f, 9, 5.6f, 2.9f, 2.6f, 3.8f, 5, 7.1f, 12.2f, 21.5f, 32.6f, 40.9f, 42.4f, 36.6f, 26.1f, 14.7f, 6.2f];

    /// <summary>Poses the limbs for so many metres walked.</summary>
    public static void Walk(ModelRig rig, float metres)
    {
        Vector3 standing = rig.Model.Nodes[0].Position;
        float size = standing.Y / (Thigh + Shin);
        float reach = 0;
        for (int i = 0; i < 2; i++)
        {
            float phase = (metres / (Stride * size) + i * 0.5f) % 1;
            float hip = At(hips, phase);
            float knee = At(knees, phase);
            reach = Math.Max(reach, Reach(hip, knee));
            Pose(rig, i, -hip - Lean, knee, ArmSwing * MathF.Cos(phase * MathF.Tau) - ArmForward - Lean);
        }
        rig.Parts[0].Transform.SetLocalPose(standing with { Y = reach * size }, Turn.Euler(Lean, 0, 0));
    }

    /// <summary>Somebody who stands and works: he writes a list, shows others the way, or bends over what he repairs.</summary>
    public static void Work(ModelRig rig, int number, float seconds)
    {
        float quick = MathF.Sin(seconds * 7);
        float slow = MathF.Sin(seconds * 1.1f);
        var (bend, left, right) = (number % 3) switch
        {
            0 => (4 + 2 * slow, -48, -62 + 4 * quick),
            1 => (2 * slow, 6 * slow, -80 + 14 * slow),
            _ => (38 + 4 * slow, -38 + 12 * quick, -46 - 9 * quick),
        };
        rig.Parts[0].Transform.SetLocalPose(rig.Model.Nodes[0].Position, Turn.Euler(bend, 0, Ease));
        Pose(rig, 0, -bend, 0, left, -Ease);
        Pose(rig, 1, -bend - 15, 24, right, -Ease);
    }

    /// <summary>Somebody at a market stall: he looks and waits, reaches for what lies there, or talks with his hands.</summary>
    public static void Trade(ModelRig rig, int number, float seconds)
    {
        const float Busy = 9;   // seconds until somebody does something else
        float slow = MathF.Sin(seconds * 0.9f + number);
        float quick = MathF.Sin(seconds * 4 + number);
        var (bend, left, right) = ((number + (int)(seconds / Busy)) % 3) switch
        {
            0 => (3 + 2 * slow, -6 + 3 * slow, -12 - 3 * slow),
            1 => (17 + 4 * slow, -24, -58 + 14 * slow),
            _ => (3 * slow, -34 + 6 * quick, -52 - 9 * quick),
        };
        rig.Parts[0].Transform.SetLocalPose(rig.Model.Nodes[0].Position, Turn.Euler(bend, 0, Ease));
        Pose(rig, 0, -bend, 0, left, -Ease);
        Pose(rig, 1, -bend - 15, 24, right, -Ease);
    }

    /// <summary>Degrees backwards. The parts stand in the order in which <see cref="Pedestrian"/> adds them.</summary>
    private static void Pose(ModelRig rig, int side, float thigh, float shin, float arm, float aside = 0)
    {
        rig.Parts[1 + 3 * side].Transform.LocalRotation = Turn.Euler(thigh, 0, aside);
        rig.Parts[2 + 3 * side].Transform.LocalRotation = Turn.Euler(shin, 0, 0);
        rig.Parts[3 + 3 * side].Transform.LocalRotation = Turn.Euler(arm, 0, 0);
    }

    private static float At(float[] course, float phase)
    {
        float place = phase * course.Length;
        int index = (int)place;
        return float.Lerp(course[index % course.Length], course[(index + 1) % course.Length], place - index);
    }

    /// <summary>Metres from the hip down to the lowest point of the sole.</summary>
    private static float Reach(float hip, float knee)
    {
        float shin = float.DegreesToRadians(hip - knee);
        float sin = MathF.Sin(shin);
        return Thigh * MathF.Cos(float.DegreesToRadians(hip)) + Shin * MathF.Cos(shin) + Math.Max(ToHeel * sin, -ToBall * sin);
    }
}
