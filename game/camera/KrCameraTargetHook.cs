using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Looks over a crane's hook to the place where that has to go, and near there turns with the crane. The higher the hook hangs, the more
/// steeply it looks: so the ground below stays in the picture, where the mark shows how far away the hook would come down.
/// </summary>
public sealed class KrCameraTargetHook : KrCameraTargetOrbitStatic
{
    /// <summary>How fast the view follows when the ground falls off below the hook, and turns to another goal, per second.</summary>
    private const float FollowSpeed = 2, TurnSpeed = 1;

    /// <summary>
    /// Degrees by which the view leans over, by metres from the hook to the ground. Even from low over a roof, the place below must not lie
    /// under the picture's edge.
    /// </summary>
    private static readonly Curve leanByHeight = Curve.Lines((0, 20), (16, 24), (30, 34));

    /// <summary>From this height on, leaning isn't enough: the view draws back, by so many metres for each more.</summary>
    private const float HighestFromNear = 14, DistancePerMetre = 0.35f;

    /// <summary>
    /// The hook stands in the upper half of the picture: metres from it to the middle, for each metre to the ground and at most.
    /// </summary>
    private const float MiddlePerMetre = 0.3f, LowestMiddle = 3.5f;

    /// <summary>
    /// The next place may be far away: the middle of the picture moves by this share of the way there, and so many metres at most. Within
    /// the last metres it comes back to the hook.
    /// </summary>
    private const float ShareOfWay = 0.3f, MostOfWay = 12, ComesBackWithin = 10;

    /// <summary>Metres by which the view has moved towards its goal from which on it doesn't lean over any more.</summary>
    private const float LevelFrom = 9;

    /// <summary>Metres that the view draws back for each by which it has moved.</summary>
    private const float DistanceForWay = 0.9f;

    public KrHookComponent hook = null!;

    private Vector3 start, towardsGoal;
    private float height;

    public KrCameraTargetHook()
    {
        cameraName = Localization.KrText.CameraTargetHook;
        findWork = static near => KrCargoManager.Instance ? KrCargoManager.Instance.NearestCargoToPosition(near)?.Position : null;
    }

    public override int GetOrder() => 2;

    /// <summary>From steeply above, a far goal would stand over the upper edge of the picture.</summary>
    public override float Lean => leanByHeight.Evaluate(height) * (1 - MathF.Min(1, towardsGoal.Length() / LevelFrom));

    public override float DrawBack =>
        MathF.Max(0, height - HighestFromNear) * DistancePerMetre + towardsGoal.Length() * DistanceForWay;

    public override void InitComponent()
    {
        start = Transform.LocalPosition;
        load = hook.Transform; // a house would hide it, or stand around the camera
    }

    protected override void FollowMachine()
    {
        towardsGoal = WayToSee;
        LookToGoal(1);
        LookDown(hook.HeightOverGround);
        base.FollowMachine();
    }

    public override void UpdateCamera(float deltaTime)
    {
        towardsGoal = KrGlide.Lerp(towardsGoal, WayToSee, FollowSpeed * deltaTime);
        LookToGoal(TurnSpeed * deltaTime);
        LookDown(KrGlide.Lerp(height, hook.HeightOverGround, FollowSpeed * deltaTime));
        base.UpdateCamera(deltaTime);
    }

    /// <summary>Hook and goal stand one behind the other. Close to the goal the view no longer turns.</summary>
    private void LookToGoal(float share)
    {
        if (Goal is not { } goal || KrUtil.Distance2d(goal, hook.Transform.Position) < ComesBackWithin) return;
        LookAlong(goal - hook.Transform.Position, share);
    }

    private void LookDown(float from)
    {
        height = from;
        Transform.LocalPosition = start - Vector3.UnitY * MathF.Min(height * MiddlePerMetre, LowestMiddle);
        Transform.Position += towardsGoal;
    }

    /// <summary>Whoever only lifts something for himself isn't shown the next pallet.</summary>
    private Vector3? Goal => hook.IsLed || hook.showWay ? hook.Goal : null;

    private Vector3 WayToSee
    {
        get
        {
            if (Goal is not { } goal) return default;
            Vector3 way = (goal - hook.Transform.Position) with { Y = 0 }; // else the hook would leave the picture
            float far = MathF.Min(1, KrUtil.Distance2d(goal, hook.Transform.Position) / ComesBackWithin);
            return way * (far * MathF.Min(ShareOfWay, MostOfWay / MathF.Max(1, way.Length())));
        }
    }
}
