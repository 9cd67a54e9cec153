namespace Kr;

/// <summary>Looks at a crane's hook from near, towards the place where that has to go.</summary>
public sealed class KrCameraTargetHook : KrCameraTargetCrane
{
    /// <summary>Metres to the goal within which the view no longer turns.</summary>
    private const float AtGoal = 10;

    /// <summary>Degrees by which the boom turns, and metres to another goal, before the view does.</summary>
    private const float BoomTurns = 3, OtherGoal = 1;

    private (Vector3 Goal, float Yaw)? seen;

    public KrCameraTargetHook()
    {
        cameraName = Localization.KrText.CameraTargetHook;
        findWork = static near => KrCargoManager.Instance ? KrCargoManager.Instance.NearestCargoToPosition(near)?.Position : null;
    }

    public override int GetOrder() => 2;

    /// <summary>Whoever only lifts something for himself isn't shown the next pallet.</summary>
    protected override Vector3? Goal => IsLed ? base.Goal : null;

    public override void SetActive()
    {
        seen = null; // the view begins at its usual angle again
        base.SetActive();
    }

    /// <summary>Turns until the way to the goal leads into the picture. Whoever only lifts or brings out the hook keeps his view.</summary>
    protected override void GoRound(float share)
    {
        if (Goal is { } goal && !IsSeen(goal))
        {
            seen = (goal, ForwardYaw);
            if (KrUtil.Distance2d(goal, hook.Transform.Position) > AtGoal) LookAlong(goal - hook.Transform.Position);
        }
        base.GoRound(share);
    }

    private bool IsSeen(Vector3 goal) => seen is var (last, yaw) && Vector3.Distance(goal, last) <= OtherGoal
        && MathF.Abs(Turn.Difference(ForwardYaw, yaw)) <= BoomTurns;
}
