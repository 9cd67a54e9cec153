using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Shows a crane's hook and what hangs on it, the ground below and the place where it has to go. The higher the hook hangs, the more
/// steeply the view looks down: so it needn't go far away to see the ground, where the mark shows how far away the hook would come down.
/// </summary>
public class KrCameraTargetCrane : KrCameraTargetOrbitStatic
{
    /// <summary>How fast the view follows a hook that goes to another piece, or over the edge of a roof, per second.</summary>
    private const float FitSpeed = 2;

    /// <summary>Metres from the hook to the ground from which on the view looks down as steeply as it can.</summary>
    private const float High = 30;

    /// <summary>Degrees from the middle of the picture to its upper edge, under which a far goal stays.</summary>
    private const float ToUpperEdge = 30;

    /// <summary>Metres from the mark on a piece of cargo down to its foot.</summary>
    private const float PieceHeight = 1.7f;

    /// <summary>Metres from the hook within which the crane is seen, and up to which the view looks above the hook.</summary>
    private const float Around = 8;

    /// <summary>Metres from the foot of a load or a cab up to what has to be seen of it.</summary>
    private const float OverFoot = 1;

    public KrHookComponent hook = null!;

    /// <summary>The crane's cab and the end of its boom, if they belong to the picture.</summary>
    public Transform? cab, boomTip;

    /// <summary>From the hook to what the view looks at, as the camera is turned.</summary>
    private Vector3 middle;

    private float lean, drawBack;

    public override float Lean => lean;

    public override float DrawBack => drawBack;

    /// <summary>The load always hangs in the open, unlike what lies between it and the ground.</summary>
    public override Vector3 Middle => hook.Transform.Position;

    /// <summary>Unless the hook hangs high above the crane, no roof must hide that either.</summary>
    public override Vector3? AlsoSeen =>
        cab is not null && hook.Transform.Position.Y - cab.Position.Y < High / 2 ? cab.Position + Vector3.UnitY * OverFoot : Load;

    private Vector3 Load => hook.ConnectedCargo is var hanging && hanging
        ? hanging.Transform.Position + hanging.Transform.Up * OverFoot : hook.Transform.Position;

    /// <summary>Where the hook has to go, if the player is led there or sees the way.</summary>
    protected virtual Vector3? Goal => hook.Goal;

    public override void InitComponent() => load = hook.Transform;

    protected override void FitPicture(float seconds)
    {
        float share = MathF.Min(1, seconds * FitSpeed);
        lean = KrGlide.Lerp(lean, FindLean(), share);
        Quaternion look = Turn.Euler(Manager.TargetTiltAngle + lean, Yaw, 0);
        (Vector3 seen, float distance) = Fit(look).Find(UsualZoom);
        middle = KrGlide.Lerp(middle, seen, share);
        drawBack = KrGlide.Lerp(drawBack, distance / UsualZoom - 1, share);
        Transform.Position = hook.Transform.Position + Vector3.Transform(middle, look);
    }

    private float FindLean()
    {
        float steepest = Manager.maxTiltAngle;
        if (Goal is { } goal)
        {
            Vector3 way = goal - hook.Transform.Position;
            float down = float.RadiansToDegrees(MathF.Atan2(-way.Y, KrUtil.Distance2d(way, default)));
            steepest = MathF.Min(steepest, down + ToUpperEdge);
        }
        return MathF.Max(0, steepest - Manager.TargetTiltAngle) * MathF.Min(1, hook.HeightOverGround / High);
    }

    private KrCameraFit Fit(Quaternion look)
    {
        Vector3 place = hook.Transform.Position, ground = place - Vector3.UnitY * hook.HeightOverGround;
        var fit = new KrCameraFit(look, place);
        fit.Include(place);
        fit.Include(ground);
        fit.Include(Load);
        if (Goal is { } goal) fit.Include(Towards(goal, ground.Y));
        if (cab is not null) fit.Include(place + Near(cab.Position - place));
        if (boomTip is not null) fit.Include(place + Near(boomTip.Position - place));
        return fit;
    }

    /// <summary>The foot of a piece where the hook has to go, or as much of the way there as belongs to the picture.</summary>
    private Vector3 Towards(Vector3 goal, float ground)
    {
        Vector3 place = hook.Transform.Position, way = (goal - place) with { Y = 0 };
        float height = Math.Clamp(goal.Y, ground, place.Y + Around) - PieceHeight;
        return (place + way * (UsualZoom / MathF.Max(UsualZoom, way.Length()))) with { Y = height };
    }

    private static Vector3 Near(Vector3 way) => way * (Around / MathF.Max(Around, way.Length()));
}
