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

    /// <summary>Begins on the near side of the crane: the house is behind it and its goal. The boom would hide the hook.</summary>
    protected override float OwnYaw => Aside + (Goal is { } goal ? YawAlong(goal - Transform.Parent!.Position) : ForwardYaw);

    protected override Vector3? Followed => Transform.Parent!.ToWorldPoint(startPos);

    private protected override void Compose(ref KrCameraFit fit)
    {
        fit.Include(Transform.Parent!.ToWorldPoint(startPos));
        fit.Include(hook.Transform.Position);
        if (Goal is { } goal) fit.Include(goal);
    }
}
