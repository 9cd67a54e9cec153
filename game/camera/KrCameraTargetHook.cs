namespace Kr;

/// <summary>Looks at a crane's hook from near, towards the place where that has to go.</summary>
public sealed class KrCameraTargetHook : KrCameraTargetCrane
{
    /// <summary>How fast the view turns to another goal, per second.</summary>
    private const float TurnSpeed = 1;

    /// <summary>Metres to the goal within which the view no longer turns.</summary>
    private const float AtGoal = 10;

    public KrCameraTargetHook()
    {
        cameraName = Localization.KrText.CameraTargetHook;
        findWork = static near => KrCargoManager.Instance ? KrCargoManager.Instance.NearestCargoToPosition(near)?.Position : null;
    }

    public override int GetOrder() => 2;

    /// <summary>Whoever only lifts something for himself isn't shown the next pallet.</summary>
    protected override Vector3? Goal => IsLed ? base.Goal : null;

    protected override void FollowMachine()
    {
        LookToGoal(1);
        base.FollowMachine();
    }

    public override void UpdateCamera(float deltaTime)
    {
        LookToGoal(TurnSpeed * deltaTime);
        base.UpdateCamera(deltaTime);
    }

    /// <summary>Turns until the way to the goal leads into the picture.</summary>
    private void LookToGoal(float share)
    {
        if (Goal is not { } goal || KrUtil.Distance2d(goal, hook.Transform.Position) < AtGoal) return;
        LookAlong(goal - hook.Transform.Position, share);
    }
}
