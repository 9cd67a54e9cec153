namespace Kr;

/// <summary>Looks at a crane's hook from near, towards the place where that has to go.</summary>
public sealed class KrCameraTargetHook : KrCameraTargetCrane
{
    /// <summary>How fast the view turns to another goal, per second.</summary>
    private const float TurnSpeed = 1;

    /// <summary>Metres to the goal within which the view no longer turns.</summary>
    private const float AtGoal = 10;

    /// <summary>Degrees by which the boom turns, and metres to another goal, before the view does.</summary>
    private const float BoomTurns = 3, OtherGoal = 1;

    /// <summary>To the goal from where the hook was when the boom last turned: who only lifts or brings it out keeps his view.</summary>
    private Vector3? way;

    private Vector3 seenGoal;
    private float seenYaw;

    public KrCameraTargetHook()
    {
        cameraName = Localization.KrText.CameraTargetHook;
        findWork = static near => KrCargoManager.Instance ? KrCargoManager.Instance.NearestCargoToPosition(near)?.Position : null;
    }

    public override int GetOrder() => 2;

    /// <summary>Whoever only lifts something for himself isn't shown the next pallet.</summary>
    protected override Vector3? Goal => IsLed ? base.Goal : null;

    /// <summary>Where that stands in a house, the view no longer turns to the goal until the boom does.</summary>
    protected override float ChooseSide(float angle)
    {
        float side = base.ChooseSide(angle);
        if (side != angle) way = null;
        return side;
    }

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
        if (Goal is not { } goal) return;
        bool isOther = Vector3.Distance(goal, seenGoal) > OtherGoal;
        if (isOther || MathF.Abs(Turn.Difference(ForwardYaw, seenYaw)) > BoomTurns)
        {
            seenGoal = goal;
            seenYaw = ForwardYaw;
            way = KrUtil.Distance2d(goal, hook.Transform.Position) < AtGoal ? null : goal - hook.Transform.Position;
        }
        if (way is { } towards) LookAlong(towards, share);
    }
}
