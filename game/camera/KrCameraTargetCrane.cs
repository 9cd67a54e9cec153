using Kr.MachineSystem;

namespace Kr;

/// <summary>Shows a crane's hook, its load and goal. Over a high hook it looks down steeply, and so sees the ground from near.</summary>
public class KrCameraTargetCrane : KrCameraTargetOrbitStatic
{
    /// <summary>Metres from the hook to the ground from which on the view looks down as steeply as it can.</summary>
    private const float High = 30;

    /// <summary>Degrees from the middle of the picture to its upper edge, under which a far goal stays.</summary>
    private const float ToUpperEdge = 30;

    /// <summary>Metres from the mark on a piece of cargo down to its foot.</summary>
    private const float PieceHeight = 1.7f;

    /// <summary>Metres from the hook within which the crane is seen, and of a high hook's way to its goal.</summary>
    private const float Around = 8;

    /// <summary>Metres from a crane beyond which it sets nothing down.</summary>
    internal const float OutOfReach = 60;

    public KrHookComponent hook = null!;

    /// <summary>What carries the boom, and its end, if they belong to the picture.</summary>
    public Transform? foot, boomTip;

    /// <summary>Whether the player is led to the hook's goal, or sees the way. Otherwise that is just the nearest piece.</summary>
    protected bool IsLed => hook.IsLed || hook.showWay;

    /// <summary>Where the hook has to go next, unless that is far away.</summary>
    protected virtual Vector3? Goal => hook.Goal is { } goal
        && KrUtil.Distance2d(goal, machine.GetPosition()) < (IsLed ? OutOfReach : UsualZoom) ? goal : null;

    protected override Vector3? Followed => hook.Transform.Position;

    /// <summary>From behind a house or within it, one sees the hook through a gap at best, and not what it comes down on.</summary>
    protected override float ChooseSide(float angle) => CountFree(-angle) > CountFree(angle) ? -angle : angle;

    private int CountFree(float angle)
    {
        Quaternion look = Look(ForwardYaw + angle, FindLean());
        (Vector3 middle, float distance) = Fit(hook.Transform.Position, look);
        return hook.CountFree(hook.Transform.Position + Vector3.Transform(middle - distance * Vector3.UnitZ, look));
    }

    protected override void FitPicture(float share)
    {
        Lean = KrGlide.Lerp(Lean, FindLean(), share);
        base.FitPicture(share);
    }

    /// <summary>From 0 for a hook on the ground to 1.</summary>
    private float HowHigh => MathF.Min(1, hook.HeightOverGround / High);

    private float FindLean()
    {
        float steepest = Manager.maxTiltAngle;
        if (Goal is { } goal)
        {
            Vector3 way = goal - hook.Transform.Position;
            float down = float.RadiansToDegrees(MathF.Atan2(-way.Y, KrUtil.Distance2d(way, default)));
            steepest = MathF.Min(steepest, down + ToUpperEdge);
        }
        return MathF.Max(0, steepest - tiltAtStart) * HowHigh;
    }

    private protected override void Compose(ref KrCameraFit fit)
    {
        Vector3 place = hook.Transform.Position, ground = place - Vector3.UnitY * hook.HeightOverGround;
        fit.Include(place);
        fit.Include(ground);
        (Vector3 first, Vector3 last) = hook.EndsOfLoad;
        fit.Include(Towards(first, Around));
        fit.Include(Towards(last, Around));
        if (foot is not null) fit.Include(Towards(foot.Position, Around));
        if (boomTip is not null) fit.Include(Towards(boomTip.Position, Around));
        if (Goal is not { } goal) return;
        float shown = float.Lerp(UsualZoom, Around, HowHigh); // else a high hook would only be seen from very far
        float footOfPiece = MathF.Max(goal.Y, ground.Y) - PieceHeight;
        fit.Include(Towards(goal with { Y = place.Y }, shown) with { Y = footOfPiece });
    }

    /// <summary>A place, or as much of the way there from the hook as belongs to the picture.</summary>
    private Vector3 Towards(Vector3 place, float longest)
    {
        Vector3 way = place - hook.Transform.Position;
        return hook.Transform.Position + way * (longest / MathF.Max(longest, way.Length()));
    }
}
