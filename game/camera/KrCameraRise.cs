using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Finds how steeply the camera has to look down, and how near it has to be, to see a machine: as wanted, or, where a house, a bank or a
/// roof stands between, from over or below it. Where a little less distance is the smaller evil, the angle stays.
/// </summary>
public sealed class KrCameraRise(KrCameraCollisionCheck obstacles)
{
    /// <summary>Degrees between two angles that are tried.</summary>
    private const float Step = 5;

    /// <summary>Half the distance is as bad as an angle that is wrong by so many degrees; a quarter is four times as bad.</summary>
    private const float HalfTheWay = 50;

    /// <summary>
    /// Metres beside the camera and below the line of sight that have to be free: roofs and balconies reach further than their solid boxes.
    /// </summary>
    private const float Beside = 1.5f, Below = 0.4f;

    /// <summary>The camera comes nearer in such steps until it sees the machine's foot, up to a quarter of its distance.</summary>
    private const float ComesNearer = 0.84f, Nearest = 0.25f;

    /// <summary>As many degrees steeper is still better than a machine whose lower half is hidden.</summary>
    private const float HalfHidden = 110;

    /// <summary>The machine in the picture.</summary>
    public KrMachine Machine { get; set; } = null!;

    /// <summary>From the target to the foot of the machine's near end, which has to be seen, too.</summary>
    public Vector3 ToFoot { get; set; }

    /// <summary>The share of the wanted distance from which target and foot are seen from the angle that was found.</summary>
    public float Share { get; private set; } = 1;

    /// <summary>Limits of the angle, in degrees.</summary>
    public float Lowest { get; set; }

    public float Steepest { get; set; }

    /// <summary>Degrees to look down along a yaw.</summary>
    public float Find(Vector3 target, float yaw, float wanted, float distance)
    {
        float best = wanted, least = Evil(target, yaw, wanted, distance, float.PositiveInfinity, out float share);
        Share = share;
        if (least == 0) return wanted;
        for (float tilt = Lowest; tilt <= Steepest; tilt += Step)
        {
            float turned = MathF.Abs(tilt - wanted);
            if (turned >= least) continue;
            float evil = turned + Evil(target, yaw, tilt, distance, least - turned, out share);
            if (evil >= least) continue;
            least = evil;
            best = tilt;
            Share = share;
        }
        return best;
    }

    /// <summary>How much of the wanted distance the camera can stand back from its target, up to 1.</summary>
    public float ShareOfWay(Vector3 target, float yaw, float tilt, float distance)
    {
        Quaternion turn = Turn.Euler(tilt, yaw, 0);
        target -= Vector3.UnitY * Below;
        Vector3 eye = target - Vector3.Transform(Vector3.UnitZ * distance, turn), side = Vector3.Transform(Vector3.UnitX * Beside, turn);
        return MathF.Min(FreeShare(target, eye - side), FreeShare(target, eye + side));
    }

    /// <summary>A roof or a pit's edge may leave the target free and hide the machine below it, until the camera comes nearer.</summary>
    /// <param name="most">From here on an angle is no longer of use, and isn't looked at any closer.</param>
    private float Evil(Vector3 target, float yaw, float tilt, float distance, float most, out float share)
    {
        float free = MathF.Max(ShareOfWay(target, yaw, tilt, distance), 0.01f), halfHidden = EvilOf(free) + HalfHidden;
        Vector3 way = distance * Vector3.Transform(Vector3.UnitZ, Turn.Euler(tilt, yaw, 0));
        for (share = free; share >= free * Nearest; share *= ComesNearer)
        {
            float evil = EvilOf(share);
            if (MathF.Min(evil, halfHidden) >= most) return float.PositiveInfinity;
            if (!obstacles.IsHidden(target + ToFoot, target - way * share, Machine)) return evil;
        }
        share = free;
        return halfHidden;
    }

    private static float EvilOf(float share)
    {
        float halvings = MathF.Log2(share);
        return halvings * halvings * HalfTheWay;
    }

    private float FreeShare(Vector3 target, Vector3 eye) => obstacles.FreeWay(target, eye) / Vector3.Distance(target, eye);
}
