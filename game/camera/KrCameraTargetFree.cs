using Kr.MachineSystem;
using Kr.UI;

namespace Kr;

/// <summary>A view that flies freely around a machine, for recordings.</summary>
public class KrCameraTargetFree : KrCameraTarget
{
    public Transform? forwardTarget;

    public float debugSpeed = 15;

    private Quaternion targetRotation = Quaternion.Identity;

    private static Transform View => Manager.CameraTransform!;

    public override int GetOrder() => 5;

    public void InitData(KrMachineState state)
    {
        machineState = state;
        couplingState = KrCouplingState.PlayerControlled;
        type = KrCameraType.Vehicle;
    }

    public override void SetActive() => targetRotation = View.Rotation;

    public override void UpdateCamera(float deltaTime)
    {
        Mouse.IsCursorVisible = !Buttons.IsHeld(KeyCode.MouseLeft) || KrUIWindowController.IsQuickSelectionActive();
        Move(deltaTime);
        Vector3 turned = Turn.ToEuler(KrGlide.Lerp(View.Rotation, targetRotation, 8 * deltaTime));
        View.Rotation = Turn.Euler(turned.X, turned.Y, 0);
        if (KrKeys.WentUp(KeyCode.O)) OnTargetLeft();
    }

    private void Move(float deltaTime)
    {
        float step = debugSpeed * 0.25f * (KrKeys.IsHeld(KeyCode.RightShift) ? 5 : 1);
        Vector3 position = View.Position;
        if (forwardTarget is not null && forwardTarget.Position != position)
        {
            Vector3 nearer = Vector3.Normalize(forwardTarget.Position - position) * (Mouse.Wheel.Y * deltaTime * 45);
            position = KrGlide.Lerp(position, position + nearer, 15 * deltaTime);
        }
        position += View.Forward * (Push(KeyCode.K, KeyCode.I) * step * Math.Min(2 * deltaTime, 1));
        position += View.Right * (Push(KeyCode.J, KeyCode.L) * step * Math.Min(2 * deltaTime, 1));
        position += View.Up * (Push(KeyCode.RightControl, KeyCode.Space) * debugSpeed * 0.5f * deltaTime);
        View.Position = position;
    }

    private static float Push(KeyCode low, KeyCode high) => (KrKeys.IsHeld(high) ? 1 : 0) - (KrKeys.IsHeld(low) ? 1 : 0);

    public override void OnSinglePan(Vector2 delta)
    {
        Vector3 now = Turn.ToEuler(View.Rotation);
        targetRotation = Turn.Towards(View.Rotation, Turn.Euler(now.X - 0.36f * delta.Y, now.Y + delta.X, now.Z), 20);
    }

    public override void OnTargetLeft()
    {
        Mouse.IsCursorVisible = true;
        View.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }
}
