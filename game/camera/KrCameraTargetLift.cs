using Kr.MachineSystem;

namespace Kr;

/// <summary>Circles around a crane as the player turns it, and keeps its hook and the place where that has to go in the picture.</summary>
public sealed class KrCameraTargetLift : KrCameraTargetOrbit
{
    /// <summary>Degrees beside the boom from which the view begins.</summary>
    private const float Aside = 35;

    public KrHookComponent hook = null!;

    private Vector3 startPos;

    private Vector3? Goal => hook.IsLed && hook.Goal is { } goal
        && KrUtil.Distance2d(goal, machine.GetPosition()) < KrCameraTargetCrane.OutOfReach ? goal : null;

    public override void InitComponent() => startPos = Transform.LocalPosition;

    /// <summary>
    /// Begins on the near side of the crane, as seen from its goal: a house on which a load is set stands behind both. It stands aside, or
    /// the boom would hide the hook.
    /// </summary>
    protected override void FollowMachine()
    {
        Vector3 way = Goal is { } goal ? goal - Transform.Parent!.Position : default;
        Manager.SetLookAngle(Aside + (way == default ? ForwardYaw : float.RadiansToDegrees(MathF.Atan2(way.X, way.Z))));
        FitPicture(1);
        Manager.SnapTo(Manager.TargetLookAngle);
    }

    public override void UpdateCamera(float deltaTime)
    {
        FitPicture(deltaTime * FitSpeed);
        base.UpdateCamera(deltaTime);
    }

    private void FitPicture(float share)
    {
        Vector3 crane = Transform.Parent!.ToWorldPoint(startPos);
        Quaternion look = Turn.Euler(Manager.TargetTiltAngle, Manager.TargetLookAngle, 0);
        var fit = new KrCameraFit(look, crane, UsualZoom);
        fit.Include(crane);
        fit.Include(hook.Transform.Position);
        if (Goal is { } goal) fit.Include(goal);
        Show(fit, crane, look, share);
    }
}
