using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// Turns with a crane and looks at its hook. The higher that hangs, the more steeply: so the ground below stays in the picture, where the
/// mark shows how far away the hook would come down.
/// </summary>
public sealed class KrCameraTargetHook : KrCameraTargetOrbitStatic
{
    /// <summary>How fast the view follows when the ground falls off below the hook, per second.</summary>
    private const float FollowSpeed = 2;

    /// <summary>Degrees by which the view leans over, by metres from the hook to the ground.</summary>
    private static readonly Curve leanByHeight = Curve.Lines((6, 0), (11, 14), (16, 24), (30, 34));

    /// <summary>From this height on, leaning isn't enough: the view draws back, by so many metres for each more.</summary>
    private const float HighestFromNear = 14, DistancePerMetre = 0.35f;

    /// <summary>
    /// The hook stands in the upper half of the picture: metres from it to the middle, for each metre to the ground and at most.
    /// </summary>
    private const float MiddlePerMetre = 0.3f, LowestMiddle = 3.5f;

    public KrHookComponent hook = null!;

    private Vector3 start;
    private float height;

    public KrCameraTargetHook()
    {
        cameraName = Localization.KrText.CameraTargetHook;
        findWork = static near => KrCargoManager.Instance ? KrCargoManager.Instance.NearestCargoToPosition(near)?.Position : null;
    }

    public override int GetOrder() => 2;

    public override float Lean => leanByHeight.Evaluate(height);

    public override float DrawBack => MathF.Max(0, height - HighestFromNear) * DistancePerMetre;

    public override void InitComponent() => start = Transform.LocalPosition;

    protected override void FollowMachine()
    {
        LookDown(hook.HeightOverGround);
        base.FollowMachine();
    }

    public override void UpdateCamera(float deltaTime)
    {
        LookDown(KrGlide.Lerp(height, hook.HeightOverGround, FollowSpeed * deltaTime));
        base.UpdateCamera(deltaTime);
    }

    private void LookDown(float from)
    {
        height = from;
        Transform.LocalPosition = start - Vector3.UnitY * MathF.Min(height * MiddlePerMetre, LowestMiddle);
    }
}
